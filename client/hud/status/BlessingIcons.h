#pragma once

#include "client/hud/status/BlessingIconConfiguration.h"
#include "client/hud/status/StatusIcon.h"
#include "engine/content/Templates.h"

// Shows the blessings in force beside the values that they raise. Those with the same picture form a stack.
class BlessingIcons : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override; // follows the blessings in force; one that is paused isn't

    void AddActiveBlessing(const Game::Blessing::BlessingDef& def);
    void RmvActiveBlessing(const Game::Blessing::BlessingDef& def);

private:
    enum class Row
    {
        Health,
        Food,
        Stamina,
        Temperature
    };
    struct Stack
    {
        size_t mapping; // by which the stacks of a row are ordered
        engine::Ref<StatusIconStack> icons;
    };

    void Show(const Game::Blessing::BlessingDef& def, bool inForce);
    static std::span<const Row> RowsOf(Game::Blessing::BlessingEffect effect);
    void Add(Row row, size_t mapping);
    void Remove(Row row, size_t mapping);

    engine::Asset<BlessingIconConfiguration> config;
    engine::Ref<StatusIconStack> stackTemplate;
    std::array<engine::Ref<engine::SceneObject>, 4> roots;
    std::array<std::vector<Stack>, 4> stacks;
    std::set<int> shown; // ids of definitions
};
