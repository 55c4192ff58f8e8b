/*
 * Shows one blessing or trait as a row with its texts, a button and the time left. Show stores the
 * entry; the first call also fills in what belongs to the definition, and every call renews the
 * button and the timer. LookOfButton decides from the entry alone what the button says, and
 * RefreshButton applies it. Clicks send a request to the server and change nothing here; the row
 * changes when the list passes in a new entry. Show has to come before anything that reads the
 * definition.
 */
#include "client/panels/blessings/BlessingOptionViewController.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/CultureManager.h"
#include "client/hud/PCUIController.h"
#include "client/hud/covers/BlockScreen.h"
#include "client/interaction/GameUi.h"
#include "client/kit/ads/AdManager.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/panels/SlideoutViewController.h"
#include "client/panels/TimeLeft.h"
#include "client/panels/blessings/BlessingDescription.h"
#include "client/services/GameSession.h"
#include "engine/ui/CanvasGroup.h"

using Game::Blessing::BlessingEffect;
using Tr = CultureManager::Tr;

void BlessingOptionViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(iconImage, title, description, timeText, timeImage, acceptButton, watchAdButton, iconConfig,
        foodBlessingSection, foodPreviewListRoot, foodPreviewTemplate));
}

void BlessingOptionViewController::OnCreate()
{
    Listen(acceptButton->onClick(),
        [this] { GameSession::Current().commands->RequestBlessing(definitionId(), ERequestCostType::SoulPoint); });
    Listen(watchAdButton->clicked, &BlessingOptionViewController::OnWatchAdClicked);
}

void BlessingOptionViewController::Show(const BlessingViewModel::BlessingAggregate& entry)
{
    // Has to be read before shown is overwritten. Title, description, icon and foods are set once,
    // so a row must keep the same definition; the list sees to that by matching ids.
    const bool isNew = !shown.option;
    shown = entry;
    const auto& def = *entry.option->def;
    if (isNew)
    {
        title->text(Tr::blessing(def.name));
        description->text(DescribeBlessing(def));
        // Without a matching icon, the image stays as the template has it.
        if (auto icon = iconConfig->FindMatching(def))
            iconImage->sprite(iconConfig->mappings[*icon].icon);
        foodBlessingSection->active(def.isFromFood());
        if (def.isFromFood())
            SetupFoodPreviews();
    }
    RefreshButton();
    RefreshTimer();
}

// --- The button

BlessingOptionViewController::ButtonLook BlessingOptionViewController::LookOfButton(
    const BlessingViewModel::BlessingAggregate& entry)
{
    const auto& def = *entry.option->def;
    const bool active = entry.activated.has_value();
    const ButtonLook none{.shown = false};
    // Traits from food come from eating, so there is nothing to press.
    if (def.isFromFood())
        return none;
    // What can be activated now: a new one and an extension cost points, while a paused one is
    // taken up again without a price.
    if (entry.option->canActivate)
        return !active                   ? ButtonLook{.label = "Activate"}
               : entry.activated->paused ? ButtonLook{.cost = false, .label = "Reactivate"}
                                         : ButtonLook{.label = "Extend"};
    // From here on it can't be activated at present. The button goes away where pressing it would
    // never make sense for this state.
    if (def.isSystemAssigned() || (active && def.lastForOneLife))
        return none;
    if (active && entry.optionless)
        return {.cost = false, .label = "Not Extendable"};
    // The label and price stay visible, but RefreshButton makes the button unresponsive, because
    // canActivate is false.
    return {.label = active ? "Extend" : "Activate"};
}

void BlessingOptionViewController::RefreshButton()
{
    const ButtonLook look = LookOfButton(shown);
    acceptButton->object().active(look.shown);
    // A video is offered in place of points, so "Reactivate", which has no cost, gets no such
    // button.
    watchAdButton->object().active(
        look.shown && look.cost && shown.option->canActivate && AdUtils::showAdOption()); // instead of the price
    if (!look.shown)
        return;
    acceptButton->buttonText().text(Tr::ui(look.label));
    acceptButton->price().value(shown.option->def->soulPointCost);
    acceptButton->showCost(look.cost);
    acceptButton->interactable(shown.option->canActivate);
}

