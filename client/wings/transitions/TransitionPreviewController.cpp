/*
 * Runs a panel that tells of one object at a time, with a history to go back through. Display and
 * GoBack both end in Show, which sets the subject and refills the queue of ways; OnFrame then
 * turns one way a frame into a card, which spreads the cost of copying the prefab. OnFrame also
 * lays the panel out when the screen turns and slides it in or out.
 */
#include "client/wings/transitions/TransitionPreviewController.h"

#include "client/core/text/CultureManager.h"
#include "engine/draw/Screen.h"

using Tr = CultureManager::Tr;

void TransitionPreviewController::Describe(engine::Fields& fields)
{
    fields(NAMED(transQuaterPrefab, activeQuaterRoot, uiPanel, scrollRect, headerText, subjectElement, goBackButton,
        clickAudio));
}

void TransitionPreviewController::OnCreate() { Listen(goBackButton->onClick, &TransitionPreviewController::GoBack); }

// --- What it tells of

void TransitionPreviewController::Display(int objectId, EPickedLocation location)
{
    // At the first call there is no subject yet, so nothing is stored and the back button stays
    // hidden.
    if (subject.objectId)
        history.push_back(subject);
    Show({objectId, location});
}

void TransitionPreviewController::ShowHowMade(int objectId)
{
    clickAudio->Play();
    Display(objectId, EPickedLocation::Ingredient);
}

void TransitionPreviewController::GoBack()
{
    clickAudio->Play();
    if (history.empty())
        return;
    // A copy, because pop_back destroys the entry. Show is used rather than Display, which would
    // put the object just left into the history again.
    HistoryPoint before = history.back();
    history.pop_back();
    Show(before);
}

void TransitionPreviewController::Show(HistoryPoint point)
{
    subject = point;
    // While the panel is inactive only the subject is kept; OnEnable fills the queue from it
    // later.
    if (activeAndEnabled())
        PopulateDelayedQueue();
}

void TransitionPreviewController::PopulateDelayedQueue()
{
    // Both the finished cards and the waiting ways have to go, or ways of the previous subject
    // would turn up among the new ones.
    engine::DestroyChildren(activeQuaterRoot->object());
    delayed.clear();
    if (!subject.objectId)
        return;
    for (auto& way : OlderModel::Current().FindWays(subject.objectId, subject.location == EPickedLocation::Ingredient))
        delayed.push_back(way);
    ShowHeader();
}

void TransitionPreviewController::ShowHeader()
{
    const bool ingredient = subject.location == EPickedLocation::Ingredient;
    const auto& model = OlderModel::Current();
    const std::string pattern = Tr::ui(!ingredient                         ? "Use {0:object name}"
                                       : model.isNatural(subject.objectId) ? "{0:object name} is a natural resource"
                                                                           : "Create {0:object name}");
    const std::string name = CultureManager::GetLocalizedObjectName(model.NameOf(subject.objectId));
    headerText->text(CultureManager::Format(pattern, name));
    TransElementController::Clicked howMade;
    // When it already tells how the subject is made, the callback stays empty and the subject is
    // no button.
    if (!ingredient)
        howMade = [this](int id) { ShowHowMade(id); };
    subjectElement->Display(subject.objectId, howMade);
    goBackButton->object().active(!history.empty());
}

void TransitionPreviewController::AddCard()
{
    auto way = std::move(delayed.front());
    delayed.pop_front();
    engine::Copy(*transQuaterPrefab, &activeQuaterRoot->object())
        .Display(*way, subject.objectId, subject.location == EPickedLocation::Ingredient,
            [this](int id) { ShowHowMade(id); });
}

// --- Where it is

void TransitionPreviewController::visible(bool value)
{
    // Hiding only sets the flag. The object stays active until Slide has moved it out and switches
    // it off.
    isVisible = value;
    if (value)
        object().active(true);
}

void TransitionPreviewController::OnFrame()
{
    const glm::ivec2 screen = engine::Screen::size();
    // `landscape` is empty at first and so differs from either value. The first frame therefore
    // arranges the panel before Slide reads `*landscape`. A square screen counts as upright.
    if (bool lying = screen.x > screen.y; landscape != lying)
        Arrange(lying);
    if (!delayed.empty())
        AddCard();
    // Comparing a float exactly works here because the clamp in Slide ends on exactly 0 or 1.
    if (hidden != (isVisible ? 0 : 1))
        Slide();
}

void TransitionPreviewController::Slide()
{
    constexpr float seconds = 0.5f;
    // A frame of 0.1 seconds moves it by 0.2, from 1 to 0.8 when showing. A change of mind halfway
    // goes on from where the panel is.
    hidden = std::clamp(hidden + (isVisible ? -1 : 1) * clock().delta() / seconds, 0.f, 1.f);
    const engine::Vector2 size = uiPanel->rectangle().size();
    // At a width of 520 and `hidden` at 0.5 the panel sits 260 to the left.
    uiPanel->offset(*landscape ? engine::Vector2(-size.x * hidden, 0) : engine::Vector2(0, -size.y * hidden));
    if (hidden == 1)
        object().active(false);
}

// Down the left side of a lying screen, along the lower edge of an upright one.
void TransitionPreviewController::Arrange(bool lying)
{
    constexpr float width = 520, topMargin = 100, height = 680;
    landscape = lying;
    uiPanel->anchors({{0, 0}, lying ? engine::Vector2(0, 1) : engine::Vector2(1, 0)});
    uiPanel->pivot({0, 0});
    uiPanel->offsets({0, 0}, lying ? engine::Vector2(width, -topMargin) : engine::Vector2(0, height));

    engine::Element& cards = activeQuaterRoot->element();
    // One column that scrolls up and down, or two rows that scroll sideways; the scroll flags
    // below must match.
    activeQuaterRoot->columns(lying ? 1 : 0);
    activeQuaterRoot->rows(lying ? 0 : 2);
    cards.anchors({{0, lying ? 1 : 0}, {lying ? 1 : 0, 1}});
    cards.pivot({0, 1});
    cards.offset({0, 0});
    scrollRect->horizontal = !lying;
    scrollRect->vertical = lying;
}
