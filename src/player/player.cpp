#include "player/player.h"

#include "player/game_state.h"

void Player::frame(double) {}

void Player::pause() {}

void Player::resume() {}

void Player::new_game(int) {}

bool Player::load_game(int)
{
    return {};
}

bool Player::save_game()
{
    return {};
}

void Player::delete_save(int) {}

void Player::release_party() {}

void Player::accept_server_time(double) {}
