#pragma once

#include "client/wings/signin/Authenticator.h"
#include "engine/ui/InputField.h"

// Stands for a provider's page and the browser around it: whoever writes his name there is signed in.
class StandInProvider : public engine::Component, public virtual zell::authentication::ILinkHelper
{
public:
    void OpenUrl(const std::string& url) override;
    void Confirm(); // as the player does
    void Deny();
    static std::string IdTokenOf(const std::string& name); // good for an hour

    void Describe(engine::Fields& fields) override;

private:
    void LeadBack(const std::string& answer);

    engine::Ref<engine::SceneObject> page;
    engine::Ref<engine::InputField> name;
    std::string query; // of the address that was opened
};
