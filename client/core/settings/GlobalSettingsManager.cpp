/*
 * Corrects some settings after they are read and puts sound and region into force. The functions
 * that reach the Mixer do nothing while none exists, so the volumes take effect only with an
 * ApplySound made after that.
 */
#include "client/core/settings/GlobalSettingsManager.h"

#include "client/contracts/RegionName.h"
#include "client/core/settings/VersionManager.h"
#include "engine/sound/Mixer.h"

using engine::Mixer;
using engine::SoundGroup;

GlobalSettingsManager& GlobalSettingsManager::Current()
{
    static GlobalSettingsManager manager;
    return manager;
}

GlobalSettingsManager::GlobalSettingsManager()
{
    // These two are chosen anew each time.
    if (targetFPSLevel() > 1)
        targetFPSLevel(1);
    LMBOption(1);
    if (IsPreviewRegion(region()))
        region(GetNonPreviewRegion(region()));
    ApplySound();
}

std::optional<int> GlobalSettingsManager::targetFrameRate() const
{
    constexpr std::array rates{30, 60, 10000};
    int level = targetFPSLevel();
    // Level 1 gives 60; -1 or 3 gives none.
    return level >= 0 && size_t(level) < rates.size() ? std::optional(rates[size_t(level)]) : std::nullopt;
}

void GlobalSettingsManager::cameraAspectToSizeScaler(float value)
{
    zoom(std::clamp(value, cameraAspectToSizeScalerMinValue, cameraAspectToSizeScalerMaxValue));
}

void GlobalSettingsManager::ApplySound() const
{
    if (!Mixer::Exists())
        return;
    // Turns a linear volume into decibels: 1 becomes 0 and 0.5 about -6.
    auto decibels = [](float volume) { return 20 * std::log10(volume); };
    Mixer::Current().volume(SoundGroup::Master, muteSound() ? -80 : 0);
    Mixer::Current().volume(SoundGroup::Ambient, decibels(ambientVolume()));
    Mixer::Current().volume(SoundGroup::Sounds, decibels(actionVolume()));
}

void GlobalSettingsManager::muteGameSoundsVolume() const
{
    if (!Mixer::Exists())
        return;
    // Goes around the settings, so the next ApplySound ends the silence, even one caused by moving
    // a volume slider.
    Mixer::Current().volume(SoundGroup::Ambient, -100);
    Mixer::Current().volume(SoundGroup::Sounds, -100);
}

void GlobalSettingsManager::region(const std::string& name)
{
    // Keep leaves the stored region alone, so the next run starts from the last one that was
    // saved.
    if (IsPreviewRegion(name))
        headServers.Keep(name);
    else
        headServers(name);
}

bool GlobalSettingsManager::aboutInfoDisplayed() const
{
    // The full version ends with the data version, so new data alone makes the information count
    // as unseen.
    return aboutSeenAt() == VersionManager::Current().fullVersion();
}

void GlobalSettingsManager::aboutInfoDisplayed(bool displayed)
{
    aboutSeenAt(displayed ? VersionManager::Current().fullVersion() : "never");
}
