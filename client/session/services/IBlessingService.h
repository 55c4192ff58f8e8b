#pragma once

#include "client/services/ServiceLocator.h"
#include "client/session/services/BlessingObj.h"
#include "engine/event/Event.h"

namespace Game::Services
{

// The blessings of the tribe and of the player: those that can be chosen and those in force.
struct IBlessingService
{
    using Definition = std::shared_ptr<const Blessing::BlessingDef>;
    using Options = std::vector<Definition>;
    using Blessings = std::vector<Blessing::BlessingObj>;

    virtual ~IBlessingService() = default;

    virtual Definition GetDefinition(const std::string& name) const = 0; // or none
    virtual Definition GetDefinition(int id) const = 0;                  // or none
    virtual bool IsBlessingActive(const Blessing::BlessingDef& def) const = 0;
    virtual int GetSkillLevelBoost(Data::Actions::SkillType skill) const = 0; // in levels

    // The lists stay valid until the next news.
    engine::Event<const Options&> onTribeOptionsChanged;
    engine::Event<const Blessings&> onTribeBlessingsChanged;
    engine::Event<const Options&> onPlayerOptionsChanged;
    engine::Event<const Blessings&> onPlayerBlessingsChanged;
};

} // namespace Game::Services
