#pragma once

#include "client/customanim/playback/CustomAnimPlaybackCore.h"
#include "client/customanim/store/CustomAnimStore.h"
#include "engine/scene/Singleton.h"

// The player's own animations, in the data folder, and what the program brings: some to begin with, and the phases that
// all jumps share.
class CustomAnimManager : public engine::Singleton<CustomAnimManager>, public CustomAnimStore
{
public:
    // What the packaged list of animations is enciphered with; on the disk a setting decides.
    static constexpr std::string_view packagedPassPhrase = "Driftwood-and-gulls7";

    void OnCreate() override;

    std::optional<CustomAnimData::AnimDataPack> LoadPack(std::string_view guid) const; // none: no such one, or damaged

    CustomAnimPlaybackCore takeoffAnim, landingAnim;
    const CustomAnimData::AnimDataPack& defaultJumpState() const { return jumpState; } // what a new jump begins with

private:
    void InstallDefaultAnimations(const std::string& passPhrase);

    CustomAnimData::AnimDataPack jumpState;
};
