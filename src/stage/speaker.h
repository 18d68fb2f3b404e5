// The sound device. Where there is none, the log says so once and the game plays silently.
#pragma once

class Sounds;

class Speaker {
public:
    explicit Speaker(Sounds& sounds); // browsers allow it only after the first touch
    Speaker(Speaker const&) = delete;
    ~Speaker();

    void pause(bool on); // while nobody sees the game

private:
    unsigned device_ = 0;
};
