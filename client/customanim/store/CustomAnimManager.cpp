/*
 * Puts the packaged animations into the player's data folder, opens the store there and loads the
 * jump phases from the program's resources. OnCreate does this in a fixed order, since the list
 * has to be in place before Open reads the folder. Afterwards LoadPack decodes a stored animation
 * by its guid.
 */
#include "client/customanim/store/CustomAnimManager.h"

#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/store/DataFolder.h"
#include "engine/store/File.h"
#include "engine/store/Preferences.h"

using namespace engine;
using CustomAnimData::AnimDataPack;

static constexpr const char* kDefaultAnimInstalledTag = "DefaultAnimationInstalled";
static constexpr std::string_view packagedFolder = "DefaultAnimations/";

struct CustomAnimSettings
{
    std::string indexPassPhrase;
    void Describe(Fields& fields) { fields(NAMED(indexPassPhrase)); }
};

static std::optional<AnimDataPack> ToPack(const CustomAnimStore::AnimContents& contents)
{
    AnimDataPack pack;
    bool read = pack.DeserializeFromBytes(contents.rawData.content, contents.version);
    return read ? std::optional(std::move(pack)) : std::nullopt;
}

static AnimDataPack LoadJumpAnimation(const std::string& name)
{
    auto file = Resources::Current().Read(fmt::format("{}Jump/{}", packagedFolder, name));
    auto contents = file ? CustomAnimStore::ToContents(*file, CustomAnimStore::ECompress::Zip) : std::nullopt;
    auto pack = contents ? ToPack(*contents) : std::nullopt;
    // A failure is only logged; the caller gets an empty pack and start-up goes on.
    if (!pack)
        Log::Error("Load animation {} failed", name);
    return pack.value_or(AnimDataPack{});
}

void CustomAnimManager::OnCreate()
{
    CustomAnimSettings settings;
    Templates::Current().ReadRecord("CustomAnimations", settings);
    // The list is written with the same phrase that Open gets next.
    InstallDefaultAnimations(settings.indexPassPhrase);
    Open(DataFolder(), settings.indexPassPhrase);
    takeoffAnim.LoadTracksFromAnimDataPack(LoadJumpAnimation("takeoff"));
    landingAnim.LoadTracksFromAnimDataPack(LoadJumpAnimation("landing"));
    jumpState = LoadJumpAnimation("default");
}

// Once, and never over a list that is there already. The list comes last: without it nothing is installed.
void CustomAnimManager::InstallDefaultAnimations(const std::string& passPhrase)
{
    Preferences& preferences = Preferences::Player();
    // Once the mark is set, a player who removes the list doesn't get these animations back.
    if (preferences.GetBool(kDefaultAnimInstalledTag))
        return;
    FileLock lock(DataFolder() / lockName);
    std::lock_guard alone(lock); // another program may just be doing it
    std::error_code error;
    // Looked up under the lock: a program that had to wait finds the other's list, copies nothing
    // and just sets the mark.
    if (!exists(DataFolder() / indexName, error))
    {
        auto text = Resources::Current().Read(fmt::format("{}{}", packagedFolder, indexName));
        auto index = text ? ReadIndex(*text, packagedPassPhrase) : std::nullopt;
        if (!index)
            return;
        for (const AnimMeta& meta : index->anims)
        {
            auto file = Resources::Current().Read(fmt::format("{}{}", packagedFolder, meta.filePath));
            // Leaving early keeps the mark unset, so the next start tries again and writes the
            // files already copied once more.
            if (!file || !WriteFile(DataFolder() / meta.filePath, *file))
                return;
        }
        // The list was read with the packaged phrase and is enciphered anew with the one from the
        // settings.
        if (!WriteFile(DataFolder() / indexName, WriteIndex(*index, passPhrase)))
            return;
    }
    preferences.SetBool(kDefaultAnimInstalledTag, true);
    preferences.Save();
}

std::optional<AnimDataPack> CustomAnimManager::LoadPack(std::string_view guid) const
{
    const AnimContents* contents = LoadAnimation(guid);
    // Decoded afresh on each call, so the caller owns its pack and may change it.
    return contents ? ToPack(*contents) : std::nullopt;
}