void BlessingOptionViewController::OnWatchAdClicked()
{
    GameUi<BlockScreen>()->EarnByVideo("No video is available. Please wait for {0} seconds to get your reward.",
        [id = definitionId()](ERequestCostType cost) { GameSession::Current().commands->RequestBlessing(id, cost); });
}

// --- The time that it lasts

static std::string MaximumAge()
{
    constexpr int usual = 50;
    // While there is no own player, the usual age is shown.
    auto* self = Game::PlayerManager::Current().selfPlayer();
    return CultureManager::Format(Tr::ui("{0:number} years{:player's age}"), self ? self->maxAge() : usual);
}

void BlessingOptionViewController::RefreshTimer()
{
    // Show and OnPlayerEatsNewFood also come here. Without the cancel, each call would start one
    // more countdown.
    tweens().Cancel(timer);
    const auto& def = *shown.option->def;
    // The order of the cases matters: this effect shows the age it leads to even when it isn't
    // activated.
    if (def.effect == BlessingEffect::BoostMaxAge)
        return ShowTime(MaximumAge(), /*running*/ true);
    if (!shown.activated)
        return ShowTime(Tr::ui("Inactive"), /*running*/ false);
    // The time of a paused blessing stands still, so no timer is needed.
    if (shown.activated->paused)
        return ShowTime(FormatTimeLeft(shown.activated->validPeriod), /*running*/ false);
    if (def.lastForOneLife)
        return ShowTime(Tr::ui("Active"), /*running*/ true);

    // Computed from the end time at each tick, so late ticks add up to no error.
    const auto left = shown.activated->validUntil - clock().utc();
    ShowTime(FormatTimeLeft(left), /*running*/ true);
    // The last tick shows zero and sets no further timer. A new entry starts the countdown again
    // through Show.
    if (left.count() > 0)
        timer = tweens().After(*this, 1, [this] { RefreshTimer(); });
}

void BlessingOptionViewController::ShowTime(const std::string& text, bool running)
{
    const engine::Color resting{0.6f, 0.6f, 0.6f, 0.6f};
    timeText->text(text);
    timeImage->color(running ? engine::Color::white : resting);
}

// --- Of food: which

static void ShowAsEaten(HintBookPreviewButton& food)
{
    constexpr float pale = 0.45f;
    food.Get<engine::CanvasGroup>()->alpha = pale;
}

void BlessingOptionViewController::SetupFoodPreviews()
{
    auto* foods = DataObjectManager::Current().FindObjectsWithBlessing(shown.option->def->name);
    if (!foods)
        return;
    auto show = [](uint32_t id) { SlideoutViewController::Current().ShowInHintBook(id); };
    // Create may return nothing, hence the test of the button before the model is asked. Foods
    // eaten earlier are pale from the start.
    for (uint32_t food : *foods)
        if (auto* button = HintBookPreviewButton::Create(food, *foodPreviewTemplate, *foodPreviewListRoot, show);
            button && PCUIController::Current().blessings()->HasPlayerEatenFood(food))
            ShowAsEaten(*button);
}

void BlessingOptionViewController::OnPlayerEatsNewFood(uint32_t nameId)
{
    // Inactive previews are included, so that foods eaten while the page is hidden are marked too.
    foodPreviewListRoot->ForEach<HintBookPreviewButton>(engine::Inactive::Include,
        [&](HintBookPreviewButton& food)
        {
            if (food.currObjectNameId() == nameId)
                ShowAsEaten(food);
        });
    // Reads the maximum age again, for the trait that shows it.
    RefreshTimer();
}
