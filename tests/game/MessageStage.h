/*
 * Lets tests feed the game with server messages without a connection. receive() wraps a payload in
 * a packet and hands it to the dispatcher, whose handlers are registered by the constructor; their
 * effects are then read from the player's data or from the tips on the scene. The tables are
 * loaded once for the whole program, while the player and the sign-in state are global and are
 * reset for each test.
 */
#pragma once

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/SearchPaths.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/LoginRecords.h"
#include "engine/labels/CCLabelTTF.h"
#include "standin/Payload.h"
#include "tests/game/GameStage.h"
#include "tests/support/ReceivedPacket.h"

// The game with its tables, and the server's messages as if they came.
class MessageStage : public GameStage {
protected:
    MessageStage() {
        RootWritePath = m_written.path();
        if (g_nTableLoadState == TablesPending) { // they can't be loaded again
            Dunmarrow::CGameDataManager::getInstance().InitAllData();
            g_nTableLoadState = TablesLoaded;
        }
        LoadStrings();
        LoadErrorTips();
        RegisterNetHandlers();
        player.ReleaseAllData();
        // Messages can lead to these interfaces, and blank layers are enough for that.
        for (const int index : {SelectServerInterface, SelectRoleInterface, HomePageInterface, OpeningInterface})
            replaceInterface(index, createBlank);
    }
    ~MessageStage() override {
        player.ReleaseAllData();
        // Cleared here because the temporary folder goes with the members, after this body.
        RootWritePath.clear();
        g_nServerStage = SignedOut;
        g_nConnectPhase = NothingSent;
        g_bInGame = false;
        g_gsServerList.clear();
    }

    void receive(int type, int id, const standin::Payload &payload = standin::Payload()) {
        manager.Dispatch(ReceivedPacket(std::uint8_t(type), std::uint8_t(id), payload.str()));
    }

    // What floats over the screen, and goes.
    std::string tip() {
        // Stays empty when no message is shown.
        std::string text;
        if (const auto *message = shown<Dunmarrow::CTipsLayer>())
            for (orvel2d::CCObject *child : *message->getChildren())
                if (const auto *label = dynamic_cast<orvel2d::CCLabelTTF *>(child))
                    text = label->getString();
        // 20 * 0.25 = 5 seconds let the message run out, so the next call doesn't read it again.
        stage.frames(20, 0.25);
        return text;
    }

    Dunmarrow::Data::CPlayer &player = Dunmarrow::Data::CPlayer::getInstance();

private:
    TemporaryFolder m_written;
};
