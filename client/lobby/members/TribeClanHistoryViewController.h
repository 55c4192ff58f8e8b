#pragma once

#include "client/lobby/tribes/ClanStatsViewController.h"
#include "engine/ui/Button.h"

struct ClanChunk;

// What became of each clan of a tribe, page by page.
class TribeClanHistoryViewController : public engine::Component
{
public:
    void Clear();
    void Show(const ClanChunk& topChunk); // keeps the later pages of the same tribe

    void Describe(engine::Fields& fields) override;

private:
    void AppendClans(const ClanChunk& chunk);
    void OnLoadMoreClansClicked();
    engine::Routine LoadMoreClans();

    engine::Ref<engine::Text> description;
    engine::Ref<engine::SceneObject> clanRoot;
    engine::Ref<engine::Button> loadClanButton;
    engine::Ref<ClanStatsViewController> clanTemplate;
    std::vector<engine::Ref<ClanStatsViewController>> clans;
    int64_t idForNextChunk = -1;
};
