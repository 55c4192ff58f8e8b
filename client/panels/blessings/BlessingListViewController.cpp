/*
 * Keeps a list of rows in step with one side of the blessing model, the tribe's or the player's.
 * OnCreate takes the model, shows the points, listens for changes and then adds the entries that
 * are there already. Each change of an option or blessing ends in Refresh, which compares the
 * model with the rows by definition id. The tribe's list also shows a name and a countdown that
 * renews itself every second.
 */
#include "client/panels/blessings/BlessingListViewController.h"

#include "client/core/text/CultureManager.h"
#include "client/hud/PCUIController.h"
#include "client/panels/TimeLeft.h"
#include "client/services/ServiceLocator.h"
#include "engine/scene/Runtime.h"

void BlessingListViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(target));
    fields.Optional(NAMED(tribeDescription, tribeTime));
    fields(NAMED(soulPointText));
    fields.Optional(NAMED(karmaText));
    fields(NAMED(optionRoot, emptyNote, optionTemplate));
}

static void ShowPoints(engine::Text* text, int amount)
{
    // The karma text is optional, and an amount that isn't known yet leaves the text as it is.
    if (text && amount != Game::Services::IPlayerService::unknown)
        text->text(std::to_string(amount));
}

void BlessingListViewController::OnCreate()
{
    model = PCUIController::Current().blessings();
    auto& player = *Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    ShowPoints(soulPointText.get(), player.soulPoints());
    ShowPoints(karmaText.get(), player.karma());
    Listen(model->soulPointUpdated, [this](int amount, int) { ShowPoints(soulPointText.get(), amount); });
    Listen(model->karmaUpdated, [this](int amount, int) { ShowPoints(karmaText.get(), amount); });

    // The signals carry different arguments; the first is the option, and the rest are dropped.
    // Refresh reads the state from the model, so it need not know which signal came.
    auto refresh = [this](const Option& option, auto&&...) { Refresh(option); };
    Listen(side().optionAdded, refresh);
    Listen(side().optionRemoved, refresh);
    Listen(side().optionUpdated, refresh);
    Listen(side().blessingAdded, refresh);
    Listen(side().blessingUpdated, refresh);
    Listen(side().blessingRemoved, refresh);
    for (const auto& entry : side().entries())
        Refresh(entry.option);

    if (target == BlessableTarget::Player)
        Listen(model->playerEatsNewFood,
            [this](uint32_t food)
            {
                for (auto& row : rows)
                    row->OnPlayerEatsNewFood(food);
            });
    else
    {
        // The tribe's texts are optional in the template, but this branch uses them, so a tribe
        // list must have them.
        Listen(model->tribeNameUpdated, [this](const std::string&) { ShowTribe(); });
        ShowTribe();
        ShowTribeTime();
    }
}

BlessingViewModel::Side& BlessingListViewController::side()
{
    return target == BlessableTarget::Tribe ? model->tribe : model->player;
}

void BlessingListViewController::Refresh(const Option& option)
{
    const int id = option->def->id;
    auto row = std::ranges::find_if(rows, [&](auto& one) { return one->definitionId() == id; });
    auto entry = std::ranges::find_if(side().entries(), [&](auto& one) { return one.option->def->id == id; });
    // The model no longer has this id, so its row goes too. If there was no row either, nothing is
    // left to do.
    if (entry == side().entries().end())
    {
        if (row == rows.end())
            return;
        engine::Destroy(&(*row)->object());
        rows.erase(row);
        return emptyNote->active(rows.empty());
    }
    // The row is at the end here, so a new one is appended. The result of insert is kept because
    // inserting can invalidate the old iterator.
    if (row == rows.end())
        row = rows.insert(row, &engine::Copy(*optionTemplate, optionRoot.get()));
    (*row)->Show(*entry);
    emptyNote->active(false);
}

// --- The tribe

void BlessingListViewController::ShowTribe()
{
    // Without a tribe name, the server's name stands in.
    const std::string& name = model->tribeName().empty() ? model->serverName : model->tribeName();
    tribeDescription->text(CultureManager::Format(
        CultureManager::Tr::ui("Remaining life time for tribe '{0}'"), CultureManager::Literal(name)));
}

void BlessingListViewController::ShowTribeTime()
{
    tribeTime->text(FormatTimeLeft(model->tribeTime() - clock().utc()));
    // Goes on after the time is over, when the text stays at zero, so a later tribeTime is picked
    // up without a signal.
    tweens().After(*this, 1, [this] { ShowTribeTime(); });
}
