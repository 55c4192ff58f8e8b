#pragma once

#include "client/kit/dialogs/PopUpController.h"

// Deletes the account of whoever is signed in; he has said before that he means it. A failure can be tried again.
class AccountRemoval : public engine::Component
{
public:
    void OnDeleteAccountConfirmed() { Start(DeleteAccount()); }

    void Describe(engine::Fields& fields) override { fields("popUp", popUp); }

private:
    engine::Routine DeleteAccount();

    engine::Ref<PopUpController> popUp;
};
