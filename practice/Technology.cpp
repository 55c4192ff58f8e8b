#include "practice/Technology.h"

namespace practice
{

Technology::Technology(const Catalogue& catalogue, News& news)
    : catalogue(catalogue), news(news), age(catalogue.nature.age)
{
}

void Technology::TellAll(Id newcomer)
{
    news.Tell(newcomer, zell::tech::TechAgeUpdate(age));
    zell::tech::TechNodesCompleteT complete;
    for (auto& node : catalogue.technology.definitions)
        if (node->age == age && IsLearnt(*node))
            complete.ids.push_back(node->id);
    news.Tell(newcomer, complete);
    TellProgress(newcomer);
}

Technology::Error Technology::Select(Id character, const zell::tech::TechNodeSelection& selection)
{
    zell::tech::TechNodeSelectionT choice;
    selection.UnPackTo(&choice);
    const bool canLearn = std::ranges::any_of(catalogue.technology.definitions,
        [&](auto& node) { return node->age == choice.age && node->id == choice.id && !IsLearnt(*node); });
    if (choice.age != age || !canLearn)
        return Error::no_knowledge;
    chosen[character] = choice.id;
    choice.player_id = character;
    news.Tell(0, choice);
    return Error::none;
}

void Technology::TellChoice(Id newcomer, Id character) const
{
    auto found = chosen.find(character);
    if (found == chosen.end() || found->second.empty())
        return;
    zell::tech::TechNodeSelectionT choice;
    choice.age = age;
    choice.id = found->second;
    choice.player_id = character;
    news.Tell(newcomer, choice);
}

// A node is learnt as a whole; what it costs in each kind of merit grows evenly.
static int CostOf(const zell::tech::TechNodeDefT& node)
{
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
        const int cost = CostOf(*node), progress = learnt[node->id];
        zell::tech::TechNodeUpdateT update;
        update.id = node->id;
        update.progress_survival = node->cost_survival * progress / cost;
        update.progress_prosperity = node->cost_prosperity * progress / cost;
        update.progress_culture = node->cost_culture * progress / cost;
        news.Tell(to, update);
    }
}

void Technology::Learn(Id worker, int amount)
{
    auto open = Open();
    auto found = std::ranges::find(open, chosen[worker], &zell::tech::TechNodeDefT::id);
    if (found == open.end())
        return;
    const zell::tech::TechNodeDefT& node = **found;
    learnt[node.id] += std::min(amount, CostOf(node));
    if (IsLearnt(node))
    {
        zell::tech::TechNodesCompleteT complete;
        complete.ids = {node.id};
        news.Tell(0, complete);
    }
    if (Open().empty() && age != zell::objdef::ETechAge::MAX)
    {
        age = zell::objdef::ETechAge(int(age) + 1);
        learnt.clear();
        chosen.clear();
        news.Tell(0, zell::tech::TechAgeUpdate(age));
    }
    TellProgress(0);
}

} // namespace practice
