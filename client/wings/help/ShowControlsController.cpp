/*
 * Fills the sheet anew each time it is shown and passes clicks on to whoever showed it. Show
 * stores two callbacks and writes key names and pictures; the buttons call whichever callbacks are
 * stored at that moment. The buttons don't close the sheet themselves: the callback has to call
 * Hide, which also drops both callbacks.
 */
#include "client/wings/help/ShowControlsController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"

void ShowControlsController::Describe(engine::Fields& fields)
{
    fields("WASD_Info", moveInfo);
    fields("moveKey", moveKeys);
    fields("shortcut", shortcuts);
    fields("picture", pictures);
    fields("ok_button", okButton);
    fields("x_button", closeButton);
}

// What is called may hide the sheet, which forgets it.
static void Call(ShowControlsController::Callback callback)
{
    // Show may be given an empty callback, and calling an empty std::function would throw.
    if (callback)
        callback();
}

void ShowControlsController::OnCreate()
{
    // One listener is enough for every Show, because it reads the callback when clicked, not now.
    Listen(okButton->onClick, [this] { Call(ok); });
    Listen(closeButton->onClick, [this] { Call(close); });
}

const engine::Sprite& ShowControlsController::Picture::In(std::string_view language) const
{
    // Codes must match exactly: "zh-TW" has its own picture, but "fr" or "zh-HK" gets the English
    // one.
    return language == "ja" ? jp : language == "zh" ? zh : language == "zh-TW" ? zh_tw : en;
}

void ShowControlsController::Show(Callback okCb, Callback closeCb)
{
    object().active(true);
    ok = std::move(okCb);
    close = std::move(closeCb);

    using Move = InputShortcutManager::moveInputs;
    const InputShortcutManager& keys = InputShortcutManager::Current();
    auto key = [&keys](Move input) { return keys.GetDisplayName(input); };
    moveInfo->text(CultureManager::Format(
        CultureManager::Tr::ui("You can move by left-clicking or by using the {0:W},{1:A},{2:S},{3:D} keyboard keys."),
        key(Move::W), key(Move::A), key(Move::S), key(Move::D)));
    // The position in the list is taken as the value of the input, so the labels must stand in the
    // order of that enum.
    for (size_t i = 0; i < moveKeys.size(); i++)
        moveKeys[i]->text(key(Move(i)));
    for (const Shortcut& shortcut : shortcuts)
        shortcut.label->text(keys.GetDisplayName(shortcut.input));

    const std::string language = GlobalSettingsManager::Current().firstLanguage();
    for (const Picture& picture : pictures)
        picture.image->sprite(picture.In(language));
}

void ShowControlsController::Hide()
{
    object().active(false);
    // Also frees what the callbacks captured.
    ok = close = {};
}
