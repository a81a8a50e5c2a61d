#pragma once

namespace patcher {

// What went wrong with an update.
enum Status : int {
    kNoError = 0,
    kInternalVersionUnreadable = 1, // app_internal.json
    kInternalVersionInvalid = 2,
    kLocalVersionInvalid = 3,  // app_local.json; it passes, the package's version takes its place
    kServerVersionInvalid = 4, // http_server.json
    kPackageManifestUnreadable = 5,
    kPackageManifestInvalid = 6,
    kServerManifestNotFetched = 7,
    kServerVersionNotFetched = 8,
    kBadEntryOfPackagedFile = 9, // an entry of the server's manifest, by what the package has of it
    kBadEntryOfNewFile = 10,
    kBadPackageEntry = 11,
    kBadEntryInNewFolder = 12,
    kBadPackageFolder = 13,
    kNoWorker = 14,
    kAnotherDownloadFailed = 15,
    kDownloadFailed = 16,
    kUnknownCommand = 17,
    kFolderInUse = 18, // by a game that doesn't get on
};

} // namespace patcher
