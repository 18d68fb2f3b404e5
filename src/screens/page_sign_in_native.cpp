#include "screens/page_sign_in.h"

std::unique_ptr<SignIn> sign_in_of_page(Stage&)
{
    return nullptr; // there is no page
}
