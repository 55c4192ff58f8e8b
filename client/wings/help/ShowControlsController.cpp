#include "client/wings/help/ShowControlsController.h"

#include "client/core/text/CultureManager.h"

void ShowControlsController::OnCreate()
{
    Listen(okButton->onClick, [this] { object().active(false); });
}

void ShowControlsController::OnEnable()
{
    using Move = InputShortcutManager::moveInputs;
    const InputShortcutManager& keys = InputShortcutManager::Current();
    auto key = [&keys](Move input) { return keys.GetDisplayName(input); };
    moveInfo->text(CultureManager::Format(
        CultureManager::Tr::ui("You can move by left-clicking or by using the {0:W},{1:A},{2:S},{3:D} keyboard keys."),
        key(Move::W), key(Move::A), key(Move::S), key(Move::D)));
    for (size_t i = 0; i < moveKeys.size(); i++)
        moveKeys[i]->text(key(Move(i)));
    for (const Shortcut& shortcut : shortcuts)
        shortcut.label->text(keys.GetDisplayName(shortcut.input));
}
