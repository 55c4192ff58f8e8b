#pragma once

#include "client/panels/book/BreadcrumbsController.h"
#include "client/panels/book/HeaderController.h"
#include "client/panels/book/ObjectListBaseController.h"
#include "client/panels/book/SkillAndMedalController.h"
#include "client/panels/book/TechAgeInfoController.h"
#include "client/panels/book/TransitionsViewController.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"

class SelectionTarget;

// The hint book: how a thing is made and what it is good for. Every picture in it leads to the page of that thing.
namespace HintBook
{

class MainController : public engine::Component
{
public:
    void Show(const SelectionTarget& target); // bare ground has no page
    void Show(IObject& thing);
    void SetObjectID(uint32_t nameId);
    void OnSearch(const std::string& searchEntry);

    static std::string FirstObject();            // with a stone everything begins
    uint32_t lastNameId() const { return last; } // 0: nothing has been shown yet
    engine::Event<uint32_t> onObjectShown;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override; // the player may know more by now

private:
    void AddStepsToCreate(uint32_t id);

    // Of the template
    engine::Ref<engine::ScrollView> page;
    engine::Ref<engine::InputField> searchText;
    engine::Ref<engine::AudioSource> clickSound;
    engine::Ref<BreadcrumbsController> breadcrumbs;
    engine::Ref<HeaderController> header;
    engine::Ref<SkillAndMedalController> skillAndMedal;
    engine::Ref<TechAgeInfoController> techAgeInfo;
    engine::Ref<TransitionsViewController> transitionPanel, createStepsPanel, colorPanel, disassemble;
    std::vector<engine::Ref<ObjectListBaseController>> sections;

    Game::Services::IPlayerService* player = nullptr;
    uint32_t last = 0;
};

} // namespace HintBook
