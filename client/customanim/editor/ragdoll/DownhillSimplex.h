#pragma once

#include "engine/base/Standard.h"

// Finds the place where a function of two values is least, from a start nearby, after Nelder and Mead: a triangle
// tumbles downhill and shrinks around the lowest point. None when it hasn't arrived after the given number of steps.
template <typename Function>
std::optional<glm::dvec2> FindLeast(
    Function&& valueAt, glm::dvec2 start, double firstStep, double tolerance = 1e-8, int mostSteps = 1000)
{
    struct Corner
    {
        glm::dvec2 place;
        double value;
    };
    auto at = [&](glm::dvec2 place) { return Corner{place, valueAt(place)}; };
    std::array corners{at(start), at(start + glm::dvec2(firstStep, 0)), at(start + glm::dvec2(0, firstStep))};
    for (int step = 0; step < mostSteps; step++)
    {
        std::ranges::sort(corners, {}, &Corner::value);
        auto& [best, middle, worst] = corners;
        double extent = std::max(glm::distance(best.place, middle.place), glm::distance(best.place, worst.place));
        if (worst.value - best.value <= tolerance && extent <= tolerance * 1e4)
            return best.place;

        glm::dvec2 center = (best.place + middle.place) / 2.0;
        auto along = [&](double share) { return at(center + (worst.place - center) * share); };
        Corner mirrored = along(-1);
        if (mirrored.value < best.value)
        {
            Corner farther = along(-2);
            worst = farther.value < mirrored.value ? farther : mirrored;
        }
        else if (mirrored.value < middle.value)
            worst = mirrored;
        else if (Corner nearer = along(mirrored.value < worst.value ? -0.5 : 0.5);
                 nearer.value < std::min(worst.value, mirrored.value))
            worst = nearer;
        else
            for (Corner* corner : {&middle, &worst})
                *corner = at((corner->place + best.place) / 2.0);
    }
    return std::nullopt;
}
