#pragma once

namespace Data
{
class TechNodeDef;
}

// The tree of all that a tribe can discover.
struct ITechnologyGraph
{
    virtual ~ITechnologyGraph() = default;

    virtual bool isShowing() const = 0;
    virtual void Show() = 0;
    virtual void ShowPresent() = 0; // what the tribe works on now
    virtual void Show(const Data::TechNodeDef& node) = 0;
    virtual void Close() = 0;
};
