#pragma once

#include "client/workshop/ground/PreviewCamera.h"
#include "client/workshop/island/DesignMesh.h"
#include "client/workshop/island/HeightMapSettings.h"
#include "engine/content/Templates.h"
#include "engine/draw/MeshRenderer.h"

// Makes an island each time it is switched on, shows it, and writes it to "Temp/map.json" in the current folder. Where
// none can be made, the program ends.
class MapDesigner : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override;

    void Generate();
    const std::optional<DesignMesh>& designMesh() const { return ownMesh; } // of the last run

    engine::Asset<HeightMapSettings> heightMapSettings;
    engine::Ref<engine::MeshRenderer> renderMesh, lineMesh; // the land, and its rivers and coasts
    engine::Ref<PreviewCamera> camera;

private:
    void UpdateRenderingMesh();
    void ShowWholeLand();

    std::optional<DesignMesh> ownMesh;
};
