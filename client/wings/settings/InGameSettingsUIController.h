#pragma once

#include "client/wings/settings/SettingsRows.h"

// Settings of which each counts as soon as it is changed.
class InGameSettingsUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(rows)); }
    void OnEnable() override
    {
        values = SettingsValues::Stored();
        rows.Show(values, [this] { values.Store(); });
    }

private:
    SettingsRows rows;
    SettingsValues values{};
};
