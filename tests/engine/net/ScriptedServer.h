/*
 * Runs a small TLS server on a thread of its own, bound to a loopback port that the system picks.
 * The constructor makes the certificate, listens and starts the thread; that thread accepts one
 * connection at a time, wraps it in a Guest and hands it to the script, which reads and writes
 * plain bytes, HTTP requests or WebSocket frames through it. When the script returns, the
 * connection is closed and the next one is taken. The destructor breaks off whatever accept or
 * read is waiting, joins the thread and removes the certificate file. The thread and the
 * destructor share the stop flag and, under a lock, the socket of the present guest.
 */
#pragma once

#include "engine/base/Standard.h"

#include <thread>

#include <arpa/inet.h>
#include <csignal>
#include <netinet/tcp.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

// A TLS server on this machine that does to its guests, one after the other, whatever a script says: also what no
// decent server would. Keys and certificates are made on the spot.
class ScriptedServer
{
public:
    // Each kind but Valid differs from it in one point: the host named, the end date or the
    // signer.
    enum class Certificate
    {
        Valid,
        OtherHost,
        Expired,
        UnknownAuthority,
        SelfSigned
    };
    using Bytes = std::vector<uint8_t>;

    // The server's end of one connection. Reading gives nothing once the guest has gone.
    class Guest
    {
    public:
        // SSL_set_fd does not make the session the owner of the socket, so the destructor has to
        // close it after freeing the session.
        Guest(int socket, SSL_CTX* context) : socket(socket), session(SSL_new(context)) { SSL_set_fd(session, socket); }
        ~Guest()
        {
            SSL_free(session);
            close(socket);
        }
        // A copy would free the session and close the socket a second time.
        Guest(const Guest&) = delete;

        // The result switches Read and Write from the bare socket to TLS. A script that never
        // calls this, or whose handshake failed, talks in plain bytes.
        bool Secure() { return secured = SSL_accept(session) == 1; }

        // Gives exactly size bytes or none: what came before the guest left is dropped. A size of
        // 0 gives an empty result as well, so a caller that may ask for 0 has to compare sizes
        // instead of testing for empty.
        Bytes Read(size_t size)
        {
            Bytes result(size);
            // One call may bring less than was asked for, with TLS at most one record, so it goes
            // on until the buffer is full.
            for (size_t done = 0; done < size;)
            {
                int count = secured ? SSL_read(session, result.data() + done, int(size - done))
                                    : int(recv(socket, result.data() + done, size - done, 0));
                if (count <= 0)
                    return {};
                done += size_t(count);
            }
            return result;
        }
        void Write(const void* data, size_t size)
        {
            if (size == 0)
                return;
            // SSL_write has no counterpart to MSG_NOSIGNAL, which is why Serve blocks SIGPIPE for
            // the thread. Results are ignored; a guest that has gone shows at the next Read.
            if (secured)
                SSL_write(session, data, int(size));
            else
                send(socket, data, size, MSG_NOSIGNAL);
        }
        void Write(std::string_view text) { Write(text.data(), text.size()); }

        // The lines up to the empty one, and the body that they announce.
        std::string ReadRequest()
        {
            std::string request;
            // Goes byte by byte so that nothing behind the empty line is swallowed: the first
            // WebSocket frame may follow directly, and Receive has to find it.
            while (!request.ends_with("\r\n\r\n"))
            {
                Bytes next = Read(1);
                if (next.empty())
                    return {};
                request += char(next[0]);
            }
            // 16 is the length of "Content-Length: "; stoul stops at the line's end. The name is
            // matched in exactly this spelling. If the guest leaves within the body, the headers
            // come back alone.
            if (size_t at = request.find("Content-Length: "); at != request.npos)
                if (size_t size = std::stoul(request.substr(at + 16)))
                {
                    Bytes body = Read(size);
                    request.append(body.begin(), body.end());
                }
            return request;
        }

