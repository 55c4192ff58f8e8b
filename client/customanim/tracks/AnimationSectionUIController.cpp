#include "client/customanim/tracks/AnimationSectionUIController.h"

#include "client/customanim/tracks/IAnimationTrack.h"

void AnimationSectionUIController::Initialize(float start, float totalLength, IAnimationTrack& track)
{
    this->totalLength = totalLength;
    ownTrack = &track;
    SetStart(start);
}

void AnimationSectionUIController::SetStart(float start)
{
    ownStart = start;
    Place();
}

void AnimationSectionUIController::SetLength(float length)
{
    ownLength = length;
    Place();
}

void AnimationSectionUIController::ResetStart(float start)
{
    ownLength = end() - start;
    SetStart(start);
}

// In shares of the row, so it fits whatever width the row gets.
void AnimationSectionUIController::Place()
{
    engine::Element& bar = engine::Element::Of(*this);
    engine::Anchors anchors = bar.anchors();
    anchors.min.x = ownStart / totalLength;
    anchors.max.x = end() / totalLength;
    bar.anchors(anchors);
    bar.offsets({0, 0}, {0, 0});
}
