#pragma once

#include "client/hud/models/TechNodeInstance.h"

// The nodes of one level, in the order of the bank.
struct TechNodeInstanceCollection
{
    TechLevel level{};
    std::vector<std::unique_ptr<TechNodeInstance>> instances;

    TechNodeInstance* Find(const Data::TechNodeDef* def) const; // or none
    int leastCost() const;                                      // of one kind
};

// The technology tree as panels show it. It follows the services from the moment it is made.
class TechnologyViewModel
{
public:
    TechnologyViewModel(
        Game::Services::ITechnologyService& techService, Game::Services::IGroupChatService& groupService);

    engine::Event<TechLevel> onTechLevelChanged; // before the nodes change
    engine::Event<Data::GeneralCurrency> onUnusedScoreChanged;
    engine::Event<float> onTechNodeProgressScalerChanged;

    using Collections = std::vector<TechNodeInstanceCollection>;
    const Collections& nodeCollections() const { return collections; } // by level; empty until the server has told
    TechLevel currLevel() const { return level; }
    Data::GeneralCurrency unusedScores() const { return techService.unusedScores(); }
    float techNodeProgressScaler() const { return techService.techNodeProgressScaler(); }

private:
    using Node = Game::Services::ITechnologyService::Node;
    using Member = TechNodeInstance::Member;

    void ConnectModel();
    void InitCollections();
    TechNodeInstance* Find(const Node& def);

    void OnTechLevelChanged(TechLevel newLevel);
    void OnTechNodeCompleted(Node def);
    void OnTechNodeUpdated(Node def, Game::TechNodeStatus status);
    void OnTechNodeSelected(uint64_t playerId, Node def);
    void OnLiveMemberRemoved(const Member& removed);
    void OnLiveMemberReplaced(const Member& oldState, const Member& newState);

    Game::Services::ITechnologyService& techService;
    Game::Services::IGroupChatService& groupService;
    Collections collections;
    TechLevel level = TechLevel::stone_age_1;
    std::map<Member, TechNodeInstance*> liveSelections;
    std::vector<engine::Connection> connections;
};
