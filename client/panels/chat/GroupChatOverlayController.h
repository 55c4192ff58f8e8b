#pragma once

#include "client/session/services/IGroupChatService.h"
#include "engine/ui/Text.h"

// The newest lines of the tribe's chat over the game, for a while.
class GroupChatOverlayController : public engine::Component
{
public:
    static constexpr double kVisibleDurationSecs = 30;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    using Record = std::shared_ptr<Game::GroupChat::ChatRecord>;

    void OnRecordAdded(const Record& record);
    void OnRecordRemoved(const Game::GroupChat::ChatRecord& record);
    void Update();

    engine::Ref<engine::SceneObject> textRoot;
    std::vector<engine::Ref<engine::SceneObject>> rows; // the oldest line first
    struct Shown
    {
        Record record;
        engine::Connection removed, renamed;
    };
    std::deque<Shown> lines;
    engine::Tweens::Id hiding = 0;
};
