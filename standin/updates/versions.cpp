#include "standin/WebPort.h"
#include "tools/pack/files.h"
#include "tools/pack/patches.h"

#include <nlohmann/json.hpp>

namespace standin {

static constexpr int kNotFound = 404;

// Of the package beside the stand-in; empty where there is none.
static std::string packagedVersions() {
    const auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
    const auto versions = build / "package/app_internal.json";
    return std::filesystem::exists(versions) ? pack::readFile(versions) : "";
}

// Until something is published in the patch folder, whose files come first, the newest version is the package's.
static WebAnswer nothingNew(Server &, const WebRequest &) {
    const std::string versions = packagedVersions();
    return versions.empty() ? WebAnswer{.status = kNotFound} : WebAnswer{.body = pack::offersOf(versions)};
}

// The store has one application, which is this one.
static WebAnswer lookUpInStore(Server &, const WebRequest &request) {
    const auto package = nlohmann::json::parse(packagedVersions(), nullptr, false);
    const auto asked = request.parameters.find("bundleId");
    auto results = nlohmann::json::array();
    if (package.is_object() && asked != request.parameters.end() && package.at("BundleId") == asked->second)
        results.push_back({{"version", package.at("ios_version")},
                           {"trackId", std::stoll(package.at("IosAppId").get<std::string>())}});
    return {.body = nlohmann::json{{"resultCount", results.size()}, {"results", results}}.dump()};
}

static const WebRoutes s_routes{{"/http_server.json", nothingNew}, {"/lookup", lookUpInStore}};

} // namespace standin
