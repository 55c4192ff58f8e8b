/*
 * Runs the dialog for removing a player from the world. Show fills in the player and opens the
 * window, and both buttons lead to Ban, which sends the command and closes. `playerId` ties the
 * two together, and Close sets it back to 0.
 */
#include "client/panels/chat/BanPlayerUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/hud/PCUIController.h"
#include "client/services/GameSession.h"
#include "engine/ui/Ui.h"

void BanPlayerUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(window, nameText, commentText, avatar, banButton, kickButton, closeButton));
}

void BanPlayerUIController::OnCreate()
{
    OneInScene::OnCreate();
    Listen(banButton->clicked, [this] { Ban(/*kickOnly*/ false); });
    Listen(kickButton->clicked, [this] { Ban(/*kickOnly*/ true); });
    Listen(closeButton->clicked, &BanPlayerUIController::Close);
    // This listens even while the window is closed, when Close changes nothing. Repeats are
    // ignored, so a key held down counts once.
    Listen(engine::Ui::Current().input.keyPressed,
        [this](const engine::KeyEvent& key)
        {
            if (key.key.path() == "keyboard/escape" && !key.repeated)
                Close();
        });
}

void BanPlayerUIController::Show(const Game::GroupChat::ChatOwner& whom)
{
    playerId = whom.playerId;
    nameText->text(whom.fullName());
    commentText->text(CultureManager::Format(CultureManager::Tr::ui("ban_desc"), "\n"));
    avatar->Show(whom);
    window->active(true);
    PCUIController::Current().HoldKeys(*window);
}

void BanPlayerUIController::Ban(bool kickOnly)
{
    // With nobody chosen no command goes out, but the window closes all the same.
    if (playerId)
        GameSession::Current().commands->BanPlayer(playerId, kickOnly);
    Close();
}

void BanPlayerUIController::Close()
{
    playerId = 0;
    window->active(false);
}
