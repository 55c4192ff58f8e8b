#pragma once

#include "client/wings/help/ShowControlsController.h"

// A screen before a life: the sheet with the controls. However it is closed, the life begins.
class ShowControlSceneController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(controls)); }
    void OnStart() override
    {
        auto begin = [this]
        {
            controls->Hide();
            engine::Runtime::Current().LoadScene("game");
        };
        controls->Show(begin, begin);
    }

private:
    engine::Ref<ShowControlsController> controls;
};
