/*
 * Looks up host names and sends ICMP echo requests for callers that poll finished(). Start hands
 * back a shared result object at once, and the handlers on the network thread fill it in. They
 * write the result first and set the atomic done last, so whoever sees done may take the result.
 * An Echo carries out one ping: its pending handlers keep it alive, and it reports to its Ping
 * once, whichever of failure, answer and timer comes first.
 */
#include <utility> // Asio 1.74 forgets it

#include "engine/net/NetworkThread.h"
#include "engine/net/Ping.h"

#include <boost/asio/generic/datagram_protocol.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <netinet/in.h>

namespace engine
{

namespace asio = boost::asio;
using boost::system::error_code;

std::shared_ptr<NameLookup> NameLookup::Start(const std::string& host)
{
    auto lookup = std::make_shared<NameLookup>();
    auto resolver = std::make_shared<asio::ip::tcp::resolver>(NetworkThread::context());
    // The handler holds the resolver too, because a resolver that is destroyed cancels its
    // look-up. The error needs no look: a failed look-up passes empty results and so ends as done
    // without addresses.
    resolver->async_resolve(host, "",
        [lookup, resolver](error_code, const asio::ip::tcp::resolver::results_type& found)
        {
            for (auto& entry : found)
                lookup->addresses.push_back(entry.endpoint().address().to_string());
            lookup->done = true;
        });
    return lookup;
}

// One question and its answer, on the network thread. It asks through the kind of socket that needs no special right.
class Echo : public std::enable_shared_from_this<Echo>
{
public:
    Echo(std::shared_ptr<Ping> ping, const std::string& address, std::chrono::milliseconds patience)
        : ping(std::move(ping)), address(address), patience(patience)
    {
    }

    void Ask()
    {
        error_code error;
        auto target = asio::ip::make_address(address, error);
        if (error)
            return Finish(Ping::Outcome::Refused);
        auto family = target.is_v6() ? AF_INET6 : AF_INET;
        socket.open({family, target.is_v6() ? int(IPPROTO_ICMPV6) : int(IPPROTO_ICMP)}, error);
        // Connecting fixes the peer for the plain send below. ICMP has no ports, hence the 0.
        if (!error)
            socket.connect(asio::ip::tcp::endpoint(target, 0), error);
        packet[0] = target.is_v6() ? 128 : 8; // an echo is asked for
        packet[1] = 0;
        if (!error)
            AddChecksum();
        begin = Clock::now();
        if (!error)
            socket.send(asio::buffer(packet), 0, error);
        if (error)
            return Finish(Ping::Outcome::Refused);

        // The send has returned by now, so the same buffer can take the answer.
        socket.async_receive(asio::buffer(packet), [self = shared_from_this()](error_code failed, size_t)
            { self->Finish(failed ? Ping::Outcome::Silent : Ping::Outcome::Answered); });
        timer.expires_after(patience);
        timer.async_wait([self = shared_from_this()](error_code) { self->Finish(Ping::Outcome::Silent); });
    }

private:
    using Clock = std::chrono::steady_clock;
    using Datagrams = asio::generic::datagram_protocol;

    // The Internet checksum: 16-bit words are summed, the carries folded back in and the result
    // inverted. Bytes 2 and 3 must still be zero here. With only the 8 in byte 0 the sum is
    // 0x0800, and its complement puts 0xF7 and 0xFF into them.
    void AddChecksum()
    {
        uint32_t sum = 0;
        for (size_t i = 0; i < packet.size(); i += 2)
            sum += packet[i] << 8 | packet[i + 1];
        sum = (sum >> 16) + (sum & 0xFFFF);
        sum = ~(sum + (sum >> 16));
        packet[2] = uint8_t(sum >> 8);
        packet[3] = uint8_t(sum);
    }

    // The first call wins. Cancelling the timer and closing the socket bring the other handler
    // here as well, which finds no ping and returns.
    void Finish(Ping::Outcome outcome)
    {
        if (!ping)
            return;
        auto passed = std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - begin);
        std::exchange(ping, nullptr)->Finish({outcome, int(passed.count())});
        timer.cancel();
        error_code ignored;
        socket.close(ignored);
    }

    std::shared_ptr<Ping> ping; // none once it has its answer
    std::string address;
    std::chrono::milliseconds patience;
    // Set anew just before sending; this first value only serves an address that can't be parsed.
    Clock::time_point begin = Clock::now();
    Datagrams::socket socket{NetworkThread::context()};
    asio::steady_timer timer{NetworkThread::context()};
    std::array<uint8_t, 64> packet{};
};

std::shared_ptr<Ping> Ping::Start(const std::string& address, std::chrono::milliseconds patience)
{
    auto ping = std::make_shared<Ping>();
    if (standIn)
        ping->Finish(standIn(address));
    else
        asio::post(NetworkThread::context(), [echo = std::make_shared<Echo>(ping, address, patience)] { echo->Ask(); });
    return ping;
}

void Ping::Finish(Answer received)
{
    answer = received;
    done = true;
}

} // namespace engine
