/*
 * Chooses portrait, emblem and name by class id; an id that find_class doesn't know gets the
 * priest's pictures but an empty name.
 */
#include "screens/class_looks.h"

#include "data/classes.h"
#include "data/skins.h"
#include "look/sprites.h"
#include "screens/game.h"

namespace {

ClassId known(ClassId id)
{
    return find_class(id) ? id : ClassId::priest;
}

} // namespace

Art class_face(Game& game, ClassId id, bool skin)
{
    // Empty when no skin is asked for; then the first of the healer sheets is used.
    std::string_view const worn = skin ? skin_folder(known(id)) : std::string_view{};
    return game.sprites.portrait(worn.empty() ? healer_sheets(known(id)).front() : worn);
}

Art class_emblem(ClassId id)
{
    return {to_text(known(id)), "classes"};
}

Text class_name(ClassId id)
{
    HealerClass const* const row = find_class(id);
    return row ? row->name : Text{};
}
