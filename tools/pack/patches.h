#pragma once

#include <filesystem>
#include <string>

// What the game's resource patcher reads.
namespace pack {

inline constexpr char kManifest[] = "resource_md5.json";

// Writes into a package the digest and the size of each of its other files.
void writeManifest(const std::filesystem::path &package);

// The text of http_server.json, from that of the newest app_internal.json.
std::string offersOf(const std::string &internalVersions);

// Lays a package out in the folder of a patch server, below "res/" and its version of the resources, and names it in
// http_server.json as the one that players get. That comes last, so the folder can be served meanwhile. Gives the
// version.
std::string publish(const std::filesystem::path &package, const std::filesystem::path &served);

} // namespace pack
