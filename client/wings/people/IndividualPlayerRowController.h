#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "engine/ui/Text.h"

class PlayerBrowserUIController;

// Somebody who lives, by name and age. A click chooses whom to watch.
class IndividualPlayerRowController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    // An age below 0 isn't known.
    void Display(PlayerBrowserUIController& browser, uint64_t playerId, const std::string& playerName, int playerAge,
        bool watched);
    void ShowWatched(bool watched);
    uint64_t playerId() const { return ownPlayerId; }

private:
    engine::Ref<engine::Text> playerNameText;
    engine::Ref<SkinnableButton> selectButton;
    engine::Ref<engine::Image> indicatorImage;
    engine::Sprite watchIcon, ignoreIcon;

    engine::Ref<PlayerBrowserUIController> browser;
    uint64_t ownPlayerId = 0;
    bool isWatched = false;
};
