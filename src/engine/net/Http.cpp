/*
 * Carries the game's requests over curl without blocking its frames. Each request sent gets a
 * transfer, which owns the curl handle and shares the request. Stepping lets curl move bytes, and
 * its callbacks fill the request or feed its receiver meanwhile. Transfers that ended, stalled or
 * were aborted then leave the list, and only after that are the callers told. Time limits count
 * the steps' own real time, so they advance only while somebody keeps stepping.
 */
#include "engine/net/Http.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/net/Curl.h"

namespace skip {

namespace {

// A frame may come late, after a sleep of the machine say; that is no fault of the server.
constexpr float kLongestStep = 0.25f;

bool HasControlCharacter(std::string_view text) {
  // Read as unsigned, so that the bytes of UTF-8 letters from 0x80 on are not negative and taken
  // for control characters.
  return std::any_of(text.begin(), text.end(),
                     [](unsigned char c) { return c < 0x20 || c == 0x7F; });
}

std::string_view Trimmed(std::string_view text) {
  const auto first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
  return first == text.npos ? std::string_view() : text.substr(first, last - first + 1);
}

}  // namespace

// One request under way. Curl holds its address for the callbacks, so it must stay where it was
// made; the list therefore holds pointers.
struct HttpRequest::Transfer {
  explicit Transfer(std::shared_ptr<HttpRequest> request);
  ~Transfer() {
    // The handle goes first, because it still refers to the header list.
    curl().easy_cleanup(easy);
    curl().slist_free_all(headers);
  }

  bool Begin();
  bool Take(const std::uint8_t* piece, std::size_t size);
  bool End();
  void TakeHeader(std::string_view line);
  void Watch(float elapsed);

