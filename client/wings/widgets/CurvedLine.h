#pragma once

#include "engine/ui/Graphic.h"

struct CurvedLineUtils
{
    // A line that leaves `start` and reaches `end` upright, with a point at least every `segmentSize` of height.
    static std::vector<engine::Vector2> CreateCurve(engine::Vector2 start, engine::Vector2 end, float segmentSize);
};

// Such a line from the lower left to the upper right corner of its element.
class CurvedLine final : public engine::Graphic
{
public:
    void Describe(engine::Fields& fields) override;
    void Paint(engine::Painter& painter) override;

private:
    float thickness = 6, segmentSize = 6;
    std::vector<engine::Vector2> points; // from corner to corner
};
