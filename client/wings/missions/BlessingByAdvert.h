#pragma once

#include "client/contracts/IClientCmdHandler.h"
#include "engine/ui/Text.h"

// A blessing in exchange for an advert. Where none can be shown, the player waits in its place; the character is kept
// safe meanwhile.
class BlessingByAdvert : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnWatchAdClicked();

    IClientCmdHandler* commands = nullptr;
    int blessingId = 0;

private:
    engine::Routine Wait();

    engine::Ref<engine::Text> countdown;
    int waitingSeconds = 45;
    engine::RoutineHandle waiting;
};
