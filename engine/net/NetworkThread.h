#pragma once

namespace boost::asio
{
class io_context;
}

namespace engine
{

// The thread on which everything happens to every connection, for the whole run. Connections, name look-ups and pings
// leave their work in its context.
class NetworkThread
{
public:
    static boost::asio::io_context& context();
};

} // namespace engine
