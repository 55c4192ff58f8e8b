/*
 * Fills one node of the tree from its model and keeps it up to date. Initialize stores the
 * instance and its collection by address, so both must outlive the node, then builds the previews
 * once and listens for updates. Each update runs Refresh, which sorts the node into done, open or
 * closed and redraws bars and avatars to match. A tap only sends a command; the picture changes
 * when the model reports an update.
 */
#include "client/panels/technology/GraphViewNodeController.h"

#include "client/core/actions/IActionProvider.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/CultureManager.h"
#include "client/hud/PCUIController.h"
#include "client/interaction/GameUi.h"
#include "client/interaction/ISideUI.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/panels/SlideoutViewController.h"
#include "client/services/GameSession.h"
#include "engine/scene/Runtime.h"

using Data::CurrencyCategory;
using Tr = CultureManager::Tr;

void GraphViewNodeController::Describe(engine::Fields& fields)
{
    fields(NAMED(in_0, in_1, out_0, out_1, button, headerText, invitation, backgroundImage, previewRoot,
        previewTemplate, barRoot, barTemplate, avatarRoot, avatarTemplate, moreTemplate, layoutMinWidth));
}

void GraphViewNodeController::OnCreate() { Listen(button->clicked, &GraphViewNodeController::Select); }

void GraphViewNodeController::Initialize(TechNodeInstance& data, const TechNodeInstanceCollection& around)
{
    node = &data;
    graph = &around;
    // The template's colour is read before the first Refresh, which may paint the header grey.
    activeTextColor = headerText->color();
    object().name = data.def->id();
    SetupPreviews();
    Listen(data.updated, [this](TechNodeInstance&) { Refresh(); });
    Refresh();
}

// --- What it lets them make

void GraphViewNodeController::SetupPreviews()
{
    const auto actions = GameSession::Current().actions;
    std::vector<uint32_t> shown;
    for (const std::string& name : node->def->objNames())
    {
        const uint32_t id = Data::Utils::ToStateNameId(Data::StringManager::StringId(name));
        // Several names can lead to the same state id, and it gets one preview. Without actions
        // the list stays empty and the whole row is hidden.
        if (actions && actions->HasCreateActionsToShow(id) && !std::ranges::count(shown, id))
            shown.push_back(id);
    }
    for (uint32_t id : shown)
        HintBookPreviewButton::Create(id, *previewTemplate, *previewRoot,
            [](uint32_t thing) { SlideoutViewController::Current().ShowInHintBook(thing); });
    previewRoot->active(!shown.empty());
}

// --- How far it is

void GraphViewNodeController::Refresh()
{
    // Completion wins: a node that is both active and completed counts as done, not as open.
    const bool done = node->isCompleted(), open = node->isActive() && !done;
    headerText->text(node->isBonusStage()
                         ? CultureManager::Format(Tr::ui("Bonus Age, Stage {0}"), node->def->bonusStageLevel())
                         : Tr::tech(*node->def));
    const engine::Color grey{0.5f, 0.5f, 0.5f, 1}, finished{0.85f, 0.94f, 0.7f, 1}, closed{0.88f, 0.86f, 0.82f, 1};
    headerText->color(done || open ? activeTextColor : grey);
    // A flash still running would go on writing its own colours over the one set next.
    tweens().Cancel(flashing);
    backgroundImage->color(done ? finished : open ? engine::Color::white : closed);
    button->interactable(open && node->selectable());
    barRoot->active(!done);
    avatarRoot->active(open);
    invitation->object().active(false);
    if (!done)
        SetupBars();
    if (open)
        UpdateAvatars();
}

