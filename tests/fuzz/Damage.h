#pragma once

#include "client/session/recording/SessionRecording.h"
#include "schema/Messages.h"
#include "schema/Values.h"

#include <random>

// Alters single values in messages of a recorded session. What comes out is still a message, of objects that exist.
class Damage
{
public:
    using Bytes = SessionRecording::Bytes;

    Damage(const SessionRecording& recording, unsigned seed);

    const Bytes& Any(); // one of the recording's messages, mostly on an object, and none that ends the session
    Bytes Apply(Bytes message);
    Bytes Invent(); // of any kind that is on no object
    bool Chance(int outOf) { return Below(outOf) == 0; }
    int Below(int end) { return int(random() % unsigned(end)); }

private:
    using Kind = std::vector<const Bytes*>;
    bool Collect(Bytes message, zell::servermsg::Message kind); // whether it is about an object
    template <typename Item>
    const Item& OneOf(const std::vector<Item>& items)
    {
        return items[size_t(Below(int(items.size())))];
    }
    Bytes Complete(const Bytes& message);
    flatbuffers::uoffset_t Invent(flatbuffers::FlatBufferBuilder& builder, const flatbuffers::TypeTable& type);
    void Fill(const schema::Values& values);
    void Change(const schema::Values& values);
    void Alter(uint8_t* instance);
    uint64_t AnyId();
    template <typename Number>
    Number AnyNumber(Number now);

    std::mt19937 random;
    std::vector<Kind> objects, others;
    std::vector<uint64_t> ids; // of objects and tiles
    std::vector<uint16_t> names;
    std::vector<std::string> texts;
    std::vector<zell::servermsg::Message> services;
};
