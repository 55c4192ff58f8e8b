#include <utility> // Asio 1.74 forgets it

#include "engine/base/Log.h"
#include "engine/net/NetworkThread.h"

#include <thread>

#include <boost/asio/io_context.hpp>
#include <openssl/ssl.h>

namespace engine
{

namespace asio = boost::asio;

struct RunningThread
{
    RunningThread()
    {
        OPENSSL_init_ssl(0, nullptr); // before this object, so that it is cleaned up after it
        thread = std::thread([this] { Run(); });
    }
    ~RunningThread()
    {
        work.stop();
        thread.join();
    }

    void Run()
    {
        auto forever = asio::make_work_guard(work);
        while (!work.stopped())
            try
            {
                work.run();
            }
            catch (const std::exception& e)
            {
                Log::Error("Network: {}", e.what());
            }
    }

    // Never destroyed: that would wait for a name look-up, which can take half a minute.
    asio::io_context& work = *new asio::io_context(1);
    std::thread thread;
};

asio::io_context& NetworkThread::context()
{
    static RunningThread running;
    return running.work;
}

} // namespace engine