void GraphViewNodeController::SetupBars()
{
    const int least = graph->leastCost(); // the bonus age has other costs with each stage
    // Stores the new least cost and tells whether it differs from the old. On the first call it
    // may equal the initial 1, but a new bar is initialized anyway, because its cost is still 0.
    const bool hasChanged = std::exchange(leastCost, least) != least;
    constexpr float share = 0.52f, shareOfBonus = 1.5f;
    for (CurrencyCategory category :
        {CurrencyCategory::Survival, CurrencyCategory::Prosperity, CurrencyCategory::Culture})
    {
        const int cost = node->def->cost().GetValue(category);
        auto& bar = bars[category];
        if (cost <= 0)
        {
            if (bar)
                engine::Destroy(&bar->object());
            continue;
        }
        if (!bar)
            bar = &engine::Copy(*barTemplate, barRoot.get());
        // The width depends on the node's cost and on the least cost, so a change of either means
        // a new start. Initialize also drops the progress shown, which is why RefreshProgress
        // follows the loop.
        if (bar->cost() != cost || hasChanged)
            bar->Initialize(category, cost, leastCost, layoutMinWidth * (node->isBonusStage() ? shareOfBonus : share));
    }
    RefreshProgress();
}

void GraphViewNodeController::RefreshProgress()
{
    // Bonus stages show their merits unscaled, and their progress even while they are inactive.
    const float scaler =
        node->isBonusStage() ? 1 : PCUIController::Current().technologyModel()->techNodeProgressScaler();
    for (auto& [category, bar] : bars)
        if (!bar)
            continue;
        else if (node->isActive() || node->isBonusStage())
            bar->UpdateValue(node->progress(), node->isActive(), scaler);
        else
            bar->ResetValue(scaler);
}

// --- Who works on it

static bool IsSelf(const TechNodeInstance::Member& member)
{
    return member->playerId == Game::PlayerManager::Current().selfPlayerId();
}

bool GraphViewNodeController::IsSelectedBySelf() const { return std::ranges::any_of(node->liveMembers(), IsSelf); }

// The own character, and those who came last; of the others, how many there are.
void GraphViewNodeController::UpdateAvatars()
{
    constexpr size_t most = 3;
    // Reversed, the last to come stand first, and the stable partition keeps that order behind the
    // own character. From A, B, self, C, D it makes self, D, C, B, A: three are shown, then "+2".
    std::vector<TechNodeInstance::Member> members(node->liveMembers().rbegin(), node->liveMembers().rend());
    std::ranges::stable_partition(members, IsSelf);
    engine::DestroyChildren(*avatarRoot);
    for (size_t i = 0; i < std::min(members.size(), most); i++)
        engine::Copy(*avatarTemplate, avatarRoot.get()).GetInChildren<AvatarView>()->Show(*members[i]);
    if (members.size() > most)
        engine::Copy(*moreTemplate, avatarRoot.get())
            .GetInChildren<engine::Text>()
            ->text(fmt::format("+{}", members.size() - most));
    avatarRoot->ForEach<engine::Button>(engine::Inactive::Include,
        [this](engine::Button& avatar) { Listen(avatar.clicked, [] { GameUi<ISideUI>()->ShowLiveMembers(); }); });
    invitation->object().active(members.empty());
}

void GraphViewNodeController::Select()
{
    // Whoever already works on the node sends nothing with another tap.
    if (!IsSelectedBySelf())
        GameSession::Current().commands->PlayerSelectTechNode(*node->def);
}

void GraphViewNodeController::Flash()
{
    // Ending the old flash first restores the background, so the colour read next is the usual one
    // and not a tinted one that would then stay.
    tweens().Cancel(flashing, engine::OnCancel::RunEnd);
    const engine::Color usual = backgroundImage->color();
    auto show = [this, usual](float glow) {
        // At glow 1 green falls to 0.85 and blue to 0.4 of the usual; at 0 the usual colour is
        // back.
        backgroundImage->color(usual * engine::Color{1, 1 - 0.15f * glow, 1 - 0.6f * glow, 1});
    };
    flashing = tweens().Move<float>(*this, 1, 0, 1, engine::Ease::Linear, show, [=] { show(0); });
}
