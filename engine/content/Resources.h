#pragma once

#include "engine/base/Standard.h"

#include <filesystem>

namespace engine
{

// The packaged files of the program, found by key: the path below the content folder, with or without its
// extension ("templates/ui/Button.xml", "DataVersion"). Keys are looked up whole in an index, so a name that came
// from outside can never lead to another place on the disk.
class Resources
{
public:
    Resources();
    ~Resources();
    static Resources& Current();

    // Adds all files below the folder. A file of an earlier folder keeps its key.
    void AddFolder(const std::filesystem::path& folder);
    void AddFile(std::filesystem::path key, const std::filesystem::path& file);

    const std::filesystem::path* Find(std::string_view key) const;
    std::optional<std::string> Read(std::string_view key) const; // none, and a logged line, if there is none
    std::vector<std::string> Keys(std::string_view start) const; // with extensions, in order

private:
    std::map<std::string, std::filesystem::path, std::less<>> files;
    std::map<std::string, const std::filesystem::path*, std::less<>> withoutExtension;
    Resources* outer;
};

} // namespace engine
