#pragma once

#include "client/workshop/PathFind.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

// A field with a way across it, from the lower left to the upper right. A click closes a cell or opens it again.
class PathShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(cellPrefab)); }
    void OnStart() override;

private:
    static constexpr int columns = 6, rows = 4;
    void ShowWay();

    engine::Ref<engine::SceneObject> cellPrefab;
    std::vector<engine::Ref<engine::Image>> cells; // row by row from the top
    std::vector<std::vector<float>> prices{columns, std::vector<float>(rows, 1)};
};
