#include "base/lock_file.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

LockFile::LockFile(std::string const& path) : file_{open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)} {}

LockFile::~LockFile()
{
    close(file_);
}

bool LockFile::take() const
{
#ifdef __EMSCRIPTEN__
    return true; // the tabs of a browser share no files, but what their page keeps: see web/tab.js
#else
    return flock(file_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK; // some disks know no locks
#endif
}
