// Tells the team how far players get and how long they play, never who they are. Players can switch it off.
#pragma once

#include "online/ask.h"

class GameState;
class Player;
class UserFiles;

struct Milestone {
    std::string id;
    int minutes = 0; // of play, when it was reached

    void fields(Fields& f);
};

struct PlaySession {
    double started_at = 0;
    double seconds = 0;
    int waves = 0;
    std::map<std::string, int> screens{}; // how often each was opened

    void fields(Fields& f);
};

class Telemetry {
public:
    Telemetry(Website& site, Player& player, UserFiles const& files, DeviceClock const& device = DEVICE_CLOCK);

    bool enabled() const { return kept_.enabled; }
    void set_enabled(bool on);
    void note_screen(std::string_view name);
    void reach(std::string_view milestone);

    void frame(double seconds);
    void pause();
    void resume() { begin_session(); }

private:
    struct Kept {
        bool enabled = true;
        std::vector<std::string> known; // milestones that were reached, sent or not
        std::vector<Milestone> milestones;
        std::vector<PlaySession> sessions;

        void fields(Fields& f);
    };

    void count_play(double seconds);
    void check_milestones();
    void note(std::string_view milestone, bool send);
    void begin_session();
    void end_session();
    void flush();
    void save();

    Website& site_;
    Player& player_;
    UserFiles const& files_;
    DeviceClock const& device_;
    Kept kept_;
    PlaySession session_;
    std::optional<double> waves_; // all that the running game has cleared; nothing: none ran in this session
    double since_check_ = 0;
    double since_flush_ = 0;
    Connection sending_;
};
