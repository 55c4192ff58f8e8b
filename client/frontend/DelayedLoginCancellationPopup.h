#pragma once

#include "client/kit/dialogs/PopUpController.h"

// After a while offers to give up waiting for another program, in which the player signs in and which may never answer.
class DelayedLoginCancellationPopup : public engine::Component
{
public:
    void ShowCancelOption(std::function<void()> cancelCallback);
    void Close(); // the waiting has an end

    void Describe(engine::Fields& fields) override { fields(NAMED(popUp, delaySecs)); }

private:
    engine::Routine Offer(std::function<void()> cancelCallback);

    engine::Ref<PopUpController> popUp;
    float delaySecs = 5;
    engine::RoutineHandle offer;
};
