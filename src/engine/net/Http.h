#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/files/Files.h"

namespace skip {

// Takes the body of an answer as it comes; the request's Code and Header are
// known by then. Returning false ends the transfer with an error.
class HttpReceiver {
 public:
  virtual ~HttpReceiver() = default;
  virtual void OnLength(std::int64_t length) = 0;  // once, before the body; -1: not known
  virtual bool OnData(const std::uint8_t* data, std::size_t size) = 0;
  virtual void OnEnd() {}  // the whole body has come
};

// One transfer, for http(s) and for local file addresses. It moves on by
// itself; ask it once a frame or give it a callback, which runs on the main thread.
class HttpRequest {
 public:
  std::string url;
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;        // not empty: POST
  float timeout = 15;      // real seconds without any progress
  float totalTimeout = 0;  // 0: none
  std::size_t sizeLimit = 64u << 20;
  std::shared_ptr<HttpReceiver> receiver;  // none: the body is kept in memory
  std::function<void(HttpRequest&)> onDone;

  bool Done() const { return done; }
  int Code() const { return code; }
  // There was no answer, or it broke off.
  bool IsNetworkError() const { return networkError; }
  bool IsHttpError() const { return !networkError && code >= 400; }
  const std::string& Error() const { return error; }
  float Progress() const { return progress; }  // 0 to 1
  const Bytes& Data() const { return data; }
  std::string Text() const { return {data.begin(), data.end()}; }
  std::string Header(std::string_view name) const;  // of the answer; case ignored
  // Ends it at once, as a network error. Nobody is called back.
  void Abort();

 private:
  friend class Http;
  struct Transfer;
  void Fail(std::string reason);

  bool done = false, networkError = false;
  int code = 0;
  float progress = 0;
  std::string error;
  Bytes data;
  std::vector<std::pair<std::string, std::string>> answerHeaders;
};

// Moves all transfers on. Certificates are checked, and an answer can only lead
// on to the web, never from https back to http.
class Http {
 public:
  Http();
  ~Http();
  void Send(std::shared_ptr<HttpRequest> request);
  // Fetches a short text. Nobody hears of one that does not come.
  void FetchText(const std::string& url, std::function<void(const std::string& text)> onText);
  void Step();  // once a frame: delivers what has finished
  // Until something arrives, at most so many seconds; returns at once when no
  // transfer runs. Lets virtual time wait for the real network.
  void Wait(float seconds);
  std::size_t UnderWay() const { return transfers.size(); }

 private:
  void Finish(HttpRequest::Transfer& transfer, int result);

  void* multi = nullptr;  // curl's
  std::vector<std::unique_ptr<HttpRequest::Transfer>> transfers;
  std::chrono::steady_clock::time_point steppedAt;
};

// A part of a web address, with everything that has a meaning there escaped.
std::string EscapeUrlPart(std::string_view text);

}  // namespace skip
