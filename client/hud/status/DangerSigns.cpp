/*
 * Warns of danger by a heartbeat routine and a red vignette. Show starts or stops the routine,
 * while OnFrame pulses the vignette in danger and fades it out afterwards. Both read the health
 * last given to SetHealth.
 */
#include "client/hud/status/DangerSigns.h"

void DangerSigns::Describe(engine::Fields& fields) { fields(NAMED(heart, slowBeat, fastBeat, healthBar, vignette)); }

void DangerSigns::Show(bool inDanger)
{
    danger = inDanger;
    // Repeated calls with true let a running heartbeat go on instead of beginning it anew.
    if (!danger)
        beating.Stop();
    else if (!beating.running() && activeAndEnabled())
        beating = Start(Heartbeat());
}

void DangerSigns::OnDisable()
{
    danger = false;
    Pulse(0, 0);
}

// --- The heart

engine::Routine DangerSigns::Beat(engine::SoundClip clip, float volume, double pause)
{
    // Lets the last sound end first, so beats don't overlap even if a clip is longer than its
    // pause.
    co_await engine::Until([this] { return !heart->playing(); });
    heart->PlayOnce(clip, volume);
    healthBar->SetTrigger("Activate");
    co_await engine::Seconds(pause);
}

// Once it beats fast it doesn't calm down before the danger is over.
engine::Routine DangerSigns::Heartbeat()
{
    while (health > lowHealth)
        co_await Beat(slowBeat, 0.9f, 2);
    while (true)
        co_await Beat(fastBeat, 1, 1);
}

// --- The edge of the picture

void DangerSigns::OnFrame()
{
    const float seconds = float(clock().delta());
    if (!danger)
    {
        // Fades by 0.6 a second whatever the frame rate: from 0.6 it takes one second.
        if (intensity > 0)
            Pulse(std::max(intensity - 0.6f * seconds, 0.f), 1);
        return;
    }
    // Phase 0 gives a redness of (cos(pi) + 1) / 2 = 0, so each new danger starts at the weakest
    // point of the pulse.
    if (intensity <= 0)
        phase = 0;
    constexpr float pi = std::numbers::pi_v<float>;
    Pulse(0.4f + 0.2f * (1 - std::clamp(healthShare, 0.f, 1.f)), (std::cos(phase + pi) + 1) / 2);
    // A full pulse takes 2 * pi / 10, about 0.63 seconds, at low health and about 1.26 otherwise.
    phase += seconds * (health < lowHealth ? 10 : 5);
}

void DangerSigns::Pulse(float newIntensity, float redness)
{
    intensity = newIntensity;
    vignette->object().active(intensity > 0);
    vignette->color({0.6f, 0, 0, intensity * (0.4f + 0.6f * redness)});
}
