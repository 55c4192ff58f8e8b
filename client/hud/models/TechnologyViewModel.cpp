/*
 * Turns service events about technology into the state of the node objects that panels read. The
 * nodes are made from the bank on first need, grouped by level, and stay at their addresses, so
 * liveSelections can point at them. A level change sweeps over the levels between old and new,
 * while node events go through Find to a single instance. liveSelections remembers which node a
 * member chose and has to agree with the member lists inside the nodes.
 */
#include "client/hud/models/TechnologyViewModel.h"

#include "engine/base/Log.h"

using engine::Log;

TechNodeInstance* TechNodeInstanceCollection::Find(const Data::TechNodeDef* def) const
{
    // Compares addresses, so only the definition object that an instance shares is found, not an
    // equal copy.
    auto found = std::ranges::find_if(instances, [&](auto& instance) { return instance->def.get() == def; });
    return found == instances.end() ? nullptr : found->get();
}

int TechNodeInstanceCollection::leastCost() const
{
    // Amounts of zero or less don't count, so a cost of 3, 0 and 5 gives 3. Where nothing has a
    // cost, the largest int is returned.
    int least = std::numeric_limits<int>::max();
    for (auto& instance : instances)
    {
        const Data::GeneralCurrency cost = instance->def->cost();
        for (int amount : {cost.survival, cost.prosperity, cost.culture})
            if (amount > 0)
                least = std::min(least, amount);
    }
    return least;
}

TechnologyViewModel::TechnologyViewModel(
    Game::Services::ITechnologyService& techService, Game::Services::IGroupChatService& groupService)
    : techService(techService), groupService(groupService)
{
    ConnectModel();
}

void TechnologyViewModel::ConnectModel()
{
    using Self = TechnologyViewModel;
    auto listen = [this](auto& event, auto handler) { connections.push_back(event.Add(this, handler)); };
    listen(techService.onTechLevelChanged, &Self::OnTechLevelChanged);
    listen(techService.onTechNodeCompleted, &Self::OnTechNodeCompleted);
    listen(techService.onTechNodeUpdated, &Self::OnTechNodeUpdated);
    listen(techService.onTechNodeSelected, &Self::OnTechNodeSelected);
    connections.push_back(techService.onUnusedScoreChanged.Add([this](auto scores) { onUnusedScoreChanged(scores); }));
    connections.push_back(techService.onTechNodeProgressScalerChanged.Add(
        [this](float scaler) { onTechNodeProgressScalerChanged(scaler); }));
    listen(groupService.onLiveMemberRemoved, &Self::OnLiveMemberRemoved);
    listen(groupService.onLiveMemberReplaced, &Self::OnLiveMemberReplaced);
}

// --- The nodes

void TechnologyViewModel::InitCollections()
{
    const Data::TechNodeDefBank* bank = techService.techNodeDefBank();
    // Without a bank nothing happens and the next call tries again; once filled, the collections
    // aren't rebuilt, which would leave dangling pointers in liveSelections.
    if (!collections.empty() || !bank)
        return;
    for (int number = 0; number <= int(TechLevel::bonus_age); number++)
        if (const auto* definitions = bank->GetTechNodeDefs(TechLevel(number)))
        {
            auto& collection = collections.emplace_back();
            collection.level = TechLevel(number);
            for (const auto& definition : *definitions)
                collection.instances.push_back(std::make_unique<TechNodeInstance>(definition));
        }
}

TechNodeInstance* TechnologyViewModel::Find(const Node& def)
{
    InitCollections();
    // Levels without definitions have no collection, so the level is searched for and not used as
    // an index.
    auto collection = std::ranges::find(collections, def->level(), &TechNodeInstanceCollection::level);
    if (collection == collections.end())
        return Log::Error("fail to find the collection"), nullptr;
    TechNodeInstance* instance = collection->Find(def.get());
    if (!instance)
        Log::Error("fail to find node instance");
    return instance;
}

// --- How far the tribe is

void TechnologyViewModel::OnTechLevelChanged(TechLevel newLevel)
{
    InitCollections();
    const TechLevel before = std::exchange(level, newLevel);
    onTechLevelChanged(level);
    for (auto& collection : collections)
    {
        // Only levels from the old to the new one, both included, are touched. Going from the
        // second to the fourth completes the nodes of the second and third and resets the ordinary
        // nodes of the fourth.
        if (collection.level < std::min(before, level) || collection.level > std::max(before, level))
            continue;
        for (auto& instance : collection.instances)
            if (collection.level < level)
                instance->Complete();
            else if (instance->isBonusStage())
                instance->SetActive(level >= before);
            else
                instance->Reset();
    }
}

void TechnologyViewModel::OnTechNodeCompleted(Node def)
{
    if (TechNodeInstance* instance = Find(def))
        instance->Complete();
}

void TechnologyViewModel::OnTechNodeUpdated(Node def, Game::TechNodeStatus status)
{
    TechNodeInstance* instance = Find(def);
    if (!instance)
        return;
    const bool wasActive = instance->isActive();
    instance->Update(status);
    if (instance->isBonusStage()) // only the level switches it on and off
        instance->SetActive(wasActive);
}

// --- Who works on what

void TechnologyViewModel::OnTechNodeSelected(uint64_t playerId, Node def)
{
    Member member = groupService.findLiveMember(playerId);
    if (!member)
        return Log::Error("fail to find live member with id {}", playerId);
    // Done before def is looked at, so an empty def just ends the former choice.
    OnLiveMemberRemoved(member); // from the node that it had chosen before
    TechNodeInstance* instance = def ? Find(def) : nullptr;
    if (!instance)
        return;
    liveSelections[member] = instance;
    instance->AddLiveMember(member);
}

void TechnologyViewModel::OnLiveMemberRemoved(const Member& removed)
{
    // extract takes the entry out and hands over the node pointer in one step; a member who had
    // chosen nothing gives an empty handle and is ignored.
    if (auto selection = liveSelections.extract(removed))
        selection.mapped()->RemoveLiveMember(removed);
}

void TechnologyViewModel::OnLiveMemberReplaced(const Member& oldState, const Member& newState)
{
    auto selection = liveSelections.extract(oldState);
    if (!selection)
        return;
    // The key is the member pointer itself, so a replaced member needs a new entry for the same
    // node.
    liveSelections[newState] = selection.mapped();
    selection.mapped()->UpdateLiveMember(oldState, newState);
}
