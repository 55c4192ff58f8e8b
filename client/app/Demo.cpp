/*
 * Keeps an object in motion without end, by tweens that start their own successor or by a routine
 * that starts one glide after another.
 */
#include "client/app/Demo.h"

using namespace engine;

void Demo::Describe(Fields& fields)
{
    fields("motion", motion);
    fields("distance", distance);
    fields("seconds", seconds);
}

void Demo::OnStart()
{
    if (motion == Motion::Wander)
        Start(Wander());
    else
        Swing(object().position().y, object().position().y + distance);
}

void Demo::Swing(float from, float to)
{
    auto move = [this](float y) { object().position({object().position().x, y, 0}); };
    // The end of each tween starts the opposite one, with the bounds exchanged.
    tweens().Move<float>(*this, from, to, seconds, Ease::CubicInOut, move, [=, this] { Swing(to, from); });
}

Routine Demo::Wander()
{
    for (;;)
        for (Vector3 step : {Vector3(1, 0, 0), Vector3(0, 1, 0), Vector3(-1, 0, 0), Vector3(0, -1, 0)})
        {
            Glide(object().position() + step * distance);
            // Half as long again as the glide, so it has ended before the next one starts from the
            // object's position.
            co_await Seconds(seconds * 1.5);
        }
}

void Demo::Glide(Vector3 to)
{
    auto move = [this](Vector3 place) { object().position(place); };
    tweens().Move<Vector3>(*this, object().position(), to, seconds, Ease::BackOut, move);
}
