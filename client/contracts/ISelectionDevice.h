#pragma once

#include "client/contracts/ESeeThroughMode.h"
#include "client/contracts/SelectionTarget.h"
#include "engine/event/Event.h"

// Decides what may be found under the pointer.
struct ISelectionFilter
{
    virtual ~ISelectionFilter() = default;
    virtual bool IsValidCandidate(ISelectableObject& obj) const = 0;
};

// Finds the thing or tile under the pointer, and knows which one is selected.
struct ISelectionDevice
{
    virtual ~ISelectionDevice() = default;

    engine::Event<ISelectableObject*> selectionChanged; // none: nothing is selected; also raised for the same again

    virtual engine::Vector2 pointerPosition() const = 0; // in pixels of the screen
    virtual void pointerPosition(engine::Vector2 value) = 0;
    virtual const SelectionTarget& selected() const = 0;
    virtual void selected(const SelectionTarget& value) = 0;

    virtual SelectionTarget select(const ISelectionFilter& filter) = 0; // selects what is there, or nothing
    virtual SelectionTarget pick(const ISelectionFilter& filter) = 0;   // only looks

    virtual ESeeThroughMode seeThrough() const = 0;
    virtual void seeThrough(ESeeThroughMode value) = 0;

    // For the candidates during a pass: whether the thing takes part, and under which id it has to draw itself.
    virtual bool IsSelectionCandidate(ISelectableObject& obj, int& id) = 0;
};
