/*
 * Keeps up to two speech bubbles for each speaker, found by instance id: the current one, and the
 * previous one stacked above it. Typed text passes the word filter and then goes both to the
 * session's commands and to the own bubble. Lines, suspensions and failed actions all end in
 * Display, which makes room and fills a bubble. After each frame, bubbles that are due or whose
 * speaker can't be found are removed, and the others follow the heads.
 */
#include "client/hud/speech/PlayerSpeechesController.h"

#include "client/kit/filter/BadWordManager.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/GameSession.h"
#include "engine/scene/Runtime.h"
#include "engine/text/Utf16.h"
#include "engine/ui/Canvas.h"

using Game::PlayerManager;

void PlayerSpeechesController::OnCreate()
{
    PlayerManager& people = PlayerManager::Current();
    Listen(people.onSaid, &PlayerSpeechesController::MakePlayerSayText);
    Listen(people.onSuspended, &PlayerSpeechesController::OnSuspended);
    Listen(people.onActionFailed, &PlayerSpeechesController::OnActionFailed);
}

// --- What the player types

void PlayerSpeechesController::HandlePlayerTypedText(const std::string& text)
{
    const std::string said(engine::CutToUtf16Length(text, defaultInputCharacterLimit));
    // The test is on the text already cut: 50 spaces followed by a word come out blank and are
    // dropped. What is sent keeps its outer spaces, as the trimmed text serves the test alone.
    if (engine::Trim(said).empty())
        return;
    // The answer may come when this component no longer exists. A captured Ref can be tested for
    // that, a bare `this` couldn't.
    BadWordManager::Current().ReplaceAllAsync(said,
        [speeches = engine::Ref<PlayerSpeechesController>(this)](const std::string& clean)
        {
            if (!speeches) // the game is over
                return;
            GameSession::Current().commands->PlayerSay(clean);
            if (auto* self = PlayerManager::Current().selfPlayer())
                speeches->MakePlayerSayText(*self, clean);
        });
}

// --- Who shows what

void PlayerSpeechesController::MakePlayerSayText(HumanoidController& speaker, const std::string& text)
{
    Display(speaker, text, EPlayerTextType::NormalSay);
}

void PlayerSpeechesController::OnSuspended(HumanoidController& speaker, bool suspended)
{
    Display(speaker, suspended ? "suspended" : "unsuspended", EPlayerTextType::Emot);
}

void PlayerSpeechesController::OnActionFailed(HumanoidController& speaker, ActionFailureReason reason)
{
    using enum ActionFailureReason;
    struct Mood
    {
        ActionFailureReason reason;
        const char* emote;
    };
    // A reason without a row here, such as LOW_STAMINA, shows no bubble. Each emote has to be the
    // name of a picture in the bubble's `emotes`.
    static constexpr Mood moods[] = {{SUCCESS_RATE_NOOP, "frustrate"}, {SUCCESS_RATE_WASTED, "frustrate"},
        {SUCCESS_RATE_UNWANTED, "frustrate"}, {COLOR_SATURATED, "frustrate"}, {TOOL_BROKEN, "toolBroke"},
        {REQUIRE_MEMBER_ROLE, "forbidden"}, {REQUIRE_ADMIN_ROLE, "forbidden"}, {REQUIRE_OWNER_ROLE, "forbidden"}};
    for (const Mood& mood : moods)
        if (mood.reason == reason)
            Display(speaker, mood.emote, EPlayerTextType::Emot);
}

// --- The bubbles of one speaker

