/*
 * Holds a set of render layers as 32 bits, one per layer number, and turns it into template text
 * and back. Layer names are looked up through RenderLayer, so numbers must stay within 0 to 31.
 */
#pragma once

#include "engine/scene/FieldText.h"
#include "engine/scene/RenderLayer.h"

namespace engine
{

// A choice of render layers. In templates: "all", or names separated by blanks.
struct LayerMask
{
    uint32_t bits = ~0u;

    bool operator==(const LayerMask&) const = default;
    bool Has(int layer) const { return bits >> layer & 1; }
    bool Has(std::string_view layer) const { return Has(RenderLayer::Of(layer)); }
    void Set(std::string_view layer, bool on)
    {
        uint32_t bit = 1u << RenderLayer::Of(layer);
        bits = on ? bits | bit : bits & ~bit;
    }
};

template <>
struct FieldText<LayerMask>
{
    static bool Read(std::string_view text, LayerMask& value)
    {
        // Starts from no layers, so empty text gives an empty mask. Blanks in a row yield empty
        // names, which are skipped.
        value.bits = text == "all" ? ~0u : 0;
        if (text != "all")
            for (std::string_view name : Split(text, ' '))
                if (!name.empty())
                    value.Set(name, true);
        return true;
    }
    static std::string Write(const LayerMask& value)
    {
        if (value.bits == ~0u)
            return "all";
        std::string text;
        // Names come out in order of layer number, whatever order they were read in.
        for (int layer = 0; layer < 32; layer++)
            if (value.Has(layer))
                text += (text.empty() ? "" : " ") + RenderLayer::NameOf(layer);
        return text;
    }
};

} // namespace engine
