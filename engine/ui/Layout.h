#pragma once

#include "engine/ui/Element.h"

namespace engine
{

// Lays out the elements that asked for it and what depends on them; everything else is left alone. The frame does it
// before drawing.
class Layout
{
public:
    static void Run();

    static int64_t arranged(); // elements arranged so far, for tests that look for waste

private:
    friend class Element;
    static void Add(Element& element);
    static void Remove(Element& element);
    static bool Postpone(Element& element);
    static void Update(Element& element);
    static void Settle(Element& element);
};

} // namespace engine