        // Secures the connection and agrees to speak WebSocket.
        bool Welcome()
        {
            if (!Secure())
                return false;
            std::string request = ReadRequest();
            size_t at = request.find("Sec-WebSocket-Key: ");
            if (at == request.npos)
                return false;
            // The key is 24 characters of Base64 behind the 19 of the header's name. The answer
            // that WebSocket demands is the SHA-1 of the key and this fixed string, in Base64
            // again.
            std::string key = request.substr(at + 19, 24) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
            uint8_t digest[20], encoded[32];
            unsigned size = 0;
            EVP_Digest(key.data(), key.size(), digest, &size, EVP_sha1(), nullptr);
            // 20 bytes become 28 characters and a closing zero, which fits into 32; the format
            // call below relies on that zero.
            EVP_EncodeBlock(encoded, digest, 20);
            Write(fmt::format("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                              "Sec-WebSocket-Accept: {}\r\n\r\n",
                reinterpret_cast<char*>(encoded)));
            return true;
        }

        // The values are the opcodes as they stand in the low four bits of a frame's first byte.
        enum class Kind : uint8_t
        {
            Continuation = 0,
            Text = 1,
            Binary = 2,
            Close = 8
        };

        // Builds an unmasked frame, as servers send them. The top bit of the first byte marks the
        // last fragment, so a whole binary message starts with 0x82. The length takes one byte up
        // to 125, else 126 and two bytes or 127 and eight, the highest first: 2500 becomes 126, 9,
        // 196.
        static Bytes Frame(const Bytes& content, Kind kind = Kind::Binary, bool last = true)
        {
            Bytes frame{uint8_t(uint8_t(kind) | (last ? 0x80 : 0))};
            if (content.size() < 126)
                frame.push_back(uint8_t(content.size()));
            else if (content.size() < 65536)
                frame.insert(frame.end(), {126, uint8_t(content.size() >> 8), uint8_t(content.size())});
            else
            {
                frame.push_back(127);
                for (int shift = 56; shift >= 0; shift -= 8)
                    frame.push_back(uint8_t(uint64_t(content.size()) >> shift));
            }
            frame.insert(frame.end(), content.begin(), content.end());
            return frame;
        }
        void Send(const Bytes& message)
        {
            Bytes frame = Frame(message);
            Write(frame.data(), frame.size());
        }

        // The next frame of the guest; none when it has gone.
        std::optional<std::pair<Kind, Bytes>> Receive()
        {
            Bytes head = Read(2);
            if (head.empty())
                return std::nullopt;
            // The top bit only says that a mask follows. Clients must mask, so it is not looked
            // at, and four bytes of mask are read in any case.
            size_t size = head[1] & 0x7F;
            if (size >= 126)
            {
                // If the guest leaves here, the size stays 0 and the reading of the mask below
                // fails, which ends it.
                Bytes longer = Read(size == 126 ? 2 : 8);
                size = 0;
                for (uint8_t byte : longer)
                    size = size << 8 | byte;
            }
            // The order of the two matters, for both take from the stream. An empty payload is
            // valid, so the content is judged by its size and not by being empty.
            Bytes mask = Read(4), content = Read(size);
            if (mask.empty() || content.size() != size)
                return std::nullopt;
            for (size_t i = 0; i < size; i++)
                content[i] ^= mask[i % 4];
            // The mark of the last fragment is dropped: a message in several frames comes out as
            // several results, not joined.
            return std::pair{Kind(head[0] & 0x0F), content};
        }

        // Reads on until the guest has gone; whether it said goodbye properly.
        bool WaitForEnd()
        {
            bool goodbye = false;
            // Proper means a close frame holding just the code 1000, in bytes 3 and 232, with no
            // text behind it. The frame is not answered, and reading goes on after it, so the loop
            // ends only with the connection.
            while (auto frame = Receive())
                goodbye |= frame->first == Kind::Close && frame->second == Bytes{1000 >> 8, 1000 & 0xFF};
            return goodbye;
        }

