/*
 * Fills a column with one row for each way to sign in, and reports the row that the player clicks
 * through the callback of the offer. Choose stores the offer in current before it makes any rows,
 * because AddPortal reads current to tell signing in from linking a second portal. The last row
 * either changes the region or goes back from linking to signing in. While the region popup is
 * open this object is hidden, and the popup's answer shows it again.
 */
#include "client/wings/signin/SigninChooserController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"
#include "client/wings/signin/RegionDropdown.h"

using Tr = CultureManager::Tr;

void SigninChooserController::Describe(engine::Fields& fields)
{
    fields(NAMED(portalButton, buttonRoot, regionHeaderLine, genericText));
    fields("icon", icons);
    fields(NAMED(regionDropdown, popUp));
}

void SigninChooserController::Choose(Offer offer)
{
    current = std::move(offer);
    engine::DestroyChildren(buttonRoot->object());
    RefreshRegionHeaderLine();
    const bool binding = current.portalToBind.has_value();
    genericText->text(binding ? Tr::ui("Link your account to a secondary login")
                              : CultureManager::Format(Tr::ui("_signin_with_x_desc"), "\n"));
    // When linking, the portal to bind and Dev are left out: of three supported portals that
    // include both, one row remains.
    for (ELoginPortal portal : current.supportedPortals)
        if (!binding || (portal != *current.portalToBind && portal != ELoginPortal::Dev))
            AddPortal(portal);
    if (!binding)
        return AddRow(Tr::ui("Switch Region"), {}, [this] { DisplayRegionChangePopup(); });
    // The new offer holds copies of the portals and the callback, so Choose can overwrite current
    // with it. Without a portal to bind, the same portals come back as ways to sign in.
    AddRow(Tr::ui("Cancel"), {}, [this] { Choose({current.supportedPortals, std::nullopt, current.choiceCallback}); });
}

void SigninChooserController::AddPortal(ELoginPortal portal)
{
    const auto icon = std::ranges::find(icons, portal, &PortalIcon::portal);
    // A portal without an entry in icons still gets a row, with an empty provider name and no
    // picture.
    const PortalIcon look = icon == icons.end() ? PortalIcon{} : *icon;
    const bool binding = current.portalToBind.has_value();
    const std::string pattern = binding ? Tr::ui("Link to {0:id provider} Id") : Tr::ui("Sign in with {0:id provider}");
    AddRow(portal == ELoginPortal::Dev ? "Sign in as developer" : CultureManager::Format(pattern, look.provider),
        look.sprite,
        [this, portal, choice = binding ? BindWithNewPortal : SigninWithPortal]
        {
            // The copy keeps the function alive while it runs: if it calls Choose, current and the
            // callback in it are replaced.
            auto chosen = current.choiceCallback; // may offer something else
            chosen(choice, portal);
        });
}

void SigninChooserController::AddRow(const std::string& text, const engine::Sprite& icon, std::function<void()> clicked)
{
    SigninWithButton& row = engine::Copy(*portalButton, &buttonRoot->object());
    row.object().active(true);
    row.description->text(text);
    row.icon->sprite(icon);
    row.icon->object().active(bool(icon));
    Listen(row.button->onClick, std::move(clicked));
}

// --- The region

void SigninChooserController::RefreshRegionHeaderLine()
{
    regionHeaderLine->text(CultureManager::Format(Tr::ui("You are in the {0} region"), RegionDropdown::Current()));
}

void SigninChooserController::DisplayRegionChangePopup()
{
    if (popUp->isShowing())
        return;
    // Both handlers below run after this method has returned, so they share the string. Confirm
    // with no change in the dropdown finds it empty and leaves the region alone.
    auto picked = std::make_shared<std::string>(); // none until the player changes it
    object().active(false);
    popUp->Show(CultureManager::Format(Tr::ui("_region_change_desc"), "\n"), Tr::ui("Confirm"), Tr::ui("Cancel"),
        [this, picked](PopUpController::Result result, const std::string&)
        {
            if (result == PopUpController::Accepted && !picked->empty())
                GlobalSettingsManager::Current().region(*picked);
            object().active(true);
            RefreshRegionHeaderLine();
        });
    engine::SceneObject& input = popUp->window()->TextInput().object();
    engine::SceneObject& copy = engine::Copy(*regionDropdown, input.parent());
    // The dropdown takes the place of the text input among its siblings, so the layout order of
    // the window stays.
    copy.siblingIndex(input.siblingIndex());
    auto& dropdown = *copy.Get<engine::Dropdown>();
    // Setup comes before Listen, so that choosing the present region doesn't count as a pick.
    RegionDropdown::Setup(dropdown);
    Listen(dropdown.changed, [picked](int option) { *picked = RegionDropdown::RegionAt(option); });
}
