#pragma once

#include "Classes/Game/CRootScene.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/NetTcpUnit.h"
#include "Classes/NetWork/ServerConnections.h"
#include "engine/base/CCArray.h"
#include "engine/files/CCFileUtils.h"
#include "tests/support/LogLines.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/widgets/PackageStage.h"

#include <gmock/gmock.h>
#include <map>
#include <string>
#include <utility>
#include <vector>

// The game's scene on a stage, without a connection. Layouts that a test writes come before those of the package.
class GameStage : public testing::Test {
protected:
    GameStage() {
        orvel2d::CCFileUtils::sharedFileUtils()->addSearchPath(m_folder.path(), true);
        manager.SetNetUnit(&unit);
        stage.show(scene);
        static int s_minutes = 0; // what the game does at most every few seconds, the last test may have done
        stage.frame(60.0 * ++s_minutes);
    }
    ~GameStage() override {
        restoreInterfaces();
        g_pNetTcpUnit = m_unitBefore;
        g_pGameNetManager = m_managerBefore;
        ClearEvents();
    }

    // What the game opens by an index is something else for this test.
    void replaceInterface(int index, InterfaceCreator create) {
        m_replaced.emplace(index, RegisterInterface(index, create));
    }
    void restoreInterfaces() {
        for (const auto &[index, create] : std::exchange(m_replaced, {}))
            RegisterInterface(index, create);
    }
    static orvel2d::CCLayer *createBlank() { return orvel2d::createObject<orvel2d::CCLayer>(); }

    // The screen or popup of this class that was opened last; null for none.
    template <class Popup>
    Popup *shown() {
        Popup *found = nullptr;
        const auto search = [&](orvel2d::CCNode *node, const auto &self) -> void {
            if (auto *popup = dynamic_cast<Popup *>(node))
                found = popup;
            if (orvel2d::CCArray *children = node->getChildren())
                for (orvel2d::CCObject *child : *children)
                    self(static_cast<orvel2d::CCNode *>(child), self);
        };
        search(scene, search);
        return found;
    }

    // A panel that holds these widgets, each 100 points wide and high.
    //     writeLayout("json/menu.json", {widget("Button", "Close", 1, 384, 640), widget("Label", "Title", 2)});
    using Widgets = std::vector<std::string>;
    void writeLayout(const std::string &file, const Widgets &widgets) const {
        m_folder.write(file, R"({"version": "1.2.0.0", "designWidth": 768, "designHeight": 1280, "widgetTree": {
            "classname": "Panel", "options": {"width": 768, "height": 1280}, "children": )" +
                                 list(widgets) + "}}");
    }
    static std::string widget(const std::string &kind, const std::string &name, int tag, int x = 0, int y = 0,
                              const Widgets &children = {}) {
        return R"({"classname": ")" + kind + R"(", "options": {"name": ")" + name + R"(", "tag": )" +
               std::to_string(tag) + R"(, "x": )" + std::to_string(x) + R"(, "y": )" + std::to_string(y) +
               R"(, "width": 100, "height": 100, "ignoreSize": false}, "children": )" + list(children) + "}";
    }

    PackageStage stage;
    NetTcpUnit unit;
    GameNetManager manager;
    Dunmarrow::Game::CRootScene *scene = Dunmarrow::Game::CRootScene::getInstance();

private:
    static std::string list(const Widgets &widgets) {
        std::string text;
        for (const std::string &widget : widgets)
            text += (text.empty() ? "" : ", ") + widget;
        return "[" + text + "]";
    }

    TemporaryFolder m_folder;
    std::map<int, InterfaceCreator> m_replaced;
    NetTcpUnit *m_unitBefore = std::exchange(g_pNetTcpUnit, &unit);
    GameNetManager *m_managerBefore = std::exchange(g_pGameNetManager, &manager);
};
