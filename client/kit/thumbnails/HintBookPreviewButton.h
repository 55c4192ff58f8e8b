#pragma once

#include "client/contracts/IThumbnails.h"
#include "client/kit/theme/SkinnablePanelBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"

// A framed picture of a thing, to be clicked: template "ui/ThingButton". It finds the picture by itself. For something
// that several things will do for, a small button turns over from one to the next.
//     button->Init(StringManager::StringId("axe"), name, [this] { ShowAxe(); }, "3");
class HintBookPreviewButton : public SkinnablePanelBase,
                              public virtual engine::IPointerHover,
                              public virtual engine::IPointerPress,
                              public virtual engine::IPointerClick
{
public:
    using Clicked = std::function<void(uint32_t objectNameId)>;

    // A new button below the parent; it goes again when the thing turns out to have no picture. None for id 0.
    static HintBookPreviewButton* Create(uint32_t nameId, const engine::SceneObject& buttonTemplate,
        engine::SceneObject& parent, Clicked onClick, const std::string& amount = "");

    // Without `onClick` it can't be pressed.
    void Init(uint32_t nameId, const std::string& tooltip, std::function<void()> onClick,
        const std::string& amount = "", bool showHand = false);
    void Init(std::vector<uint32_t> alternatives, Clicked onClick, const std::string& amount, bool showHand);

    void SwitchToNextAlternative();
    engine::Event<uint32_t> alternativeChangedCb; // the thing that it shows now

    const std::string& tooltip() const { return hint; }
    uint32_t currObjectNameId() const { return index < alternatives.size() ? alternatives[index] : 0; }
    bool isInHand() const { return handSymbol && handSymbol->object().active(); }

    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void OnDisable() override;
    PanelBorder BorderType() const override { return Thin; }
    engine::Color OnBackgroundColor(const ThemeData& theme) const override;
    void OnSkinComponent(const ThemeData& theme) override;

    void OnPointerEnter(const engine::Pointer& pointer) override;
    void OnPointerExit(const engine::Pointer& pointer) override { RestoreColors(); }
    void OnPointerDown(const engine::Pointer& pointer) override;
    void OnPointerUp(const engine::Pointer& pointer) override {}
    void OnPointerClick(const engine::Pointer& pointer) override;

private:
    void Start(const std::string& shownAmount, bool showHand);
    void ShowCurrent();
    void ShowPicture(const Thumbnail& thumbnail);
    void RestoreColors();

    engine::Ref<engine::Image> rawImage, amountBackground, handSymbol, backButtonImage;
    engine::Ref<engine::Text> amount;
    engine::Ref<engine::Button> nextAlternativeButton;
    std::string thing; // by its full name, where the template says already what to show
    bool useCustomBackgroundColor = false;
    engine::Color customBackgroundColor;

    engine::Color defaultBackgroundColor, defaultBorderColor, highlightColor, pressedColor;
    std::string hint;
    std::vector<uint32_t> alternatives; // one, for most buttons
    size_t index = 0;
    std::function<void()> clicked;
    bool goesWithoutPicture = false;
    engine::Connection picture, next;
};
