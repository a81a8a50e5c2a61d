/*
 * Builds a node from a component's description and shows it as a child of the owner. `serialize`
 * picks the source by resource type: a file, whose maker is found in a table by class and
 * extension, or a frame of a sprite sheet. The result is kept through `setNode`; `onEnter` adds it
 * to the owner and `onExit` takes it off again. Failure at any step of the making comes back as a
 * null node, which `serialize` reports as false.
 */
#include "extensions/Studio/Components/CCComRender.h"

#include "engine/base/CCLog.h"
#include "engine/files/CCFileUtils.h"
#include "engine/nodes/CCSprite.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "engine/particles/CCParticleSystemQuad.h"
#include "engine/tilemaps/CCTMXTiledMap.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/Armature/animation/CCArmatureAnimation.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "extensions/Studio/Components/ComponentDescription.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "extensions/Studio/GUI/Widget.h"
#include "extensions/Studio/Reader/DictionaryHelper.h"
#include "extensions/Studio/Reader/GUIReader.h"
#include "extensions/Studio/Reader/LayoutOptions.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

#include <rapidjson/document.h>

namespace orvel2d::extension {

namespace {

const ObjectFactory::TInfo s_type("CCComRender", &CCComRender::createInstance);

// A null name gives an empty path, which matches no row of the table and has no ".plist" in it, so
// both ways of making a node end in null.
std::string fullPath(const char *name) {
    return name ? CCFileUtils::sharedFileUtils()->fullPathForFilename(name) : "";
}

// What is shown, by the description's class. Each takes the file's path, and the movement that an armature begins with.

CCNode *makeSprite(const std::string &path, const char *) {
    return CCSprite::create(path.c_str());
}

CCNode *makeTileMap(const std::string &path, const char *) {
    return CCTMXTiledMap::create(path.c_str());
}

CCNode *makeParticles(const std::string &path, const char *) {
    CCParticleSystemQuad *particles = CCParticleSystemQuad::create(path.c_str());
    if (particles)
        particles->setPosition(CCPoint(0, 0)); // the file's own place is that of the editor's screen
    return particles;
}

// Takes the name from the first entry of "armature_data"; further entries are not shown. The file
// is thus read here for its name, and given to the data manager by its path.
CCNode *makeArmature(const std::string &path, const LayoutOptions &file, const char *movement) {
    const std::vector<LayoutOptions> armatures = file.getObjects("armature_data");
    const char *name = nullptr;
    if (!armatures.empty())
        name = armatures.front().get("name", name);
    if (!name)
        return nullptr;
    // Has to come before `create`, which finds the armature's data by name alone.
    CCArmatureDataManager::sharedArmatureDataManager()->addArmatureFileInfo(path.c_str());
    CCArmature *armature = CCArmature::create(name);
    // Without a movement the armature is still returned, but none is started.
    if (armature && armature->getAnimation() && movement)
        armature->getAnimation()->play(movement);
    return armature;
}

CCNode *makeJsonArmature(const std::string &path, const char *movement) {
    rapidjson::Document document;
    if (!CCComRender::readJson(path.c_str(), document)) {
        CCLogError("read json file[%s] error!", path.c_str());
        return nullptr;
    }
    return makeArmature(path, LayoutOptions(document), movement);
}

CCNode *makeBinaryArmature(const std::string &path, const char *movement) {
    unsigned long size = 0;
    // Declared before the loader and so destroyed after it: the loader is handed just a pointer to
    // these bytes and their size.
    const auto data = CCFileUtils::sharedFileUtils()->getFileData(path, "rb", &size);
    StudioLoader loader;
    if (!data || !loader.ReadStudioBinBuff({data.get(), size}))
        return nullptr;
    return makeArmature(path, LayoutOptions(loader, loader.GetRootStudioNode()), movement);
}

// A widget is no direct result: it is put into a touch group, and the group becomes the
// component's node. Null passes through, so a failed read makes no empty group.
CCNode *hostWidget(ui::Widget *widget) {
    if (!widget)
        return nullptr;
    ui::TouchGroup *group = ui::TouchGroup::create();
    group->addWidget(widget);
    return group;
}

CCNode *makeWidgets(const std::string &path, const char *) {
    return hostWidget(GUIReader::shareReader()->widgetFromJsonFile(path.c_str()));
}

CCNode *makeBinaryWidgets(const std::string &path, const char *) {
    return hostWidget(GUIReader::shareReader()->widgetFromBinaryFile(path.c_str()));
}

// Looks anywhere in the path and minds case: "a.png.bak" matches ".png", "a.PNG" does not.
bool contains(const std::string &path, const char *text) {
    return path.find(text) != std::string::npos;
}

// Compares all that follows the last dot, dot included. So "ui.ExportJson" matches ".exportjson"
// but not ".json", and a path without a dot matches nothing.
bool endsInAnyCase(const std::string &path, const char *extension) {
    const std::size_t dot = path.rfind('.');
    return dot != std::string::npos && strcasecmp(path.c_str() + dot, extension) == 0;
}

// One row of the table: the class that a description must name exactly, the test for the path with
// its text, and the function that makes the node.
struct Kind {
    const char *className;
    bool (*matches)(const std::string &path, const char *text);
    const char *text;
    CCNode *(*make)(const std::string &path, const char *movement);
};
// The first row that fits is used. Extension alone does not decide: a ".json" becomes an armature
// or widgets by the class beside it.
constexpr Kind kKinds[] = {
    {"CCSprite", contains, ".png", makeSprite},
    {"CCSprite", contains, ".pvr.ccz", makeSprite},
    {"CCTMXTiledMap", contains, ".tmx", makeTileMap},
    {"CCParticleSystemQuad", contains, ".plist", makeParticles},
    {"CCArmature", endsInAnyCase, ".json", makeJsonArmature},
    {"CCArmature", endsInAnyCase, ".exportjson", makeJsonArmature},
    {"CCArmature", endsInAnyCase, ".csb", makeBinaryArmature},
    {"GUIComponent", endsInAnyCase, ".json", makeWidgets},
    {"GUIComponent", endsInAnyCase, ".exportjson", makeWidgets},
    {"GUIComponent", endsInAnyCase, ".csb", makeBinaryWidgets},
};

CCNode *makeFromFile(const ComponentDescription &description) {
    const std::string path = fullPath(description.path);
    // A maker's null result is final; later rows are not tried after a match.
    for (const Kind &kind : kKinds)
        if (std::string_view(description.className) == kind.className && kind.matches(path, kind.text))
            return kind.make(path, description.selectedActionName);
    return nullptr;
}

CCNode *makeFromSpriteFrame(const ComponentDescription &description) {
    const std::string sheet = fullPath(description.plistFile);
    const std::size_t extension = sheet.find(".plist");
    if (std::string_view(description.className) != "CCSprite" || extension == std::string::npos)
        return nullptr;
    // The texture is expected beside the sheet under the same name: "ui/hero.plist" leads to
    // "ui/hero.png".
    const std::string texture = sheet.substr(0, extension) + ".png";
    // The frames must be in the cache before a sprite can be made from one of them by name.
    CCSpriteFrameCache::sharedSpriteFrameCache()->addSpriteFramesWithFile(sheet.c_str(), texture.c_str());
    return CCSprite::createWithSpriteFrameName(fullPath(description.path).c_str());
}

} // namespace

CCComRender::CCComRender() {
    setName("CCComRender");
}

CCComRender *CCComRender::create() {
    return createObject<CCComRender>();
}

void CCComRender::onEnter() {
    // The component keeps its own reference to the node, so the node outlives its removal in
    // `onExit` and can be added again here.
    if (m_owner && m_render)
        m_owner->addChild(m_render);
}

void CCComRender::onExit() {
    if (m_owner && m_render)
        m_owner->removeChild(m_render, true);
}

bool CCComRender::serialize(void *data) {
    // Seven children are asked for, so that the selected action at place 6 is there in a binary
    // description.
    const auto description = readDescription(data, {.file = 4, .count = 7});
    if (!description)
        return false;
    nameComponent(*this, *description);
    CCNode *node = nullptr;
    // Other types, such as the -1 that stands for a missing one in JSON, make no node.
    if (description->resourceType == 0)
        node = makeFromFile(*description);
    else if (description->resourceType == 1)
        node = makeFromSpriteFrame(*description);
    // When nothing could be made, a node set earlier stays in place, though the component already
    // has its new name.
    if (node)
        setNode(node);
    return node;
}

bool CCComRender::readJson(const char *fileName, rapidjson::Document &document) {
    return DictionaryHelper::readFile(fileName, document);
}

} // namespace orvel2d::extension
