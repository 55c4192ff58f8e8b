/*
 * Writes the current region each time it is enabled, so a region that changed while it was off is
 * right when it comes back.
 */
#pragma once

#include "client/wings/signin/RegionDropdown.h"
#include "engine/ui/Text.h"

// Says in which region the player is.
class RegionLine : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(regionValue)); }
    void OnEnable() override { regionValue->text(RegionDropdown::Current()); }

private:
    engine::Ref<engine::Text> regionValue;
};
