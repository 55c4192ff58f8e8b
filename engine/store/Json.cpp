/*
 * Moves described values between memory and JSON or MessagePack. Both formats pass through one
 * tree of the JSON library: a reader parses into it and Read walks it beside the FieldType, a
 * writer builds it with Write and then dumps or packs it. Read reaches nested values through
 * ReadRecord, ReadList and ReadMap, which call it again. An empty string means success at each
 * level, so the first fault ends the walk and gathers its place on the way back.
 */
#include "engine/store/Json.h"

#include "engine/store/MessagePack.h"

#include <nlohmann/json.hpp>

namespace engine
{

using Json = nlohmann::ordered_json;

// Bytes that are no UTF-8 come out as the replacement character; the library's default would
// throw.
static std::string Dump(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }

static std::string Read(const FieldType& type, void* field, const Json& json);

static std::string ReadRecord(const FieldTable& record, void* instance, const Json& json)
{
    if (!json.is_object())
        return "is no object";
    // Goes by the described fields, so other keys are passed over and a missing one leaves its
    // field as it was. A wrong third item in a list "a" is told as "a 2 is no object".
    for (const FieldTable::Field& field : record.fields)
        if (auto found = json.find(field.name); found != json.end())
            if (std::string wrong = Read(*field.type, field.In(instance), *found); !wrong.empty())
                return field.name + " " + wrong;
    return {};
}

static std::string ReadList(const FieldType::List& list, void* field, const Json& json)
{
    if (!json.is_array())
        return "is no list";
    // Comes first, so that Item has a place for each index.
    list.Resize(field, json.size());
    for (size_t i = 0; i < json.size(); i++)
        if (std::string wrong = Read(list.itemType(), list.Item(field, i), json[i]); !wrong.empty())
            return fmt::format("{} {}", i, wrong);
    return {};
}

static std::string ReadMap(const FieldType::Map& map, void* field, const Json& json)
{
    if (!json.is_object())
        return "is no object";
    // A key for which Add gives no place is skipped together with its value.
    for (auto& [key, value] : json.items())
        if (void* place = map.Add(field, key))
            if (std::string wrong = Read(map.valueType(), place, value); !wrong.empty())
                return "has a value that " + wrong;
    return {};
}

static std::string Read(const FieldType& type, void* field, const Json& json)
{
    // Stands before the optional, so that null doesn't make a value in it.
    if (json.is_null())
        return {};
    if (auto* optional = type.optional())
        return Read(optional->valueType(), optional->Make(field), json);
    // The type is known by its address. Whatever stands here is turned back into text instead of
    // being walked.
    if (&type == &FieldTypeOf<JsonText>())
        return type.Read(field, Dump(json));
    if (auto* record = type.record())
        return ReadRecord(*record, field, json);
    if (auto* list = type.list())
        return ReadList(*list, field, json);
    if (auto* map = type.map())
        return ReadMap(*map, field, json);

    if (json.is_binary())
    {
        auto& bytes = json.get_binary();
        return type.Set(field, std::string(bytes.begin(), bytes.end()));
    }
    if (json.is_boolean())
        return type.Set(field, json.get<bool>());
    if (json.is_string())
        return type.Set(field, json.get<std::string>());
    // get<int64_t> would wrap an unsigned number above INT64_MAX: 18446744073709551615 would
    // become -1. As a double it keeps its magnitude.
    if (json.is_number_float() || (json.is_number_unsigned() && json.get<uint64_t>() > INT64_MAX))
        return type.Set(field, json.get<double>());
    return json.is_number() ? type.Set(field, json.get<int64_t>()) : "takes no such value";
}

std::string ReadJson(std::string_view text, const FieldType& type, void* value)
{
    constexpr int deepest = 100; // writing and freeing nested values takes stack
    bool tooDeep = false;
    // The flag stays set once a value lies too deep; it is needed because the parser only leaves
    // such values out and still returns a tree. The last argument makes bad text a discarded value
    // instead of an exception.
    Json json = Json::parse(
        text, [&](int depth, auto, auto&) { return !(tooDeep |= depth > deepest); }, false);
    if (tooDeep || json.is_discarded())
        return "is no JSON";
    // Read takes null as "keep the default", so a bare null would pass as a whole value.
    if (json.is_null())
        return "is nothing";
    return Read(type, value, json);
}

enum class Form
{
    Text,
    Packed
};

static Json Write(const FieldType& type, const void* field, Form form)
{
    if (auto* optional = type.optional())
    {
        const void* value = optional->Held(const_cast<void*>(field));
        return value ? Write(optional->valueType(), value, form) : Json();
    }
    // Parsed into the tree, so that it comes out as nested JSON and not as a quoted string.
    if (&type == &FieldTypeOf<JsonText>())
        return Json::parse(type.Write(field), nullptr, false);
    if (auto* record = type.record())
    {
        // Made as an object from the start: without fields it is {} and not null.
        Json json = Json::object();
        for (const FieldTable::Field& part : record->fields)
            json[part.name] = Write(*part.type, part.In(field), form);
        return json;
    }
    if (auto* list = type.list())
    {
        Json json = Json::array();
        for (size_t i = 0; i < list->Size(field); i++)
            json.push_back(Write(list->itemType(), list->Item(const_cast<void*>(field), i), form));
        return json;
    }
    if (auto* map = type.map())
    {
        Json json = Json::object();
        map->ForEach(field,
            [&](const std::string& key, const void* value) { json[key] = Write(map->valueType(), value, form); });
        return json;
    }
    if (form == Form::Packed && &type == &FieldTypeOf<Bytes>())
    {
        std::string bytes = type.Write(field);
        return Json::binary({bytes.begin(), bytes.end()});
    }
    FieldType::Plain plain = type.Get(field);
    // An enum is told from a number by its text: 7 is written as "7", which parses as an integer
    // and stays a number, while a name doesn't parse and goes out itself.
    if (form == Form::Packed && std::holds_alternative<int64_t>(plain))
        if (std::string name = type.Write(field); !ParseInteger(name)) // of an enum
            return name;
    return std::visit([](const auto& value) { return Json(value); }, plain);
}

std::string WriteJson(const FieldType& type, const void* value) { return Dump(Write(type, value, Form::Text)); }

bool ReadMessagePack(std::string_view bytes, const FieldType& type, void* value)
{
    // The bytes must end where the value ends. Damage gives a discarded value, not an exception.
    Json json = Json::from_msgpack(bytes, true, false);
    return !json.is_discarded() && !json.is_null() && Read(type, value, json).empty();
}

std::string WriteMessagePack(const FieldType& type, const void* value)
{
    std::string bytes;
    Json::to_msgpack(Write(type, value, Form::Packed), bytes);
    return bytes;
}

} // namespace engine
