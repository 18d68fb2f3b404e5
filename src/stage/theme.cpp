#include "stage/theme.h"

#include <unordered_set>

Art::Art(std::string const& its_name, std::string_view its_folder, Rect its_part) : folder{its_folder}, part{its_part}
{
    static std::unordered_set<std::string> names; // they stay where they are when others come
    name = *names.insert(its_name).first;
}
