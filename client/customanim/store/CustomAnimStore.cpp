/*
 * Keeps the index in memory and the folder in step. A change that reaches the disk first builds an
 * Alone, which locks the folder and loads the index again. It then works on a copy of the index,
 * which replaces the one in memory only once it is written. An animation's bytes go to a file with
 * newSuffix, then the index is written with their checksum, then the file is renamed, so
 * LoadAnimContents can finish or drop a save that stopped halfway. Temporary entries have an empty
 * filePath and live in memory only.
 */
#include "client/customanim/store/CustomAnimStore.h"

#include "client/core/cipher/Signatures.h"
#include "client/core/cipher/StringCipher.h"
#include "client/customanim/store/Zip.h"
#include "engine/base/Log.h"
#include "engine/store/File.h"
#include "engine/store/Json.h"

using engine::Log;
using Utils::StringCipher;

// Names of files come from the index, and must not lead out of the folder.
static bool IsPlain(std::string_view name)
{
    constexpr std::string_view allowed = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.";
    return !name.empty() && name[0] != '.' && name.find("..") == name.npos &&
           name.find_first_not_of(allowed) == name.npos;
}

static std::string NewGuid()
{
    std::string random = StringCipher::Generate256BitsOfRandomEntropy(), guid;
    // Two digits for each of 16 bytes, with dashes before bytes 4, 6, 8 and 10, give groups of
    // 8-4-4-4-12.
    for (size_t i = 0; i < 16; i++)
        guid += fmt::format("{}{:02x}", i == 4 || i == 6 || i == 8 || i == 10 ? "-" : "", uint8_t(random[i]));
    return guid;
}

// --- Reading

CustomAnimStore::Alone::Alone(CustomAnimStore& store) : lock(store.folder / lockName)
{
    // The lock must come before the load; otherwise another program could write the index in
    // between, and the next save here would overwrite its change.
    lock.lock();
    store.LoadAnimations();
}

void CustomAnimStore::Open(std::filesystem::path folder, std::string passPhrase)
{
    this->folder = std::move(folder);
    this->passPhrase = std::move(passPhrase);
    // LoadAnimations carries temporary animations over and keeps the index when the folder has
    // none, so the entries of a folder opened before must go first.
    index = {};
    TakeOver();
}

void CustomAnimStore::TakeOver() { const Alone alone(*this); }

void CustomAnimStore::LoadAnimations()
{
    const std::optional<Index> saved = LoadIndexFile();
    if (!saved)
        return; // all that there is is known here
    Index sound = *saved;
    // The old entries are still in index here, and LoadAnimContents takes the guids that callers
    // know from them, so index is replaced only afterwards.
    std::erase_if(sound.anims, [this](AnimMeta& meta) { return !LoadAnimContents(meta); });
    // Compared before the temporary ones are added: with 3 saved, 1 damaged and 1 temporary, the
    // sizes would be 3 and 3 later, and the loss would go unnoticed.
    const bool whole = sound.anims.size() == saved->anims.size();
    std::ranges::copy_if(
        index.anims, std::back_inserter(sound.anims), [](const AnimMeta& meta) { return meta.filePath.empty(); });
    index = std::move(sound);
    if (whole)
        return;
    std::error_code error; // the list of before can be put back by hand
    copy_file(indexPath(), engine::NameAside(indexPath()), error);
    // Without a copy of the old list the shorter one stays in memory only, and the file keeps
    // naming the missing animations.
    if (!error)
        SaveIndexFile(index);
}

std::optional<CustomAnimStore::Index> CustomAnimStore::LoadIndexFile() const
{
    std::error_code error;
    if (!exists(indexPath(), error))
        return std::nullopt;
    auto text = engine::ReadFile(indexPath());
    // A pass phrase that doesn't fit ends up below just like a damaged file: the index is copied
    // aside and a new one is written under the current pass phrase.
    if (auto read = text ? ReadIndex(*text, passPhrase) : std::nullopt)
        return read;
    Log::Error("Fail to decrypt index file.");
    copy_file(indexPath(), engine::NameAside(indexPath()), error);
    Index found = FindAnimations();
    if (!engine::WriteFile(indexPath(), WriteIndex(found, passPhrase)))
        Log::Warning("The list of animations is made anew each time");
    return found;
}

// Without a list, all that the folder holds are the player's, in the order in which they were saved.
CustomAnimStore::Index CustomAnimStore::FindAnimations() const
{
    std::multimap<std::filesystem::file_time_type, AnimMeta> found;
    std::error_code error;
    for (auto& entry : std::filesystem::directory_iterator(folder, error))
    {
        // The usual first byte of a zlib stream. Checking it passes over other files before
        // ToContents would log an error for them.
        constexpr std::string_view zlibStream = "x";
        AnimMeta meta{.filePath = entry.path().filename().string(), .compress = ECompress::Zip};
        auto bytes = engine::ReadFile(entry.path());
        const bool unfinished = meta.filePath.find(newSuffix) != std::string::npos;
        if (!IsPlain(meta.filePath) || unfinished || !bytes || !bytes->starts_with(zlibStream))
            continue;
        meta.md5sum = GetMD5Hash(*bytes);
        if (ToContents(*bytes, meta.compress))
            found.emplace(entry.last_write_time(error), std::move(meta));
    }
    Index all;
    for (auto& [time, meta] : found)
        all.anims.push_back(meta);
    return all;
}

