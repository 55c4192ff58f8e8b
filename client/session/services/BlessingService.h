/*
 * Answers which blessings are in force and what they add to skills, from definitions and lists
 * that two message handlers refill. Queries only read, so between messages the answers stay the
 * same.
 */
#pragma once

#include "client/protocol/broker/MessageBroker.h"
#include "client/session/services/IBlessingService.h"

namespace Game::Services
{

class BlessingService : public virtual IBlessingService
{
public:
    explicit BlessingService(MessageBroker& broker);

    Definition GetDefinition(const std::string& name) const override;
    Definition GetDefinition(int id) const override;
    bool IsBlessingActive(const Blessing::BlessingDef& def) const override;
    int GetSkillLevelBoost(Data::Actions::SkillType skill) const override;

    static bool IsSkillBoosting(const Blessing::BlessingDef& def, Data::Actions::SkillType skillType);

private:
    void OnRecvBlessingDefs(const MessagePayload<Protocol::Changes::BlessingDefinitions>& message);
    void OnRecvBlessableUpdate(const MessagePayload<Protocol::Changes::BlessableUpdate>& message);
    void Update(Options& options, Blessings& blessings, const Protocol::Changes::BlessableUpdate& update) const;

    // Both maps point to the same objects and are refilled together.
    std::map<std::string, Definition> nameToDefMap;
    std::map<int, Definition> idToDefMap;
    Options tribeOptions, playerOptions;
    // Paused blessings stay in these lists; queries for active ones have to skip them.
    Blessings tribeBlessings, playerBlessings;
    std::vector<engine::Connection> subscriptions;
};

} // namespace Game::Services
