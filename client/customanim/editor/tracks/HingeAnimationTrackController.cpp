/*
 * Stores and restores the spans of a single joint, as MessagePack or as JSON. Both readers hand
 * the spans to ResetStates as a list for one joint, and data that can't be read leaves the track
 * as it was.
 */
#include "client/customanim/editor/tracks/HingeAnimationTrackController.h"

#include "client/customanim/data/AnimDataPack.h"
#include "client/customanim/editor/tracks/TrackJson.h"

using Spans = std::vector<AngleAnimData>;

std::string HingeAnimationTrackController::SerializeToBytes() { return engine::ToMessagePack(Recorded(0)); }

bool HingeAnimationTrackController::DeserializeFromBytes(std::string_view bytes)
{
    auto spans = CustomAnimData::ReadTrack<Spans>(bytes);
    if (spans)
        ResetStates({std::move(*spans)});
    // Moving the spans out doesn't empty the optional, so this still answers whether reading
    // succeeded.
    return spans.has_value();
}

std::string HingeAnimationTrackController::SerializeToJsonString()
{
    return engine::ToJson(TrackJson<AngleAnimData>{Recorded(0)});
}

bool HingeAnimationTrackController::DeserializeFromJsonString(std::string_view json)
{
    auto read = ReadTrackJson<TrackJson<AngleAnimData>>(json);
    if (read)
        ResetStates({std::move(read->spans)});
    return read.has_value();
}
