#pragma once

#include "client/contracts/IKnowledge.h"
#include "client/core/actions/ActionManager.h"
#include "client/core/text/Terms.h"
#include "engine/scene/Runtime.h"

// The packaged catalogues, opened as the game opens them, for a player who knows everything.
//     World world("build/release/content");
//     fmt::print("{}", world.Actions("stone.sharp", "reed", "stick"));
class World : public IKnowledge
{
public:
    explicit World(const std::filesystem::path& content); // throws std::runtime_error, saying what is wrong

    // What an object is, can do, is made from and is good for.
    std::string Describe(std::string_view object) const;

    // What a player can do with these in the hands ("nothing" for an empty one) on the target.
    std::string Actions(std::string_view mainHand, std::string_view offhand, std::string_view target) const;

    const Game::ActionManager& actions() const { return *index; }

    bool HasKnowledgeOf(uint32_t) const override { return true; }

private:
    engine::Runtime runtime;
    std::unique_ptr<Game::ActionManager> index;
};
