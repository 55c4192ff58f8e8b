/*
 * Prepares the first screen and then runs three routines side by side: the sign-in, the pulsing
 * text and the fading cover. The first two share waitingText, where one sets the words and the
 * other only the alpha, so neither disturbs the other.
 */
#include "client/frontend/Main.h"

#include "client/china/SDKManager.h"
#include "client/frontend/scenery/AnimatedSceneManager.h"
#include "client/objects/registry/ObjectManager.h"

void Main::Describe(engine::Fields& fields)
{
    fields(NAMED(waitingText, blackCover, popUp, cancellation, clickRecvButton, policyTemplate));
}

void Main::OnCreate()
{
    // Stays hidden until WaitingScreen turns it on after a second.
    waitingText->object().active(false);
    waitingText->text("");
    blackCover->object().active(true);
    blackCover->color({0, 0, 0, 1});
    AnimatedSceneManager::Show();
    SDKManager::Current().Initialize();
}

void Main::OnStart()
{
    ObjectManager::PreloadObjectTemplates(); // a life waits for them; here there is time
    Start(KickOffLogin());
    Start(WaitingScreen());
    Start(FadeAwayBlackCover());
}

static void Fade(engine::Graphic& graphic, float alpha)
{
    engine::Color color = graphic.color();
    color.a = alpha;
    graphic.color(color);
}

// The line that tells what is being waited for breathes.
engine::Routine Main::WaitingScreen()
{
    co_await engine::Seconds(1);
    waitingText->object().active(true);
    while (true)
    {
        // The sine from -1 to 1 becomes an alpha from 0 to 1: a sine of 0 gives 0.5. One breath
        // takes pi seconds, about 3.14.
        Fade(*waitingText, float(std::sin(2 * clock().realTime()) + 1) / 2);
        co_await engine::NextFrame();
    }
}

void Main::OnDestroy() { AnimatedSceneManager::Hide(); }

engine::Routine Main::FadeAwayBlackCover()
{
    while (blackCover->color().a > 0.01f)
    {
        co_await engine::Seconds(0.05);
        Fade(*blackCover, std::clamp(blackCover->color().a - clock().delta(), 0.f, 1.f));
    }
    // The last trace, an alpha of 0.01 at most, goes at once.
    blackCover->object().active(false);
}
