/*
 * Turns layout source written inside a test into a running screen. The source is packed into a
 * JSON layout in a temporary folder, a filter layer is built from that and joined to the scene,
 * and the helpers then tap its widgets or photograph it.
 */
#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "tests/game/HomeStage.h"
#include "tools/pack/screens.h"

// A player in the game, and screens that the test writes with the package's kinds and pictures.
class KindsStage : public HomeStage {
protected:
    class Screen : public Dunmarrow::CFilterLayer {
    public:
        bool initWithLayout(const std::string &layout) {
            return initializeFilterLayerFromJsonFile(layout.c_str(), -150);
        }
        void SetLayerTouchEnabled(bool enabled) override { m_touchGroup->setTouchEnabled(enabled); }
        using CGameBaseLayer::find;
    };

    // The path of its layout.
    std::string pack(const std::string &source) {
        namespace fs = std::filesystem;
        // Needed only while packing. The shared parts are linked from "resources", relative to the
        // working directory, so tests must run from the folder that holds it.
        const TemporaryFolder sources;
        sources.write("screens/test.ui", source);
        for (const char *shared : {"look", "pictures", "screens/kinds.ui"})
            fs::create_symlink(fs::absolute("resources") / shared, sources.path() + shared);
        // The counter gives 1.json, 2.json and so on, so a second layout does not overwrite the
        // first.
        return m_layouts.write(std::to_string(++m_packed) + ".json",
                               pack::readScreens(sources.path()).at(0).make().at(0));
    }
    Screen *open(const std::string &source) {
        auto *screen = orvel2d::createWith<Screen>(&Screen::initWithLayout, pack(source));
        scene->Add2ndNodeChild(screen);
        return screen;
    }

    // Local space starts at the anchor: a widget 100 wide has its middle at 50 with anchor 0, and
    // at 0 with anchor 0.5.
    static orvel2d::CCPoint middleOf(orvel2d::ui::Widget *widget) {
        const orvel2d::CCPoint anchor = widget->getAnchorPoint();
        const orvel2d::CCSize size = widget->getSize();
        return widget->convertToWorldSpace({size.width * (0.5f - anchor.x), size.height * (0.5f - anchor.y)});
    }
    void tap(orvel2d::ui::Widget *widget) {
        stage.tap(middleOf(widget));
        stage.frame();
    }
    void photograph(const std::string &name) {
        stage.frames(12); // a popup has come to rest
        stage.savePicture(name);
    }

private:
    TemporaryFolder m_layouts;
    int m_packed = 0;
};
