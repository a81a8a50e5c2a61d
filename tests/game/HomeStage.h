#pragma once

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/UI/Social/CImageNoticeLayer.h"
#include "engine/director/CCDirector.h"
#include "engine/director/CCScheduler.h"
#include "tests/data/signIn.h"
#include "tests/game/MessageStage.h"
#include "tests/network/RawServer.h"

// A player in the middle of the game, on the home page, with the test as the server.
class HomeStage : public MessageStage {
protected:
    HomeStage() {
        restoreInterfaces();
        readPlatformConfig();
        FreshmanStatus = 0; // the guide has its own journeys
        g_nPlatformId = 0;  // others sign in without a channel
        signIn([](auto &record) {
            copyStringN(record.name, "Ailsa");
            record.gender = 1;
            record.level = record.announcedFunction = 48;
            record.exp = 4970;
            record.stamina = 86;
            record.gold = 98200;
            record.diamonds = 3480;
            record.vipLevel = 7;
        });
        unit.SetServerAddress("127.0.0.1", server.port());
        unit.Connect();
        unit.Step();
        server.accept();
        unit.Step();
        requests();
    }
    ~HomeStage() override { scene->ClearAllLayers(); }

    void openHomePage() {
        OpenInterface(HomePageInterface);
        if (auto *notice = shown<Dunmarrow::CImageNoticeLayer>()) // the first time
            notice->removeFromParentAndCleanup(true);
    }
    void leaveHomePage() {
        constexpr int kElsewhere = 5; // no screen of the game has it
        replaceInterface(kElsewhere, createBlank);
        OpenInterface(kElsewhere);
    }

    // What the game has asked since the last call, as "type/id:size", without the heartbeats behind it.
    std::vector<std::string> requests() {
        while (unit.IsConnected() && !unit.trafficAtRest()) // a step with nothing to send would listen for a second
            unit.Step();
        std::vector<std::string> asked = server.received();
        std::erase(asked, "2/7:0");
        return asked;
    }

    // Time goes on, and nobody looks.
    void pass(double seconds, float step = 0.05f) {
        orvel2d::CCScheduler *scheduler = stage.director()->getScheduler();
        for (int i = 0; i < int(seconds / step + 0.5); ++i)
            scheduler->update(step);
    }

    // When fingers count; and what it opens has come to rest.
    void press(orvel2d::ui::Widget *button) {
        constexpr double kRise = 0.2;
        while (Dunmarrow::CTouchIsolationLayer::isOpen())
            pass(0.1);
        stage.tap(button->convertToWorldSpace(orvel2d::CCPointZero));
        stage.frame();
        pass(kRise);
    }
    // A button of a screen, by its name or tag.
    void press(const Dunmarrow::CGameBaseLayer *screen, const Dunmarrow::WidgetKey &button) {
        press(Dunmarrow::findWidget(screen->GetLayout(), button));
    }
    static std::string textOf(const Dunmarrow::CGameBaseLayer *screen, const Dunmarrow::WidgetKey &label) {
        return textOf(Dunmarrow::findWidget<orvel2d::ui::Label>(screen->GetLayout(), label));
    }
    static std::string textOf(const orvel2d::ui::Label *label) { return label->getStringValue(); }

    RawServer server;
};
