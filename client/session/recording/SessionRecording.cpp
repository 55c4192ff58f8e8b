/*
 * Stores a session in a binary file and reads it back. After the mark, each frame is its seconds,
 * the received messages and the sent ones; a list starts with its count and a message with its
 * length, both in 32 bits. Save and Load must keep to the same order. On the way back a Reader
 * notes damage in a flag, and Load gives up the whole recording if it is set.
 */
#include "client/session/recording/SessionRecording.h"

#include "engine/store/File.h"

#include <fstream>

// Numbers as they lie in memory: a recording stays on the machine that made it.
namespace
{

constexpr std::string_view mark = "session 1\n";
constexpr double longestFrame = 3600; // no machine is that slow

template <typename Number>
void Write(std::ostream& out, Number number)
{
    out.write(reinterpret_cast<const char*>(&number), sizeof(number));
}
// For messages and lists these plain overloads win over the template, which would write the vector
// object instead of its contents. A message of 3 bytes takes 7 in the file.
void Write(std::ostream& out, const SessionRecording::Bytes& message)
{
    Write(out, uint32_t(message.size()));
    out.write(reinterpret_cast<const char*>(message.data()), std::streamsize(message.size()));
}
void Write(std::ostream& out, const std::vector<SessionRecording::Bytes>& messages)
{
    Write(out, uint32_t(messages.size()));
    for (const auto& message : messages)
        Write(out, message);
}

// Reads as long as there is something left.
struct Reader
{
    std::span<const char> rest;
    bool damaged = false;

    std::span<const char> Take(size_t size)
    {
        // Damage is never taken back: from then on every Take gives an empty span and the rest
        // stays where it is.
        damaged |= size > rest.size();
        auto taken = rest.first(damaged ? 0 : size);
        rest = rest.subspan(taken.size());
        return taken;
    }
    template <typename Number>
    Number Read()
    {
        // Starts at zero, so a failed read gives 0 as a count or length.
        Number number{};
        auto bytes = Take(sizeof(number));
        std::memcpy(&number, bytes.data(), bytes.size());
        return number;
    }
    std::vector<SessionRecording::Bytes> ReadMessages()
    {
        std::vector<SessionRecording::Bytes> messages;
        // The count comes from the file and may be far too large; the loop stops at the first read
        // past the end, and no memory is reserved for it beforehand.
        for (auto count = Read<uint32_t>(); count > 0 && !damaged; count--)
        {
            auto bytes = Take(Read<uint32_t>());
            messages.emplace_back(bytes.begin(), bytes.end());
        }
        return messages;
    }
};

} // namespace

bool SessionRecording::Save(const std::filesystem::path& file) const
{
    std::ofstream out(file, std::ios::binary);
    out << mark;
    for (const Frame& frame : frames)
    {
        Write(out, frame.seconds);
        Write(out, frame.received);
        Write(out, frame.sent);
    }
    // A file that could not be opened or written leaves the stream failed, which shows here.
    return bool(out.flush());
}

bool SessionRecording::SaveMessages(const std::filesystem::path& file) const
{
    // Neither mark nor frame times are written, just length and bytes for each message, which is
    // the layout that ReplayManager::PlaybackMsg reads.
    std::ofstream out(file, std::ios::binary);
    for (const Frame& frame : frames)
        for (const Bytes& message : frame.received)
            Write(out, message);
    return bool(out.flush());
}

std::optional<SessionRecording> SessionRecording::Load(const std::filesystem::path& file)
{
    const std::string content = engine::ReadFile(file).value_or("");
    if (!content.starts_with(mark))
        return {};
    Reader reader{std::span(content).subspan(mark.size())};
    SessionRecording recording;
    while (!reader.rest.empty() && !reader.damaged)
    {
        Frame& frame = recording.frames.emplace_back();
        frame.seconds = reader.Read<double>();
        // Written as a negated range so that a NaN, which fails every comparison, is refused too.
        reader.damaged |= !(frame.seconds >= 0 && frame.seconds < longestFrame);
        frame.received = reader.ReadMessages();
        frame.sent = reader.ReadMessages();
    }
    return reader.damaged ? std::nullopt : std::optional(std::move(recording));
}
