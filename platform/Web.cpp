/*
 * Runs HTTP requests with libcurl, each on a thread of its own, and brings the reply to the main
 * thread through MainQueue. Both get and post go to fetchInBackground, whose thread calls fetch
 * and then posts a task that drops the thread and calls the callback. The list of threads has no
 * lock, so requests must start on the thread that runs the posted tasks.
 */
#include "platform/Web.h"
#include "platform/Errand.h"
#include "platform/MainQueue.h"

#include <curl/curl.h>
#include <list>
#include <memory>
#include <optional>
#include <stop_token>
#include <thread>

namespace platform::Web {

namespace {

constexpr std::size_t kMostBytes = 1 << 20;

// curl takes any result but count as a failure, so a body over 1 MiB gives an empty Reply with
// status 0, not a shortened body.
std::size_t take(const char *bytes, std::size_t, std::size_t count, void *body) {
    auto &text = *static_cast<std::string *>(body);
    if (text.size() + count > kMostBytes)
        return 0; // ends the transfer
    text.append(bytes, count);
    return count;
}

// Nonzero makes curl give up. It also asks while no data comes, so a stalled transfer can be
// stopped.
int mustStop(void *stop, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return static_cast<const std::stop_token *>(stop)->stop_requested();
}

std::string escaped(CURL *curl, const std::string &text) {
    const std::unique_ptr<char, decltype(&curl_free)> result(curl_easy_escape(curl, text.data(), int(text.size())),
                                                             curl_free);
    return result ? result.get() : "";
}

// A form of a = "1 2" and b = "x&y" becomes a=1%202&b=x%26y. curl copies the body, so it may go
// when this returns, and the option makes the request a POST.
void attach(CURL *curl, const Form &form) {
    std::string body;
    for (const auto &[name, value] : form)
        body += (body.empty() ? "" : "&") + escaped(curl, name) + "=" + escaped(curl, value);
    curl_easy_setopt(curl, CURLOPT_COPYPOSTFIELDS, body.c_str());
}

Reply fetch(const std::string &address, const std::optional<Form> &form, const std::stop_token &stop) {
    Reply reply;
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> handle(curl_easy_init(), curl_easy_cleanup);
    CURL *const curl = handle.get();
    if (!curl)
        return {};
    curl_easy_setopt(curl, CURLOPT_URL, address.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(curl, CURLOPT_TIMEOUT, 60L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L); // doesn't wait for a name that is being looked up
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, take);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &reply.body);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, mustStop);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &stop);
    if (form)
        attach(curl, *form);
    // An answer such as 404 still counts as success here and keeps its status and body.
    if (curl_easy_perform(curl) != CURLE_OK)
        return {};
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &reply.status);
    return reply;
}

void fetchInBackground(const std::string &address, const std::optional<Form> &form,
                       std::function<void(const Reply &reply)> answered) {
    // Made after all that its threads use, so at the program's end they stop while that is still there.
    [[maybe_unused]] static const CURLcode s_ready = curl_global_init(CURL_GLOBAL_ALL);
    // A list, because its iterators stay valid while other threads come and go. Destroying a
    // jthread asks it to stop and waits for it.
    static std::list<std::jthread> s_threads;

    // The place is made first, so that the thread's own function can carry the iterator by which
    // it is erased later.
    const auto thread = s_threads.emplace(s_threads.end());
    *thread = std::jthread(
        [=, answered = std::move(answered)](const std::stop_token &stop, Errand) {
            Reply reply = fetch(address, form, stop);
            if (!stop.stop_requested())
                MainQueue::post([=, reply = std::move(reply)] {
                    // Waits for the thread, which has nothing left to do after posting.
                    s_threads.erase(thread);
                    answered(reply);
                });
        },
        Errand());
}

} // namespace

void get(const std::string &address, std::function<void(const Reply &reply)> answered) {
    fetchInBackground(address, std::nullopt, std::move(answered));
}

void post(const std::string &address, const Form &form, std::function<void(const Reply &reply)> answered) {
    fetchInBackground(address, form, std::move(answered));
}

} // namespace platform::Web
