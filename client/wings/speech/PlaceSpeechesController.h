#pragma once

#include "client/contracts/TilePosition.h"
#include "client/hud/speech/TypedTextController.h"
#include "engine/draw/Camera.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/InputField.h"

// Speech bubbles over places of the world, one a tile: what is said there, written or cursed, or being typed in the
// bubble itself.
class PlaceSpeechesController : public engine::Component
{
public:
    enum class Kind
    {
        Said,
        Written,
        Cursing
    };

    void Describe(engine::Fields& fields) override;
    void OnAfterFrame() override;

    void Display(TilePosition tile, const std::string& text, Kind kind = Kind::Said, bool byCursed = false);
    // Hands over what was written; nothing written is nothing said.
    void Type(TilePosition tile, const std::string& placeholder, int limit, std::function<void(std::string)> done);

private:
    struct Bubble
    {
        engine::Ref<TypedTextController> text;
        engine::Connection ended;
        engine::Ref<engine::InputField> field; // while it is typed in
    };
    void Place(TilePosition tile, Bubble& bubble);

    engine::Ref<engine::Camera> camera;
    engine::Ref<TypedTextController> bubbleTemplate;
    engine::Ref<engine::InputField> fieldTemplate;
    engine::Ref<engine::AudioSource> curseSound;
    std::unordered_map<TilePosition, Bubble, TilePositionHash> bubbles;
};
