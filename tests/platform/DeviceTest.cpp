#include "platform/Device.h"
#include "tests/support/TemporaryFolder.h"

#include <chrono>
#include <filesystem>
#include <gtest/gtest.h>
#include <thread>

using namespace platform;

TEST(Device, tellsTheFirstPreferredLanguage) {
    for (const char *variable : {"LANGUAGE", "LC_ALL", "LC_MESSAGES"})
        unsetenv(variable);
    const std::pair<const char *, const char *> cases[] = {
        {"zh_CN.UTF-8", "zh"}, {"pt-BR", "pt"}, {"de@euro", "de"}, {"C.UTF-8", "C"}, {"", ""}};
    for (const auto &[locale, language] : cases) {
        setenv("LANG", locale, 1);
        EXPECT_EQ(Device::language(), language) << locale;
    }
    setenv("LANGUAGE", "fr:en", 1);
    EXPECT_EQ(Device::language(), "fr");
}

TEST(Device, opensOnlyWebAddressesAndWithoutAShell) {
    const TemporaryFolder folder;
    const std::string opened = folder.path() + "opened";
    const std::string browser =
        folder.write("xdg-open", "#!/bin/sh\ncd " + folder.path() + "\nprintf %s \"$1\" >part && mv part opened\n");
    std::filesystem::permissions(browser, std::filesystem::perms::owner_all);
    setenv("PATH", (folder.path() + ":" + std::getenv("PATH")).c_str(), 1);

    for (const char *address : {"file:///etc/passwd", "javascript:1", "--version", "/bin/ls", "httpx://a", ""})
        EXPECT_FALSE(Device::openAddress(address)) << address;

    const std::string address = "https://example.com/a?b='c'&d=$(touch " + folder.path() + "bad);e";
    EXPECT_TRUE(Device::openAddress(address));
    for (int tries = 0; tries < 500 && !std::filesystem::exists(opened); ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    std::string text;
    std::getline(std::ifstream(opened), text);
    EXPECT_EQ(text, address);
    EXPECT_FALSE(std::filesystem::exists(folder.path() + "bad"));
}
