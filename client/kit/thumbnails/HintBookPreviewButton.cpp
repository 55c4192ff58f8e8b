/*
 * Both forms of Init store what to show and what a click does, then meet in Start, which sets the
 * parts around the picture and calls ShowCurrent. That asks the thumbnails for the current id, and
 * the answer comes back to ShowPicture, which fills the image or removes the button. Turning to
 * the next alternative goes through ShowCurrent again. For the colours, OnSkinComponent remembers
 * what the theme gave; the pointer handlers paint over it until RestoreColors puts it back.
 */
#include "client/kit/thumbnails/HintBookPreviewButton.h"

#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "client/kit/thumbnails/PictureFit.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"

void HintBookPreviewButton::Describe(engine::Fields& fields)
{
    SkinnablePanelBase::Describe(fields);
    fields(NAMED(rawImage));
    fields.Optional(NAMED(amount));
    fields.Optional("amount_background", amountBackground);
    fields.Optional(NAMED(handSymbol, backButtonImage, nextAlternativeButton));
    fields(NAMED(thing, useCustomBackgroundColor, customBackgroundColor));
}

// --- What it shows

void HintBookPreviewButton::OnStart()
{
    // With an empty click, so a button filled by its template has a tooltip but can't be pressed.
    if (!thing.empty())
        Init(Data::StringManager::StringId(thing), CultureManager::GetLocalizedObjectName(thing), {});
}

static std::string NameOf(uint32_t nameId)
{
    return CultureManager::GetLocalizedObjectName(Data::StringManager::GetString(nameId));
}

HintBookPreviewButton* HintBookPreviewButton::Create(uint32_t nameId, const engine::SceneObject& buttonTemplate,
    engine::SceneObject& parent, Clicked onClick, const std::string& amount)
{
    if (nameId == 0)
        return nullptr;
    engine::SceneObject& copy = engine::Copy(buttonTemplate, &parent);
    copy.active(true);
    engine::Ref<HintBookPreviewButton> button(copy.Get<HintBookPreviewButton>());
    // Set before Init, because Init asks for the picture and ShowPicture reads this flag when the
    // answer comes.
    button->goesWithoutPicture = true;
    std::function<void()> click;
    // An empty onClick must leave `click` empty too: wrapped in a lambda it would count as set,
    // and calling it would throw.
    if (onClick)
        click = [=] { onClick(nameId); };
    button->Init(nameId, NameOf(nameId), click, amount);
    return button.get();
}

static void Show(const engine::Component* part, bool on)
{
    if (part)
        part->object().active(on);
}

void HintBookPreviewButton::Start(const std::string& shownAmount, bool showHand)
{
    // The list may be shorter than the one shown before, so an old index could lie past its end.
    index = 0;
    // Has to come before ShowCurrent, which reads this text back for the hint.
    if (amount)
        amount->text(shownAmount);
    Show(amountBackground.get(), !shownAmount.empty());
    Show(handSymbol.get(), showHand);
    Show(backButtonImage.get(), alternatives.size() > 1);
    Show(nextAlternativeButton.get(), alternatives.size() > 1);
    if (nextAlternativeButton)
        next = nextAlternativeButton->clicked.Add(this, &HintBookPreviewButton::SwitchToNextAlternative);
    ShowCurrent();
}

void HintBookPreviewButton::Init(uint32_t nameId, const std::string& tooltip, std::function<void()> onClick,
    const std::string& shownAmount, bool showHand)
{
    hint = tooltip;
    alternatives = {nameId};
    clicked = std::move(onClick);
    Start(shownAmount, showHand);
}

void HintBookPreviewButton::Init(
    std::vector<uint32_t> ids, Clicked onClick, const std::string& shownAmount, bool showHand)
{
    alternatives = std::move(ids);
    // An empty list is logged but still shown: currObjectNameId() answers 0 for it.
    if (alternatives.empty())
        engine::Log::Error("invalid alternative list passed in");
    clicked = {};
    if (onClick)
        clicked = [this, onClick] { onClick(currObjectNameId()); };
    Start(shownAmount, showHand);
}

void HintBookPreviewButton::SwitchToNextAlternative()
{
    if (alternatives.size() < 2)
        return;
    // After the last one it starts over: of three, index 2 leads to (2 + 1) % 3 = 0.
    index = (index + 1) % alternatives.size();
    ShowCurrent();
    // Told last, so that a listener already finds the new id and tooltip.
    alternativeChangedCb(currObjectNameId());
}

void HintBookPreviewButton::ShowCurrent()
{
    // Each alternative has its own name, so the hint is made anew; with the amount "3" it ends in
    // " x3". A single thing keeps the hint it has.
    if (alternatives.size() > 1)
    {
        hint = NameOf(currObjectNameId());
        if (amount && !amount->text().empty())
            hint += " x" + amount->text();
    }
    // Hidden until the answer comes, or the previous thing's picture would stand for the new one.
    // Without thumbnails it stays hidden.
    rawImage->enabled(false);
    if (IThumbnails* thumbnails = IThumbnails::CurrentOrNone())
        picture = thumbnails->Get(currObjectNameId(), *this, [this](const Thumbnail& taken) { ShowPicture(taken); });
}

void HintBookPreviewButton::ShowPicture(const Thumbnail& thumbnail)
{
    if (!rawImage) // destroyed in this frame
        return;
    // Only buttons made by Create have this flag; others stay, with the image switched off.
    if (!thumbnail.picture && goesWithoutPicture)
        return engine::Destroy(&object());
    rawImage->sprite(thumbnail.picture);
    rawImage->enabled(bool(thumbnail.picture));
    PictureFit::SetupAnchors(rawImage->element(), thumbnail.worldSize);
}

// --- Its colours

engine::Color HintBookPreviewButton::OnBackgroundColor(const ThemeData& theme) const
{
    return useCustomBackgroundColor ? customBackgroundColor : SkinnablePanelBase::OnBackgroundColor(theme);
}

void HintBookPreviewButton::OnSkinComponent(const ThemeData& theme)
{
    SkinnablePanelBase::OnSkinComponent(theme);
    // Read after the base class has applied the theme, otherwise RestoreColors would bring back
    // the colours from before it. White stands in for a part that the template lacks.
    defaultBackgroundColor = background ? background->color() : engine::Color::white;
    defaultBorderColor = border ? border->color() : engine::Color::white;
    if (backButtonImage)
        backButtonImage->color(OnBackgroundColor(theme));
    pressedColor = theme.colors.buttonPressed;
    highlightColor = theme.colors.borderHighlighted;
}

void HintBookPreviewButton::RestoreColors()
{
    if (background)
        background->color(defaultBackgroundColor);
    if (border)
        border->color(defaultBorderColor);
}

void HintBookPreviewButton::OnDisable()
{
    // A button switched off while it is hovered or pressed would otherwise still have that colour
    // when it is shown again.
    RestoreColors();
    SkinnablePanelBase::OnDisable();
}

// --- The pointer

void HintBookPreviewButton::OnPointerEnter(const engine::Pointer& pointer)
{
    if (border)
        border->color(highlightColor);
}

void HintBookPreviewButton::OnPointerDown(const engine::Pointer& pointer)
{
    if (clicked && background)
        background->color(pressedColor);
}

void HintBookPreviewButton::OnPointerClick(const engine::Pointer& pointer)
{
    if (std::function<void()> click = clicked) // it may give the button something else to do
        click();
}
