/*
 * Keeps what one tribe learns, age by age. Select notes the node that a person works on, and Learn
 * adds work to it, or saves the work as unused if that node isn't open. When no node is open any
 * more, the next age begins, and after the last age numbered bonus stages, each dearer than the
 * one before. Each change is told to the members, whom TellAll has to register first.
 */
#include "practice/Technology.h"

namespace practice
{

// An unknown techAge leaves the age of the island. Otherwise the last node that isn't beyond the
// known age decides, so the definitions have to be sorted by age, as EnterNextAge needs them too.
Technology::Technology(const Catalogue& catalogue, News& news, const std::string& techAge)
    : catalogue(catalogue), news(news), age(catalogue.nature.age)
{
    // In some ages there is nothing to learn: then it is the one before.
    for (auto known : zell::objdef::EnumValuesETechAge())
        if (zell::objdef::EnumNameETechAge(known) == techAge)
            for (auto& node : catalogue.technology.definitions)
                if (node->age <= known)
                    age = node->age;
}

// 0: the whole tribe.
template <typename Record>
void Technology::Tell(Id to, const Record& record) const
{
    // Each member is told by name, because 0 in the News would reach people of other tribes as
    // well. Whoever isn't a member is told nothing.
    for (Id member : members)
        if (to == 0 || to == member)
            news.Tell(member, record);
}

void Technology::TellAll(Id newcomer)
{
    // Has to come first, as Tell passes over anybody who isn't a member yet.
    members.insert(newcomer);
    Tell(newcomer, zell::tech::TechAgeUpdate(age));
    zell::tech::TechNodesCompleteT complete;
    for (auto& node : catalogue.technology.definitions)
        if (node->age == age && IsLearnt(*node))
            complete.ids.push_back(node->id);
    Tell(newcomer, complete);
    Tell(newcomer, zell::tech::UnusedScoreUpdate(unused, unused, unused));
    TellProgress(newcomer);
    if (stage > 0)
        TellStage(newcomer);
}

Technology::Error Technology::Select(Id character, const zell::tech::TechNodeSelection& selection)
{
    zell::tech::TechNodeSelectionT choice;
    selection.UnPackTo(&choice);
    // Parents aren't looked at: a node that isn't open yet can be chosen, and work for it is saved
    // as unused until it is.
    const bool canLearn = std::ranges::any_of(catalogue.technology.definitions,
        [&](auto& node) { return node->age == choice.age && node->id == choice.id && !IsLearnt(*node); });
    if (choice.age != age || !canLearn)
        return Error::no_knowledge;
    chosen[character] = choice.id;
    choice.player_id = character;
    Tell(0, choice);
    return Error::none;
}

void Technology::TellChoice(Id newcomer, Id character) const
{
    auto found = chosen.find(character);
    // The name can be empty, because Learn looks up chosen with [], which adds an empty entry for
    // a worker without a choice.
    if (found == chosen.end() || found->second.empty())
        return;
    zell::tech::TechNodeSelectionT choice;
    choice.age = age;
    choice.id = found->second;
    choice.player_id = character;
    Tell(newcomer, choice);
}

// A node is learnt as a whole; what it costs in each kind of merit grows evenly.
static int CostOf(const zell::tech::TechNodeDefT& node)
{
    // At least 1, as TellProgress divides by it and a node that costs nothing would otherwise
    // count as learnt from the start.
    return std::max({node.cost_survival, node.cost_prosperity, node.cost_culture, 1});
}

bool Technology::IsLearnt(const zell::tech::TechNodeDefT& node) const
{
    auto found = learnt.find(node.id);
    return found != learnt.end() && found->second >= CostOf(node);
}

// What can be worked on now: all that it builds on is learnt.
std::vector<const zell::tech::TechNodeDefT*> Technology::Open() const
{
    std::vector<const zell::tech::TechNodeDefT*> open;
    // Only an unlearnt parent of the present age is missing. Parents of earlier ages count as
    // learnt, since learnt is cleared with each new age and no longer knows them.
    auto isMissing = [&](const std::string& parent)
    {
        return std::ranges::any_of(catalogue.technology.definitions,
            [&](auto& node) { return node->age == age && node->id == parent && !IsLearnt(*node); });
    };
    for (auto& node : catalogue.technology.definitions)
        if (node->age == age && !IsLearnt(*node) && std::ranges::none_of(node->parents, isMissing))
            open.push_back(node.get());
    return open;
}

void Technology::TellProgress(Id to)
{
    for (const auto* node : Open())
    {
        // With costs of 100, 50 and 0 the whole cost is 100, and a progress of 40 is shown as 40,
        // 20 and 0.
        const int cost = CostOf(*node), progress = learnt[node->id];
        zell::tech::TechNodeUpdateT update;
        update.id = node->id;
        update.progress_survival = node->cost_survival * progress / cost;
        update.progress_prosperity = node->cost_prosperity * progress / cost;
        update.progress_culture = node->cost_culture * progress / cost;
        Tell(to, update);
    }
}

static int CostOfStage(int stage) { return 100 * stage; }

void Technology::TellStage(Id to)
{
    const int done = stageProgress, goal = CostOfStage(stage);
    Tell(to, zell::tech::BonusStageIsOnUpdate(true));
    Tell(to, zell::tech::BonusStageValueUpdate(stage, done, done, done, goal, goal, goal));
}

void Technology::SetUnused(int amount)
{
    // Tells the tribe only if the amount has changed, so Learn can set it to 0 each time.
    if (std::exchange(unused, amount) != amount)
        Tell(0, zell::tech::UnusedScoreUpdate(unused, unused, unused));
}

// The next one in which there is something to learn. After the last one come stages without end.
void Technology::EnterNextAge()
{
    const auto& nodes = catalogue.technology.definitions;
    auto next = std::ranges::find_if(nodes, [&](auto& node) { return node->age > age; });
    // The choices name nodes of the age that is over. learnt is cleared only if another age
    // follows; in the stages it still shows the last age as complete.
    chosen.clear();
    if (next == nodes.end())
    {
        stage = 1;
        return TellStage(0);
    }
    age = (*next)->age;
    learnt.clear();
    Tell(0, zell::tech::TechAgeUpdate(age));
    TellProgress(0);
}

void Technology::Learn(Id worker, int amount)
{
    if (stage > 0)
    {
        // Work beyond the goal of a stage is dropped, so one call finishes at most one stage. This
        // also keeps everything from overflowing.
        stageProgress += std::min(amount, CostOfStage(stage) - stageProgress);
        if (stageProgress == CostOfStage(stage))
        {
            stage++;
            stageProgress = 0;
        }
        return TellStage(0);
    }
    auto open = Open();
    auto found = std::ranges::find(open, chosen[worker], &zell::tech::TechNodeDefT::id);
    // everything isn't saved: as the largest int, it would overflow in the sum and has no node to
    // complete.
    if (found == open.end())
        return amount == everything ? void() : SetUnused(unused + amount);
    const zell::tech::TechNodeDefT& node = **found;
    // The work is cut to the whole cost before it is added, so that everything can't overflow.
    // With a cost of 100, 30 learnt and 10 unused, everything gives 140, which is learnt; the
    // surplus doesn't go to another node.
    learnt[node.id] += std::min(amount, CostOf(node)) + unused;
    SetUnused(0);
    if (IsLearnt(node))
    {
        zell::tech::TechNodesCompleteT complete;
        complete.ids = {node.id};
        Tell(0, complete);
    }
    // Checked after each piece of work, since a node that is now learnt may open others or be the
    // last of its age.
    if (Open().empty())
        EnterNextAge();
    else
        TellProgress(0);
}

} // namespace practice
