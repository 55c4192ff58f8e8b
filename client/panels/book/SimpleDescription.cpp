/*
 * Puts a TransitionRow into instructions. Tell sorts the row's things into Roles, writes a line
 * for each held thing, lets TellWork choose the wording for the rest, and ends with the skill
 * comparison if the action asks for a skill. Animal rows have a wording of their own. The helpers
 * count on at least one result, which Tell checks before it calls them.
 */
#include "client/panels/book/SimpleDescription.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/Kinds.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "client/session/SkillNames.h"

using Data::Actions::UserAction;
using Tr = CultureManager::Tr;

namespace HintBook
{

namespace
{

using Thing = TransitionRow::Thing;
using ButtonType = TransitionRow::ButtonType;

// The English pattern is also what Tr::ui looks up, so changing its wording changes the key. The
// newline at the end lets callers simply join lines.
template <typename... Args>
std::string Line(std::string_view pattern, const Args&... args)
{
    return CultureManager::Format(Tr::ui(pattern), args...) + "\n";
}

// An id without catalogue data counts as needing no container.
bool NeedsContainer(const Thing& thing)
{
    auto data = DataObjectManager::Current().getObjectData(thing.id());
    return data &&
           (data->contentType() == Data::ContentType::Liquid || data->contentType() == Data::ContentType::Grain);
}

bool IsHeatStation(const Thing& thing)
{
    return DataObjectManager::Current().checkIdType(thing.id(), "GenericHeatStation");
}

// Relies on the names that TransitionRow::AddGround builds with the same prefix.
bool IsGround(const Thing& thing) { return Data::StringManager::GetString(thing.id()).starts_with("biome_"); }

// The first case that fits wins: a container, then a holder, then the plain hand. The bare hand,
// id 0, goes straight to the last. Index 0 reads as "one hand", a higher one as "another hand".
std::string Hold(const Thing& thing, size_t hand)
{
    return Line(thing.id() && NeedsContainer(thing) ? "Hold (using a container): {0}"
                : thing.id() && DataObjectManager::Current().NeedsHolder(thing.id())
                    ? "Hold (using a holder object): {0}"
                : hand == 0 ? "Hold in one hand: {0}"
                            : "Hold in another hand: {0}",
        thing.name());
}

std::string ClickOn(const Thing& thing)
{
    return Line(
        NeedsContainer(thing) ? "Click on (in a container on ground): {0}" : "Click on (on ground): {0}", thing.name());
}

std::string Result(const Thing& thing)
{
    return Line(thing.type == ButtonType::ColorResult ? "Colored {0}" : "Result (if successful): {0}", thing.name());
}

// The things of a row by the part that they play.
struct Roles
{
    std::vector<Thing> held, resources, results; // resources that lie somewhere
    // These point into the vector given to the constructor, which therefore has to outlive the
    // Roles; the other members are copies.
    const Thing *tool = nullptr, *vessel = nullptr;
    std::vector<std::string> contents; // of the vessel

    explicit Roles(const std::vector<Thing>& things)
    {
        auto isResult = [](const Thing& thing)
        { return thing.type == ButtonType::Result || thing.type == ButtonType::ColorResult; };
        for (const Thing& thing : things)
        {
            // Being in the hand comes before the type, so a held Tech thing lands in held and
            // never becomes tool.
            if (thing.inHand)
                held.push_back(thing);
            else if (thing.type == ButtonType::Resource)
                resources.push_back(thing);
            else if (thing.type == ButtonType::Tech && !tool)
                tool = &thing;
            else if (thing.type == ButtonType::Multi && !vessel)
                vessel = &thing;
            // Resources count as contents only from the vessel onwards, so the row must place the
            // vessel before its ingredients, as AddCombination does.
            if (vessel && !thing.inHand && thing.type == ButtonType::Resource)
                contents.push_back(thing.name());
        }
        // Results are the unbroken run at the end of the row. For tool, resource, result, result
        // the backward search stops at the resource, and base() points just behind it, at index 2,
        // so two results are copied.
        auto last = std::find_if_not(things.rbegin(), things.rend(), isResult);
        results.assign(last.base(), things.end());
    }

