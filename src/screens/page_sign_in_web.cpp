#include "screens/page_sign_in.h"

#include "stage/stage.h"

#include <emscripten.h>
#include <fmt/format.h>

namespace {

// clang-format off
EM_JS(int, page_signs_in, (), { return window.vnGoogle ? 1 : 0; })
EM_JS(int, google_did_not_come, (), { return window.vnGoogle.didNotCome() ? 1 : 0; })
EM_JS(void, sign_out_of_google, (), { window.vnGoogle.signOut(); })
// clang-format on

bool signs_in(Canvas::Hit const& hit)
{
    std::string_view const name = hit.widget->wishes().name;
    return name == CONTINUE_WITH || name == SIGN_IN_WITH;
}

class PageSignIn : public SignIn {
public:
    explicit PageSignIn(Stage& stage) : stage_{stage} {}

    // Whoever can press the game's own button sees it because Google's is not there.
    void ask_token(TokenHeard heard) override
    {
        heard_ = std::move(heard);
        stage_.later([this] {
            if (heard_)
                tell({}, google_did_not_come() ? SignInTrouble::offline : SignInTrouble::cancelled);
        });
    }
    void sign_out() override { sign_out_of_google(); }

    std::string place();
    void hear(std::string token);

private:
    void tell(std::string token, SignInTrouble trouble)
    {
        std::exchange(heard_, {})(std::move(token), trouble);
        stage_.refresh();
    }

    Stage& stage_;
    std::weak_ptr<Widget*> button_; // the last that showed
    TokenHeard heard_;
};

std::string PageSignIn::place()
{
    auto const hits = stage_.canvas().hits();
    auto const own = std::find_if(hits.begin(), hits.end(), signs_in);
    if (own == hits.end() || !own->widget->wishes().enabled)
        return {};
    Rect const& seen = own->rect;
    Rect const& whole = own->widget->rect();
    bool const clipped = seen.width < whole.width - 1 || seen.height < whole.height - 1;
    bool const covered = std::any_of(own + 1, hits.end(), [&seen](Canvas::Hit const& above) {
        return above.touchable && !common_part(above.rect, seen).empty();
    });
    if (clipped || covered)
        return {};
    button_ = own->widget->handle();
    float const unit = 1 / stage_.screen().width;
    return fmt::format(
        "{} {} {} {} {}", own->widget->wishes().name, seen.x * unit, seen.y * unit, seen.width * unit,
        seen.height * unit);
}

// Google's button was used: the game's is pressed, and what that asks for is there already.
void PageSignIn::hear(std::string token)
{
    auto const button = button_.lock();
    if (!button || !*button)
        return;
    Action{(*button)->wishes().press}();
    if (heard_)
        tell(token, token.empty() ? SignInTrouble::other : SignInTrouble::none);
}

PageSignIn* of_page = nullptr;

} // namespace

// The wording, then left, top, width and height as shares of the screen's width. Empty: it does not show whole.
extern "C" EMSCRIPTEN_KEEPALIVE char const* page_sign_in_place()
{
    static std::string answer;
    answer = of_page->place();
    return answer.c_str();
}

extern "C" EMSCRIPTEN_KEEPALIVE void page_signed_in(char const* token)
{
    of_page->hear(token);
}

std::unique_ptr<SignIn> sign_in_of_page(Stage& stage)
{
    if (!page_signs_in())
        return nullptr;
    auto made = std::make_unique<PageSignIn>(stage);
    of_page = made.get();
    return made;
}
