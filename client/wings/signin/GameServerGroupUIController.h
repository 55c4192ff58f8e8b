#pragma once

#include "client/core/text/LanguageVariedText.h"
#include "engine/ui/Text.h"

// The heading of a group of game servers, with what sets them apart if that is said.
class GameServerGroupUIController : public engine::Component
{
public:
    void SetTierDescription(const LanguageVariedText& description)
    {
        tierDescriptionText->text(description.text());
        tierDescriptionText->object().active(!description.text().empty());
    }
    void Describe(engine::Fields& fields) override { fields(NAMED(tierDescriptionText, childrenRoot)); }
    void OnCreate() override { tierDescriptionText->object().active(false); }

    engine::SceneObject& rows() const { return *childrenRoot; } // those of its servers

private:
    engine::Ref<engine::Text> tierDescriptionText;
    engine::Ref<engine::SceneObject> childrenRoot;
};
