#pragma once

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/SearchPaths.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/PlayState.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/LoginRecords.h"
#include "engine/base/CCArray.h"
#include "engine/labels/CCLabelTTF.h"
#include "standin/Payload.h"
#include "tests/game/GameStage.h"
#include "tests/support/ReceivedPacket.h"

// The game with its tables, and the server's messages as if they came.
class MessageStage : public GameStage {
protected:
    MessageStage() {
        RootWritePath = m_written.path();
        if (g_nTableLoadState == 0) { // they can't be loaded again
            Dunmarrow::CGameDataManager::getInstance().InitAllData();
            g_nTableLoadState = 1;
        }
        LoadStrings();
        LoadErrorTips();
        RegisterNetHandlers();
        player.ReleaseAllData();
        for (const int index : {SelectServerInterface, SelectRoleInterface, HomePageInterface, OpeningInterface})
            replaceInterface(index, createBlank);
    }
    ~MessageStage() override {
        player.ReleaseAllData();
        RootWritePath.clear();
        g_nServerStage = 0;
        g_nConnectPhase = 0;
        g_bInGame = false;
        g_gsServerList.clear();
    }

    void receive(int type, int id, const standin::Payload &payload = standin::Payload()) {
        manager.Dispatch(ReceivedPacket(std::uint8_t(type), std::uint8_t(id), payload.str()));
    }

    // What floats over the screen, and goes.
    std::string tip() {
        std::string text;
        const auto search = [&](orvel2d::CCNode *node, const auto &self) -> void {
            if (dynamic_cast<Dunmarrow::CTipsLayer *>(node))
                for (orvel2d::CCObject *child : *node->getChildren())
                    if (auto *label = dynamic_cast<orvel2d::CCLabelTTF *>(child))
                        text = label->getString();
            if (orvel2d::CCArray *children = node->getChildren())
                for (orvel2d::CCObject *child : *children)
                    self(static_cast<orvel2d::CCNode *>(child), self);
        };
        search(scene, search);
        stage.frames(20, 0.25);
        return text;
    }

    Dunmarrow::Data::CPlayer &player = Dunmarrow::Data::CPlayer::getInstance();

private:
    TemporaryFolder m_written;
};