  std::shared_ptr<HttpRequest> request;
  CURL* easy = curl().easy_init();
  curl_slist* headers = nullptr;
  bool begun = false;
  std::size_t received = 0;
  curl_off_t moved = 0;  // bytes in both directions
  // Seconds since a byte last moved, and seconds in all.
  float still = 0, total = 0;
};

// A request that starts with http: may be redirected to http or https, all others only to https.
HttpRequest::Transfer::Transfer(std::shared_ptr<HttpRequest> given) : request(std::move(given)) {
  const HttpRequest& asked = *request;
  // Curl reads the value from variable arguments, where nothing converts it: hence 1L instead of
  // 1, and the cast to curl_off_t.
  const auto set = [this](CURLoption option, auto value) {
    curl().easy_setopt(easy, option, value);
  };
  set(CURLOPT_URL, asked.url.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https,file");
  set(CURLOPT_REDIR_PROTOCOLS_STR, asked.url.starts_with("http:") ? "http,https" : "https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 5L);
  set(CURLOPT_SSL_VERIFYPEER, 1L);
  set(CURLOPT_SSL_VERIFYHOST, 2L);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // an abort does not wait for a slow name server
  set(CURLOPT_USERAGENT, "Skipstone");
  // Curl does not copy the body. It stays valid because the transfer shares the request, but
  // nobody may change it meanwhile. Without a body this remains a GET.
  if (!asked.body.empty()) {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(asked.body.size()));
    set(CURLOPT_POSTFIELDS, asked.body.data());
  }
  // A line break in a name or value would start another header, so such a pair is left out and the
  // rest is sent.
  for (const auto& [name, value] : asked.headers)
    if (!HasControlCharacter(name) && !HasControlCharacter(value))
      headers = curl().slist_append(headers, (name + ": " + value).c_str());
  set(CURLOPT_HTTPHEADER, headers);

  set(CURLOPT_HEADERDATA, this);
  set(
      CURLOPT_HEADERFUNCTION, +[](char* data, std::size_t, std::size_t size, void* self) {
        static_cast<Transfer*>(self)->TakeHeader({data, size});
        return size;
      });
  set(CURLOPT_WRITEDATA, this);
  set(
      CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t, std::size_t size, void* self) {
        const auto* bytes = reinterpret_cast<const std::uint8_t*>(data);
        // Stays false if Take throws, so that curl ends the transfer then too.
        bool taken = false;
        Guarded("taking an answer from the network",
                [&] { taken = static_cast<Transfer*>(self)->Take(bytes, size); });
        return taken ? size : size + 1;  // any other number ends the transfer
      });
}

void HttpRequest::Transfer::TakeHeader(std::string_view line) {
  if (line.starts_with("HTTP/")) request->answerHeaders.clear();  // of the redirect before
  const auto colon = line.find(':');
  if (colon != line.npos)
    request->answerHeaders.emplace_back(Trimmed(line.substr(0, colon)),
                                        Trimmed(line.substr(colon + 1)));
}

bool HttpRequest::Transfer::Begin() {
  // Runs once, at the first piece of the body or from End if there was none. By then redirects are
  // over and the code is that of the last answer.
  if (begun) return true;
  begun = true;
  long code = 0;
  curl_off_t length = -1;
  curl().easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &code);
  curl().easy_getinfo(easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
  request->code = static_cast<int>(code);
  // A length that the server does not tell is no reason to refuse; Take then counts what really
  // comes.
  if (length > 0 && static_cast<std::size_t>(length) > request->sizeLimit) return false;
  if (request->receiver) request->receiver->OnLength(length);
  return true;
}

bool HttpRequest::Transfer::Take(const std::uint8_t* piece, std::size_t size) {
  // An aborted request takes nothing more, even if curl still has bytes for it.
  if (request->done || !Begin()) return false;
  received += size;
  // The piece at hand is counted already: with a limit of 65536, byte 65536 is still taken and the
  // next one refuses the whole piece.
  if (received > request->sizeLimit) return false;
  if (request->receiver) return request->receiver->OnData(piece, size);
  request->data.insert(request->data.end(), piece, piece + size);
  return true;
}

// All has come, which may be nothing. False: it could not be used.
bool HttpRequest::Transfer::End() {
  return Guarded("taking an answer from the network", [this] {
    // An empty answer, too, needs its code and must tell the receiver its length.
    Begin();
    if (request->receiver) request->receiver->OnEnd();
  });
}

void HttpRequest::Transfer::Watch(float elapsed) {
  curl_off_t down = 0, up = 0, length = 0;
  curl().easy_getinfo(easy, CURLINFO_SIZE_DOWNLOAD_T, &down);
  curl().easy_getinfo(easy, CURLINFO_SIZE_UPLOAD_T, &up);
  curl().easy_getinfo(easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
  if (length > 0) request->progress = static_cast<float>(down) / static_cast<float>(length);
  // One byte either way starts the count anew, so a slow but living transfer is never still for
  // long.
  still = down + up == moved ? still + elapsed : 0;
  moved = down + up;
  total += elapsed;
}

std::string HttpRequest::Header(std::string_view name) const {
  // The first of several equal names wins, and a missing header looks like an empty one.
  for (const auto& [known, value] : answerHeaders)
    if (SameWord(known, name)) return value;
  return {};
}

void HttpRequest::Fail(std::string reason) {
  // The first outcome stays: failing after the end changes nothing.
  if (done) return;
  done = networkError = true;
  error = std::move(reason);
}

// Only marks the request. The next Step takes its transfer out and does not call onDone.
void HttpRequest::Abort() { Fail("aborted"); }

Http::Http() : steppedAt(std::chrono::steady_clock::now()) {}

Http::~Http() {
  // The handles must leave multi before they are cleaned up, and multi goes last. Requests still
  // under way are dropped without a call to onDone.
  for (const auto& transfer : transfers) curl().multi_remove_handle(multi, transfer->easy);
  transfers.clear();
  if (multi) curl().multi_cleanup(multi);
}

void Http::Send(std::shared_ptr<HttpRequest> request) {
  if (!multi) {  // most games never ask a server
    curl().global_init(CURL_GLOBAL_DEFAULT);
    multi = curl().multi_init();
  }
  auto transfer = std::make_unique<HttpRequest::Transfer>(std::move(request));
  // Leads Step from a curl handle back to its transfer.
  curl().easy_setopt(transfer->easy, CURLOPT_PRIVATE, transfer.get());
  curl().multi_add_handle(multi, transfer->easy);
  transfers.push_back(std::move(transfer));
}

void Http::FetchText(const std::string& url, std::function<void(const std::string& text)> onText) {
  auto request = std::make_shared<HttpRequest>();
  request->url = url;
  request->sizeLimit = 1 << 16;
  request->onDone = [onText = std::move(onText)](HttpRequest& answer) {
    // Failure is silent: onText is not called then.
    if (!answer.IsNetworkError() && !answer.IsHttpError()) onText(answer.Text());
  };
  Send(std::move(request));
}

void Http::Finish(HttpRequest::Transfer& transfer, int result) {
  HttpRequest& request = *transfer.request;
  if (result == CURLE_OK && !transfer.End()) result = CURLE_WRITE_ERROR;
  if (result == CURLE_OK) {
    request.progress = 1;
    request.done = true;
  } else {
    // A piece refused by Take and a failed End both arrive here. A 404 page beyond the limit thus
    // keeps its code and counts as an HTTP error, not as one of the network.
    const bool refused = result == CURLE_WRITE_ERROR;
    request.Fail(refused ? "the answer was refused or too large"
                         : curl().easy_strerror(static_cast<CURLcode>(result)));
    // An error page that nobody wanted to read is an answer all the same.
    if (refused && request.code >= 400) request.networkError = false;
  }
  if (request.onDone) request.onDone(request);
}

void Http::Step() {
  const auto now = std::chrono::steady_clock::now();
  // After ten seconds of sleep the timeouts advance by a quarter of a second.
  const float elapsed =
      std::min(std::chrono::duration<float>(now - steppedAt).count(), kLongestStep);
  steppedAt = now;
  if (transfers.empty()) return;

  int running = 0;
  curl().multi_perform(multi, &running);
  std::vector<std::pair<HttpRequest::Transfer*, int>> ended;
  int left = 0;
  while (const CURLMsg* message = curl().multi_info_read(multi, &left)) {
    char* transfer = nullptr;
    curl().easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    // The result is copied, since curl's message is no longer valid once its handle is removed.
    ended.emplace_back(reinterpret_cast<HttpRequest::Transfer*>(transfer), message->data.result);
  }
  for (const auto& transfer : transfers) {
    transfer->Watch(elapsed);
    const HttpRequest& request = *transfer->request;
    const bool late = transfer->still > request.timeout ||
                      (request.totalTimeout > 0 && transfer->total > request.totalTimeout);
    // What curl has ended keeps its own result, even if it is late as well. Listed twice, it would
    // not be found in transfers the second time.
    const bool known = std::any_of(ended.begin(), ended.end(), [&](const auto& entry) {
      return entry.first == transfer.get();
    });
    // Done at this point means aborted; the result given here is not used for it, because Finish
    // is skipped below.
    if (!known && (late || request.done))
      ended.emplace_back(transfer.get(), CURLE_OPERATION_TIMEDOUT);
  }

  // Out of the list before anybody is told: an answer may send and abort others.
  std::vector<std::unique_ptr<HttpRequest::Transfer>> finished;
  for (const auto& [transfer, result] : ended) {
    curl().multi_remove_handle(multi, transfer->easy);
    const auto at = std::find_if(transfers.begin(), transfers.end(),
                                 [t = transfer](const auto& held) { return held.get() == t; });
    // Keeps the order of ended, so that one index fits both lists below.
    finished.push_back(std::move(*at));
    transfers.erase(at);
  }
  // Asked for each anew, since the onDone of one may have aborted the next.
  for (std::size_t i = 0; i < finished.size(); ++i)
    if (!finished[i]->request->done)
      Guarded("an answer from the network", [&] { Finish(*finished[i], ended[i].second); });
}

void Http::Wait(float seconds) {
  // Returns early when something arrives. A sixtieth of a second is cut to 16 ms.
  if (!transfers.empty())
    curl().multi_poll(multi, nullptr, 0, static_cast<int>(seconds * 1000), nullptr);
}

std::string EscapeUrlPart(std::string_view text) {
  // Curl would take a length of 0 as a request to measure the text itself, and a view need not end
  // in a zero.
  if (text.empty()) return {};
  // What curl has allocated must go back through curl's own free.
  const std::unique_ptr<char, void (*)(void*)> escaped(
      curl().easy_escape(nullptr, text.data(), static_cast<int>(text.size())), curl().free);
  return escaped ? escaped.get() : "";
}

}  // namespace skip
