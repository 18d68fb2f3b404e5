/*
 * Types, selects, pastes and points in a single text field on a test stage, and compares the words
 * that its owner then holds. Letter is both page and owner: the field writes into `words`, and
 * some tests change `words` behind its back, as a page does when it sends a message. Those tests
 * check that the field follows its owner and does not bring old words back.
 */
#include "tests/stage/test_stage.h"

namespace {

struct Letter {
    std::string words;
    // Reads words, most and lines through `this` whenever the page is built, so what a test sets
    // reaches the field at the next building.
    TestStage stage{[this](Box& screen) {
        screen.column().add<Field>().name("letter").show(words, "Votre lettre", PLAIN_TEXT, most).lines(lines);
    }};
    int most = 40;
    int lines = 1;

    void type(std::initializer_list<Key> keys, Held held = {})
    {
        for (Key const key : keys)
            stage.type(key, held);
    }
};

} // namespace

TEST(Field, takes_several_lines_and_stops_when_it_is_full)
{
    Letter letter;
    letter.most = 8;
    letter.lines = 3;
    letter.stage.pass(0.2f);
    letter.stage.tap("letter");
    letter.stage.type("Été");
    letter.stage.type(Key::enter);
    letter.stage.type("à quatre");
    // Eight letters, counted as letters and not as bytes: three, the line break, and four of the
    // second line. In UTF-8 they take eleven bytes.
    EXPECT_EQ(letter.words, "Été\nà qu");
}

TEST(Field, replaces_what_is_selected)
{
    Letter letter;
    letter.stage.tap("letter");
    letter.stage.type("soin");
    // Selects "in", so that "if" takes its place after "so".
    letter.type({Key::left, Key::left}, {.shift = true});
    letter.stage.type("if");
    EXPECT_EQ(letter.words, "soif");
    letter.type({Key::home});
    letter.type({Key::right}, {.shift = true});
    // The "s" is cut, which leaves "oif"; then it is pasted twice at the end.
    letter.type({Key::cut, Key::end, Key::paste, Key::paste});
    EXPECT_EQ(letter.words, "oifss");
    letter.type({Key::select_all, Key::backspace});
    EXPECT_EQ(letter.words, "");
    letter.stage.device().copy("a\nb\x01\xff c");
    letter.type({Key::paste});
    EXPECT_EQ(letter.words, "ab c"); // no line breaks in one line, nothing that cannot be read
}

TEST(Field, finger_and_mouse_put_the_caret_between_letters)
{
    Letter letter;
    letter.lines = 3;
    letter.stage.pass(0.2f);
    letter.stage.tap("letter");
    letter.stage.type("mmmm");
    letter.stage.type(Key::enter);
    letter.stage.type("mm");
    // The space inside the field's border. These margins have to match those the field draws with,
    // or the taps below would miss their letters.
    Rect const paper = letter.stage.widget("letter").rect().inside({14, 12, 14, 12});
    float const wide = letter.stage.fonts().width("m", PLAIN_TEXT);
    // 2.9 letters from the left is nearest to the gap after the third.
    letter.stage.tap(Point{paper.x + 2.9f * wide, paper.y + 5});
    letter.stage.type("|");
    EXPECT_EQ(letter.words, "mmm|m\nmm");
    // The caret stands after five signs, but the second line has two, so it stops at that line's
    // end.
    letter.type({Key::down});
    letter.stage.type("|");
    EXPECT_EQ(letter.words, "mmm|m\nmm|");
    // Goes from 0.1 to 2.1 letters, which selects the first two; "_" replaces them.
    letter.stage.drag({paper.x + wide * 0.1f, paper.y + 5}, {wide * 2, 2});
    letter.stage.type("_");
    EXPECT_EQ(letter.words, "_m|m\nmm|");
}

TEST(Field, goes_on_after_words_that_somebody_else_gives_back)
{
    Letter letter;
    letter.stage.tap("letter");
    letter.stage.type("soin");
    // The words vanish and come back between two buildings of the page. The caret must be behind
    // them again, or the "s" would land in front.
    for (char const* words : {"", "soin"}) { // sent, and refused
        letter.words = words;
        letter.stage.refresh();
        letter.stage.pass(0.2f);
    }
    letter.stage.type("s");
    EXPECT_EQ(letter.words, "soins");
    letter.type({Key::home});
    letter.stage.type("2 ");
    EXPECT_EQ(letter.words, "2 soins");
}

TEST(Field, goes_on_before_the_page_tells_it_that_its_words_were_sent)
{
    for (Key const key : {Key::left, Key::backspace, Key::erase, Key::copy}) {
        Letter letter;
        letter.stage.tap("letter");
        letter.stage.type("soin");
        // No refresh follows, so the field gets the next key before the page has told it that the
        // words are gone. A field that worked on its own old copy would bring "soin" back.
        letter.words.clear();
        letter.type({key});
        letter.stage.type("merci");
        EXPECT_EQ(letter.words, "merci");
        letter.words.clear();
        letter.stage.type("à toi");
        EXPECT_EQ(letter.words, "à toi");
    }
}

TEST(Field, takes_of_the_pictures_that_phones_write_those_that_can_be_drawn)
{
    Letter letter;
    // Only this picture is known to the fonts. The family in the text below is three pictures held
    // together by two invisible joiners; it must go as a whole, without leaving a joiner behind.
    letter.stage.fonts().picture(U'😀', {"laugh", "emotes"});
    letter.stage.tap("letter");
    letter.stage.type("Bravo 😀👨‍👩‍👧 !");
    EXPECT_EQ(letter.words, "Bravo 😀 !");
}
