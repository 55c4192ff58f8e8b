/*
 * Keeps an index from keys to file paths and answers lookups, reads and listings from it. Folders
 * are walked once when added, so files that appear later stay unknown. The newest living Resources
 * is the current one, and destroying it brings back the one before, so they must end in reverse
 * order.
 */
#include "engine/content/Resources.h"

#include "engine/base/Log.h"

#include <fstream>

namespace engine
{

static Resources* current = nullptr;

Resources::Resources() : outer(std::exchange(current, this)) {}
Resources::~Resources() { current = outer; }
Resources& Resources::Current() { return *current; }

void Resources::AddFolder(const std::filesystem::path& folder)
{
    std::error_code missing;
    // If the folder can't be opened, the iterator starts at its end and the loop does nothing.
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder, missing))
        if (entry.is_regular_file())
            AddFile(entry.path().lexically_relative(folder), entry.path());
    if (missing)
        Log::Error("The content folder {} can't be read: {}", folder.string(), missing.message());
}

void Resources::AddFile(std::filesystem::path key, const std::filesystem::path& file)
{
    // An existing key keeps its first path. Map entries don't move, so the second index can point
    // at them.
    const auto added = files.try_emplace(key.generic_string(), file).first;
    // Files that differ only in extension share this short key, and the first one added holds it.
    withoutExtension.try_emplace(key.replace_extension().generic_string(), &added->second);
}

const std::filesystem::path* Resources::Find(std::string_view key) const
{
    if (auto file = files.find(key); file != files.end())
        return &file->second;
    auto file = withoutExtension.find(key);
    return file == withoutExtension.end() ? nullptr : file->second;
}

std::optional<std::string> Resources::Read(std::string_view key) const
{
    const std::filesystem::path* path = Find(key);
    std::ifstream file;
    if (path)
        file.open(*path, std::ios::binary);
    if (!file.is_open())
    {
        Log::Error("There is no resource '{}'", key);
        return std::nullopt;
    }
    return std::string(std::istreambuf_iterator<char>(file), {});
}

std::vector<std::string> Resources::Keys(std::string_view start) const
{
    std::vector<std::string> keys;
    // The map is sorted, so keys with the same start stand together from lower_bound on.
    for (auto file = files.lower_bound(start); file != files.end() && file->first.starts_with(start); ++file)
        keys.push_back(file->first);
    return keys;
}

} // namespace engine
