#pragma once

#include "client/lobby/experiences/LevelRow.h"

class LifeExperiencesController;

// The level of all lives together. It makes every later body stronger.
struct MortalLevelInfo
{
    int totalExp = 0; // of all skills
    std::pair<int, int> expRange{0, 0};
    int level = 0;
    UpgradeOffer upgrade;
    MortalLevelInfoDTO::Effects currEffects, upgradeDeltas;

    explicit MortalLevelInfo(const Statistics& stats);
};

class MortalLevelInfoController : public LevelRow
{
public:
    void Init(LifeExperiencesController& owner) { panel = &owner; }
    void UpdateInfo(const MortalLevelInfo& mortalLevel);
    static std::string DescribeEffects(const MortalLevelInfo& mortalLevel);

private:
    void OnUpgradeClicked() override;

    engine::Ref<LifeExperiencesController> panel;
    std::optional<MortalLevelInfo> info;
};
