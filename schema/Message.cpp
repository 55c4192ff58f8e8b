#include "schema/Message.h"

#include "schema/Build.h"

namespace schema
{

template <typename Root>
static std::shared_ptr<const Root> Open(std::span<const uint8_t> bytes)
{
    if (bytes.empty())
        return nullptr;

    // Received bytes can lie anywhere; numbers of eight bytes want to be read from aligned places.
    auto words = std::make_shared<std::vector<uint64_t>>((bytes.size() + 7) / 8);
    auto* copy = reinterpret_cast<uint8_t*>(words->data());
    std::memcpy(copy, bytes.data(), bytes.size());

    flatbuffers::Verifier verifier(copy, bytes.size());
    if (!verifier.VerifyBuffer<Root>(nullptr))
        return nullptr;
    return {words, flatbuffers::GetRoot<Root>(copy)};
}

std::shared_ptr<const zell::ServerMsg> OpenServerMessage(std::span<const uint8_t> bytes)
{
    return Open<zell::ServerMsg>(bytes);
}

std::shared_ptr<const zell::ClientMsg> OpenClientMessage(std::span<const uint8_t> bytes)
{
    return Open<zell::ClientMsg>(bytes);
}

std::shared_ptr<const zell::ServerMsg> EmptyCommit()
{
    static const auto message = OpenServerMessage(ServerMessage(zell::servermsg::CommitT{}));
    return message;
}

} // namespace schema
