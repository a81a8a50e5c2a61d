/*
 * Fills a JSON document from the file that a component's description names. `serialize` accepts
 * resource type 0 with a path, names the component and hands the path to `parse`, whose result it
 * returns.
 */
#include "extensions/Studio/Components/CCComAttribute.h"

#include "extensions/Studio/Components/ComponentDescription.h"
#include "extensions/Studio/Reader/DictionaryHelper.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::extension {

namespace {

const ObjectFactory::TInfo s_type("CCComAttribute", &CCComAttribute::createInstance);

} // namespace

CCComAttribute::CCComAttribute() {
    setName("CCComAttribute");
}

CCComAttribute *CCComAttribute::create() {
    return createObject<CCComAttribute>();
}

bool CCComAttribute::serialize(void *data) {
    const auto description = readDescription(data, {.file = 3, .count = 4});
    if (!description || !description->path || description->resourceType != 0)
        return false;
    // Comes before the file is read, so a failed read still leaves the component renamed.
    nameComponent(*this, *description);
    return parse(description->path);
}

bool CCComAttribute::parse(const std::string &path) {
    return DictionaryHelper::readFile(path.c_str(), m_attributes);
}

} // namespace orvel2d::extension
