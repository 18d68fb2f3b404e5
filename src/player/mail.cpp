/*
 * Stores the player's letters, newest first, and carries out the gifts or deductions attached to
 * them. Letters are found by key, which also keeps one from arriving twice. A letter's state tells
 * whether something is still open, and such a letter is neither trimmed nor deleted. Taking a gift
 * passes it to the topics concerned and records pearls taken away as a debt. Changes to the
 * letters or debts set changed_.
 */
#include "player/mail.h"

#include "base/enumerator_texts.h"
#include "base/utf8.h"
#include "data/waves.h"
#include "player/game_state.h"
#include "words/language.h"

constexpr std::size_t MAIL_KEEP = 60;

template <>
std::span<std::string_view const> id_texts<LetterKind>()
{
    return enumerator_texts<LetterKind>();
}

template <>
std::span<std::string_view const> id_texts<LetterState>()
{
    static constexpr std::string_view TEXTS[] = {"none", "waiting", "due", "taken", "applied"};
    return TEXTS;
}

void Letter::fields(Fields& f)
{
    f("key", key);
    f("kind", kind);
    f("gift", gift);
    f("sent_at", sent_at, at_least(0));
    f("read", read);
    f("state", state);
    // This has to come after the named fields: on reading, the details receive whatever has not
    // been asked for by then. On writing they go out as separate entries beside the named ones.
    if (f.reading())
        details = f.unasked();
    else
        for (std::size_t i = 0; i < details.keys.size(); ++i)
            f(details.keys[i], details.items[i]);
}

void Mailbox::fields(Fields& f)
{
    f("mail", letters_);
    f("pearl_debts", debts_);
    if (!f.reading())
        return;
    // Letters are looked up by key, so one without a key could not be reached.
    std::erase_if(letters_, [](Letter const& letter) { return letter.key.empty(); });
    std::erase_if(debts_, [](PearlDebt const& debt) { return debt.key.empty(); });
}

bool Mailbox::add_letter(Letter letter)
{
    if (find_letter(letter.key))
        return false;
    // Finds the first letter that is not newer. With times 30, 20 and 10, a new letter of 20 goes
    // in front of the old 20.
    auto const place = std::find_if(
        letters_.begin(), letters_.end(), [&](Letter const& other) { return other.sent_at <= letter.sent_at; });
    letters_.insert(place, std::move(letter));
    // Trims from the oldest end and skips letters with open business, so the box can stay above
    // the limit. Walking backwards keeps the remaining indexes right after an erase.
    for (std::size_t i = letters_.size(); i-- > 0 && letters_.size() > MAIL_KEEP;)
        if (!letters_[i].has_business())
            letters_.erase(letters_.begin() + static_cast<std::ptrdiff_t>(i));
    changed_ = true;
    return true;
}

void Mailbox::replace_letter(Letter letter)
{
    Letter* const before = find(letter.key);
    // Compared as JSON, so an identical letter does not mark the mailbox as changed. A replaced
    // letter keeps its place in the list.
    if (!before || json_of(*before) == json_of(letter))
        return;
    *before = std::move(letter);
    changed_ = true;
}

Letter const* Mailbox::find_letter(std::string_view key) const
{
    auto const found =
        std::find_if(letters_.begin(), letters_.end(), [&](Letter const& letter) { return letter.key == key; });
    return found == letters_.end() ? nullptr : &*found;
}

Letter* Mailbox::find(std::string_view key)
{
    // Removing const is allowed here because this method runs on a mailbox that is not const
    // itself.
    return const_cast<Letter*>(find_letter(key));
}

int Mailbox::unread_mail() const
{
    return static_cast<int>(
        std::count_if(letters_.begin(), letters_.end(), [](Letter const& letter) { return !letter.read; }));
}

int Mailbox::mail_gifts_waiting() const
{
    return static_cast<int>(std::count_if(
        letters_.begin(), letters_.end(), [](Letter const& letter) { return letter.state == LetterState::waiting; }));
}

void Mailbox::mark_letter_read(std::string_view key)
{
    if (Letter* const letter = find(key); letter && !letter->read)
        letter->read = changed_ = true;
}

void Mailbox::owe(PearlDebt debt)
{
    debts_.push_back(std::move(debt));
    changed_ = true;
}

