// Makes the files of the animations that come with the game, as players' own are stored:
//     pack_animations CONTENT FOLDER
// It reads "customanim/animations.xml" in CONTENT and fills FOLDER.

#include "client/customanim/store/CustomAnimManager.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/store/File.h"

using namespace CustomAnimData;
using engine::Curve;
using engine::ToMessagePack;

namespace
{

// As a person writes it: degrees over seconds for each joint.
struct Authored
{
    // The file is the key in the store, or the file name under "Jump"; the name travels inside the
    // contents.
    std::string file, name;
    ECustomAnimKind kind = ECustomAnimKind::Normal;
    // A curve left out stays without keys, which ToSpans turns into no span at all.
    Curve head, body, frontArm, frontForearm, backArm, backForearm, frontLeg, frontShin, backLeg, backShin;
    struct Spoken
    {
        float at = 0, seconds = 2;
        std::string text;
        engine::Color color = engine::Color::black;
        uint8_t size = 0;
        void Describe(engine::Fields& fields) { fields(NAMED(at, seconds, text, color, size)); }
    };
    std::vector<Spoken> speech;
    struct Turned
    {
        float at = 0, seconds = 1;
        bool flipped = true;
        void Describe(engine::Fields& fields) { fields(NAMED(at, seconds, flipped)); }
    };
    std::vector<Turned> turns;

    void Describe(engine::Fields& fields)
    {
        fields(NAMED(file, name, kind, head, body, frontArm, frontForearm, backArm, backForearm, frontLeg, frontShin,
            backLeg, backShin));
        // Speech is read under another key than its member's name, so it cannot join the NAMED
        // lists.
        fields("says", speech);
        fields(NAMED(turns));
    }
};
struct Collection
{
    std::vector<Authored> animations, jumps; // for the player's list; for all jumps
    void Describe(engine::Fields& fields)
    {
        fields("animation", animations);
        fields("jump", jumps);
    }
};

// Puts the whole curve into a single span, or returns an empty list for a curve without keys.
// ToLimb relies on there never being more than one.
std::vector<AngleAnimData> ToSpans(const Curve& curve)
{
    if (curve.keys().empty())
        return {};
    AngleAnimData span;
    // The divisor is set first, because the span's own conversion to integer time comes next.
    span.timeDiv = AngleAnimData::recordedTimeDiv;
    span.length = span.ToIntTime(curve.end());
    span.FromCurve(curve);
    return {span};
}

// Gives both joints of a limb spans of equal length. If only the upper one moves, for 2 seconds,
// the lower one gets a copy of its span with the keys replaced by a single default key. If both
// move, for 2 seconds and 1 second, both lengths become that of 2 seconds. If neither moves, both
// lists stay empty.
std::string ToLimb(const Curve& upper, const Curve& lower)
{
    LimbSpans limb{ToSpans(upper), ToSpans(lower)};
    // Both joints of a limb are recorded together.
    for (auto [spans, other] : {std::pair(&limb.upper, &limb.lower), std::pair(&limb.lower, &limb.upper)})
        if (spans->empty() && !other->empty())
        {
            *spans = *other;
            (*spans)[0].keys = {{}};
        }
    // After the loop both lists are filled or both are empty, so looking at one is enough.
    if (!limb.upper.empty())
        limb.upper[0].length = limb.lower[0].length = std::max(limb.upper[0].length, limb.lower[0].length);
    return ToMessagePack(limb);
}

AnimDataPack ToPack(const Authored& animation)
{
    FlipAnimRecorder turns;
    for (const auto& turn : animation.turns)
        turns.TakeSnapshot(turn.at, turn.seconds, turn.flipped);
    SpeechAnimRecorder speech;
    for (const auto& said : animation.speech)
        speech.TakeSnapshot(said.at, said.seconds, said.text, said.color, said.size);

    using enum ECustomAnimatable; // the animation's left is the character's back
    // Head and Body hold the spans of one joint, the limbs a pair from ToLimb. Every track is
    // written, even when nothing happens in it.
    return {
        .tracks = {{Head, {ToMessagePack(ToSpans(animation.head))}}, {Body, {ToMessagePack(ToSpans(animation.body))}},
            {LeftArm, {ToLimb(animation.backArm, animation.backForearm)}},
            {RightArm, {ToLimb(animation.frontArm, animation.frontForearm)}},
            {LeftLeg, {ToLimb(animation.backLeg, animation.backShin)}},
            {RightLeg, {ToLimb(animation.frontLeg, animation.frontShin)}}, {Flip, {ToMessagePack(turns.recordings())}},
            {Speech, {ToMessagePack(speech.recordings())}}},
        .kind = animation.kind};
}

// Serves both the store and the loose jump files. The compression chosen here has to agree with
// the one main passes to the store.
std::string ToFile(const Authored& animation)
{
    CustomAnimStore::AnimContents contents{
        animation.file, animation.name, {ToPack(animation).SerializeToBytes()}, std::string(AnimDataPack::version)};
    return CustomAnimStore::FromContents(contents, CustomAnimStore::ECompress::Zip);
}

} // namespace

// Returns 2 for a wrong number of words, and 1 if no animations could be read or something was not
// written. A collection without jumps is accepted.
int main(int count, char** words)
{
    if (count != 3)
        return 2;
    engine::Resources resources;
    resources.AddFolder(words[1]);
    engine::Templates templates;
    Collection collection;
    if (!templates.ReadRecord("customanim/animations", collection) || collection.animations.empty())
        return 1;

    const std::filesystem::path folder = words[2];
    // Everything already in FOLDER is deleted, so nothing from an earlier run stays behind. It
    // must not be a folder with other contents.
    remove_all(folder);
    create_directories(folder / "Jump");
    CustomAnimStore store;
    store.Open(folder, std::string(CustomAnimManager::packagedPassPhrase));
    for (const Authored& animation : collection.animations)
        store.SetCompressedAnimationData(
            animation.file, {CustomAnimStore::ECompress::Zip, ToFile(animation)}, CustomAnimStore::Keep::Permanently);
    // The loop above looks at no results, so a count that falls short is what reveals an animation
    // that was not stored.
    bool written = store.permanentCount() == int(collection.animations.size());
    for (const Authored& jump : collection.jumps)
        written &= engine::WriteFile(folder / "Jump" / jump.file, ToFile(jump));
    return written ? 0 : 1;
}
