// A folder of its own for each test, gone with it.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

class TestFolder {
public:
    TestFolder()
    {
        std::string pattern = (std::filesystem::temp_directory_path() / "vornelle-XXXXXX").string();
        path_ = mkdtemp(pattern.data());
    }
    TestFolder(TestFolder const&) = delete;
    ~TestFolder() { std::filesystem::remove_all(path_); }

    std::string const& path() const { return path_; }

private:
    std::string path_;
};
