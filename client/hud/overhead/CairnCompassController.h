#pragma once

#include "client/contracts/TilePosition.h"
#include "engine/ui/Text.h"

// Points from the own character to the places that the tribe has marked, and tells how far they are.
class CairnCompassController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override;

private:
    struct Marker
    {
        engine::Ref<engine::SceneObject> needle;
        engine::Ref<engine::Text> legend;
        int shownDistance = -1; // in tiles; -1: write the legend anew
        void Describe(engine::Fields& fields) { fields(NAMED(needle, legend)); }
    };
    void ShowMarkers();
    static void PointTo(Marker& marker, engine::Vector2 way, const std::string& name);

    std::vector<Marker> markers; // as many places can be shown
    engine::Ref<engine::SceneObject> content;
};
