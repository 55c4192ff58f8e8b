#pragma once

#include "engine/ui/Button.h"

// The player's animations to choose from, five to a page: the chosen one is performed. It looks at the files each time
// it opens. Those in which nothing was recorded aren't shown.
class InGameCustomAnimUIController : public engine::Component
{
public:
    static constexpr size_t kEntriesPerTab = 5;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override { Initialize(); }

    bool open() const { return object().active(); }
    void open(bool value) { object().active(value); }
    void Initialize();
    void ActivateTab(int tabIndex);

    engine::Event<const std::string&> animPlayedEvent; // with the guid of the one that was chosen

private:
    struct AnimInfo
    {
        std::string guid, name;
    };
    static void SetGuidToButton(const AnimInfo& info, engine::Button& button);

    engine::Ref<engine::SceneObject> buttonTemplate, buttonRoot, emptyHint;
    engine::Ref<engine::Button> tabButtons[3];
    std::vector<AnimInfo> anims;
};
