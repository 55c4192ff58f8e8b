#pragma once

#include "client/customanim/editor/CustomAnimEditingUIController.h"
#include "engine/draw/Camera.h"

// Sets up the scene in which players make animations: a character as the model, the puppet that poses it, the editor
// and the list of files.
class CustomAnimSceneController : public engine::Component
{
public:
    static inline bool withTimeLine = false; // else the simple editor

    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void OnAfterFrame() override;
    void OnDestroy() override;

    static float PuppetScale(engine::Vector2 screen);

private:
    engine::Routine SetUp();
    void FitIntoPanel(RagdollUIController& puppet) const;
    void LookAtStage(const engine::Element& stage);

    engine::Ref<engine::SceneObject> simpleEditor, timeLineEditor, puppetTemplate, fileList, model; // templates
    engine::Ref<engine::Camera> eye;
    engine::Ref<CustomAnimEditingUIController> editor;
    std::optional<int> orientationBefore;
};
