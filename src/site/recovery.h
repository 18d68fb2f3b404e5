#pragma once

#include <string>

// Copies what still reads of a damaged database into a new file, in the form that it has there: a damaged page costs
// the rows on it, and several ones those between them, too, in tables WITHOUT ROWID; one of the list of tables, all
// tables behind it. Others may refer to these until `Database::make` sees to it. Throws SQLITE_CORRUPT or
// SQLITE_NOTADB where nothing reads, and any other trouble, such as a full disk.
void recover(std::string const& damaged, std::string const& to);