    private:
        int socket;
        SSL* session;
        bool secured = false;
    };
    using Script = std::function<void(Guest&)>;

    // When this returns, the port is known and listening, so a client may connect at once, even
    // before the thread first reaches accept.
    explicit ScriptedServer(Script script, Certificate kind = Certificate::Valid)
        : script(std::move(script)), context(SSL_CTX_new(TLS_server_method()))
    {
        static std::atomic<int> count = 0;
        // Process id and counter keep servers in one process, and test programs running side by
        // side, from writing to the same file. MakeCertificate needs the path, so it comes first.
        authorities =
            fmt::format("{}/authority-{}-{}.pem", std::filesystem::temp_directory_path().string(), getpid(), count++);
        MakeCertificate(kind);

        listener = ::socket(AF_INET, SOCK_STREAM, 0);
        // The port is left at 0, which lets the system choose a free one; getsockname then tells
        // which.
        sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof(place);
        bind(listener, reinterpret_cast<sockaddr*>(&place), size);
        getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
        listen(listener, 16);
        port = ntohs(place.sin_port);
        if (this->script) // without one it never accepts anybody
            thread = std::thread([this] { Serve(); });
    }

    ~ScriptedServer()
    {
        // The flag goes first. Serve stores a new guest's socket and then looks at the flag, while
        // here the flag is set and then the socket looked at, so a guest accepted in between is
        // shut down by one side or the other.
        stopping = true;
        shutdown(listener, SHUT_RDWR);
        {
            std::lock_guard guard(lock);
            if (guestSocket >= 0)
                shutdown(guestSocket, SHUT_RDWR); // whatever the script waits for ends
        }
        if (thread.joinable())
            thread.join();
        // Only after the join, as the thread may still be using the listener and the context.
        close(listener);
        SSL_CTX_free(context);
        std::filesystem::remove(authorities);
    }

    std::string Address(std::string_view scheme, std::string_view path = "/") const
    {
        return fmt::format("{}://localhost:{}{}", scheme, port, path);
    }

    int port = 0;
    std::string publicKey;   // its sum, as a client pins it
    std::string authorities; // the file that makes its valid certificate trusted

private:
    void Serve()
    {
        // Writing to a guest that has gone may end no more than that; the client's threads stay unprotected.
        sigset_t brokenPipe;
        sigemptyset(&brokenPipe);
        sigaddset(&brokenPipe, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

        while (!stopping)
        {
            int socket = accept(listener, nullptr, nullptr);
            if (socket < 0)
                return;
            int yes = 1;
            setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof(yes));
            {
                // Published before the script starts, so that the destructor can break off a
                // script that waits in a read.
                std::lock_guard guard(lock);
                guestSocket = socket;
            }
            if (stopping)
                shutdown(socket, SHUT_RDWR);
            Guest guest(socket, context);
            script(guest);
            // The guard is destroyed before the guest, so the number is forgotten before the
            // socket is closed. Otherwise the destructor could shut down a descriptor that the
            // system had already given to somebody else.
            std::lock_guard guard(lock);
            guestSocket = -1;
        }
    }

