#pragma once

#include <string>

namespace platform::Web {
struct Reply;
}

// Asks the application store whether it has a newer version, and the player whether to fetch it. The settings remember
// what the store said and which version the player wants to skip.
class ZMCheckManager {
public:
    static ZMCheckManager &sharedCheckManager();

    // What the player reads. Without a text for skipping a version, that isn't offered.
    std::string alertTitle = "发现新版本";
    std::string confimTitle = "前往更新";
    std::string nextTimeTitle = "下次提示";
    std::string skipVersionTitle;

    std::string countryAbbreviation; // of the store; empty for any
    std::string gameAppId;
    std::string lastVersionInfo;
    std::string gameVemtoUrl; // the game's own page for updates

    void checkVersion();  // asks the store, then the player if need be
    void updateVersion(); // asks the player at once

    // Whether the running version is newer, part by part as numbers: 1.10 is newer than 1.9, and 1.2.0 as old as 1.2.
    static bool isEqualByCompareLastVersion(const std::string &store, const std::string &running);

private:
    void takeStoreReply(const platform::Web::Reply &reply);
    void compareWithCurrentVersion();
};
