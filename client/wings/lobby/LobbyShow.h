#pragma once

#include "client/wings/lobby/ExtraPlayBenefitsUIController.h"
#include "client/wings/lobby/InGameExtraBenefitItemController.h"
#include "client/wings/lobby/SetServerNameUIController.h"

// Shows in the gallery what could stand in the lobby.
class LobbyShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void HaveFilms(); // from now on
    void Eat();       // what was earned last
    void CountDown();
    void NameServer();

    engine::Ref<ExtraPlayBenefitsUIController> food;
    engine::Ref<InGameExtraBenefitItemController> bite;
    engine::Ref<SetServerNameUIController> namingTemplate;
    engine::Ref<engine::Text> log;
};
