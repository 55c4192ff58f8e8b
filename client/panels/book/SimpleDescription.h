#pragma once

#include "client/panels/book/TransitionRow.h"

namespace HintBook
{

// Tells in words, line by line, how a row is done. Empty for a row that gives nothing.
struct SimpleDescription
{
    static std::string Tell(
        const TransitionRow& row, const Data::Actions::IAction& action, const Game::Services::IPlayerService& player);

    // How the player's skill compares with the one that is asked for.
    static std::string TellSkill(Data::Actions::SkillType skill, int level, int required);
};

} // namespace HintBook
