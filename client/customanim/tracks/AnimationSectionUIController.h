/*
 * Keeps a section's start and length as times, has Place turn each change of them into the bar's
 * anchors, and passes clicks on to whoever listens to clickedEvent.
 */
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

struct IAnimationTrack;

// The bar of one recording on its track's row, whose width stands for the whole time line.
class AnimationSectionUIController : public engine::Component, public virtual engine::IPointerClick
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(highlightableImage, highlightColor)); }
    // Read before Highlight can change the colour.
    void OnCreate() override { normalColor = highlightableImage->color(); }
    void OnPointerClick(const engine::Pointer&) override { clickedEvent(*this); }

    void Initialize(float start, float totalLength, IAnimationTrack& track);

    float start() const { return ownStart; }
    float length() const { return ownLength; }
    float end() const { return ownStart + ownLength; }
    IAnimationTrack& track() const { return *ownTrack; }
    // Both ends count, so sections of 0 to 2 and 2 to 5 both cover 2.
    bool Covers(float time) const { return ownStart <= time && time <= end(); }

    void SetStart(float start);
    void SetLength(float length);
    void ResetStart(float start); // its end stays
    void Highlight(bool enable) { highlightableImage->color(enable ? highlightColor : normalColor); }

    engine::Event<AnimationSectionUIController&> clickedEvent;

private:
    void Place();

    engine::Ref<engine::Image> highlightableImage;
    engine::Color highlightColor{1, 0, 0, 1}, normalColor;
    engine::Ref<IAnimationTrack> ownTrack;
    // The total length starts at 1 because Place divides by it, even if SetLength comes before
    // Initialize.
    float totalLength = 1, ownStart = 0, ownLength = 0;
};
