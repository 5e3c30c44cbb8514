/*
 * Makes a key and a certificate signed with that same key, then answers https connections on a
 * loopback port from a thread of its own. The constructor has the socket listening before the
 * thread starts, so port can be used as soon as the object exists. The destructor shuts the
 * listener down to end the accept loop, and joins before it frees what the thread uses.
 */
#pragma once

#include <arpa/inet.h>
#include <openssl/ssl.h>
#include <openssl/x509.h>
#include <sys/socket.h>
#include <unistd.h>

#include <memory>
#include <thread>

namespace skip {

// An https server for "localhost" whose certificate nobody has vouched for.
class SelfSignedServer {
 public:
  SelfSignedServer() {
    const std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const std::unique_ptr<X509, void (*)(X509*)> certificate(X509_new(), X509_free);
    // Valid from an hour ago until an hour from now, so the dates give no reason to refuse it.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    X509_NAME* name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
    X509_set_issuer_name(certificate.get(), name);
    X509_sign(certificate.get(), key.get(), EVP_sha256());
    // The context takes its own references, so the local owners may free theirs.
    SSL_CTX_use_certificate(context, certificate.get());
    SSL_CTX_use_PrivateKey(context, key.get());

    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    ::bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    ::listen(listener, 4);
    ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    // Binding to port 0 lets the system choose; getsockname has written the choice into address.
    port = ntohs(address.sin_port);
    thread = std::thread([this] {
      for (int line; (line = ::accept(listener, nullptr, nullptr)) >= 0; ::close(line)) {
        const std::unique_ptr<SSL, void (*)(SSL*)> secure(SSL_new(context), SSL_free);
        SSL_set_fd(secure.get(), line);
        // A client that refuses the certificate breaks off the handshake, and then nothing is
        // written.
        if (SSL_accept(secure.get()) == 1) SSL_write(secure.get(), "HTTP/1.1 200 OK\r\n\r\n", 19);
      }
    });
  }
  ~SelfSignedServer() {
    ::shutdown(listener, SHUT_RDWR);
    thread.join();
    ::close(listener);
    SSL_CTX_free(context);
  }

  int port = 0;

 private:
  SSL_CTX* context = SSL_CTX_new(TLS_server_method());
  int listener = ::socket(AF_INET, SOCK_STREAM, 0);
  std::thread thread;
};

}  // namespace skip
