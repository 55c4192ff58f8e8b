#pragma once

#include "client/puppet/PersonLook.h"
#include "client/wings/views/ControlledObjectController.h"
#include "engine/base/Text.h"

// Shows a view made of sprites in the middle of a panel, one at a time.
class ContextPreview : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(view));
        fields.Operation("ShowObject", &ContextPreview::ShowObject);
        fields.Operation("Clear", &ContextPreview::Clear);
    }
    void ShowObject(const std::string& personId) // see PersonLook
    {
        Clear();
        PersonLook::Choose(engine::ParseInt(personId).value_or(0));
        shown = &engine::Copy(*view, &object());
    }
    void Clear()
    {
        if (shown)
            engine::Destroy(&shown->object());
    }

private:
    engine::Ref<DeprecatedObjectController> view; // template
    engine::Ref<DeprecatedObjectController> shown;
};
