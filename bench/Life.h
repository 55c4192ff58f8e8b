#pragma once

#include "engine/base/Log.h"
#include "tests/play/Client.h"

// A life on the practice island, with its interface.
struct Life
{
    engine::LogCapture quiet;
    MemoryServer server{PracticeSettings()};
    Client client;

    Life()
    {
        client.Enter(server);
        client.UntilJoined();
        client.Frames(1);
    }
    void Frame() { client.program.runtime.Frame(0.016); }
};
