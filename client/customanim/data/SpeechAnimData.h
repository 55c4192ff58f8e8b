#pragma once

#include "client/customanim/data/DiscreteTimeSpan.h"

struct ByteColor
{
    uint8_t r = 0, g = 0, b = 0, a = 255;

    ByteColor() = default;
    explicit ByteColor(const engine::Color& color);
    operator engine::Color() const { return {r / 255.f, g / 255.f, b / 255.f, a / 255.f}; }

    void Describe(engine::Fields& fields) { fields(NAMED(r, g, b, a)); }
};

// While it lasts, the character has a speech bubble.
class SpeechAnimData : public DiscreteTimeSpan
{
public:
    std::string text;
    ByteColor color;
    uint8_t sizeLevel = 0;

    void Describe(engine::Fields& fields)
    {
        DiscreteTimeSpan::Describe(fields);
        fields("t", text);
        fields("c", color);
        fields("s", sizeLevel);
    }
};
