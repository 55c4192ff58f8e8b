/*
 * Writes an object tree as indented text, with the values of the components' described fields. The
 * walk over the objects and the walk over nested field values are both recursive and follow the
 * type descriptions, so a new component type needs no code here. Objects that are off are printed
 * as well, and marked.
 */
#include "engine/scene/RenderLayer.h"
#include "engine/scene/Runtime.h"

namespace engine
{

static std::string PrintValue(const FieldType& type, const void* field)
{
    if (const FieldTable* record = type.record())
    {
        std::string text = "{";
        // A text longer than the opening brace means that a part came before, so a space is due:
        // {x=1 y=2}.
        for (const FieldTable::Field& part : record->fields)
            text +=
                fmt::format("{}{}={}", text.size() > 1 ? " " : "", part.name, PrintValue(*part.type, part.In(field)));
        return text + "}";
    }
    if (const FieldType::List* list = type.list())
    {
        std::string text = "[";
        for (size_t i = 0; i < list->Size(field); i++)
            text += (i ? ", " : "") + PrintValue(list->itemType(), list->Item(const_cast<void*>(field), i));
        return text + "]";
    }
    if (const FieldType::Optional* optional = type.optional())
    {
        // Without a held value there is nothing to pass on, and the word none stands for it.
        const void* value = optional->Held(const_cast<void*>(field));
        return value ? PrintValue(optional->valueType(), value) : "none";
    }
    return type.Write(field);
}

static void PrintTree(const SceneObject& object, int depth, std::string& out)
{
    Vector3 place = object.position();
    // The empty string padded to twice the depth makes the indent, so depth 2 gives four spaces.
    // Layer 0 is left out. The mark (off) tells of the object's own flag, not of a parent's.
    out += fmt::format("{:{}}{}{} at {:g} {:g} {:g}{}\n", "", depth * 2, object.name, object.active() ? "" : " (off)",
        place.x, place.y, place.z, object.layer ? " layer " + RenderLayer::NameOf(object.layer) : "");
    for (auto& part : object.components())
    {
        out += fmt::format("{:{}}- {}{}", "", depth * 2 + 2, part->type().name, part->enabled() ? "" : " (off)");
        for (const FieldTable::Field& field : part->type().fields().fields)
            out += fmt::format(" {}={}", field.name, PrintValue(*field.type, field.In(part->type().Instance(*part))));
        out += '\n';
    }
    for (auto& child : object.children())
        PrintTree(*child, depth + 1, out);
}

std::string Print(const SceneObject& object)
{
    std::string out;
    PrintTree(object, 0, out);
    return out;
}

} // namespace engine
