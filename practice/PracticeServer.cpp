/*
 * Runs a Listener and a Host on one thread, which starts last, when both exist, and is joined
 * before they are destroyed.
 */
#include "practice/PracticeServer.h"

#include "practice/Host.h"

#include <future>

namespace practice
{

PracticeServer::PracticeServer(Settings settings)
    : certificate(settings.folder),
      listener(certificate, settings.port, [this](auto link) { host->Welcome(std::move(link)); }),
      host(std::make_unique<Host>(settings, listener.mischief)),
      thread([this] { listener.Run(Host::interval, [this] { host->Tick(); }); })
{
}

PracticeServer::~PracticeServer()
{
    listener.Stop();
    thread.join();
}

std::string PracticeServer::address() const { return fmt::format("localhost:{}", listener.port()); }

void PracticeServer::Behave(Mischief mischief)
{
    // The posted lambda refers to mischief and done on this stack, so Behave must not return
    // before it has run.
    std::promise<void> done;
    listener.Post(
        [&]
        {
            listener.mischief = mischief;
            done.set_value();
        });
    done.get_future().wait();
}

} // namespace practice
