#pragma once

#include "Classes/Common/MD5.h"

#include <condition_variable>
#include <httplib.h>
#include <map>
#include <mutex>
#include <string>
#include <thread>

using Files = std::map<std::string, std::string>; // contents by path

inline std::string md5Of(const std::string &content) {
    CMD5 md5;
    md5.update(content.data(), content.size());
    return md5.hexdigest();
}

inline std::string entryOf(const std::string &content) {
    return R"({"md5": ")" + md5Of(content) + R"(", "size": )" + std::to_string(content.size()) + "}";
}

inline std::string manifestOf(const Files &files) {
    const auto add = [](std::string &members, const std::string &name, const std::string &value) {
        members += (members.empty() ? "\"" : ", \"") + name + "\": " + value;
    };
    std::map<std::string, std::string> folders;
    for (const auto &[path, content] : files) {
        const std::size_t slash = path.rfind('/');
        add(folders[slash == path.npos ? "." : path.substr(0, slash)], path.substr(slash + 1), entryOf(content));
    }
    std::string manifest;
    for (const auto &[key, members] : folders)
        add(manifest, key, "{" + members + "}");
    return "{" + manifest + "}";
}

// A patch server on this machine, whose files can go wrong one by one. Paths have no slash in front.
class PatchServer {
public:
    // It stalls or is cut in the middle, or drips, ten bytes a second. A busy one says so with a page that could be a
    // manifest.
    enum Fault { kWell, kSilent, kStalls, kCut, kDrips, kEndless, kIgnoresRange, kBusy };

    PatchServer() {
        m_http.new_task_queue = [] { return new httplib::ThreadPool(16); }; // more than a silent file is asked for
        m_http.set_tcp_nodelay(true);
        m_http.set_keep_alive_max_count(1);
        m_http.set_socket_options([](int) {}); // the usual ones let two tests share a port
        m_http.Get("/(.*)", [this](const auto &request, auto &response) { answer(request, response); });
        m_port = m_http.bind_to_any_port("127.0.0.1");
        m_thread = std::thread([this] { m_http.listen_after_bind(); });
    }
    ~PatchServer() {
        mend();
        while (!m_http.is_running())
            std::this_thread::yield();
        m_http.stop();
        m_thread.join();
    }

    std::string address() const { return "http://127.0.0.1:" + std::to_string(m_port) + "/"; }

    void put(const std::string &path, const std::string &content) {
        const std::lock_guard lock(m_lock);
        m_files[path] = content;
    }
    void remove(const std::string &path) {
        const std::lock_guard lock(m_lock);
        m_files.erase(path);
    }
    // A version of the resources, below "res/". `others` says what kinds differ from 1.0.0: see `offerOf`.
    void offer(const std::string &version, const Files &files, Files others = {}) {
        for (const auto &[path, content] : files)
            put("res/" + path, content);
        put("res/resource_md5.json", manifestOf(files));
        std::string offers = R"({"res_version": )" + offerOf(version, "res/");
        for (const char *kind : {"full_apk_version", "jni_apk_version", "ios_version", "lib_version"})
            offers += ", \"" + std::string(kind) + "\": " + others.emplace(kind, offerOf("1.0.0")).first->second;
        put("http_server.json", offers + "}");
    }
    static std::string offerOf(const std::string &version, const std::string &path = "", const std::string &file = "") {
        return R"({"version": ")" + version + R"(", "path": ")" + path + "\", " + entryOf(file).substr(1);
    }

    void spoil(const std::string &path, Fault fault) {
        const std::lock_guard lock(m_lock);
        m_faults[path] = fault;
    }
    void mend() { // also lets go of those who wait
        const std::lock_guard lock(m_lock);
        m_faults.clear();
        m_changed.notify_all();
    }
    void awaitStall() {
        std::unique_lock lock(m_lock);
        m_changed.wait(lock, [this] { return m_stalled > 0; });
    }

    // Since the last call, each with the byte from which it was wanted: "lib.so@300". Queries of a size are left out.
    std::vector<std::string> takeRequests() {
        const std::lock_guard lock(m_lock);
        return std::exchange(m_requests, {});
    }

    std::function<void()> onEveryHalf = [] {}; // before each half of an answer is sent

private:
    void answer(const httplib::Request &request, httplib::Response &response) {
        const std::string path = request.path.substr(1);
        const auto from = request.ranges.empty() ? 0 : request.ranges[0].first;
        std::unique_lock lock(m_lock);
        if (request.method == "GET")
            m_requests.push_back(from > 0 ? path + "@" + std::to_string(from) : path);
        if (!m_files.contains(path)) {
            response.status = 404;
            return response.set_content("<html>Not here</html>", "text/html");
        }
        const std::string content = m_files[path];
        const Fault fault = m_faults[path];
        lock.unlock();

        if (fault == kSilent)
            stall(path);
        if (fault == kBusy) {
            response.status = 503;
            return response.set_content("{}", "application/json");
        }
        if (fault == kIgnoresRange || fault == kEndless)
            const_cast<httplib::Request &>(request).ranges.clear();
        if (content.empty())
            return response.set_content("", "text/plain");
        const std::size_t length = fault == kEndless ? std::size_t(1) << 40 : content.size();
        response.set_content_provider(length, "text/plain", [=, this](size_t offset, size_t, httplib::DataSink &sink) {
            const std::size_t half = content.size() / 2;
            onEveryHalf();
            if (fault == kEndless)
                return sink.write(std::string(1 << 16, ' ').data(), 1 << 16);
            if (fault == kDrips) {
                std::this_thread::sleep_for(std::chrono::milliseconds(100));
                return sink.write(content.data() + offset, 1);
            }
            if (offset >= half && fault == kStalls)
                stall(path);
            if (offset >= half && fault == kCut)
                return false;
            return sink.write(content.data() + offset, (offset < half ? half : content.size()) - offset);
        });
    }

    void stall(const std::string &path) {
        std::unique_lock lock(m_lock);
        ++m_stalled;
        m_changed.notify_all();
        m_changed.wait(lock, [&] { return m_faults[path] == kWell; });
        --m_stalled;
    }

    std::mutex m_lock; // for the four below
    Files m_files;
    std::map<std::string, Fault> m_faults;
    std::vector<std::string> m_requests;
    int m_stalled = 0;
    std::condition_variable m_changed;

    httplib::Server m_http;
    int m_port = 0;
    std::thread m_thread;
};