std::optional<CustomAnimStore::Index> CustomAnimStore::ReadIndex(
    std::string_view cipherText, std::string_view passPhrase)
{
    auto json = StringCipher::Decrypt(cipherText, passPhrase);
    return json ? engine::FromJson<Index>(*json) : std::nullopt;
}

std::string CustomAnimStore::WriteIndex(const Index& index, std::string_view passPhrase)
{
    Index permanent = index;
    std::erase_if(permanent.anims, [](const AnimMeta& meta) { return meta.filePath.empty(); });
    return StringCipher::Encrypt(engine::ToJson(permanent), passPhrase);
}

bool CustomAnimStore::LoadAnimContents(AnimMeta& meta) const
{
    if (!IsPlain(meta.filePath))
        return false;
    std::error_code error;
    auto bytes = engine::ReadFile(PathOf(meta));
    // The checksum in the index decides between the two files that a save can leave behind when it
    // stops halfway.
    if (bytes && GetMD5Hash(*bytes) == meta.md5sum)
        remove(NewPathOf(meta), error); // one that the index never got to know
    else if (auto written = engine::ReadFile(NewPathOf(meta)); written && GetMD5Hash(*written) == meta.md5sum)
    {
        bytes = std::move(written); // saved, and not yet renamed
        rename(NewPathOf(meta), PathOf(meta), error);
    }
    else
    {
        if (bytes)
            Log::Error("Checksum comparison for file {} failed.", meta.filePath);
        return false;
    }
    auto contents = ToContents(*bytes, meta.compress);
    if (!contents)
        return false;
    // Another program may have saved it since. Whoever knows it here still finds it.
    if (auto known = std::ranges::find(index.anims, meta.filePath, &AnimMeta::filePath); known != index.anims.end())
        contents->guid = known->contents->guid;
    meta.contents = std::make_shared<AnimContents>(std::move(*contents));
    return true;
}

size_t CustomAnimStore::Find(std::string_view guid) const
{
    // Each entry has contents: LoadAnimations drops those that fail to load, and the other ways in
    // set them. With no match the result is the number of entries, which SaveAnimation uses as the
    // place to append.
    auto found = std::ranges::find_if(index.anims, [&](const AnimMeta& meta) { return meta.contents->guid == guid; });
    return size_t(found - index.anims.begin());
}

std::vector<std::string> CustomAnimStore::animGuids() const
{
    std::vector<std::string> guids;
    for (const AnimMeta& meta : index.anims)
        guids.push_back(meta.contents->guid);
    return guids;
}

int CustomAnimStore::permanentCount() const
{
    return int(std::ranges::count_if(index.anims, [](const AnimMeta& meta) { return !meta.filePath.empty(); }));
}

const CustomAnimStore::AnimContents* CustomAnimStore::LoadAnimation(std::string_view guid) const
{
    size_t place = Find(guid);
    // The entry owns the contents, so the pointer holds only until the entry is replaced, which a
    // reload by Alone does too.
    return place < index.anims.size() ? index.anims[place].contents.get() : nullptr;
}

std::optional<CustomAnimStore::Info> CustomAnimStore::GetAnimationInfo(std::string_view guid) const
{
    size_t place = Find(guid);
    if (place == index.anims.size())
        return std::nullopt;
    const AnimMeta& meta = index.anims[place];
    return Info{meta.contents->name, !meta.filePath.empty()};
}

// --- Changing

std::optional<std::string> CustomAnimStore::SaveAnimation(std::string_view guid, std::string rawData,
    std::string_view version, const std::optional<std::string>& nameOverride)
{
    // Looked up before the lock as well: should another program have deleted the animation, this
    // copy still gives its name and file name, and it is added again at the end.
    size_t place = Find(guid);
    AnimMeta meta = place < index.anims.size() ? index.anims[place] : AnimMeta{};
    const Alone alone(*this);
    // The load in Alone can change the order and number of entries, so the place found before may
    // be out of date.
    if (place = Find(guid); place < index.anims.size()) // else it is new, or another program has deleted it
        meta = index.anims[place];
    if (meta.filePath.empty())
        meta.filePath = NewGuid();
    std::string name = nameOverride ? *nameOverride : meta.contents ? meta.contents->name : "";
    auto contents = std::make_shared<AnimContents>(
        AnimContents{NewGuid(), std::move(name), {std::move(rawData)}, std::string(version)});
    meta.contents = contents;
    return SaveAnimContents(std::move(meta), place) ? std::optional(contents->guid) : std::nullopt;
}

