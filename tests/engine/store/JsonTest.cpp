/*
 * Checks the conversion between JSON and structs that list their fields in Describe: reading with
 * defaults for what is absent, the wording of faults, and the exact text written. Thing and Part
 * together cover enums, optional values, shared pointers, maps, times and raw JSON.
 */
#include "engine/store/Json.h"
#include "engine/store/DateTime.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{
enum class Kind
{
    plain,
    rare
};
struct Part
{
    // A default other than zero, so that a test can tell an absent field from one read as 0.
    int64_t id = 7;
    std::optional<DateTime> made;
    void Describe(Fields& fields) { fields(NAMED(id, made)); }
};
struct Thing
{
    std::string name;
    Kind kind = Kind::plain;
    float weight = 1;
    bool whole = false;
    std::vector<std::shared_ptr<Part>> parts;
    std::optional<Part> best;
    std::map<Kind, int> counts;
    JsonText extra;
    void Describe(Fields& fields) { fields(NAMED(name, kind, weight, whole, parts, best, counts, extra)); }
};
} // namespace

TEST(Json, ReadsWhatIsThereAndLeavesTheRest)
{
    // Covers the lenient cases at once: the unknown key is skipped, null empties an optional or a
    // pointer but keeps its place in the list, {} gives a Part with its defaults, and the map
    // entry "newer", which is no Kind, is dropped. The id of 5000000000 doesn't fit in 32 bits.
    auto thing = FromJson<Thing>(R"({
        "unknown": [1], "name": "Axt \u00e4", "kind": "rare", "weight": 2, "whole": true, "best": null,
        "parts": [{"id": 5000000000, "made": "2030-01-05T01:30:00+08:00"}, null, {}],
        "counts": {"rare": 3, "newer": 4}, "extra": {"b": [1], "a": 2} })");
    ASSERT_TRUE(thing);
    EXPECT_EQ(thing->name, "Axt ä");
    EXPECT_EQ(thing->kind, Kind::rare);
    EXPECT_EQ(thing->weight, 2);
    EXPECT_FALSE(thing->best);
    ASSERT_EQ(thing->parts.size(), 3u);
    EXPECT_EQ(thing->parts[0]->id, 5'000'000'000);
    // The text keeps its own offset, but comparison goes by the instant: 01:30 at +08:00 is 17:30
    // of the day before in UTC.
    EXPECT_EQ(thing->parts[0]->made->ToText(), "2030-01-05T01:30:00+08:00");
    EXPECT_EQ(thing->parts[0]->made, DateTime::Parse("2030-01-04T17:30:00Z"));
    EXPECT_FALSE(thing->parts[1]);
    EXPECT_EQ(thing->parts[2]->id, 7);
    EXPECT_EQ(thing->counts, (std::map<Kind, int>{{Kind::rare, 3}}));
    EXPECT_EQ(thing->extra.text, R"({"b":[1],"a":2})");
    EXPECT_EQ(FromJson<Thing>(R"({"kind": 1})")->kind, Kind::rare);
    EXPECT_LT(DateTime::Parse("0001-01-01T00:00:00+00:00"), thing->parts[0]->made);
    EXPECT_GT(DateTime::Parse("9999-12-31T23:59:59.9999999Z"), thing->parts[0]->made);
}

TEST(Json, NamesThePlaceOfAFaultButNotWhatStandsThere)
{
    // A fault gives the path of fields and list positions, counted from 0, and never the value,
    // which may be private: "parts 1 id" is the id of the second part.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"name": "secret")", "is no JSON"},
        {"[]", "is no object"},
        {"null", "is nothing"},
        {R"({"name": 5})", "name takes no such value"},
        {R"({"kind": "secret"})", "kind can't be read from this text"},
        {R"({"parts": [{}, {"id": 1e30}]})", "parts 1 id takes no such value"},
        {R"({"best": {"made": "2030-13-05T00:00:00Z"}})", "best made can't be read from this text"},
        {R"({"weight": "secret"})", "weight takes no such value"},
    };
    for (auto& [text, expected] : cases)
    {
        std::string fault;
        EXPECT_FALSE(FromJson<Thing>(text, &fault));
        EXPECT_EQ(fault, expected) << text;
    }
    // Deep nesting must end in a refusal, not in an exhausted stack, even when every bracket is
    // closed as in the second text.
    EXPECT_FALSE(FromJson<Thing>(R"({"extra": )" + std::string(1'000'000, '[')));
    EXPECT_FALSE(FromJson<Thing>(R"({"extra": )" + std::string(100'000, '[') + std::string(100'000, ']') + "}"));
}

TEST(Json, WritesAllFieldsInTheirOrder)
{
    // An enum is written as its number when it is a value (1) and as its name when it is a map key
    // ("rare"); reading takes both forms for values.
    Thing thing{.name = "\"ä\"\n", .kind = Kind::rare, .weight = 0.5f, .counts = {{Kind::rare, 3}}, .extra = {"[1]"}};
    thing.parts = {std::make_shared<Part>()};
    EXPECT_EQ(ToJson(thing), R"({"name":"\"ä\"\n","kind":1,"weight":0.5,"whole":false,"parts":[{"id":7,"made":null}],)"
                             R"("best":null,"counts":{"rare":3},"extra":[1]})");
    EXPECT_EQ(ToJson(std::vector{1, 2}), "[1,2]");
}
