/*
 * Turns a profile into one block of text, the lives first and then a line for each skill, and puts
 * it into a Text among its children; it is a snapshot, so a changed profile needs another Init.
 */
#pragma once

#include "client/core/player/PlayerProfile.h"
#include "engine/ui/Text.h"

// What an account has, in plain words.
class PlayerProfileViewController : public engine::Component
{
public:
    void Init(const Game::PlayerProfile& profile)
    {
        std::string view = fmt::format("Lives: {}\nSkills:\n", profile.lives);
        for (auto& skill : profile.skills)
            view += fmt::format("  {} - level {}, {} XP\n", ToText(skill.type), skill.level, skill.experience);
        object().GetInChildren<engine::Text>(engine::Inactive::Include)->text(view);
    }
};
