#include "client/customanim/data/AnimDataPack.h"

namespace CustomAnimData
{

bool AnimDataPack::DeserializeFromBytes(std::string_view bytes, std::string_view version)
{
    if (version == "v1") // had no kinds
    {
        auto old = engine::FromMessagePack<std::vector<TrackData>>(bytes);
        if (old)
            *this = AnimDataPack{.tracks = std::move(*old)};
        return old.has_value();
    }
    if (version != AnimDataPack::version)
        return false;
    auto pack = engine::FromMessagePack<AnimDataPack>(bytes);
    if (pack)
        *this = std::move(*pack);
    return pack.has_value();
}

template <typename Span>
static bool Sound(const std::vector<Span>& spans)
{
    return std::ranges::all_of(spans, [](const Span& span) { return span.timeDiv > 0; });
}
static bool Sound(const LimbSpans& limb) { return Sound(limb.upper) && Sound(limb.lower); }

template <typename Spans>
std::optional<Spans> ReadTrack(std::string_view data)
{
    auto spans = engine::FromMessagePack<Spans>(data);
    return spans && Sound(*spans) ? std::move(spans) : std::nullopt;
}
template std::optional<LimbSpans> ReadTrack(std::string_view);
template std::optional<std::vector<AngleAnimData>> ReadTrack(std::string_view);
template std::optional<std::vector<FlipAnimData>> ReadTrack(std::string_view);
template std::optional<std::vector<SpeechAnimData>> ReadTrack(std::string_view);

} // namespace CustomAnimData
