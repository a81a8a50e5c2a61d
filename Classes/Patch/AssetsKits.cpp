/*
 * Keeps the patch folder, its version file and the mark of an unfinished update in step, and reads
 * the version files of package, patch and server into the fields that the phases compare. All
 * three go through one JSON reader, whose fault number each parse method turns into `m_status`;
 * the phases go by that status. The package's versions have to be read before the local one,
 * because a patch older than the package is thrown away. The folder "incoming/" is the mark
 * itself: it is made before the patch is changed and goes only when the version file is written or
 * the patch is cleared.
 */
#include "Classes/Patch/AssetsKits.h"

#include "Classes/Common/ResourceUnreadable.h"
#include "Classes/Patch/DownFileList.h"
#include "Classes/Patch/patcher-files.h"
#include "Classes/Patch/patcher-loader.h"
#include "Classes/Patch/patcher-log.h"
#include "platform/WholeFile.h"

#include <filesystem>
#include <rapidjson/error/en.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

using rapidjson::Value;

namespace patcher {

// C++ lets one thread construct the object, at the first call. Its destructor runs at program exit
// and waits for threads that are still at work.
AssetsKits &AssetsKits::getInstance() {
    static AssetsKits s_instance;
    return s_instance;
}

// Constructor and destructor are defined here because the header only declares the types its
// unique_ptr members point to, and deleting those needs the full types.
AssetsKits::AssetsKits() : m_patience(std::make_unique<Patience>()) {
    // curl_global_init has to come before any transfer, and here no thread of this class exists
    // yet.
    initCurl();
}

AssetsKits::~AssetsKits() {
    // Destroying a std::thread that is still joinable terminates the program, so the update thread
    // has to be joined before the members go.
    stop();
}

void AssetsKits::initCurl() {
    const CURLcode code = curl_global_init(CURL_GLOBAL_ALL);
    patcherDebugLog("curl global init: version = %s,code = %d", curl_version(), code);
}

void AssetsKits::setPatience(const Patience &patience) {
    *m_patience = patience;
}

// Folders

void AssetsKits::setPaths(const std::string &internalFolder, const std::string &localFolder) {
    // Paths are put together by plain appending, so "data/game" is kept as "data/game/"; without
    // the slash the patch folder would become "data/gameassets/".
    const auto withSlash = [](const std::string &path) { return path.ends_with('/') ? path : path + "/"; };
    m_internalFolder = withSlash(internalFolder);
    m_localFolder = withSlash(localFolder);
    patcherDebugLog("Internal: %s", m_internalFolder.c_str());
    patcherDebugLog("Local: %s", m_localFolder.c_str());
    for (const std::string &path : {getPatchAssetsPath(), getFullApkPath(), getApkPath(), getLibPath()})
        createDirectories(path);
}

static std::string inPatchFolder(const std::string &path) {
    return AssetsKits::getInstance().getPatchAssetsPath() + path;
}

// What else has the name of one of these folders, such as a file of an earlier version, would stop every later update.
bool createPatchAssetsFolder(const std::string &path) {
    // For "ui/icons/a.png" this looks at "ui" and then at "ui/icons"; what follows the last slash
    // is left alone.
    for (std::size_t slash = path.find('/'); slash != path.npos; slash = path.find('/', slash + 1))
        if (const std::string name = inPatchFolder(path.substr(0, slash)); !isFolder(name))
            removeFile(name);
    return createDirectories(inPatchFolder(path));
}

void removePatchAssetsFile(const std::string &path) {
    if (platform::isThere(inPatchFolder(path)))
        removeFolder(inPatchFolder(path));
}

// The digest alone would take a missing file for an empty one.
bool isPatchAssetsFileChanged(const std::string &path, const std::string &md5) {
    return !isPatchAssetsFile(path) || checkFileMd5WithHex(inPatchFolder(path), md5, false) != 0;
}

bool isPatchAssetsFile(const std::string &path) {
    return isFile(inPatchFolder(path));
}

// From here on the patch folder may hold files of two versions, whatever the local version file says.
void AssetsKits::markUnfinished() const {
    createDirectories(incomingFolder());
    createDirectories(getPatchAssetsPath());
}

bool AssetsKits::isUnfinished() const {
    return fileSize(incomingFolder()).has_value();
}

void AssetsKits::doubtPatch() const {
    // Given an error code, is_empty doesn't throw: a missing folder counts as no patch, just as an
    // empty one does.
    std::error_code error;
    const bool isPatched = !std::filesystem::is_empty(getPatchAssetsPath(), error) && !error;
    if (!isPatched || isUnfinished())
        return;
    // With the mark set, decideResources no longer stops at equal versions, so the next update
    // looks at the patch although its version number still fits.
    markUnfinished();
    patcherWarnLog("the patch is looked through at the next launch: %s", getPatchAssetsPath().c_str());
}

// The instance is asked for inside the lambda, so this static object doesn't itself need
// AssetsKits to exist.
static const ResourceUnreadable s_unreadable([] { AssetsKits::getInstance().doubtPatch(); });

void AssetsKits::clearPatch() const {
    // Marked first and unmarked last: when the program ends halfway, the next run finds the mark
    // but no version file, starts from the package's version and settles the folder in
    // decideResources.
    markUnfinished();
    removeFile(localVersionFile());
    removeFolder(getPatchAssetsPath());
    createDirectories(getPatchAssetsPath());
    removeFolder(incomingFolder());
}

// JSON

enum JsonFault { kSound, kMissing, kOtherType, kSyntax };

static int checkMember(const Value &object, const char *name, bool (Value::*isWanted)() const) {
    // HasMember may only be asked of an object, so IsObject is tested first; a value that is no
    // object counts as lacking the member.
    if (!object.IsObject() || !object.HasMember(name))
        return kMissing;
    // A member that is null is present, but of another type, so it gives kOtherType and not
    // kMissing.
    return (object[name].*isWanted)() ? kSound : kOtherType;
}

// On a fault `text` keeps what it held, so callers have to look at the result before they use it.
int getJsonString(const Value &object, const char *name, std::string &text) {
    const int fault = checkMember(object, name, &Value::IsString);
    if (!fault)
        text = object[name].GetString();
    return fault;
}

int getJsonInt(const Value &object, const char *name, int &number) {
    // IsInt refuses 1.0 as well as numbers above 2147483647, so a larger size makes the whole
    // server file invalid.
    const int fault = checkMember(object, name, &Value::IsInt);
    if (!fault)
        number = object[name].GetInt();
    return fault;
}

int checkJsonObject(const Value &object, const char *name) {
    return checkMember(object, name, &Value::IsObject);
}

// In this order, up to the first fault.
static int getJsonStrings(const Value &object, std::initializer_list<std::pair<const char *, std::string *>> members) {
    for (const auto &[name, text] : members)
        if (const int fault = getJsonString(object, name, *text))
            return fault;
    return kSound;
}

// Gives the fault of the text, or else what `read` finds with the object in it.
template <class Read>
static int readVersionFile(const std::string &text, const Read &read) {
    rapidjson::Document root;
    // The iterative parser keeps its state on the heap, so deeply nested text can't exhaust the
    // thread's stack.
    root.Parse<rapidjson::kParseIterativeFlag>(text.c_str());
    if (root.HasParseError()) {
        patcherErrorLog("Parse<0> Error %s\n", rapidjson::GetParseError_En(root.GetParseError()));
        return kSyntax;
    }
    if (!root.IsObject()) {
        patcherErrorLog("Parse<0> not have a object[%d]\n", 1);
        return kOtherType;
    }
    return read(root);
}

// Versions

static std::array<long, 3> numbersOf(const std::string &version) {
    // Numbers that aren't reached stay 0: "2.5" gives {2, 5, 0}, "1.x.3" gives {1, 0, 0} and an
    // empty text {0, 0, 0}.
    std::array<long, 3> numbers{};
    const char *rest = version.c_str();
    for (long &number : numbers) {
        char *end = nullptr;
        number = std::strtol(rest, &end, 10);
        // A number followed by something other than a dot still counts, but is the last one:
        // "1.2b.7" gives {1, 2, 0}.
        if (end == rest || *end != '.')
            break;
        rest = end + 1;
    }
    return numbers;
}

AssetsKits::Age AssetsKits::compareVersion(const std::string &version, const std::string &other) {
    // Arrays compare number by number from the left, so 1.10.0 is newer than 1.9.0, which a
    // comparison of the texts would deny.
    const auto order = numbersOf(version) <=> numbersOf(other);
    return order < 0 ? kOlder : order > 0 ? kNewer : kEqual;
}

void AssetsKits::loadInternalVersion() {
    const std::string path = m_internalFolder + "app_internal.json";
    if (const auto text = readWholeFile(path))
        return parseInternalVersion(*text);
    patcherErrorLog("load internal version file failed![%s]", path.c_str());
    m_status = kInternalVersionUnreadable;
}

void AssetsKits::parseInternalVersion(const std::string &text) {
    const int fault = readVersionFile(text, [this](const Value &root) { return readInternalVersion(root); });
    m_status = fault ? kInternalVersionInvalid : kNoError;
    if (fault)
        patcherErrorLog("parse internal version file data failed![%d]", fault);
    else
        patcherDebugLog("Patcher: rapidjson_check - [interJni=%s]", m_internal.package.c_str());
}

int AssetsKits::readInternalVersion(const Value &root) {
    // iOS and Windows have one address for programs and resources, so the same member is read
    // twice below; Android has one for each.
    const char *update = m_platform == kAndroid ? "AndroidURL" : m_platform == kWindows ? "Win32URL" : "IosURL";
    // The platform has to be named although its value isn't used. The five versions are required
    // on each platform, too.
    std::string platform;
    return getJsonStrings(root, {{"platform", &platform},
                                 {update, &m_updateUrl},
                                 {m_platform == kAndroid ? "AndroidResAndLibURL" : update, &m_resAndLibUrl},
                                 {"lib_version", &m_internal.library},
                                 {"res_version", &m_internal.resources},
                                 {"ios_version", &m_internal.application},
                                 {"jni_apk_version", &m_internal.package},
                                 {"full_apk_version", &m_internal.fullPackage}});
}

void AssetsKits::initLocallVersion() {
    if (keepsLocalVersion()) {
        patcherDebugLog("initLocallVersion m_szLocalResVersion=%s", m_szLocalResVersion.c_str());
        return;
    }
    // A bad local file is no failure of the run, so the status it left is cleared and the
    // package's version stands in for the patch's.
    m_status = kNoError;
    m_szLocalResVersion = m_internal.resources;
    patcherDebugLog("RestLocalVesion m_szLocalResVersion=%s", m_szLocalResVersion.c_str());
}

// Whether a patch is on record that still counts.
bool AssetsKits::keepsLocalVersion() {
    const std::string path = localVersionFile();
    const auto text = readWholeFile(path);
    if (!text) {
        patcherWarnLog("fail to read local version file:%s", path.c_str());
        return false;
    }
    parseLocalVersion(*text);
    if (m_status != kNoError) {
        patcherErrorLog("fail to parse local version file:%s, %d", path.c_str(), m_status.load());
        // Marked before the file goes: the folder's contents are in doubt now, and a missing
        // version file alone would read as if there were no patch.
        markUnfinished();
        removeFile(path);
        return false;
    }
    // Over a package at 1.3.0 a patch at 1.3.0 or 1.4.0 counts. One at 1.2.0 doesn't: the game
    // looks in the patch folder first, so its old files would hide the package's newer ones.
    if (compareVersion(m_szLocalResVersion, m_internal.resources) != kOlder)
        return true;
    patcherClearPatchHook();
    patcherDebugLog("need del patch path. [local=%s,Internal=%s]", m_szLocalResVersion.c_str(),
                    m_internal.resources.c_str());
    return false;
}

void AssetsKits::parseLocalVersion(const std::string &text) {
    const int fault = readVersionFile(
        text, [this](const Value &root) { return getJsonString(root, "res_version", m_szLocalResVersion); });
    m_status = fault ? kLocalVersionInvalid : kNoError;
    if (fault)
        patcherErrorLog("parse local version file data failed![%d]", fault);
}

// Where this fails the files are right all the same, and the next launch finds them so.
void AssetsKits::saveLocalVersion() {
    // A run that didn't choose resources brought none, so recording the server's version would
    // claim files the folder may not have.
    if (!(m_chosenKinds & kResources))
        return;
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    writer.StartObject();
    writer.Key("res_version");
    writer.String(m_web.resources.version.c_str());
    writer.EndObject();
    // The version comes first, then the mark goes. When the program ends in between, the next run
    // sees equal versions with the mark and looks again; the other way round, new files could
    // stand under the old number with nothing to show it.
    if (platform::replaceFile(localVersionFile(), text.GetString()))
        removeFolder(incomingFolder());
    else
        patcherWarnLog("fail to write local version file:%s", localVersionFile().c_str());
}

void AssetsKits::parseWebServerVersion(const std::string &text) {
    const int fault = readVersionFile(text, [this](const Value &root) { return readWebServerVersion(root); });
    m_status = fault ? kServerVersionInvalid : kNoError;
    if (fault)
        patcherErrorLog("parse web server version file data failed![%d]", fault);
    else
        patcherDebugLog("Patcher: m_szWebResVersion=%s", m_web.resources.version.c_str());
}

int AssetsKits::readWebServerVersion(const Value &root) {
    const struct {
        const char *name;
        // Refers into `m_web`, so a text that fails halfway leaves it partly overwritten; its
        // values count only once the status is kNoError.
        Offer &offer;
        bool isOneFile;
    } kinds[] = {{"full_apk_version", m_web.fullPackage, true},
                 {"jni_apk_version", m_web.package, true},
                 {"ios_version", m_web.application, false},
                 {"lib_version", m_web.library, true},
                 {"res_version", m_web.resources, false}};
    for (const auto &[name, offer, isOneFile] : kinds) {
        int fault = checkJsonObject(root, name);
        if (!fault)
            fault = getJsonStrings(root[name], {{"version", &offer.version}, {"path", &offer.path}});
        // Only a kind that is fetched as one file needs digest and size here; for resources they
        // come with each file in the server's list.
        if (!fault && isOneFile)
            fault = getJsonString(root[name], "md5", offer.md5);
        if (!fault && isOneFile)
            fault = getJsonInt(root[name], "size", offer.size);
        if (fault)
            return fault;
    }
    return kSound;
}

// The platform's part

void patcherFinishHook() {
    AssetsKits::getInstance().notifyFinished();
}

void patcherClearPatchHook() {
    AssetsKits::getInstance().clearPatch();
}

// A digest from the server that sent the code is no reason to run it.
void patcherRestartHook(unsigned kinds) {
    patcherWarnLog("the new package is not installed[tag=%u]", kinds);
}

void patcherErrorHook(unsigned kinds) {
    patcherErrorLog("the update failed[tag=%u]", kinds);
}

} // namespace patcher
