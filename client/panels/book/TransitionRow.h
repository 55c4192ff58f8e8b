#pragma once

#include "client/core/actions/MultiPartCombineAction.h"
#include "client/core/actions/SingleTargetAction.h"
#include "client/services/IPlayerService.h"

namespace HintBook
{

// One way to make something as the hint book draws it: things to hold and to click on, signs between them, and what
// comes out. FullTransitionView shows it, SimpleDescription tells it in words.
struct TransitionRow
{
    enum class ButtonType
    {
        Tech, // tools, fires, vessels, grounds
        Resource,
        Result,
        Multi, // holds the ingredients
        Animal,
        ColorResult,
    };
    enum class Sign
    {
        Collect,
        Deposit,
        Harvest,
        Holder,
        Merge,
        Pour,
        Time,
        Tool,
        Paint,
        Produces,
        ProducesWithTime,
    };
    struct Thing
    {
        ButtonType type{};
        std::vector<uint32_t> alternatives; // of which any will do; {0}: a bare hand
        std::string amount;
        bool inHand = false;
        bool inside = false; // an ingredient that lies in the vessel before it
        size_t chosen = 0;   // the alternative that is shown

        uint32_t id() const { return alternatives[chosen]; }
        std::string name() const;
    };
    using Part = std::variant<Thing, Sign>;
    std::vector<Part> parts;
    std::vector<Thing> things() const;

    // `onlyObject`: where it is one of several alternatives, it stands alone; 0 for none. Of the others, those that
    // the player doesn't know are left out if `currentTech` is set.
    TransitionRow(
        const Data::Actions::IAction& action, const IKnowledge& player, uint32_t onlyObject, bool currentTech);

private:
    using Single = Data::Actions::SingleTargetValues;

    void Build(const Data::Actions::IAction& action);
    void AddAction(const Single& action);
    void AddHeating(const Single& action);
    void AddFetching(const Single& action);
    void AddUseOfGround(const Single& action);
    void AddAnimal(const Single& action);
    void AddCombination(const Data::Actions::MultiPartValues& action);

    enum class Held
    {
        No,
        Yes
    };
    void Add(uint32_t id, ButtonType type, Held held = Held::No, std::string amount = "");
    void Add(const std::optional<Data::Actions::Ingredient>& part, ButtonType type, Held held);
    void AddTools(const Single& action);
    void AddParts(const Single& action, const std::string& firstAmount = "");
    void AddGround(const Single& action);
    void AddProduct(const Single& action);
    void AddIcon(const Single& action);
    void AddEquals(const Single& action);
    void AddSign(Sign sign) { parts.emplace_back(sign); }
    void AddThing(Thing thing);

    const IKnowledge& player;
    const uint32_t onlyObject;
    const bool currentTech;
};

} // namespace HintBook
