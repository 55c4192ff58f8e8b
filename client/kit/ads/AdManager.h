#pragma once

#include "client/core/settings/GlobalSettingsManager.h"

// Short films that a player can watch in exchange for something.
struct IAdManager
{
    virtual ~IAdManager() = default;

    virtual bool isSystemOn() const = 0;
    virtual bool isDisabledByPlayer() const = 0;
    virtual void isDisabledByPlayer(bool value) = 0;
    virtual void Initialize() = 0;
    virtual bool isInitializationComplete() const = 0;
    virtual bool isVideoAdAllowed() const = 0;
    virtual bool isVideoAdAvailable() const = 0;
    // False when none starts; then nobody calls back. The answer tells whether it was watched to its end.
    virtual bool playVideoAd(std::function<void(bool watched)> finished) = 0;
};

// This edition has none.
class NoAdManager : public IAdManager
{
public:
    bool isSystemOn() const override { return false; }
    bool isDisabledByPlayer() const override { return false; }
    void isDisabledByPlayer(bool) override {}
    void Initialize() override {}
    bool isInitializationComplete() const override { return true; }
    bool isVideoAdAllowed() const override { return false; }
    bool isVideoAdAvailable() const override { return false; }
    bool playVideoAd(std::function<void(bool watched)>) override { return false; }
};

// Pretends to show one that anybody watches to its end.
class TestAdManager : public IAdManager
{
public:
    bool isSystemOn() const override { return true; }
    bool isDisabledByPlayer() const override { return GlobalSettingsManager::Current().playerDisableAd(); }
    void isDisabledByPlayer(bool value) override { GlobalSettingsManager::Current().playerDisableAd(value); }
    void Initialize() override {}
    bool isInitializationComplete() const override { return true; }
    bool isVideoAdAllowed() const override { return true; }
    bool isVideoAdAvailable() const override { return true; }
    bool playVideoAd(std::function<void(bool watched)> finished) override;

private:
    bool isPlaying = false;
};

// Offers of films are shown only where showAdOption() says so.
struct AdUtils
{
    static IAdManager& GetManager() { return *instance; }
    static bool showAdOption() { return instance->isSystemOn() && !instance->isDisabledByPlayer(); }

    static inline std::unique_ptr<IAdManager> instance = std::make_unique<NoAdManager>();
};

// A film that the player watches, to be awaited, or why he doesn't:
//     const VideoAd film = VideoAd::Play();
//     co_await film;
//     if (film.state() == VideoAd::State::Watched)
class VideoAd
{
public:
    enum class State
    {
        None,    // there is none to watch; players wait instead
        Refused, // another one is running, say
        Playing,
        BrokenOff,
        Watched,
    };
    static constexpr int secondsToWait = 45;

    static VideoAd Play();
    State state() const { return *current; }
    bool finished() const { return state() != State::Playing; }

private:
    std::shared_ptr<State> current = std::make_shared<State>(State::None);
};
