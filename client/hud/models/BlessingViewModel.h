#pragma once

#include "client/services/IPlayerService.h"
#include "client/session/services/IBlessingService.h"
#include "client/session/services/ITribeService.h"

// The blessings of the tribe and of the player as panels show them: what is on offer and what is in force, each paired,
// and whether it can be activated now. Both sides work alike.
class BlessingViewModel
{
public:
    using BlessingDef = Game::Blessing::BlessingDef;
    using BlessingObj = Game::Blessing::BlessingObj;

    // The same object in all events about one blessing.
    struct BlessingOption
    {
        std::shared_ptr<const BlessingDef> def;
        bool canActivate = false;
    };
    using Option = std::shared_ptr<const BlessingOption>;

    // One entry of a list.
    struct BlessingAggregate
    {
        std::shared_ptr<BlessingOption> option;
        std::optional<BlessingObj> activated;
        bool optionless = false; // in force, but no longer on offer
    };

    // The blessings of one side: first those in force, then what else is on offer, as the server orders them.
    class Side
    {
    public:
        engine::Event<const Option&> optionAdded, optionRemoved, optionUpdated;
        engine::Event<const Option&, const BlessingObj&> blessingAdded, blessingUpdated;
        engine::Event<const Option&> blessingRemoved;

        const std::vector<BlessingAggregate>& entries() const { return list; }

    private:
        friend class BlessingViewModel;
        std::vector<BlessingAggregate> list;
    };

    BlessingViewModel(Game::Services::IBlessingService& blessingService, Game::Services::IPlayerService& playerService,
        Game::Services::ITribeService& tribeService);

    Side tribe, player;
    std::string serverName;

    engine::Event<int, int> soulPointUpdated, karmaUpdated; // the new value, by how much it changed
    engine::Event<Game::Services::ITribeService::Time> tribeTimeUpdated;
    engine::Event<const std::string&> tribeNameUpdated;
    engine::Event<uint32_t> playerEatsNewFood;

    const std::string& tribeName() const { return tribeService.TribeName(); }
    Game::Services::ITribeService::Time tribeTime() const { return tribeService.TimeUntil(); }
    bool HasPlayerEatenFood(uint32_t nameId) const { return playerService.HasEatenFood(nameId); }
    bool IsBlessingOptionless(const BlessingObj& blessing) const;
    bool isActivateable(const BlessingDef& def, const BlessingObj* existing, bool optionless) const;

private:
    using Options = Game::Services::IBlessingService::Options;
    using Blessings = Game::Services::IBlessingService::Blessings;

    void ConnectModel();
    void UpdateOptions(Side& side, const Options& options);
    void UpdateActivated(Side& side, const Blessings& activated);
    void Recheck(Side& side);
    void Recheck(Side& side, BlessingAggregate& entry, bool optionless);

    Game::Services::IBlessingService& blessingService;
    Game::Services::IPlayerService& playerService;
    Game::Services::ITribeService& tribeService;
    std::vector<engine::Connection> connections;
};
