#pragma once

#include "client/core/settings/Setting.h"
#include "engine/event/Event.h"

// What the player has chosen, for the whole run and the next ones. Read a setting by calling it, change it by
// calling it with a value:
//     auto& settings = GlobalSettingsManager::Current();
//     settings.renderScale(settings.renderScale() / 2);
class GlobalSettingsManager
{
public:
    static GlobalSettingsManager& Current();
    GlobalSettingsManager();

    // Frame rate, orientation, shadows: the program listens and puts them into force.
    engine::Event<> displayChanged;
    engine::Event<> seeBehindChanged; // SeeBehindWallOption

    // --- Graphics
    Setting<int> targetFPSLevel{"TargetFPSLevel", 1, [this] { displayChanged(); }};
    std::optional<int> targetFrameRate() const; // of that level; none when the level says nothing
    Setting<float> renderScale{"Graphics.RenderScale", 0.7f};
    Setting<bool> postProcessing{"Graphics.PostProcessing2", defaultPostProcessingSetting};
    Setting<bool> shadowIsOn{"Graphics.ShadowIsOn", true, [this] { displayChanged(); }};
    Setting<bool> shadowLowRes{"Graphics.ShadowLowResolution", false, [this] { displayChanged(); }};
    int shadowResolution() const { return shadowLowRes() ? 1024 : 2048; }
    Setting<int> meshQualityLevel{"Graphics.MeshQualityLevel", 1}; // 0 low, 1 medium, 2 high
    static constexpr bool defaultPostProcessingSetting = true;

    // --- Camera and screen
    enum Orientation
    {
        Portrait,
        Landscape,
        Automatic,
    };
    Setting<int> orientationMode{"OrientationMode", Automatic, [this] { displayChanged(); }};
    Setting<int> cameraSizeLevel{"CameraSizeLevel", 0};
    Setting<float> cameraFollowSpeed{"Graphics.CameraFollowSpeed", 4};
    static constexpr float cameraAspectToSizeScalerMinValue = 5.5f, cameraAspectToSizeScalerMaxValue = 11;
    float cameraAspectToSizeScaler() const { return zoom(); }
    void cameraAspectToSizeScaler(float value); // clamped
    Setting<int> SeeBehindWallOption{"SeeBehindWallOption", 0, [this] { seeBehindChanged(); }};

    // --- Sound. Volumes go from 0 to 1.
    Setting<bool> muteSound{"MuteSound", false, [this] { ApplySound(); }};
    Setting<float> ambientVolume{"AmbientVolume", 0.5f, [this] { ApplySound(); }};
    Setting<float> actionVolume{"ActionVolume", 0.5f, [this] { ApplySound(); }};
    void ApplySound() const;           // call it once there is a mixer
    void muteGameSoundsVolume() const; // for a while; the settings stay
    void recoverGameSoundsVolume() const { ApplySound(); }

    // --- Play
    Setting<int> LMBOption{"LBMOption", 1}; // whether the first click already does what is offered
    Setting<bool> displayActionShortcuts{"DisplayActionShortcuts", false};
    Setting<bool> tutorialMode{"EnterTutorialMode", true};
    Setting<bool> dontStarve{"DontStarve", false};
    Setting<bool> useBWFForSpeeches{"UseBWFForSpeeches", true}; // hide bad words
    Setting<bool> playerDisableAd{"PlayerDisableAd", false};

    // --- Language and region
    std::string firstLanguage() const { return "zh"; }
    Setting<std::string> secondLanguage{"SecondLanguage", ""};
    const std::string& region() const { return headServers(); }
    void region(const std::string& name); // a preview region is chosen for this run only

    // --- What the player has seen already
    Setting<bool> hasEverShownOrientationInstruction{"HasEverShownOrientationInstruction", false};
    Setting<bool> gestureVideoPlayed{"GestureVideoEverPlayed", false};
    Setting<bool> everRetrievedPrivateServers{"EverRetrievedPrivateServers", false};
    bool aboutInfoDisplayed() const; // of this version
    void aboutInfoDisplayed(bool displayed);

    // --- Never in this edition, whatever is stored
    bool nudityInGame() const { return false; }
    void nudityInGame(bool value) { nudity(value); }
    bool nudityInLobby() const { return false; }
    void nudityInLobby(bool value) { lobbyNudity(value); }
    bool useOldTutorial() const { return false; }

private:
    Setting<float> zoom{"CameraAspectToSizeScaler", 9.35f};
    Setting<std::string> headServers{"Region", ""};
    Setting<std::string> aboutSeenAt{"CreditDisplayedAtFullVersion", "never"};
    Setting<bool> nudity{"NudityInGame", true}, lobbyNudity{"NudityInLobby", true};
};
