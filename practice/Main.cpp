/*
 * Starts the head server and the practice server, prints how to reach them and waits for SIGINT or
 * SIGTERM. The practice server uses the accounts of the head server, so it is made second and
 * destroyed first.
 */
#include "practice/PracticeServer.h"
#include "practice/head/HeadServer.h"

#include <csignal>

// practice_server [PORT [SECONDS_A_YEAR]]: runs until it is told to end, with the head server at the next port.
int main(int count, char** words)
{
    sigset_t ending;
    sigemptyset(&ending);
    sigaddset(&ending, SIGINT);
    sigaddset(&ending, SIGTERM);
    // Threads inherit the mask, so it has to be set before any server starts; sigwait below also
    // needs these signals blocked.
    pthread_sigmask(SIG_BLOCK, &ending, nullptr); // for the server's thread too
    try
    {
        const int port = count > 1 ? atoi(words[1]) : 4433;
        practice::HeadServer head({
            .state = SOURCE_CONTENT "/practice/head.json",
            .folder = BUILT_CONTENT "/practice",
            .port = port ? port + 1 : 0,
        });
        practice::PracticeServer server({
            .content = BUILT_CONTENT "/content",
            .folder = BUILT_CONTENT "/practice",
            .port = port,
            .secondsAYear = count > 2 ? atof(words[2]) : 12,
            .accounts = &head.accounts(),
        });
        // Only now is the address known.
        head.SetGameServer(server.address());
        fmt::print("The head server is {}\n", head.address());
        fmt::print("Play past it with --server {} --token practice --ca {}\n", server.address(), server.authority());
        // Into a pipe the text would otherwise sit in the buffer while this waits.
        fflush(stdout);
        int signal = 0;
        sigwait(&ending, &signal);
    }
    catch (const std::exception& e)
    {
        fmt::print(stderr, "{}\n", e.what());
        return 1;
    }
}
