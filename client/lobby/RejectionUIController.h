#pragma once

#include "engine/scene/Component.h"

namespace engine
{
class Button;
class Text;
} // namespace engine

// Says in the scene "rejected" why the player was not let in, and leads back to the lobby.
class RejectionUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void OnClicked();

private:
    engine::Routine AcceptClicks();

    engine::Ref<engine::Text> titleText, reasonValueText;
    engine::Ref<engine::Button> okButton;
};