// The file gets its name only when the index knows it: until then the one of before is there.
bool CustomAnimStore::SaveAnimContents(AnimMeta meta, size_t place)
{
    // Files are written as zlib streams, which FindAnimations needs to recognise them. Contents
    // that came unpacked are packed here, so the checksum is taken anew.
    meta.compress = ECompress::Zip;
    std::string bytes = FromContents(*meta.contents, meta.compress);
    meta.md5sum = GetMD5Hash(bytes);
    std::filesystem::path written = NewPathOf(meta), path = PathOf(meta);
    std::error_code error;
    if (!engine::WriteFile(written, bytes))
        return false;

    Index changed = index;
    // A place equal to the number of entries appends one: 3 entries and place 3 give 4. A smaller
    // place keeps the size and replaces.
    changed.anims.resize(std::max(changed.anims.size(), place + 1));
    changed.anims[place] = std::move(meta);
    if (!SaveIndexFile(std::move(changed)))
    {
        remove(written, error);
        return false;
    }
    // A failure here needs no undoing: the index has the new checksum already, and
    // LoadAnimContents finds the file by it and tries the renaming again.
    rename(written, path, error);
    return true;
}

bool CustomAnimStore::SaveIndexFile(Index changed)
{
    if (!engine::WriteFile(indexPath(), WriteIndex(changed, passPhrase)))
        return false;
    index = std::move(changed);
    return true;
}

bool CustomAnimStore::DeleteAnimation(std::string_view guid)
{
    const Alone alone(*this);
    size_t place = Find(guid);
    if (place == index.anims.size())
        return true;
    AnimMeta deleted = index.anims[place];
    Index changed = index;
    changed.anims.erase(changed.anims.begin() + ptrdiff_t(place));
    // The index goes first. Were the file removed before and the write then failed, the index
    // would name an animation that is gone.
    if (!SaveIndexFile(std::move(changed)))
        return false;
    std::error_code error;
    // With an empty filePath, PathOf would give the folder itself.
    if (!deleted.filePath.empty())
        remove(PathOf(deleted), error);
    return true;
}

bool CustomAnimStore::ShuffleIndexBasedOn(const std::vector<std::string>& guids)
{
    const Alone alone(*this);
    Index changed = index;
    auto next = changed.anims.begin();
    // With A B C D and the guids D, B the steps are D A B C and D B A C. The search starts at
    // next, so unknown guids and repeated ones change nothing.
    for (const std::string& guid : guids)
    {
        auto found =
            std::find_if(next, changed.anims.end(), [&](const AnimMeta& meta) { return meta.contents->guid == guid; });
        if (found != changed.anims.end())
            std::rotate(next++, found, found + 1);
    }
    return SaveIndexFile(std::move(changed));
}

// --- Whole files

std::optional<CustomAnimStore::CompressedAnimation> CustomAnimStore::GetCompressedAnimationData(
    std::string_view guid) const
{
    size_t place = Find(guid);
    if (place == index.anims.size() || index.anims[place].filePath.empty())
        return std::nullopt;
    auto data = engine::ReadFile(PathOf(index.anims[place]));
    if (!data)
        Log::Error("The animation '{}' can't be read", guid);
    return data ? std::optional(CompressedAnimation{index.anims[place].compress, std::move(*data)}) : std::nullopt;
}

void CustomAnimStore::SetCompressedAnimationData(std::string_view guid, const CompressedAnimation& animation, Keep keep)
{
    if (Find(guid) < index.anims.size())
        return;
    auto contents = ToContents(animation.data, animation.compress);
    if (!contents || (keep == Keep::Permanently && !IsPlain(guid)))
    {
        Log::Error("Create custom animation from compressed data failed.");
        return;
    }
    AnimMeta meta{.md5sum = GetMD5Hash(animation.data), .compress = animation.compress};
    meta.contents = std::make_shared<AnimContents>(std::move(*contents));
    if (keep == Keep::Temporarily)
        index.anims.push_back(std::move(meta));
    else
    {
        meta.filePath = guid;
        const Alone alone(*this);
        // The size is read after Alone, which may have loaded more or fewer entries.
        SaveAnimContents(std::move(meta), index.anims.size());
    }
}

void CustomAnimStore::PurgeTemporaryAnimations()
{
    std::erase_if(index.anims, [](const AnimMeta& meta) { return meta.filePath.empty(); });
}

std::optional<CustomAnimStore::AnimContents> CustomAnimStore::ToContents(std::string_view bytes, ECompress compress)
{
    auto packed = compress == ECompress::Zip ? Unzip(bytes) : std::optional(std::string(bytes));
    auto contents = packed ? engine::FromMessagePack<AnimContents>(*packed) : std::nullopt;
    if (!contents)
        Log::Error("Deserialize AnimContents failed.");
    return contents;
}

std::string CustomAnimStore::FromContents(const AnimContents& contents, ECompress compress)
{
    std::string bytes = engine::ToMessagePack(contents);
    return compress == ECompress::Zip ? Zip(bytes) : bytes;
}

std::string CustomAnimStore::GetMD5Hash(std::string_view bytes) { return UpperCaseMd5(bytes); }
