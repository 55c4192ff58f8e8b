#pragma once

#include "client/wings/views/ControlledObjectController.h"
#include "client/wings/views/DeprecatedContainerController.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"

// Shows by typed words what views made of sprites can do:
//     put 12:7:9      things with contents into the slots       first, last     takes one out
//     person 10045    somebody with this look                   feed 3 8        changes how full he is
//     use 34 804      what a tool and its target become         tap 0 0         whom one means there
class ViewsConsole : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void Submit(); // what stands in the field

private:
    std::string Do(const std::string& line);
    std::string Put(const std::vector<std::string>& things);
    std::string TakeOut(DeprecatedObjectController* view);
    std::string Tap(engine::Vector2 place);

    engine::Ref<engine::InputField> field;
    engine::Ref<engine::Text> log;
    engine::Ref<engine::SceneObject> thing; // template of what is put in
    engine::Ref<DeprecatedContainerController> container;
    engine::Ref<ControlledObjectManager> people;
};
