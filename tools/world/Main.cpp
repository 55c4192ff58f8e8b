// Looks into the world's data from the command line.

#include "client/session/recording/SessionRecording.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Picture.h"
#include "engine/store/File.h"
#include "schema/Message.h"
#include "schema/Print.h"
#include "tools/world/ReceivedMap.h"
#include "tools/world/ReceivedThings.h"
#include "tools/world/World.h"

static constexpr const char* usage =
    R"(world print FILE...                     messages of the server and packaged definitions as text
world commands FILE...                  messages of the client
world describe OBJECT                   what it is, how it is made, what it is good for
world actions MAINHAND OFFHAND TARGET   what one can do; "nothing" for an empty hand, "shell:water" for a full one
world things FILE...                    who has and wears what, and what lies where, after messages or a whole session
world map PICTURE [X,Y X,Y] FILE...     the ground in recorded messages, with the way from tile to tile, as a PNG
)";

// Bytes don't tell who sent them: a damaged message of the server can pass for one of the client.
static bool PrintFile(const char* file, bool fromClient)
{
    // A file that can't be read counts as one without bytes, so the verdict on it comes from
    // opening the message below. The span borrows the text, which is why content has to stay alive
    // until the message is printed.
    std::string content = engine::ReadFile(file).value_or("");
    std::span bytes(reinterpret_cast<const uint8_t*>(content.data()), content.size());
    auto print = [&](auto message)
    {
        if (message)
            fmt::print("{}", schema::Print(*message));
        else
            fmt::print(stderr, "{} is no message, or a damaged one\n", file);
        return message != nullptr;
    };
    return fromClient ? print(schema::OpenClientMessage(bytes)) : print(schema::OpenServerMessage(bytes));
}

// "12,-3"
static std::optional<TilePosition> ReadTile(std::string_view text)
{
    // Both ends are read before the parts are counted: "12" gives 12 twice and "1,2,3" gives 1 and
    // 3, and the size check turns both down. "12,-3" has two parts and becomes the tile 12,-3.
    auto parts = engine::Split(text, ',');
    auto x = engine::ParseInteger(parts[0]), y = engine::ParseInteger(parts.back());
    return parts.size() == 2 && x && y ? std::optional(TilePosition(*x, *y)) : std::nullopt;
}

static bool DrawMap(std::span<const std::string> arguments)
{
    std::vector<TilePosition> way;
    std::span files = arguments.subspan(1);
    // Two tiles need at least one file behind them. With just two arguments after the picture,
    // both are taken as files, even if they read like tiles.
    if (files.size() > 2 && ReadTile(files[0]) && ReadTile(files[1]))
    {
        way = {*ReadTile(files[0]), *ReadTile(files[1])};
        files = files.subspan(2);
    }
    return DrawReceivedMap(files, way).SavePng(arguments[0]);
}

static std::string PrintThings(std::span<const std::string> files)
{
    engine::LogCapture log; // most messages are about other matters
    ReceivedThings things(SOURCE_CONTENT, BUILT_CONTENT "/content");
    for (const std::string& file : files)
    {
        // A session is tried first; what doesn't load as one is taken as a single message. Frames
        // and their messages go in as recorded, since later changes build on earlier ones.
        if (auto session = SessionRecording::Load(file))
        {
            for (auto& frame : session->frames)
                for (auto& message : frame.received)
                    things.Receive(message);
            continue;
        }
        std::string bytes = engine::ReadFile(file).value_or("");
        things.Receive({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    }
    // Single messages may come without the commit that followed them. What still waits in the
    // queue is applied here, before Print looks at the result.
    things.Commit();
    return things.Print();
}

// The exit code is 0 for success, 1 when a file or a name fails, and 2 for a call that matches no
// command. count includes the program's own name, so "describe" with its one object has a count of
// 3.
int main(int count, char** words)
try
{
    std::vector<std::string> arguments(words + 1, words + count);
    std::string command = arguments.empty() ? "" : arguments[0];
    if ((command == "print" || command == "commands") && count > 2)
    {
        bool readable = true;
        // The &= calls PrintFile even after a failure, so one damaged file doesn't keep back the
        // text of those behind it.
        for (int i = 2; i < count; i++)
            readable &= PrintFile(words[i], command == "commands");
        return readable ? 0 : 1;
    }

    if (command == "map" && count > 3)
        return DrawMap(std::span(arguments).subspan(1)) ? 0 : 1;

    Terms terms;
    for (auto& file : std::filesystem::directory_iterator(SOURCE_CONTENT "/texts"))
        if (file.path().filename().string().starts_with("en"))
            terms.Add(engine::ReadFile(file).value_or(""));
    terms.language("en");
    if (command == "describe" && count == 3)
        fmt::print("{}", World(BUILT_CONTENT "/content").Describe(arguments[1]));
    else if (command == "things" && count > 2)
        fmt::print("{}", PrintThings(std::span(arguments).subspan(1)));
    else if (command == "actions" && count == 5)
        fmt::print("{}", World(BUILT_CONTENT "/content").Actions(arguments[1], arguments[2], arguments[3]));
    else
    {
        fmt::print(stderr, "{}", usage);
        return 2;
    }
    return 0;
}
catch (const std::exception& failure)
{
    fmt::print(stderr, "{}\n", failure.what());
    return 1;
}
