#pragma once

#include "client/contracts/IThumbnails.h"
#include "client/core/text/StringManager.h"
#include "client/session/services/ChatOwner.h"
#include "engine/ui/Image.h"

// The small portrait of a player: the upper part of what the character looks like now.
class AvatarView : public engine::Component
{
public:
    void Show(const Game::GroupChat::ChatOwner& owner)
    {
        avatarImage->enabled(false);
        if (IThumbnails* thumbnails = IThumbnails::CurrentOrNone())
            picture =
                thumbnails->Get(Data::StringManager::StringId(fmt::format("{}~{}", owner.state, owner.hairCode)), *this,
                    [this](const engine::Sprite& taken)
                    {
                        if (!avatarImage) // destroyed in this frame
                            return;
                        avatarImage->sprite(taken);
                        avatarImage->enabled(bool(taken));
                    });
    }

    void Describe(engine::Fields& fields) override { fields(NAMED(avatarImage)); }

private:
    engine::Ref<engine::Image> avatarImage;
    engine::Connection picture;
};