void PlayerSpeechesController::Display(HumanoidController& speaker, const std::string& text, EPlayerTextType type)
{
    // Makes an empty entry for a speaker who has none yet; OnAfterFrame erases it again once it
    // has no current bubble.
    Bubbles& bubbles = speeches[speaker.instanceId()];
    if (type == EPlayerTextType::Emot && text == "unsuspended")
    {
        // Takes away the current bubble whatever it shows, then the one before if that is the
        // "suspended" mood. After "suspended" and then "Hi" both go; after "Hi" and then
        // "suspended" the "Hi" stays and gets its arrow back.
        RemoveCurrent(bubbles);
        if (bubbles.current && bubbles.current->type() == type && bubbles.current->oriText() == "suspended")
            RemoveCurrent(bubbles);
        return;
    }
    // RemoveCurrent leaves `previous` empty, so a baby shows one bubble at a time. If there were
    // two, the older is now `current` and is filled anew below instead of being copied from the
    // template.
    if (speaker.isBaby())
        RemoveCurrent(bubbles);
    else
        PushUp(bubbles);

    if (!bubbles.current)
    {
        engine::SceneObject& copy = engine::Copy(*bubble, &object());
        copy.siblingIndex(0); // behind the others
        bubbles.current = copy.Get<TypedTextController>();
    }
    // Whole-number division: 3 seconds, and one more for every full five units, so 12 units stay
    // for 12 / 5 + 3 = 5 seconds. SetText ignores this for an emote.
    double seconds = double(engine::Utf16Length(text) / 5 + 3);
    bubbles.current->SetText(text, seconds, type);
    Place(speaker, bubbles);
}

// Leaves `current` empty, so that Display makes a new bubble. The oldest of three is destroyed
// first, or nothing would refer to it any more.
void PlayerSpeechesController::PushUp(Bubbles& bubbles)
{
    if (!bubbles.current)
        return;
    Remove(bubbles.previous);
    bubbles.previous = std::exchange(bubbles.current, {});
    bubbles.previous->ShowArrow(false);
}

// The older bubble takes the place at the head. Without an older one both Refs end up empty.
void PlayerSpeechesController::RemoveCurrent(Bubbles& bubbles)
{
    Remove(bubbles.current);
    bubbles.current = std::exchange(bubbles.previous, {});
    if (bubbles.current)
        bubbles.current->ShowArrow(true);
}

// Takes the caller's Ref itself, so that it is cleared together with the object.
void PlayerSpeechesController::Remove(engine::Ref<TypedTextController>& bubble)
{
    if (bubble)
        engine::Destroy(&bubble->object());
    bubble = nullptr;
}

void PlayerSpeechesController::OnAfterFrame()
{
    for (auto entry = speeches.begin(); entry != speeches.end();)
    {
        auto& [id, bubbles] = *entry;
        HumanoidController* speaker = PlayerManager::Current().FindPlayer(id);
        // `previous` has to be handled first: when the speaker is gone, RemoveCurrent would
        // otherwise move it into `current` and it would outlast this pass.
        if (bubbles.previous && (!speaker || bubbles.previous->isDue()))
            Remove(bubbles.previous);
        if (bubbles.current && (!speaker || bubbles.current->isDue()))
            RemoveCurrent(bubbles);
        if (speaker)
            Place(*speaker, bubbles);
        // Erasing gives the next entry, which is why the loop head doesn't step on by itself.
        entry = bubbles.current ? std::next(entry) : speeches.erase(entry);
    }
}

void PlayerSpeechesController::Place(HumanoidController& speaker, Bubbles& bubbles)
{
    auto* viewer = WorldViewer::CurrentOrNone();
    // Without a viewer or a rig there is no point to aim at, and the bubbles stay where they were.
    if (!viewer || !speaker.currentRig() || !bubbles.current)
        return;
    float lift = speaker.isBaby() ? 0.35f : 0.5f;
    engine::Vector2 point(viewer->camera()->WorldToScreen(speaker.GetHeadPosition() + engine::Vector3(0, lift, 0)));
    engine::Element& current = bubbles.current->rect();
    engine::Canvas::MoveTo(current, point);
    bubbles.current->SetDying(speaker.isDead());
    if (!bubbles.previous)
        return;
    constexpr float overlap = 10; // as it has room for an arrow that isn't shown
    engine::Canvas::MoveTo(bubbles.previous->rect(), point);
    // Both bubbles start from the same point, then the older is shifted by the height of the newer
    // less the overlap: one 60 high lifts it by 50.
    bubbles.previous->rect().offset(current.offset() + engine::Vector2(0, current.size().y - overlap));
}
