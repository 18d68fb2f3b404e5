#pragma once

#include <string>

constexpr int RECOVERED = -1; // the version of what `recover` has written. A dump that was read back has none.

// Copies what still reads of a damaged database into a new file, in the form that it has there: a damaged page costs
// the rows on it, and several ones those between them, too, in tables WITHOUT ROWID; one of the list of tables, all
// tables behind it. Others may refer to these until `Database::make` sees to it. Throws where nothing reads, and in
// any other trouble, such as a full disk.
void recover(std::string const& damaged, std::string const& to);
