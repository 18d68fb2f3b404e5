// For tables whose rows name several ids each: the compiler finds an id that was forgotten.
#pragma once

#include "base/id.h"

// Every id stands in exactly one row's set.
template <class Row, std::size_t N, Id T>
consteval bool rows_share_ids(Row const (&rows)[N], IdSet<T> Row::*set)
{
    for (T id : all_ids<T>()) {
        int found = 0;
        for (Row const& row : rows)
            found += (row.*set).has(id);
        if (found != 1)
            return false;
    }
    return true;
}