    std::string ResultLine() const
    {
        // Names the first and the last when there are several; results must not be empty.
        return results.size() < 2
                   ? Result(results.back())
                   : Line("Result (if successful): {0} and {1}", results.front().name(), results.back().name());
    }
};

std::string TellResources(const Roles& roles, bool onlyTime)
{
    const Thing& resource = roles.resources.front();
    if (onlyTime)
        return Line("Wait until {0:old_obj} becomes {1:new_obj}", resource.name(), roles.results.back().name());
    const Thing* tool = roles.tool;
    // A tool that hands can carry is held and the resource clicked; one that needs a holder is
    // clicked and the resource held.
    const bool inHand = tool && !DataObjectManager::Current().NeedsHolder(tool->id());
    std::string text;
    // The number of things already held serves as the hand's index: 0 gives "one hand", 1 "another
    // hand". With two held there is no hand left, so the line is omitted.
    if (roles.held.size() <= 1 && tool)
        text += Hold(inHand ? *tool : resource, roles.held.size());
    return text + ClickOn(tool && !inHand ? *tool : resource) + roles.ResultLine();
}

std::string TellWork(const Roles& roles, bool onlyTime)
{
    // The order decides: a vessel comes before ground, ground before a heat station, and that
    // before loose resources. A row with a vessel usually has resources too, and would otherwise
    // be told by TellResources.
    if (roles.vessel)
        return ClickOn(*roles.vessel) +
               Line("{0:organizer} must contain: {1}", roles.vessel->name(),
                   fmt::format("{}", fmt::join(roles.contents, ", "))) +
               Result(roles.results.front());
    if (roles.tool && IsGround(*roles.tool))
        return Line("Click on an empty tile in: {0:biome}", roles.tool->name()) + Result(roles.results.front());
    if (roles.tool && IsHeatStation(*roles.tool))
        return ClickOn(*roles.tool) + Result(roles.results.front());
    if (!roles.resources.empty())
        return TellResources(roles, onlyTime);
    if (!onlyTime)
        return (roles.tool ? ClickOn(*roles.tool) : "") + roles.ResultLine();
    // With nothing but time, the tool is what changes; without a tool there is nothing to tell.
    return roles.tool
               ? Line("Wait until {0:old_obj} becomes {1:new_obj}", roles.tool->name(), roles.results.back().name())
               : "";
}

} // namespace

std::string SimpleDescription::Tell(
    const TransitionRow& row, const Data::Actions::IAction& action, const Game::Services::IPlayerService& player)
{
    const std::vector<Thing> things = row.things();
    const Roles roles(things);
    // This also covers a row without things, so front() below has an element.
    if (roles.results.empty())
        return "";
    std::string text;
    // AddAnimal puts the animal first, and this test depends on that place.
    if (things.front().type == ButtonType::Animal)
    {
        if (!roles.resources.empty())
            text = Line("Wait for {0:animal} to find a {1:food or trap}", things.front().name(),
                roles.resources.front().name());
        text += Line("Result (if lucky): {0:animal_act_result}", roles.results.front().name());
    }
    else
    {
        for (size_t hand = 0; hand < roles.held.size(); hand++)
            text += Hold(roles.held[hand], hand);
        text += TellWork(roles, action.action() == UserAction::HintOnlyTime);
    }
    if (action.skill() != Data::Actions::SkillType::None)
        text += TellSkill(action.skill(), player.GetActiveSkillLevel(action.skill()), action.skillLevel());
    // Each Line ends in a newline, which would leave a blank line at the end when no skill text
    // follows.
    while (!text.empty() && text.back() == '\n')
        text.pop_back();
    return text;
}

std::string SimpleDescription::TellSkill(Data::Actions::SkillType skill, int level, int required)
{
    struct Comparison
    {
        std::string_view pattern, color;
        int percent;
    };
    // For a required level of 3, level 2 is 20% slower and level 1 or below 35% slower, level 3 is
    // basic, and level 5 is 10 * (5 - 3) = 20% faster.
    const Comparison comparison =
        level < required ? Comparison{"Your {1:skill name} level is {2:your level}{0:slash}{3:level required}: "
                                      "{4:percent}% slower completion",
                               "#CD0400", level == required - 1 ? 20 : 35}
        : level == required
            ? Comparison{"Your {1:skill name} level is {2:your level}{0:slash}{3:level required}: basic completion", "",
                  0}
            : Comparison{"Your {1:skill name} level is {2:your level}{0:slash}{3:level required}: {4:percent}% faster "
                         "completion",
                  "#366309", 10 * (level - required)};
    // All patterns get the same five arguments in the same order; the basic one just leaves out
    // the percentage.
    std::string text = CultureManager::Format(
        Tr::ui(comparison.pattern), "/", GetLocalizedSkillType(skill), level, required, comparison.percent);
    return comparison.color.empty() ? text : fmt::format("<color={}>{}</color>", comparison.color, text);
}

} // namespace HintBook
