#pragma once

#include "client/kit/thumbnails/HintBookPreviewButton.h"

// For game masters: refills the own character, finishes the work on a technology, and brings the thing that the hint
// book has shown last. It rests at the edge of the screen until its title is tapped. Only `--master` brings it, and the
// settings of a life hide it; whether the server listens is up to the server.
class GameMasterUIController : public engine::Component
{
public:
    void OnObjectShownInICB(uint32_t objectId);
    void OnToggleVisibility();

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;

private:
    engine::Ref<engine::Element> panel;
    engine::Ref<engine::Button> title, healButton, finishTechButton, spawnObjectButton;
    engine::Ref<HintBookPreviewButton> objectPreviewButton;
    float restingOffset = 0;
    std::string objectName; // that can be brought
};
