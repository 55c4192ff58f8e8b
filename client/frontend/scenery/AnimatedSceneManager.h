#pragma once

#include "engine/scene/Component.h"

// The land behind the first screen and the lobby: template "lobby/Scenery". It is one and the same, so that it doesn't
// jump between them; a life hides it.
struct AnimatedSceneManager
{
    static void Show();
    static void Hide();
};
