/*
 * Runs the row of a track: it holds the sections sorted by start, finds them by time or position,
 * and passes clicks to the host as selections. A border other than Stop adds a marker from endTime
 * to the end of the time line, and WrapTime maps later times back into the recorded part. Whoever
 * changes the recording calls MarkDirty afterwards, which also moves the marker to the new end.
 * The host and the total length must be set before sections or a marker are added.
 */
#include "client/customanim/tracks/BaseAnimationTrack.h"

#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"

using namespace engine;

void BaseAnimationTrack::Describe(Fields& fields)
{
    fields(NAMED(lockImage, highlighter, sectionRoot));
    fields("section", sectionTemplate);
    fields("repeat", repeatTemplate);
    fields("mirror", mirrorTemplate);
}

void BaseAnimationTrack::OnPointerClick(const Pointer& pointer)
{
    const Element& row = *sectionRoot->Get<Element>();
    float width = row.rectangle().width(), x = Canvas::ScreenToLocal(row, pointer.position).x - row.rectangle().min.x;
    // A row without width would divide by zero, so the click then counts as time 0. Otherwise 50
    // of a width of 200 on a time line of 8 gives time 2.
    float share = width > 0 ? std::clamp(x / width, 0.f, 1.f) : 0;
    Section* section = FindClosestSection(nullptr, share * totalLength, Match::Nearest);
    host->SelectAnimation(section, ISectionHost::Again::Deselects, section ? nullptr : this);
}

// --- State

void BaseAnimationTrack::border(ECustomAnimBorder value)
{
    if (ownBorder == value)
        return;
    ownBorder = value;
    if (borderSection)
        Destroy(&borderSection->object());
    if (value != ECustomAnimBorder::Stop)
    {
        auto& marker = value == ECustomAnimBorder::Repeat ? repeatTemplate : mirrorTemplate;
        borderSection = Copy(*marker, sectionRoot.get()).Get<Section>();
        borderSection->Initialize(endTime(), totalLength, *this);
        borderSection->SetLength(totalLength - endTime());
        Listen(borderSection->clickedEvent,
            [this](Section&)
            {
                Section* last = FindClosestSection(GetPrev(nullptr), endTime(), Match::Nearest);
                host->SelectAnimation(last, ISectionHost::Again::Deselects, this);
            });
    }
    MarkDirty();
}

void BaseAnimationTrack::MarkDirty()
{
    isDirty = true;
    if (borderSection)
        borderSection->ResetStart(endTime());
}

void BaseAnimationTrack::locked(bool value)
{
    isLocked = value;
    lockImage->active(value);
}

void BaseAnimationTrack::highlighted(bool value)
{
    if (isHighlighted == value)
        return;
    isHighlighted = value;
    highlighter->active(value);
    highlightChangedEvent(value);
}

float BaseAnimationTrack::WrapTime(float time) const
{
    float end = endTime();
    if (ownBorder == ECustomAnimBorder::Stop || end <= 0)
        return time;
    // With an end of 4, Repeat plays time 9 at 1 and time 4 at 0 again.
    if (ownBorder == ECustomAnimBorder::Repeat)
        return std::fmod(time, end);
    // Goes to the end and back in twice its time: with an end of 4, time 6 gives 4 - |6 - 4| = 2
    // and time 9 gives 4 - |1 - 4| = 1.
    return end - std::abs(std::fmod(time, 2 * end) - end);
}

// --- Sections

BaseAnimationTrack::Section& BaseAnimationTrack::AddSection(float timeOffset)
{
    Section& section = *Copy(*sectionTemplate, sectionRoot.get()).Get<Section>();
    section.Initialize(timeOffset, totalLength, *this);
    Listen(section.clickedEvent,
        [this](Section& clicked) { host->SelectAnimation(&clicked, ISectionHost::Again::Deselects, this); });

    // A new section goes behind those with the same start, and its sibling index follows its place
    // in the list. GetPrev and GetNext rely on this order.
    auto later = std::ranges::find_if(sections, [&](auto& other) { return other->start() > timeOffset; });
    section.object().siblingIndex(int(later - sections.begin()));
    sections.insert(later, &section);
    return section;
}

void BaseAnimationTrack::RemoveSection(int index)
{
    Destroy(&sections[size_t(index)]->object());
    sections.erase(sections.begin() + index);
}

void BaseAnimationTrack::RemoveAllSections()
{
    while (!sections.empty())
        RemoveSection(int(sections.size()) - 1);
}

BaseAnimationTrack::Section* BaseAnimationTrack::FindClosestSection(Section* hint, float time, Match match) const
{
    if (hint && hint->Covers(time))
        return hint;
    Section* closest = nullptr;
    // Covering sections return at once, so a gap is above 0 and can't beat a best of 0:
    // Match::Covering then finds none. With Match::Nearest, time 3 between sections 0 to 2 and 5
    // to 6 has gaps of 1 and 2 and takes the first.
    float best = match == Match::Covering ? 0 : std::numeric_limits<float>::max();
    for (const Ref<Section>& section : sections)
    {
        if (section->Covers(time))
            return section.get();
        float gap = std::max(section->start() - time, time - section->end());
        if (gap < best)
        {
            best = gap;
            closest = section.get();
        }
    }
    return closest;
}

int BaseAnimationTrack::FindSectionIndex(const Section* section) const
{
    auto found = std::ranges::find(sections, section, &Ref<Section>::get);
    return found == sections.end() ? -1 : int(found - sections.begin());
}

BaseAnimationTrack::Section* BaseAnimationTrack::GetCurr(float time)
{
    return MoveTimeBeforeStart(time) == time ? nullptr : FindClosestSection(nullptr, time, Match::Nearest);
}

BaseAnimationTrack::Section* BaseAnimationTrack::GetPrev(Section* section)
{
    int index = section ? FindSectionIndex(section) : int(sections.size());
    return index > 0 ? sections[size_t(index) - 1].get() : nullptr;
}

BaseAnimationTrack::Section* BaseAnimationTrack::GetNext(Section* section)
{
    int index = FindSectionIndex(section);
    // Null stands for the place before the first section, as its index of -1 leads to 0. A section
    // of another track gives -1 too, and must not.
    bool known = !section || index >= 0;
    return known && index + 1 < int(sections.size()) ? sections[size_t(index + 1)].get() : nullptr;
}

void BaseAnimationTrack::SelectSectionOnCurrentTime(Section* hint)
{
    if (Section* section = FindClosestSection(hint, currentTime(), Match::Covering))
        host->SelectAnimation(section, ISectionHost::Again::Keeps, this);
}
