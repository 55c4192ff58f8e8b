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

// In shares of the row, so it fits whatever width the row gets. What lasts beyond the time line ends with it.
void AnimationSectionUIController::Place()
{
    engine::Element& bar = engine::Element::Of(*this);
    engine::Anchors anchors = bar.anchors();
    anchors.min.x = std::clamp(ownStart / totalLength, 0.f, 1.f);
    anchors.max.x = std::clamp(end() / totalLength, anchors.min.x, 1.f);
    bar.anchors(anchors);
    bar.offsets({0, 0}, {0, 0});
}
