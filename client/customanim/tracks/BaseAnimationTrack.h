#pragma once

#include "client/customanim/tracks/AnimationSectionUIController.h"
#include "client/customanim/tracks/IAnimationTrack.h"

// What all tracks have in common: their row with its sections, a border that repeats them, a lock.
class BaseAnimationTrack : public engine::Component,
                           public virtual IAnimationTrack,
                           public virtual engine::IPointerClick
{
public:
    void Describe(engine::Fields& fields) override;
    void OnPointerClick(const engine::Pointer& pointer) override; // selects the section nearest to the pointer

    ECustomAnimBorder border() const override { return ownBorder; }
    void border(ECustomAnimBorder value) override;
    bool locked() const override { return isLocked; }
    void locked(bool value) override;
    bool allowPlayback() const override { return playbackAllowed; }
    void allowPlayback(bool value) override { playbackAllowed = value; }
    bool highlighted() const override { return isHighlighted; }
    void highlighted(bool value) override;
    bool dirty() const override { return isDirty; }
    void ClearDirty() override { isDirty = false; }

    AnimationSectionUIController* GetCurr(float time) override;
    AnimationSectionUIController* GetPrev(AnimationSectionUIController* section) override;
    AnimationSectionUIController* GetNext(AnimationSectionUIController* section) override;
    void SelectSectionOnCurrentTime(AnimationSectionUIController* hint) override;

    engine::Event<bool> highlightChangedEvent;

protected:
    using Section = AnimationSectionUIController;

    void MarkDirty();
    float WrapTime(float time) const; // where the track plays at that time, with its border
    virtual Section& AddSection(float timeOffset);
    void RemoveSection(int index); // its recording is the caller's to delete
    void RemoveAllSections();

    enum class Match
    {
        Nearest,
        Covering
    };
    Section* FindClosestSection(Section* hint, float time, Match match) const;
    int FindSectionIndex(const Section* section) const; // -1: none of this track

    std::vector<engine::Ref<Section>> sections; // by their starts
    engine::Ref<engine::SceneObject> sectionRoot;
    engine::Ref<ISectionHost> host;
    float totalLength = 0;

private:
    engine::Ref<engine::SceneObject> lockImage, highlighter;
    engine::Ref<engine::SceneObject> sectionTemplate, repeatTemplate, mirrorTemplate;
    engine::Ref<Section> borderSection; // from the end of the last section to that of the time line
    ECustomAnimBorder ownBorder = ECustomAnimBorder::Stop;
    bool isDirty = false, isLocked = true, isHighlighted = true, playbackAllowed = true;
};
