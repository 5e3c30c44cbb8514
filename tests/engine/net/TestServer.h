#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace skip {

// A web server on this machine: one request a connection, answered with
// whatever bytes the test wants. An empty answer keeps the line open and silent,
// and so does one that ends in kThenSilence, once it has been sent.
class TestServer {
 public:
  static constexpr std::string_view kThenSilence = "<then silence>";
  using Answer = std::function<std::string(const std::string& request)>;

  explicit TestServer(Answer given) : answer(std::move(given)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    listener = ::socket(AF_INET, SOCK_STREAM, 0);
    ::bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    ::listen(listener, 16);
    ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    thread = std::thread([this] { Serve(); });
  }
  ~TestServer() {
    ::shutdown(listener, SHUT_RDWR);
    thread.join();
    for (const int line : silent) ::close(line);
    ::close(listener);
  }

  std::string operator/(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(port) + "/" + path;
  }
  // Lines on which somebody waits for nothing.
  std::size_t SilentLines() {
    const std::lock_guard lock(mutex);
    return static_cast<std::size_t>(std::ranges::count_if(silent, [](int line) {
      char next;
      return ::recv(line, &next, 1, MSG_PEEK | MSG_DONTWAIT) != 0;  // 0: they have hung up
    }));
  }

 private:
  void Serve() {
    for (int line; (line = ::accept(listener, nullptr, nullptr)) >= 0;) {
      std::string request;
      char piece[4096];
      for (ssize_t got; request.find("\r\n\r\n") == std::string::npos &&
                        (got = ::read(line, piece, sizeof piece)) > 0;)
        request.append(piece, static_cast<std::size_t>(got));
      std::string text = answer(request);
      const bool stays = text.empty() || text.ends_with(kThenSilence);
      if (stays) text.resize(text.size() - std::min(text.size(), kThenSilence.size()));
      for (std::size_t sent = 0; sent < text.size();) {
        const ssize_t more = ::send(line, text.data() + sent, text.size() - sent, MSG_NOSIGNAL);
        if (more <= 0) break;
        sent += static_cast<std::size_t>(more);
      }
      if (stays) {
        const std::lock_guard lock(mutex);
        silent.push_back(line);
        continue;
      }
      ::shutdown(line, SHUT_WR);
      while (::read(line, piece, sizeof piece) > 0) {
      }
      ::close(line);
    }
  }

  Answer answer;
  int listener = -1, port = 0;
  std::mutex mutex;
  std::vector<int> silent;
  std::thread thread;
};

}  // namespace skip
