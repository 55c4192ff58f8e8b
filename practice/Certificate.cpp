/*
 * Provides a certificate for the local host, signed by an authority that is made along with it,
 * and writes both as PEM files. The constructor settles the folder, locks it, and calls Make only
 * if the server's certificate is missing or soon over, or the authority's file is gone. The
 * handles are owning pointers, so keys, certificates, files and the lock are released when they go
 * out of scope.
 */
#include "practice/Certificate.h"

#include <fcntl.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>
#include <sys/file.h>
#include <unistd.h>

namespace practice
{

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Paper = std::unique_ptr<X509, decltype(&X509_free)>;
using File = std::unique_ptr<BIO, decltype(&BIO_free)>;

static Key NewKey() { return Key(EVP_EC_gen("P-256"), EVP_PKEY_free); }

// The certificate takes a copy of the extension, so this one has to be freed here.
static void Extend(X509* paper, int kind, const char* value)
{
    X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value);
    X509_add_ext(paper, extension, -1);
    X509_EXTENSION_free(extension);
}

// Signed by the issuer or, without one, by itself.
static Paper NewPaper(const std::string& name, EVP_PKEY* key, X509* issuer, EVP_PKEY* issuerKey)
{
    Paper paper(X509_new(), X509_free);
    // Versions count from 0, so 2 stands for X.509 version 3, the one that has extensions.
    X509_set_version(paper.get(), 2);
    uint64_t number = 0;
    RAND_bytes(reinterpret_cast<uint8_t*>(&number), sizeof(number));
    // The shift clears the highest of the 64 random bits, so the number stays within 63.
    ASN1_INTEGER_set_uint64(X509_get_serialNumber(paper.get()), number >> 1);
    // Valid from a day ago, so that a client whose clock is somewhat behind accepts it too.
    X509_gmtime_adj(X509_getm_notBefore(paper.get()), -86400);
    X509_gmtime_adj(X509_getm_notAfter(paper.get()), 365 * 86400L);
    X509_set_pubkey(paper.get(), key);
    X509_NAME_add_entry_by_txt(X509_get_subject_name(paper.get()), "CN", MBSTRING_UTF8,
        reinterpret_cast<const uint8_t*>(name.c_str()), -1, -1, 0);
    // Without an issuer its own subject is copied, which therefore has to be set by now.
    X509_set_issuer_name(paper.get(), X509_get_subject_name(issuer ? issuer : paper.get()));
    if (issuer)
        Extend(paper.get(), NID_subject_alt_name, "DNS:localhost,IP:127.0.0.1,IP:::1");
    else
        Extend(paper.get(), NID_basic_constraints, "critical,CA:TRUE");
    // Last, because the signature covers everything set above.
    X509_sign(paper.get(), issuerKey, EVP_sha256());
    return paper;
}

static File Create(const std::filesystem::path& path)
{
    int descriptor = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    if (descriptor < 0)
        throw std::system_error(errno, std::generic_category(), path.string());
    return File(BIO_new_fd(descriptor, BIO_CLOSE), BIO_free);
}

static bool IsGoodForAWhile(const std::filesystem::path& path)
{
    File file(BIO_new_file(path.c_str(), "r"), BIO_free);
    // Reading skips the private key that precedes the certificate in the server's file. A file
    // that is missing or has no certificate gives null, which counts as not good.
    Paper paper(file ? PEM_read_bio_X509(file.get(), nullptr, nullptr, nullptr) : nullptr, X509_free);
    time_t nextWeek = time(nullptr) + 7 * 86400;
    return paper && X509_cmp_time(X509_get0_notAfter(paper.get()), &nextWeek) > 0;
}

static std::filesystem::path NewFolder()
{
    std::string name = std::filesystem::temp_directory_path() / "practice-XXXXXX";
    if (!mkdtemp(name.data())) // only this user can look into it
        throw std::system_error(errno, std::generic_category(), name);
    return name;
}

// Until it is closed, other servers wait for the same folder.
static File Lock(const std::filesystem::path& folder)
{
    int descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY);
    if (descriptor < 0 || flock(descriptor, LOCK_EX) != 0)
        throw std::system_error(errno, std::generic_category(), folder.string());
    return File(BIO_new_fd(descriptor, BIO_CLOSE), BIO_free);
}

Certificate::Certificate(std::filesystem::path folder)
{
    if (folder.empty())
        folder = temporary = NewFolder();
    std::filesystem::create_directories(folder);
    authority = folder / "authority.pem";
    server = folder / "server.pem";
    // Taken before the check and held to the end of the constructor. Otherwise two servers could
    // both find nothing and overwrite each other's files.
    File lock = Lock(folder); // servers that start together share what the first one makes
    if (!IsGoodForAWhile(server) || !std::filesystem::exists(authority))
        Make();
}

Certificate::~Certificate()
{
    if (!temporary.empty())
        std::filesystem::remove_all(temporary);
}

void Certificate::Make() const
{
    // The authority's key is forgotten here, so nobody can ever sign with it again. Its name is its own: a client
    // that trusts several looks them up by name.
    Key authorityKey = NewKey(), key = NewKey();
    std::string name = "Practice authority " + std::to_string(time(nullptr)) + "." + std::to_string(getpid());
    Paper authorityPaper = NewPaper(name, authorityKey.get(), nullptr, authorityKey.get());
    Paper paper = NewPaper("localhost", key.get(), authorityPaper.get(), authorityKey.get());

    PEM_write_bio_X509(Create(authority).get(), authorityPaper.get());
    File file = Create(server);
    // The key goes first and the certificate last, so a file cut short between them fails
    // IsGoodForAWhile at the next start.
    PEM_write_bio_PrivateKey(file.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr);
    PEM_write_bio_X509(file.get(), paper.get());
}

} // namespace practice
