#pragma once

#include <string>

// The login server's word on the client's version. Bit 0: the program itself is too old, and the page with the new one
// opens in the browser.
void onUpdateResourceResult(unsigned flags, const char *version, const char *unused);

void OpenAppUpdatePage(const std::string &appId, const std::string &version);
std::string GetAppUpdatePageUrl();