    // A certificate for "localhost", signed by the issuer or, without one, by itself.
    static X509* Sign(const char* name, EVP_PKEY* key, X509* issuer, EVP_PKEY* issuerKey, const char* hosts, int days)
    {
        X509* certificate = X509_new();
        // Versions count from zero: 2 stands for X.509 version 3, the one that has extensions.
        X509_set_version(certificate, 2);
        static std::atomic<long> serial = 1;
        ASN1_INTEGER_set(X509_get_serialNumber(certificate), serial++);
        // The start lies 100 days back so that an end of -1 days still gives a proper period, one
        // that ended yesterday.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -100 * 86400);
        X509_gmtime_adj(X509_getm_notAfter(certificate), days * 86400L);
        X509_set_pubkey(certificate, key);
        X509_NAME_add_entry_by_txt(
            X509_get_subject_name(certificate), "CN", MBSTRING_UTF8, reinterpret_cast<const uint8_t*>(name), -1, -1, 0);
        // Without an issuer its own subject is copied, so the subject's name must have been
        // entered before.
        X509_set_issuer_name(certificate, X509_get_subject_name(issuer ? issuer : certificate));

        auto extend = [&](int kind, const char* value)
        {
            X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value);
            X509_add_ext(certificate, extension, -1);
            X509_EXTENSION_free(extension);
        };
        // The presence of hosts decides the role: with them it is a server's certificate, without
        // them an authority, which may sign others only with CA:TRUE.
        if (hosts)
            extend(NID_subject_alt_name, hosts);
        else
            extend(NID_basic_constraints, "critical,CA:TRUE");
        // Last, because the signature covers all that was set above. The caller owns the result.
        X509_sign(certificate, issuerKey, EVP_sha256());
        return certificate;
    }

    void MakeCertificate(Certificate kind)
    {
        EVP_PKEY* authorityKey = EVP_EC_gen("P-256");
        EVP_PKEY* strangerKey = EVP_EC_gen("P-256");
        EVP_PKEY* key = EVP_EC_gen("P-256");
        static std::atomic<int> count = 0; // issuers are looked up by name, and a client may trust several
        std::string authorityName = fmt::format("Test authority {}", count++);
        X509* authority = Sign(authorityName.c_str(), authorityKey, nullptr, authorityKey, nullptr, 100);
        // This one is never written to the file, so a client that trusts only the file's authority
        // cannot trace its signatures.
        X509* stranger = Sign("Other authority", strangerKey, nullptr, strangerKey, nullptr, 100);

        const char* hosts = kind == Certificate::OtherHost ? "DNS:elsewhere.example" : "DNS:localhost,IP:127.0.0.1";
        int days = kind == Certificate::Expired ? -1 : 100;
        X509* own = kind == Certificate::SelfSigned ? Sign("localhost", key, nullptr, key, hosts, days)
                    : kind == Certificate::UnknownAuthority
                        ? Sign("localhost", key, stranger, strangerKey, hosts, days)
                        : Sign("localhost", key, authority, authorityKey, hosts, days);
        SSL_CTX_use_certificate(context, own);
        SSL_CTX_use_PrivateKey(context, key);

        // Given a null pointer, i2d_PUBKEY allocates the buffer itself, hence the OPENSSL_free
        // below.
        uint8_t* written = nullptr;
        int size = i2d_PUBKEY(key, &written);
        uint8_t sum[32], encoded[48];
        EVP_Digest(written, size_t(size), sum, nullptr, EVP_sha256(), nullptr);
        // 32 bytes become 44 characters and a closing zero, within the 48.
        EVP_EncodeBlock(encoded, sum, 32);
        publicKey = std::string("sha256//") + reinterpret_cast<char*>(encoded);
        OPENSSL_free(written);

        // The good authority is written whatever the kind, so a refusal comes from the server's
        // certificate and not from an empty list of trust.
        BIO* file = BIO_new_file(authorities.c_str(), "w");
        PEM_write_bio_X509(file, authority);
        BIO_free(file);
        // The context holds its own references to the certificate and the key, so all of them can
        // be released here.
        for (X509* certificate : {authority, stranger, own})
            X509_free(certificate);
        for (EVP_PKEY* used : {authorityKey, strangerKey, key})
            EVP_PKEY_free(used);
    }

    Script script;
    SSL_CTX* context;
    int listener = -1;
    std::atomic<bool> stopping = false;
    std::mutex lock;
    // -1 while there is no guest, which tells the destructor that there is nothing to shut down.
    int guestSocket = -1; // under the lock
    std::thread thread;
};
