#pragma once

#include "client/lobby/ILobby.h"
#include "engine/scene/Component.h"

// A tab of the tribe selection: shows the tribes that belong there.
class ATribeViewer : public engine::Component
{
public:
    using Tribe = ILobby::Tribe;
    using Tribes = std::vector<Tribe>;

    ILobby* lobby = nullptr; // set right after it was made

    virtual void Show(Tribes tribes) = 0;
    virtual void FocusOn(const TribeInfo& tribe) {} // scrolls there
};
