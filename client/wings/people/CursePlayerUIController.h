#pragma once

#include "client/core/text/CultureManager.h"
#include "client/kit/theme/SkinnableButton.h"
#include "engine/ui/Text.h"

// Asks whether somebody should be banished. There is no server that counts the votes: both answers close it.
class CursePlayerUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(okButton, cancelButton, contentText)); }
    void OnCreate() override
    {
        for (auto& button : {okButton, cancelButton})
            Listen(button->onClick, [this] { object().active(false); });
    }
    void DisplayInfo(const std::string& playerName)
    {
        object().active(true);
        contentText->text(
            CultureManager::Format(CultureManager::Tr::ui("Vote to banish {0: player name}?"), playerName));
    }

private:
    engine::Ref<SkinnableButton> okButton, cancelButton;
    engine::Ref<engine::Text> contentText;
};
