#include "player/mail.h"

#include "player/game_state.h"

void LetterGift::fields(Fields&) {}

void Letter::fields(Fields&) {}

void Mailbox::fields(Fields&) {}

bool Mailbox::add_letter(Letter)
{
    return {};
}

Letter const* Mailbox::find_letter(std::string_view) const
{
    return nullptr;
}

int Mailbox::unread_mail() const
{
    return {};
}

int Mailbox::mail_gifts_waiting() const
{
    return {};
}

void Mailbox::mark_letter_read(std::string_view) {}

LetterGift Mailbox::take_letter_gift(GameState&, int, std::string_view)
{
    return {};
}

bool Mailbox::letter_deletable(Letter const&)
{
    return {};
}

bool Mailbox::delete_letter(std::string_view)
{
    return {};
}

int Mailbox::delete_letters(std::span<std::string const>)
{
    return {};
}

std::vector<std::string> Mailbox::read_letters_to_delete() const
{
    return {};
}

Letter Mailbox::letter_from_site(Json const&)
{
    return {};
}

std::string Mailbox::letter_text(Letter const&, LetterField)
{
    return {};
}

bool Mailbox::gift_takes_away(LetterGift const&)
{
    return {};
}

bool Mailbox::gift_is_empty(LetterGift const&)
{
    return {};
}
