/*
 * Shows the latest chat lines in a fixed set of rows and hides them together some time after the
 * last arrival. The events for added and removed records and for renamed owners change or reread
 * the queue in lines, and Update copies it into the rows by index.
 */
#include "client/panels/chat/GroupChatOverlayController.h"

void GroupChatOverlayController::Describe(engine::Fields& fields)
{
    fields(NAMED(textRoot));
    fields("row", rows);
}

void GroupChatOverlayController::OnCreate()
{
    Listen(Game::ServiceLocator::Get<Game::Services::IGroupChatService>()->onRecordAdded,
        &GroupChatOverlayController::OnRecordAdded);
    Update();
}

void GroupChatOverlayController::OnRecordAdded(const Record& record)
{
    // With three rows filled, the oldest line goes before the fourth comes, and the others move up
    // by one.
    if (lines.size() == rows.size())
        lines.pop_front();
    lines.push_back({record, record->onRemoved.Add([this](auto& removed) { OnRecordRemoved(removed); }),
        record->owner->onUpdated.Add([this](auto&) { Update(); })});
    Update();
    textRoot->active(true);
    // Each arrival restarts the wait: lines at 0 and 20 seconds are hidden at 50. Hiding leaves
    // the queue alone, so the next record brings the older lines back with it.
    tweens().Cancel(hiding);
    hiding = tweens().After(*this, kVisibleDurationSecs, [this] { textRoot->active(false); });
}

void GroupChatOverlayController::OnRecordRemoved(const Game::GroupChat::ChatRecord& record)
{
    // The event gives a reference and the queue holds shared pointers, so the address is what
    // identifies the record.
    std::erase_if(lines, [&](const Shown& line) { return line.record.get() == &record; });
    Update();
}

void GroupChatOverlayController::Update()
{
    for (size_t i = 0; i < rows.size(); i++)
    {
        rows[i]->active(i < lines.size());
        if (i < lines.size())
            rows[i]->GetInChildren<engine::Text>()->text(
                lines[i].record->owner->fullName() + ": " + lines[i].record->text);
    }
    if (lines.empty())
        textRoot->active(false);
}
