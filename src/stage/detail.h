// Where no graphics card helps, each pixel costs time. Then the picture gets fewer of them until it moves well, and
// more again when it has moved well for a while.
#pragma once

class Detail {
public:
    float share() const { return share_; } // of the screen's pixels, along each side

    void frame(float seconds, float least); // since the one before; letters must stay readable

private:
    float share_ = 1;
    float time_ = 0;
    int frames_ = 0;
    float smooth_ = 0;    // seconds that it has moved well
    float patience_ = 20; // of these, before it tries more
};
