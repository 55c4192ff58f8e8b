#pragma once

#include "client/kit/theme/SkinnableButton.h"

// Opens the player's mail program with a letter to the support, which says on what the game runs and whose account it
// is. It never says how the player signs in.
class SupportButtonController : public engine::Component
{
public:
    void EmailUs() const;
    std::string Letter() const; // as a "mailto:" address

    void Describe(engine::Fields& fields) override { fields(NAMED(button, address)); }
    void OnCreate() override
    {
        Listen(button->onClick, [this] { EmailUs(); });
    }

private:
    engine::Ref<SkinnableButton> button;
    std::string address; // of the support; the deployment's
};
