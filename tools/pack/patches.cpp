/*
 * Tells a patcher which files a package has and which version to fetch. writeManifest lists
 * digests and sizes inside the package, and publish copies the package to the served folder and
 * then writes the offer. As publish compares manifests to see whether a version has changed, the
 * manifest must be made anew after the package's files change and before they are published.
 */
#include "tools/pack/patches.h"

#include "tools/pack/files.h"

#include <glib.h>
#include <nlohmann/json.hpp>

namespace fs = std::filesystem;
using nlohmann::json;

namespace pack {

static std::string md5Of(const std::string &content) {
    // GLib allocates the text, so g_free has to release it.
    const std::unique_ptr<char, decltype(&g_free)> digest(
        g_compute_checksum_for_string(G_CHECKSUM_MD5, content.data(), std::ssize(content)), g_free);
    return digest.get();
}

void writeManifest(const fs::path &package) {
    json folders = json::object();
    for (const fs::path &file : filesBelow(package)) {
        // The manifest can't hold its own digest, and an old one may still lie there.
        if (file == package / kManifest)
            continue;
        const std::string content = readFile(file);
        // ui/a.png is put under "ui" and then "a.png"; files at the top go under ".".
        const std::string folder = file.parent_path().lexically_relative(package).generic_string();
        folders[folder][file.filename().string()] = {{"md5", md5Of(content)}, {"size", content.size()}};
    }
    writeFile(package / kManifest, folders.dump());
}

static std::string pathOf(const std::string &version) {
    return "res/" + version + "/";
}

// The patcher wants to hear of all five kinds, though only two have a meaning here.
std::string offersOf(const std::string &internalVersions) {
    const json versions = json::parse(internalVersions);
    json offers;
    for (const char *kind : {"full_apk_version", "jni_apk_version", "ios_version", "lib_version"})
        offers[kind] = {{"version", versions.at(kind)}, {"path", ""}, {"md5", ""}, {"size", 0}};
    offers["res_version"] = {{"version", versions.at("res_version")}, {"path", pathOf(versions.at("res_version"))}};
    return offers.dump(2) + "\n";
}

std::string publish(const fs::path &package, const fs::path &served) {
    const std::string versions = readFile(package / "app_internal.json");
    const std::string version = json::parse(versions).at("res_version"), path = pathOf(version);
    const fs::path manifest = served / path / kManifest;
    // An equal manifest is let through, so a publishing that broke off can be run again.
    if (fs::exists(manifest) && readFile(manifest) != readFile(package / kManifest)) {
        throw std::runtime_error(version + " is published already, with other files. Whoever has it would never get "
                                           "these: raise res_version in app_internal.json");
    }
    for (const fs::path &file : filesBelow(package))
        writeFile(served / path / file.lexically_relative(package), readFile(file));
    writeFile(served / "http_server.json", offersOf(versions));
    return version;
}

} // namespace pack
