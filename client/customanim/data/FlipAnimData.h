#pragma once

#include "client/customanim/data/DiscreteTimeSpan.h"

// While it lasts, the character is drawn mirrored or not.
class FlipAnimData : public DiscreteTimeSpan
{
public:
    bool flipped = false;

    void Describe(engine::Fields& fields)
    {
        DiscreteTimeSpan::Describe(fields);
        fields("f", flipped);
    }
};
