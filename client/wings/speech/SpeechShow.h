/*
 * Drives a PlaceSpeechesController by hand, with one operation for each way to speak. Each
 * operation has its own tile, so a new text replaces only the one that the same operation showed
 * before.
 */
#pragma once

#include "client/wings/speech/PlaceSpeechesController.h"

// Has somebody speak in the gallery, in all ways that there are.
class SpeechShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(speeches, heard, eye));
        fields.Operation("Say", &SpeechShow::Say);
        fields.Operation("Write", &SpeechShow::Write);
        fields.Operation("Curse", &SpeechShow::Curse);
        fields.Operation("Type", &SpeechShow::Type);
    }
    void OnCreate() override { eye->SetParent(nullptr, engine::Placement::KeepLocal); } // looks at a world, not a page

    void Say(const std::string& text) { speeches->Display({-1, -1}, text); }
    void Write(const std::string& text)
    {
        // The last argument makes the speaker a cursed one, so this text appears in the pale
        // colour instead of black.
        speeches->Display({1, -2}, text, PlaceSpeechesController::Kind::Written, true);
    }
    void Curse(const std::string& text) { speeches->Display({-1, -3}, text, PlaceSpeechesController::Kind::Cursing); }
    void Type(const std::string& placeholder)
    {
        // At most 20 is passed as the limit. Ending with nothing typed empties heard as well,
        // since the callback also gets an empty text.
        speeches->Type({0, -5}, placeholder, 20, [this](const std::string& text) { heard->text(text); });
    }

private:
    engine::Ref<PlaceSpeechesController> speeches;
    engine::Ref<engine::Text> heard;
    engine::Ref<engine::SceneObject> eye;
};
