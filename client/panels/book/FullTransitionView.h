#pragma once

#include "client/kit/thumbnails/HintBookPreviewButton.h"
#include "client/panels/book/TransitionRow.h"

// One way to make something, drawn as a row of things and signs, with a description in words below.
class FullTransitionView : public engine::Component
{
public:
    using Player = Game::Services::IPlayerService;
    using Action = std::shared_ptr<const Data::Actions::IAction>;

    // For the last two see TransitionRow.
    void Init(const Action& action, const Player& player, HintBookPreviewButton::Clicked onObjectClick,
        uint32_t onlyObject = 0, bool currentTech = true);
    void ShowSimpleDescription(bool show);

    void Describe(engine::Fields& fields) override;

private:
    using Thing = HintBook::TransitionRow::Thing;
    using Sign = HintBook::TransitionRow::Sign;

    float SizeOfThings() const;
    void AddSign(Sign sign);
    void AddThing(Thing& thing, float size, const HintBookPreviewButton::Clicked& onObjectClick);
    void UpdateDescription();

    std::array<engine::Ref<HintBookPreviewButton>, 6> buttons; // by ButtonType
    engine::Ref<HintBookPreviewButton> hand;
    engine::Ref<engine::Image> signTemplate;
    std::array<engine::Sprite, 11> signs; // by Sign
    engine::Ref<engine::SceneObject> ingredientBox;
    engine::Ref<engine::Element> illustrationRoot;
    engine::Ref<engine::Text> simpleDescriptionText;
    float largestThing = 92, signSize = 32, boxWidth = 196, room = 480; // for the whole row

    Action action;
    const Player* player = nullptr;
    std::optional<HintBook::TransitionRow> row;
    engine::Ref<engine::SceneObject> ingredients;
};