LetterGift Mailbox::take_letter_gift(GameState& state, int slot, std::string_view key)
{
    Letter* const letter = find(key);
    if (!letter || !letter->has_business())
        return {};
    LetterGift const applied = apply_letter_gift(state, letter->gift, letter->key);
    bool const is_gift = letter->state == LetterState::waiting;
    // An empty result leaves a waiting gift open for another try. A deduction with nothing to take
    // is closed all the same, except during a side run, when empty only means that nothing was
    // tried.
    if (gift_is_empty(applied) && (is_gift || state.waves.side_run_active()))
        return {};

    // The debt is stored as a positive amount: an applied -5 becomes a debt of 5.
    if (applied.pearls < 0)
        owe({letter->key, -applied.pearls, slot, state.shop->started_at});
    letter->state = is_gift ? LetterState::taken : LetterState::applied;
    // Taking a gift marks the letter as read, while a deduction leaves that mark alone.
    letter->read |= is_gift;
    changed_ = true;
    return applied;
}

bool Mailbox::letter_deletable(Letter const& letter)
{
    return !letter.key.empty() && !letter.has_business();
}

// Unknown keys and letters with open business are passed over, so the count can be lower than the
// number of keys.
int Mailbox::delete_letters(std::span<std::string const> keys)
{
    auto const gone = std::erase_if(letters_, [&](Letter const& letter) {
        return letter_deletable(letter) && std::find(keys.begin(), keys.end(), letter.key) != keys.end();
    });
    changed_ |= gone > 0;
    return static_cast<int>(gone);
}

bool Mailbox::delete_letter(std::string_view key)
{
    std::string const one{key};
    return delete_letters({&one, 1}) == 1;
}

std::vector<std::string> Mailbox::read_letters_to_delete() const
{
    std::vector<std::string> keys;
    for (Letter const& letter : letters_)
        if (letter.read && letter_deletable(letter))
            keys.push_back(letter.key);
    return keys;
}

Letter Mailbox::letter_from_site(TeamLetter const& sent)
{
    // The prefix and the number make a stable key: id 12 gives "site:12", and add_letter() refuses
    // it a second time.
    Letter letter{
        .key = "site:" + std::to_string(sent.id),
        .kind = LetterKind::site,
        .gift = sent.gift,
        .sent_at = sent.sent_at};
    // One negative part makes the whole gift a deduction: 50 shards with -5 pearls is due, not
    // waiting.
    letter.state = gift_takes_away(letter.gift) ? LetterState::due
        : gift_is_empty(letter.gift)            ? LetterState::none
                                                : LetterState::waiting;

    // Keys and items are parallel lists, so both must grow together.
    auto const keep = [&letter](std::string const& key, std::string_view text) {
        letter.details.keys.push_back(key);
        letter.details.items.emplace_back(trimmed(text));
    };
    keep("note", sent.note);
    for (char const* field : {"title_", "body_"})
        for (LanguageId language : all_ids<LanguageId>()) {
            std::string const key = field + std::string{to_text(language)};
            Json const* const text = sent.texts.find(key);
            // A missing translation is stored as an empty text, which letter_text() passes over.
            keep(key, text ? text->text : std::string_view{});
        }
    return letter;
}

std::string Mailbox::letter_text(Letter const& letter, LetterField field)
{
    // Tries the spoken language, then English, then French, then the rest. Languages may appear
    // twice, which only repeats a failed lookup.
    std::vector<LanguageId> wanted{spoken_language(), LanguageId::en, LanguageId::fr};
    for (LanguageId language : all_ids<LanguageId>())
        wanted.push_back(language);
    for (LanguageId language : wanted) {
        std::string const key = (field == LetterField::title ? "title_" : "body_") + std::string{to_text(language)};
        Json const* const text = letter.details.find(key);
        if (text && !text->text.empty())
            return text->text;
    }
    return {};
}

bool Mailbox::gift_takes_away(LetterGift const& gift)
{
    return std::min({gift.levels, gift.waves, gift.ascensions, gift.shards, gift.pearls}) < 0;
}

bool Mailbox::gift_is_empty(LetterGift const& gift)
{
    return gift == LetterGift{};
}

// Returns what the topics report as done, not what was asked for, and take_letter_gift() bases the
// debt on that. During a side run nothing is touched and the result is empty.
LetterGift apply_letter_gift(GameState& state, LetterGift const& gift, std::string const& debt_key)
{
    if (state.waves.side_run_active())
        return {};
    LetterGift applied;
    applied.levels = state.healer.gift_levels(gift.levels);
    applied.waves = state.waves.gift_waves(gift.waves);
    applied.ascensions = state.ascension.gift_ascensions(gift.ascensions);
    applied.shards = state.purse.gift_shards(gift.shards);
    applied.pearls = state.well.gift_pearls(gift.pearls, debt_key);
    // If no part had an effect, there is nothing to announce or save.
    if (Mailbox::gift_is_empty(applied))
        return {};
    state.announcer.tell(Change::upgrades);
    state.announcer.tell(Change::party);
    state.save_soon();
    return applied;
}
