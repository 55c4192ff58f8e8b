#pragma once

#include "client/customanim/data/AngleAnimData.h"
#include "client/customanim/data/CustomAnimTypes.h"
#include "client/customanim/data/FlipAnimData.h"
#include "client/customanim/data/SpeechAnimData.h"
#include "engine/store/MessagePack.h"

namespace CustomAnimData
{

// One track as it is stored. Its data is a list of spans, or LimbSpans for an arm or a leg.
struct TrackData
{
    ECustomAnimatable type = ECustomAnimatable::Head;
    engine::Bytes data;

    void Describe(engine::Fields& fields)
    {
        fields("t", type);
        fields("d", data);
    }
};

struct LimbSpans
{
    std::vector<AngleAnimData> upper, lower;

    void Describe(engine::Fields& fields)
    {
        fields("u", upper);
        fields("l", lower);
    }
};

// A whole animation.
class AnimDataPack
{
public:
    static constexpr std::string_view version = "v2"; // that SerializeToBytes writes

    std::vector<TrackData> tracks;
    ECustomAnimKind kind = ECustomAnimKind::Normal;

    void Describe(engine::Fields& fields) { fields(NAMED(tracks, kind)); }

    std::string SerializeToBytes() const { return engine::ToMessagePack(*this); }
    // False, and nothing changed, when the bytes are no such pack.
    bool DeserializeFromBytes(std::string_view bytes, std::string_view version);
};

// A track's data as spans; none when it is damaged.
template <typename Spans>
std::optional<Spans> ReadTrack(std::string_view data);

} // namespace CustomAnimData
