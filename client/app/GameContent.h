#pragma once

#include "client/core/text/Terms.h"

namespace engine
{
class Program;
}

// Everything that the game brings into a program: its components, its packaged files and its texts.
class GameContent
{
public:
    explicit GameContent(engine::Program& program);

private:
    Terms terms;
};
