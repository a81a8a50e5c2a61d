#pragma once

#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/FrameRoutine.h"
#include "Classes/Game/SearchPaths.h"
#include "Classes/Game/StartRoutine.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/UI/Login/ServerSelection.h"
#include "engine/base/CCArray.h"
#include "engine/director/CCDirector.h"
#include "engine/labels/CCLabelTTF.h"
#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/TextField.h"
#include "platform/Settings.h"
#include "platform/StandInChannel.h"
#include "platform/TextEntry.h"
#include "standin/Player.h"
#include "standin/ServerThread.h"
#include "standin/shared/Role.h"
#include "tests/game/GameStage.h"
#include "tests/game/packageTables.h"
#include "tests/support/isLineAtRest.h"

#include <chrono>
#include <string_view>
#include <thread>

// The way from the sign-in into the game, against the stand-in servers, as a person goes it: reading, pressing and
// typing.
class LoginStage : public GameStage {
protected:
    LoginStage() {
        platform::Folders::setWritable(folder.path());
        RootWritePath = folder.path();
        loadPackageTables();
        g_nTableLoadState = SoundsLoaded;
        LoadStrings();
        LoadErrorTips();
        readPlatformConfig();
        FreshmanStatus = 0; // the guide has its own journeys
        // Comes after the configuration is read, so that the local address is the one that stays.
        LoginServerAddress = {};
        copyStringN(LoginServerAddress[0].Ip, "127.0.0.1");
        LoginServerAddress[0].Port = servers.loginPort();
        g_nPlatformId = 14;
        g_nGameServerId = 0;
        RegisterNetHandlers();
        RegisterEventTypeHandlers();
        stage.director()->SetLoopFunction(updateRoutine);
    }
    // The order matters: no frame may run the routine any more, then the unit is told to stop, and
    // only then can the join return. The globals are reset last, when the network thread can no
    // longer write to them; they outlive the fixture and would reach the next test.
    ~LoginStage() override {
        stage.director()->SetLoopFunction(nullptr);
        unit.stop();
        m_network.join();
        resetGameState();
        RootWritePath.clear();
        g_gsServerList.clear();
        g_selectServerIndex = 0;
        HasLastLoginInfo = NoLastLogin;
        LastLoginServerCount = 0;
    }

    // Whether it comes to that, in time.
    template <class Condition>
    bool until(Condition condition) {
        constexpr int kPatience = 30 * 60; // frames
        // At most 1800 rounds. Running out is no failure in itself: the result is false, and the
        // caller has to assert it.
        for (int left = kPatience; !condition() && left > 0; --left) {
            settle();
            stage.frame();
        }
        return condition();
    }
    // Waits for what is on its way: frames that nobody paints would outrun it.
    void settle() {
        // Looks first and sleeps a millisecond only between looks, so a quiet line costs no wait.
        // There is no limit here: it returns only once the line is at rest.
        for (bool isAtRest = false;; std::this_thread::sleep_for(std::chrono::milliseconds(1))) {
            servers.tell([&](standin::Server &server) { isAtRest = isLineAtRest(unit, server); });
            if (isAtRest)
                return;
        }
    }
    // More than a question: it runs frames until the interface is there or patience ends, and then
    // a few more.
    bool isOpen(int index) {
        const bool isThere = until([&] { return scene->GetCurInterfaceLayer() == index; });
        stage.frames(4, 0.1); // what moves has arrived
        return isThere;
    }

    // Through the channel, to the choice of a server.
    void signIn(const std::string &user) {
        // Set before the interface opens, so the channel already knows the user when the button is
        // pressed. A failed assertion leaves only this helper, and the calling test goes on.
        platform::Settings::setText("ChannelUser", user);
        OpenInterface(LoginInterface);
        stage.frames(2);
        press("Sign in");
        ASSERT_TRUE(isOpen(SelectServerInterface));
    }
    void closeNotices() {
        constexpr orvel2d::CCPoint kCross{714, 1032};
        ASSERT_TRUE(reads("Notices"));
        stage.frames(2, 0.1); // it is still being pushed up
        stage.tap(kCross);
        stage.frame();
        ASSERT_FALSE(reads("Notices"));
    }
    // Stores a named player on the server under the user's name with "_0" added, so "ann" becomes
    // "ann_0".
    void createPlayer(const std::string &user, const std::string &name, int server) {
        servers.tell([&](standin::Server &running) {
            const auto player = running.player(user + "_0", server);
            player->part<standin::Role>().name = name;
            player->save();
        });
    }

    // The whole text has to match, and only what is visible counts.
    bool reads(std::string_view text) { return find(scene, text) != nullptr; }
    // What bears the text, or is what a field asks for.
    void press(std::string_view text) {
        orvel2d::CCNode *node = find(scene, text);
        ASSERT_TRUE(node) << "nothing says " << text;
        const orvel2d::CCSize size = node->getContentSize();
        // A widget's local space starts at its anchor, a plain node's at its lower left corner. So
        // a plain node counts as anchored at zero, and its middle is half its size.
        const bool isWidget = dynamic_cast<orvel2d::ui::Widget *>(node);
        const orvel2d::CCPoint anchor = isWidget ? node->getAnchorPoint() : orvel2d::CCPointZero;
        stage.tap(node->convertToWorldSpace({size.width * (0.5f - anchor.x), size.height * (0.5f - anchor.y)}));
        stage.frame();
    }
    // In place of what the field holds, which is its text or what it asks for.
    void type(std::string_view field, const std::string &text) {
        press(field);
        platform::TextResponder *keyboard = platform::TextEntry::responder();
        ASSERT_TRUE(keyboard) << field;
        // One deletion for each byte, which is at least one for each character. Where the text is
        // only what the field asks for, there is nothing to delete and the extra ones must do no
        // harm.
        for (std::size_t i = 0; i < field.size(); ++i)
            keyboard->deleteBackward();
        keyboard->insertText(text + "\n");
        stage.frame();
    }

    // Declared before the servers, which are given its path, and so destroyed after them.
    TemporaryFolder folder;
    standin::ServerThread servers{folder.path()};

private:
    // Members are initialised before the constructor's body, so this thread already runs while the
    // body sets things up.
    std::thread m_network{[this] { unit.Run(); }};

    static std::string_view textOf(orvel2d::CCNode *node) {
        using namespace orvel2d;
        if (auto *button = dynamic_cast<ui::Button *>(node))
            return button->getTitleText();
        if (auto *label = dynamic_cast<ui::Label *>(node))
            return label->getStringValue();
        // The qualified call passes by any override in the field's renderer and reads the text
        // that the label itself draws.
        if (auto *field = dynamic_cast<ui::TextField *>(node))
            return static_cast<CCLabelTTF *>(field->getVirtualRenderer())->CCLabelTTF::getString();
        if (auto *label = dynamic_cast<CCLabelTTF *>(node))
            return label->getString();
        return {};
    }
    // Goes depth first, a parent before its children, and returns the first match. A hidden node
    // or disabled widget is skipped with everything beneath it.
    static orvel2d::CCNode *find(orvel2d::CCNode *node, std::string_view text) {
        const auto *widget = dynamic_cast<orvel2d::ui::Widget *>(node);
        if (!node->isVisible() || (widget && !widget->isEnabled()))
            return nullptr;
        if (textOf(node) == text)
            return node;
        if (orvel2d::CCArray *children = node->getChildren())
            for (orvel2d::CCObject *child : *children)
                if (orvel2d::CCNode *found = find(static_cast<orvel2d::CCNode *>(child), text))
                    return found;
        return nullptr;
    }
};
