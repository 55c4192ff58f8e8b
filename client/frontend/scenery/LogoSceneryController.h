#pragma once

#include "client/core/text/CultureManager.h"
#include "engine/ui/Text.h"

// The game's name, and what it is.
class LogoSceneryController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields("title", title)("description", description); }
    void OnStart() override
    {
        using Tr = CultureManager::Tr;
        title->text(Tr::ui("Orvanel"));
        description->text(CultureManager::Format(Tr::ui("A Game of Many Lives{0: new line}see {1: start of quote "
                                                        "sign}About{2: end of quote sign} for full information"),
            "\n", "\"", "\""));
    }

private:
    engine::Ref<engine::Text> title, description;
};
