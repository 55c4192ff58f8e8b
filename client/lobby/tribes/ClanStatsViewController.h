#pragma once

#include "client/head/records/TribeInfo.h"
#include "engine/ui/Text.h"

// How a clan has fared, in a few lines.
class ClanStatsViewController : public engine::Component
{
public:
    void Show(const ClanStats& data);
    static std::string PrintTechProgress(const TribeTechProgress& tech);

    void Describe(engine::Fields& fields) override { fields(NAMED(description)); }

private:
    engine::Ref<engine::Text> description;
};
