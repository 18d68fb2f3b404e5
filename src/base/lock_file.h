// A file that is locked as long as its program runs, however that ends. It tells programs apart that must not write
// the same folder.
#pragma once

#include <string>

class LockFile {
public:
    explicit LockFile(std::string const& path);
    ~LockFile();
    LockFile(LockFile const&) = delete;

    bool opened() const { return file_ >= 0; }
    bool take() const; // false: another program has it

private:
    int file_;
};
