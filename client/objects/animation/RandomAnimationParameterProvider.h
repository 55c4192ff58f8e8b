#pragma once

#include "engine/motion/Animator.h"

// Draws new values for the animator beside it whenever a clip or another event calls it, so that nothing that burns or
// sways repeats itself.
//     <RandomAnimationParameterProvider><value name="Speed" from="0.8" to="1.3"/></RandomAnimationParameterProvider>
//     and in the clip: <mark time="0" call=". ApplyRandomParameters"/>
class RandomAnimationParameterProvider : public engine::Component
{
public:
    struct Parameter
    {
        std::string name;
        float rangeLow = 0, rangeHigh = 1;
        void Describe(engine::Fields& fields)
        {
            fields(NAMED(name));
            fields("from", rangeLow);
            fields("to", rangeHigh);
        }
    };
    std::vector<Parameter> values;

    void Describe(engine::Fields& fields) override;
    void ApplyRandomParameters();
};
