#pragma once

#include "client/kit/dialogs/PopUpController.h"
#include "client/wings/signin/Authenticator.h"

// After a while offers to give up waiting for another program.
class DelayedLoginCancellationPopup : public engine::Component,
                                      public virtual zell::authentication::IUserCancellationSource
{
public:
    void ShowCancelOption(std::function<void()> cancelCallback) override;
    void Close(); // the waiting has an end

    void Describe(engine::Fields& fields) override { fields(NAMED(popUp, delaySecs)); }

private:
    engine::Routine Offer(std::function<void()> cancelCallback);

    engine::Ref<PopUpController> popUp;
    float delaySecs = 5;
    engine::RoutineHandle offer;
};
