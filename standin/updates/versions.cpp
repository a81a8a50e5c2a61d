#include "standin/WebPort.h"
#include "tools/pack/files.h"
#include "tools/pack/patches.h"

namespace standin {

// Until something is published in the patch folder, whose files come first, the newest version is that of the
// package beside the stand-in.
static WebAnswer nothingNew(Server &, const WebRequest &) {
    constexpr int kNotFound = 404;
    const auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
    const auto versions = build / "package/app_internal.json";
    if (!std::filesystem::exists(versions))
        return {.status = kNotFound};
    return {.body = pack::offersOf(pack::readFile(versions))};
}

static const WebRoutes s_routes{{"/http_server.json", nothingNew}};

} // namespace standin
