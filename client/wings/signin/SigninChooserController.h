#pragma once

#include "client/head/AuthenticationManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/wings/signin/SigninWithButton.h"

// Asks the player how to sign in, or how else he wants to be able to, and lets him change the region.
class SigninChooserController : public engine::Component
{
public:
    using ELoginPortal = zell::authentication::ELoginPortal;
    enum EChoice
    {
        SigninWithPortal,
        BindWithNewPortal,
    };
    struct Offer
    {
        std::vector<ELoginPortal> supportedPortals;
        std::optional<ELoginPortal> portalToBind; // the player has signed in there, and wants a second way
        std::function<void(EChoice, ELoginPortal)> choiceCallback;
    };
    void Choose(Offer offer); // takes the place of what was offered before

    struct PortalIcon
    {
        ELoginPortal portal{};
        engine::Sprite sprite;
        std::string provider; // its name
        void Describe(engine::Fields& fields) { fields(NAMED(portal, sprite, provider)); }
    };
    void Describe(engine::Fields& fields) override;

private:
    void AddRow(const std::string& text, const engine::Sprite& icon, std::function<void()> clicked);
    void AddPortal(ELoginPortal portal);
    void RefreshRegionHeaderLine();
    void DisplayRegionChangePopup();

    engine::Ref<SigninWithButton> portalButton; // copied for each row
    engine::Ref<engine::Element> buttonRoot;
    engine::Ref<engine::Text> regionHeaderLine, genericText;
    std::vector<PortalIcon> icons;
    engine::Ref<engine::SceneObject> regionDropdown; // a template
    engine::Ref<PopUpController> popUp;

    Offer current;
};
