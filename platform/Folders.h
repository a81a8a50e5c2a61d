#pragma once

#include <string>

// Both end with "/".
namespace platform::Folders {

const std::string &package();  // the application's own files, only read
const std::string &writable(); // what the player keeps; made on first use, for this user's eyes only

// Others in their place; an empty path goes back to the usual one.
void setPackage(const std::string &path);
void setWritable(const std::string &path);

} // namespace platform::Folders
