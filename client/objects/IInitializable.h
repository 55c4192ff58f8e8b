#pragma once

class InstancedObject;

// A part of a template that sets itself up against the view which it belongs to, and follows its events from then on.
struct IInitializable
{
    virtual ~IInitializable() = default;

    virtual bool initialized() const = 0;
    virtual void Initialize(InstancedObject& root) = 0;
};
