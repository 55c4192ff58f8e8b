/*
 * Builds the whole HUD over an empty world for tests to derive from. The constructor registers the
 * components, loads content and input actions, creates the managers and the session, and only then
 * copies the HUD template and runs a first frame. Tests let time pass with Seconds() and look at
 * the result with Read().
 */
#pragma once

#include "client/hud/PCUIController.h"
#include "client/hud/RegisterHud.h"
#include "client/interaction/RegisterInteraction.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/CommandHandler.h"
#include "client/session/services/GameServices.h"
#include "engine/draw/Sprite.h"
#include "engine/sound/RegisterSound.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "tests/client/kit/KitFixture.h"

// The interface of the game as players have it, over a world in which nothing has happened yet.
struct HudTest : KitTest
{
    MessageBroker broker;
    GameSession* session = nullptr;
    Game::PlayerManager* people = nullptr;
    // Optional because it needs the session, which is first created in the constructor's body.
    std::optional<Game::Services::GameServices> services;
    engine::SceneObject* hud = nullptr;

    HudTest()
    {
        engine::RegisterSound();
        RegisterInteraction();
        RegisterHud();
        // Starts from the place of the executable, so the tests find the content whatever the
        // current directory is.
        resources.AddFolder(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content");
        input.LoadActions(*resources.Read("input/actions.xml"));
        engine::NewObject("instances").Add<Game::InstanceManager>();
        people = &engine::NewObject("people").Add<Game::PlayerManager>();
        session = &engine::NewObject("session").Add<GameSession>();
        session->commands = &engine::NewObject("commands").Add<Protocol::Command::CommandHandler>();
        services.emplace(broker, *session);
        hud = &engine::Copy(*templates.Get("hud/Hud"));
        Frame();
    }
    void Seconds(double seconds)
    {
        // 1.1 seconds are 11 frames; the small margin keeps a rounding remainder from adding
        // another. Parts of a step are rounded up, so 0.25 runs three frames.
        for (; seconds > 1e-6; seconds -= 0.1)
            Frame(0.1);
    }
    // Everything that can be read below an object.
    static std::string Read(engine::SceneObject& object)
    {
        std::string all;
        // Texts are joined in the order visited, as in "other|ok"; inactive ones are left out, so
        // a hidden cover reads as empty.
        object.ForEach<engine::Text>(
            engine::Inactive::Leave, [&](engine::Text& text) { all += (all.empty() ? "" : "|") + text.text(); });
        return all;
    }
    std::string Read(std::string_view path) { return Read(*hud->child(path)); }
};
