/*
 * Keeps one bubble for each tile in a map, moves the bubbles with the camera after every frame,
 * and drops those whose time is over. Display makes or reuses the bubble of a tile; Type puts an
 * input field into it and, when typing ends, turns it into plain speech or removes it.
 */
#include "client/wings/speech/PlaceSpeechesController.h"

#include "engine/scene/Runtime.h"
#include "engine/text/Utf16.h"
#include "engine/ui/Canvas.h"

void PlaceSpeechesController::Describe(engine::Fields& fields)
{
    fields(NAMED(camera));
    fields("bubble", bubbleTemplate);
    fields("field", fieldTemplate);
    fields(NAMED(curseSound));
}

// A curse by a cursed speaker is a brighter purple than one by others, while his other speech is
// paler than the usual black.
static engine::Color ColorOf(PlaceSpeechesController::Kind kind, bool byCursed)
{
    if (kind == PlaceSpeechesController::Kind::Cursing)
        return byCursed ? engine::Color{0.875f, 0, 0.875f, 1} : engine::Color{0.5f, 0, 0.5f, 1};
    return byCursed ? engine::Color{0.6f, 0.5f, 0.62f, 1} : engine::Color::black; // pale
}

void PlaceSpeechesController::Display(TilePosition tile, const std::string& text, Kind kind, bool byCursed)
{
    Bubble& bubble = bubbles[tile];
    if (!bubble.text)
        bubble.text = &engine::Copy(*bubbleTemplate, &object());
    // Longer texts stay longer: 12 UTF-16 units give 12 / 5 + 3 = 5, as the division is between
    // whole numbers.
    bubble.text->SetText(text, double(engine::Utf16Length(text) / 5 + 3), ColorOf(kind, byCursed), 0);
    if (kind == Kind::Cursing)
        curseSound->Play();
    Place(tile, bubble);
}

void PlaceSpeechesController::Type(
    TilePosition tile, const std::string& placeholder, int limit, std::function<void(std::string)> done)
{
    constexpr float wide = 300;
    // The empty text makes sure that the tile has a bubble, which the lines below use without a
    // check.
    Display(tile, "");
    Bubble& bubble = bubbles[tile];
    bubble.text->rect().width(wide);
    bubble.field = &engine::Copy(*fieldTemplate, bubble.text->object().child("body"));
    bubble.field->limit(limit);
    bubble.field->placeholderText(placeholder);
    bubble.ended = bubble.field->ended.Add(
        [this, tile, done = std::move(done)](const std::string& typed)
        {
            // Copied first, because typed may refer to the contents of the field that is destroyed
            // next.
            const std::string text = typed;
            Bubble& ended = bubbles[tile];
            engine::Destroy(&ended.field->object());
            ended.field = nullptr;
            if (text.empty())
                engine::Destroy(&ended.text->object());
            else
                Display(tile, text);
            // This is called for an empty text too, so the caller learns that typing has ended
            // either way.
            done(text);
        });
    bubble.field->Activate();
}

void PlaceSpeechesController::OnAfterFrame()
{
    for (auto entry = bubbles.begin(); entry != bubbles.end();)
    {
        auto& [tile, bubble] = *entry;
        // A bubble with a field stays even when it is due, or it would vanish while the player is
        // still typing.
        if (bubble.text && bubble.text->isDue() && !bubble.field)
            engine::Destroy(&bubble.text->object());
        if (bubble.text)
            Place(tile, bubble);
        // Erasing returns the next entry, which is why the loop header doesn't advance.
        entry = bubble.text ? std::next(entry) : bubbles.erase(entry);
    }
}

void PlaceSpeechesController::Place(TilePosition tile, Bubble& bubble)
{
    constexpr float aboveGround = 1;
    // The y of a tile is the z of the world; the height is the same for every bubble.
    engine::Canvas::MoveTo(bubble.text->rect(), engine::Vector2(camera->WorldToScreen({tile.x, aboveGround, tile.y})));
}
