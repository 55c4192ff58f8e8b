/*
 * Holds back commands that need the character at rest, then plays out their delay and sends them.
 * ExecuteAfterMove stores the command in pending and tries it at once; TryExecutePending, called
 * again on each frame, checks the stand, starts the delay, reports progress and sends. Suspending
 * empties pending, and a new command overwrites it.
 */
#include "client/session/CommandHandler.h"

#include "client/session/OwnCharacter.h"

namespace Protocol::Command
{

void CommandHandler::SetIOHandle(IRemoteIOHandle* newSender)
{
    sender = newSender;
    roundTrips = !newSender ? engine::Connection()
                            : newSender->onLatestRttMsChanged.Add([this](int time) { onLatestRttMsChanged(time); });
}

int CommandHandler::avgRttMs() const { return sender ? sender->avgRttMs() : IRemoteIOHandle::unknownRtt; }
int CommandHandler::latestRttMs() const { return sender ? sender->latestRttMs() : IRemoteIOHandle::unknownRtt; }

void CommandHandler::Send(std::vector<uint8_t> message)
{
    if (sender)
        sender->OutputBytes(std::move(message));
}

bool CommandHandler::StandsStill(const IOwnCharacter& character)
{
    const ITraveller* traveller = &character;
    // A carried character goes where its carrier goes, so the carrier is asked instead; one that
    // is no traveller counts as standing.
    if (IObject* carrier = character.parent())
        traveller = carrier->As<ITraveller>();
    return !traveller || (!traveller->isMoving() && traveller->arrivedDestOnServer());
}

void CommandHandler::suspendAction(bool value)
{
    suspended = value;
    if (value)
        CancelPendingCommand();
}

void CommandHandler::CancelPendingCommand()
{
    pending.reset();
    delayInProgress(0);
}

void CommandHandler::ExecuteAfterMove(WaitingCommand command)
{
    if (suspended)
        return;
    // Pressing again does not begin the work on the same thing anew.
    if (pending && pending->isAction && command.isAction && pending->workedOn == command.workedOn)
        return;
    pending = std::move(command);
    TryExecutePending();
}

void CommandHandler::TryExecutePending()
{
    IOwnCharacter* character = pending ? OwnCharacter() : nullptr;
    if (!character || !StandsStill(*character))
        return;
    if (pending->delay > 0 && !pending->due)
    {
        pending->due = clock().time() + pending->delay;
        return;
    }

    // With a delay of 2 begun at 10, due is 12: at 10.5 left is 1.5 and the progress 0.25, at 12
    // it is done. Without a delay left is 0, so the division below is not reached.
    double left = pending->due ? *pending->due - clock().time() : 0;
    bool done = left <= 0;
    if (pending->workedOn)
    {
        character->selfPerformedAction(done);
        character->AdjustFacingDirection(*pending->workedOn);
    }
    if (!done)
    {
        delayInProgress(1 - float(left) / pending->delay);
        return;
    }
    // Listeners may give the next command.
    std::vector<uint8_t> message = std::move(pending->message);
    pending.reset();
    delayInProgress(1);
    Send(std::move(message));
}

} // namespace Protocol::Command
