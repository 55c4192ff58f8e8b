#pragma once

#include "client/kit/theme/ThemeContainer.h"
#include "engine/scene/Component.h"

// The base of everything that takes its colours and frames from the theme in force: when it is switched on, and again
// whenever the theme changes. Without `themes` it keeps the look of its template.
class SkinnableComponent : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(themes)); }
    void OnEnable() override;
    void OnDisable() override { listener.Disconnect(); }

    virtual void OnSkinComponent(const ThemeData& theme) {}

protected:
    engine::Asset<ThemeContainer> themes;

private:
    engine::Connection listener;
};
