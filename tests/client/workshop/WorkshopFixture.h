/*
 * Opens a workshop scene in a window of 1280 by 720, for tests that use the pointer. Component
 * types, content and the scene builder have to be in place before the scene is loaded, so the
 * order in the constructor matters.
 */
#pragma once

#include "client/interaction/RegisterInteraction.h"
#include "client/map/RegisterMap.h"
#include "client/workshop/RegisterWorkshop.h"
#include "engine/draw/Cameras.h"
#include "engine/draw/RegisterDraw.h"
#include "engine/draw/Sprite.h"
#include "engine/store/DataFolder.h"
#include "tests/engine/ui/UiFixture.h"

// The scenes of the workshop, with a pointer.
struct WorkshopTest : engine::UiTest
{
    engine::TemporaryDataFolder data;
    engine::Connection drawing;

    explicit WorkshopTest(const std::string& scene) : UiTest({1280, 720})
    {
        engine::RegisterDraw();
        RegisterMap();
        RegisterWorkshop();
        auto built = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content";
        engine::Sprite::OpenAtlas(built / "art");
        resources.AddFolder("content");
        input.LoadActions(*resources.Read("input/actions.xml"));
        runtime->buildScene = [&](const std::string& name, engine::SceneObject& root)
        { templates.BuildScene(name, root); };
        // Added before the interface, which therefore is drawn on top, and kept as a member so
        // that the connection lasts as long as the test.
        drawing = runtime->draw.Add(
            [&]
            {
                window->Clear();
                engine::Cameras::Draw();
            });
        ui.emplace(input); // draws after the cameras
        runtime->LoadScene(scene);
        // Lets the scene start and settle, so tests find its first results ready.
        Frame();
        Frame();
        Frame();
    }

    template <typename T>
    T& Find()
    {
        // The scene must hold a T, as the result is not checked for null.
        return *runtime->Find<T>();
    }
    void SavePicture(const std::string& name)
    {
        window->Capture().SavePng(std::filesystem::temp_directory_path() / (name + ".png"));
    }
};
