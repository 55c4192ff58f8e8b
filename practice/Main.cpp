#include "practice/PracticeServer.h"

#include <csignal>

// practice_server [PORT [SECONDS_A_YEAR]]: runs until it is told to end.
int main(int count, char** words)
{
    sigset_t ending;
    sigemptyset(&ending);
    sigaddset(&ending, SIGINT);
    sigaddset(&ending, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ending, nullptr); // for the server's thread too
    try
    {
        practice::PracticeServer server({
            .content = BUILT_CONTENT "/content",
            .folder = BUILT_CONTENT "/practice",
            .port = count > 1 ? atoi(words[1]) : 4433,
            .secondsAYear = count > 2 ? atof(words[2]) : 12,
        });
        fmt::print("Play on it with --server {} --token ANYBODY --ca {}\n", server.address(), server.authority());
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
