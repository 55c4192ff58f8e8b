#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// Tells over whatever scene there is that a reward comes without a film, and when.
class ChinaSpecificCountdownOverlayController : public engine::Component
{
public:
    static ChinaSpecificCountdownOverlayController& instance(); // made when it is first asked for
    static void Show(int seconds, bool backgroundOn);           // nothing while it is shown
    static void Close();                                        // it doesn't go by itself

    void Describe(engine::Fields& fields) override { fields(NAMED(coverImage, text)); }

private:
    void RecurrsiveCountdown(int seconds);

    engine::Ref<engine::Image> coverImage;
    engine::Ref<engine::Text> text;
};
