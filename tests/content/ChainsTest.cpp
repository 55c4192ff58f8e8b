/*
 * Plays one long crafting run against the built game content, from bare hands to tools, food,
 * clothes and furniture. Life keeps a set of owned names: Make and MakeOnGround ask the world's
 * action menu for a product, and Find adds it to the set once it is offered. Make turns down
 * ingredients that are not in the set yet, so the order of the steps in the test is part of what
 * is tested. Wait follows actions that need nothing but time, such as a sown crop growing ripe.
 */
#include "client/core/text/StringManager.h"
#include "practice/Nature.h"
#include "tools/world/PlainObject.h"
#include "tools/world/World.h"

#include <gtest/gtest.h>

using Data::StringManager;
using zell::data::BiomeId;

// A player who owns nothing but what the island has, and makes things one by one. Each step asks the game's own
// menu, with the things really in the hands.
class Life
{
public:
    // The set begins with the growths and animals that Nature lists. Everything else has to be
    // earned by a step.
    Life()
    {
        practice::Nature nature = practice::Nature::Read(BUILT_CONTENT "/content");
        for (auto& growth : nature.growths)
            owned.insert(growth.object);
        for (auto& [animal, count] : nature.animals)
            owned.insert(animal);
        // An empty hand counts as owned, so that it passes the check in Make. Hold turns the same
        // word into a null object.
        owned.insert("nothing");
    }
    // The string table is static and would outlive this test. The body of a destructor runs before
    // the members go, so world still exists at this point.
    ~Life() { StringManager::Purge(); }

    // What stands in the way of making this; empty when all went well.
    std::string Make(
        const std::string& product, const std::string& mainHand, const std::string& offhand, const std::string& target)
    {
        // A name may hold several things: "bowl:water" is split and needs both bowl and water, and
        // "plant_fibre*3" is cut at the star and needs plant_fibre. Without a star, find gives
        // npos and substr keeps the whole part. Amounts are not checked here, and nothing is ever
        // taken out of owned.
        for (const std::string& thing : {mainHand, offhand, target})
            for (std::string_view part : engine::Split(thing, ':'))
                if (!owned.contains(std::string(part.substr(0, part.find('*')))))
                    return fmt::format("nobody has a {} yet", part);

        // The menu gets plain pointers, so these three must live until the actions have been
        // searched.
        auto main = Hold(mainHand), off = Hold(offhand), on = Hold(target);
        auto& menu = world.actions();
        auto actions = menu.GetCreateActions(main.get(), off.get(), on.get());
        // Picking up is a question of its own and may have no answer. Its action joins the list so
        // that Find treats both kinds alike.
        if (auto pick = menu.GetPickAction(main.get(), off.get(), on.get()))
            actions.push_back(pick);
        // The test compares with an empty text, so a failure prints what the menu offered instead.
        return Find(product, actions) ? "" : "the menu offers: " + world.Actions(mainHand, offhand, target);
    }

    // Here the target is a kind of land and not an object, so the menu is asked with a list of one
    // biome. Success adds the product to owned, which is how water gets there before a step uses
    // "bowl:water".
    std::string MakeOnGround(
        const std::string& product, const std::string& mainHand, const std::string& offhand, BiomeId biome)
    {
        auto main = Hold(mainHand), off = Hold(offhand);
        auto actions = world.actions().GetActions(main.get(), off.get(), std::vector{biome});
        return Find(product, actions) ? "" : "the ground offers no such thing";
    }

    // Fields grow and trees bear fruit. What becomes of this in the end?
    std::string Wait(std::string thing)
    {
        // Ids are tried from 0 until GetAction returns null. A match replaces thing by what it
        // becomes, and the search goes on for that, until a whole pass finds nothing more. The
        // stages must therefore not form a ring.
        for (int id = 0; auto action = world.actions().GetAction(id); id++)
            if (action->action() == Data::Actions::UserAction::HintOnlyTime &&
                action->targetId() == StringManager::StringId(thing))
            {
                thing = StringManager::GetString(action->productId());
                owned.insert(thing);
                // The loop's id++ makes this 0, so the next stage is also found when its action
                // has a lower id than this one.
                id = -1;
            }
        return thing;
    }

private:
    static std::unique_ptr<PlainObject> Hold(const std::string& name)
    {
        return name == "nothing" ? nullptr : PlainObject::Make(name);
    }

    // A template, because the callers pass the results of two different menu questions. The first
    // action with the right product wins.
    template <typename Actions>
    bool Find(const std::string& product, const Actions& actions)
    {
        for (auto& action : actions)
            if (action->productId() == StringManager::StringId(product))
            {
                owned.insert(product);
                // Some actions leave a second thing behind, which is then owned as well. No step
                // below makes "hide", for example, so it has to come in here or from nature.
                if (auto* single = dynamic_cast<const Data::Actions::SingleTargetAction*>(&*action))
                    owned.insert(StringManager::GetString(single->remainId()));
                return true;
            }
        return false;
    }

    World world{BUILT_CONTENT "/content"};
    std::set<std::string> owned;
};

