/*
 * Offers the playable animations on a fixed set of buttons. OnCreate makes the buttons once;
 * Initialize collects the animations anew, and ActivateTab writes the guids of one page into the
 * names of the buttons' objects. A click reports the name that its button has at that moment.
 */
#include "client/customanim/files/InGameCustomAnimUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/customanim/store/CustomAnimManager.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Text.h"

void InGameCustomAnimUIController::Describe(engine::Fields& fields)
{
    fields("button", buttonTemplate);
    fields(NAMED(buttonRoot, emptyHint));
    fields("tabButton_1", tabButtons[0]);
    fields("tabButton_2", tabButtons[1]);
    fields("tabButton_3", tabButtons[2]);
}

void InGameCustomAnimUIController::OnCreate()
{
    for (size_t i = 0; i < kEntriesPerTab; i++)
    {
        auto* button = engine::Copy(*buttonTemplate, buttonRoot.get()).Get<engine::Button>();
        Listen(button->clicked, [this, button] { animPlayedEvent(button->object().name); });
    }
    for (int i = 0; i < 3; i++)
        Listen(tabButtons[i]->clicked, [this, i] { ActivateTab(i); });
}

void InGameCustomAnimUIController::Initialize()
{
    const auto& files = CustomAnimManager::Current();
    anims.clear();
    int number = 0; // stands for a name, as in the list of files
    for (const std::string& guid : files.animGuids())
    {
        auto info = files.GetAnimationInfo(guid);
        if (!info || !info->permanent)
            continue;
        // Counted before the check for something to play, so the numbers agree with the list of
        // files: if the second of three unnamed files is empty, the buttons read 1 and 3.
        number++;
        // Loaded into a core that is thrown away, just to learn whether the tracks can be read and
        // last any time.
        if (auto pack = files.LoadPack(guid); pack && CustomAnimPlaybackCore().LoadTracksFromAnimDataPack(*pack))
            anims.push_back({guid, info->name.empty() ? std::to_string(number) : info->name});
    }
    emptyHint->active(anims.empty());
    for (auto& tab : tabButtons)
        tab->object().active(anims.size() > kEntriesPerTab);
    ActivateTab(0);
}

void InGameCustomAnimUIController::ActivateTab(int tabIndex)
{
    for (size_t i = 0; i < kEntriesPerTab; i++)
    {
        // Button 2 of tab 1 shows animation 1 * 5 + 2 = 7. Past the end, the empty AnimInfo hides
        // the button.
        size_t place = size_t(tabIndex) * kEntriesPerTab + i;
        auto& button = *buttonRoot->children()[i]->Get<engine::Button>();
        SetGuidToButton(place < anims.size() ? anims[place] : AnimInfo{}, button);
    }
    for (int i = 0; i < 3; i++)
        tabButtons[i]->interactable(i != tabIndex);
}

// A button without an animation isn't seen.
void InGameCustomAnimUIController::SetGuidToButton(const AnimInfo& info, engine::Button& button)
{
    button.object().name = info.guid;
    button.object().active(!info.guid.empty());
    // The button may just have been hidden, so the search includes inactive objects.
    button.object().GetInChildren<engine::Text>(engine::Inactive::Include)->text(CultureManager::Literal(info.name));
}
