/*
 * Stores the upper and lower joint of a limb together and restores them only as a matching pair.
 * Both readers end in Take, which checks everything before it changes the track, so refused data
 * leaves the old recordings in place.
 */
#include "client/customanim/editor/tracks/LimbAnimationTrackController.h"

#include "client/customanim/editor/tracks/TrackJson.h"
#include "client/map/Nearly.h"

using CustomAnimData::LimbSpans;

std::string LimbAnimationTrackController::SerializeToBytes()
{
    return engine::ToMessagePack(LimbSpans{Recorded(0), Recorded(1)});
}
std::string LimbAnimationTrackController::SerializeToJsonString()
{
    return engine::ToJson(LimbSpans{Recorded(0), Recorded(1)});
}

bool LimbAnimationTrackController::DeserializeFromBytes(std::string_view bytes)
{
    return Take(CustomAnimData::ReadTrack<LimbSpans>(bytes));
}
bool LimbAnimationTrackController::DeserializeFromJsonString(std::string_view json)
{
    return Take(ReadTrackJson<LimbSpans>(json));
}

bool LimbAnimationTrackController::Take(std::optional<LimbSpans> limb)
{
    if (!limb)
        return false;
    auto together = [](const AngleAnimData& upper, const AngleAnimData& lower) {
        return Map::IsNearly(upper.fTimeOffset(), lower.fTimeOffset()) &&
               Map::IsNearly(upper.fLength(), lower.fLength());
    };
    // Fails on a different number of spans too. An upper span from 0 to 2 and a lower one from 0
    // to 1.5 start together but differ in length, so the limb is refused.
    if (!std::ranges::equal(limb->upper, limb->lower, together))
    {
        engine::Log::Error("upper and lower animation does not have the same size");
        return false;
    }
    // Upper first, the order in which Recorded(0) and Recorded(1) are written and the limb lists
    // its joints.
    ResetStates({std::move(limb->upper), std::move(limb->lower)});
    return true;
}