// A failed step is reported and the run goes on, but later steps that need its product then fail
// with "nobody has a ...". The first failure is the one to look at.
TEST(Definitions, LeadFromBareHandsToFoodClothesBowlAndHarvest)
{
    Life life;
    struct Step
    {
        const char *product, *mainHand, *offhand, *target;
    };
    auto make = [&](std::initializer_list<Step> steps)
    {
        for (auto [product, mainHand, offhand, target] : steps)
            EXPECT_EQ(life.Make(product, mainHand, offhand, target), "")
                << product << " of " << mainHand << ", " << offhand << " and " << target;
    };

    // A product must stand above its first use. The stick in axe_stone is used before the step
    // that cuts one from a branch, so it must come from nature or be left over from an earlier
    // step.
    make({
        {"stone", "nothing", "nothing", "rock_large"},
        {"plant_fibre", "nothing", "nothing", "reed"},
        {"stone.sharp", "stone", "nothing", "stone"},
        {"rope", "plant_fibre", "nothing", "plant_fibre"},
        {"axe_stone", "rope", "stone.sharp", "stick"},
        {"log", "axe_stone", "nothing", "tree_oak"},
        {"branch", "axe_stone", "nothing", "log"},
        {"stick", "stone.sharp", "nothing", "branch"},

        {"basket", "plant_fibre*3", "nothing", "plant_fibre*3"},
        {"skirt_grass", "plant_fibre", "nothing", "rope"},

        {"campfire", "stick*2", "nothing", "stone*3"},
        {"campfire.burning", "flint", "stone", "campfire"},
        {"torch", "plant_fibre", "nothing", "stick"},
        {"torch.lit", "torch", "nothing", "campfire.burning"},
        {"spear_stone", "rope", "flint", "stick"},
        {"rabbit.dead", "spear_stone", "nothing", "rabbit"},
        {"meat_raw", "stone.sharp", "nothing", "rabbit.dead"},
        {"meat_cooked", "meat_raw", "nothing", "campfire.burning"},
        {"loincloth_hide", "stone.sharp", "nothing", "hide"},

        {"clay_lump", "nothing", "nothing", "clay_pit"},
        {"bowl_raw", "nothing", "nothing", "clay_lump"},
        {"bowl", "bowl_raw", "nothing", "campfire.burning"},
    });
    // This has to come after the bowl and before the soup, whose target "bowl:water" needs both
    // parts.
    EXPECT_EQ(life.MakeOnGround("water", "bowl", "nothing", BiomeId::lake), "");
    make({
        {"carrot", "nothing", "nothing", "crop_carrot.ripe"},
        {"soup.raw", "carrot", "nothing", "bowl:water"},
        {"soup", "bowl:soup.raw", "nothing", "campfire.burning"},

        {"hoe", "plant_fibre", "stone.sharp", "branch"},
        {"seeds", "nothing", "nothing", "grass_dry"},
    });
    // Sowing only gives the young plant. Wait then adds each later stage to owned, so that
    // "crop_wheat.ripe" can be harvested in the next steps.
    EXPECT_EQ(life.MakeOnGround("crop_wheat", "hoe", "seeds", BiomeId::savanna), "");
    EXPECT_EQ(life.Wait("crop_wheat"), "crop_wheat.ripe");
    make({
        {"wheat", "nothing", "nothing", "crop_wheat.ripe"},
        {"grain", "stone", "bowl", "wheat"},
        {"oven", "clay_lump*3", "nothing", "stone*5"},
        {"oven.lit", "torch.lit", "nothing", "oven"},
        {"bread", "bowl:grain", "nothing", "oven.lit"},

        {"knife_stone", "plant_fibre", "stone.sharp", "stick"},
        {"boar.dead", "spear_stone", "nothing", "boar"},
        {"meat_raw", "knife_stone", "nothing", "boar.dead"},
        {"needle", "knife_stone", "nothing", "bones"},
        {"vest_hide", "needle", "rope", "hide"},
        {"wool", "knife_stone", "nothing", "sheep"},
        {"berries", "nothing", "nothing", "bush_berries"},
        {"shirt_red", "needle", "wool*2", "berries*3"},

        {"shovel", "plant_fibre", "stone", "branch"},
        {"charcoal.glowing", "shovel", "nothing", "campfire.burning"},
        {"campfire.burning", "charcoal.glowing", "nothing", "campfire"}, // on the shovel
        {"pickaxe_stone", "rope", "stone.sharp", "branch"},
        {"ore_copper", "pickaxe_stone", "nothing", "rock_copper"},
        {"ingot_copper", "ore_copper", "nothing", "oven.lit"},
        {"hammer", "rope", "stone", "stick"},
        {"axe_copper", "hammer", "ingot_copper", "axe_stone"},

        {"table", "hammer", "branch", "log"},
        {"shelf", "hammer", "branch", "table"},
        {"chest", "hammer", "branch", "log*2"},
        {"cart", "hammer", "rope", "chest"},
        {"wheelbarrow", "hammer", "stick", "chest"},
    });
    // Floor and wall are built on the land itself. The wall must be there before the door, which
    // has it as its target.
    EXPECT_EQ(life.MakeOnGround("floor_wood", "axe_stone", "branch", BiomeId::savanna), "");
    EXPECT_EQ(life.MakeOnGround("wall_wood", "hammer", "branch", BiomeId::savanna), "");
    make({{"door", "hammer", "rope", "wall_wood"}});
}
