/*
 * Fills a help page with its picture and the texts found under its term. OnCreate writes the touch
 * description first, and without a touchscreen the one for the PC then replaces it if there is
 * one.
 */
#include "client/panels/help/ControlSectionUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/interaction/InputShortcutManager.h"
#include "engine/ui/Ui.h"

using Tr = CultureManager::Tr;

void ControlSectionUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(image, header, description, term, picture));
}

std::string ControlSectionUIController::title() const { return Tr::ui(term); }

void ControlSectionUIController::OnCreate()
{
    image->sprite(picture);
    header->text(title());
    // A term "move" leads to "move#desc_mob" here and to "move#desc_pc" for the PC.
    const std::string text = term + "#desc_mob";
    description->text(CultureManager::Format(Tr::ui(text), "\n"));
    if (!engine::Ui::Current().input.touchscreenPresent)
        RefreshLocalizedMoveDescriptionForPC();
}

void ControlSectionUIController::RefreshLocalizedMoveDescriptionForPC()
{
    using Move = InputShortcutManager::moveInputs;
    const InputShortcutManager& keys = InputShortcutManager::Current();
    const std::string key = term + "#desc_pc", text = Tr::ui(key);
    // An empty text leaves the touch description in place, so this has to run after that was set.
    // The arguments keep the order W, A, S, D and line break for the placeholders.
    if (!text.empty())
        description->text(CultureManager::Format(text, keys.GetDisplayName(Move::W), keys.GetDisplayName(Move::A),
            keys.GetDisplayName(Move::S), keys.GetDisplayName(Move::D), "\n"));
}
