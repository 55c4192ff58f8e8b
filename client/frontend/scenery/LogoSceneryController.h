/*
 * Fills the description once at the start, from a single translatable sentence.
 */
#pragma once

#include "client/core/text/CultureManager.h"
#include "engine/ui/Text.h"

// What the game is, below its painted name.
class LogoSceneryController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(description)); }
    void OnStart() override
    {
        using Tr = CultureManager::Tr;
        // The numbers pick the arguments, so {0} gives a line break and {1} and {2} the quotation
        // marks: the second line reads see "About" for full information.
        description->text(CultureManager::Format(Tr::ui("A Game of Many Lives{0: new line}see {1: start of quote "
                                                        "sign}About{2: end of quote sign} for full information"),
            "\n", "\"", "\""));
    }

private:
    engine::Ref<engine::Text> description;
};
