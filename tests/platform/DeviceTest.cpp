/*
 * Checks how the language is read from the environment and which addresses are handed to the
 * browser, with a Browser helper that records what was opened.
 */
#include "platform/Device.h"
#include "tests/support/Browser.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace platform;

TEST(Device, tellsTheFirstPreferredLanguage) {
    // One of these left over from the surrounding environment could answer in place of LANG.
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
    const Browser browser;
    for (const char *address : {"file:///etc/passwd", "javascript:1", "--version", "/bin/ls", "httpx://a", ""})
        EXPECT_FALSE(Device::openAddress(address)) << address;

    // A shell would run the part in $( ) and create the file "bad"; the address has to reach the
    // browser unchanged.
    const std::string address = "https://example.com/a?b='c'&d=$(touch " + browser.folder() + "bad);e";
    EXPECT_TRUE(Device::openAddress(address));
    EXPECT_EQ(browser.opened(), address);
    EXPECT_FALSE(std::filesystem::exists(browser.folder() + "bad"));
}
