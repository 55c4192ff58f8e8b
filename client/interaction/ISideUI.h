#pragma once

#include "engine/base/Standard.h"

class SelectionTarget;

// The panel that slides in from the side, with a tab for each view.
struct ISideUI
{
    enum class View
    {
        None,
        ICB, // the hint book
        Mission,
        Controls,
        Settings,
        Blessings,
        Traits,
        Chats,
    };

    virtual ~ISideUI() = default;

    virtual View activeView() const = 0; // None while it is closed
    virtual void Show(View view) = 0;
    virtual void Hide() = 0;
    virtual void ShowInHintBook(const SelectionTarget& target) = 0; // opens the hint book on it
    virtual void ShowLiveMembers() = 0;                             // of the tribe's chat
};
