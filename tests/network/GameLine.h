#pragma once

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/LoginRecords.h"
#include "Classes/NetWork/NetTcpUnit.h"
#include "Classes/NetWork/ServerConnections.h"
#include "tests/network/RawServer.h"

#include <gtest/gtest.h>
#include <utility>

// The game's transport and message switch, driven by the test step by step instead of by the network thread, and a
// server at the other end.
class GameLine : public testing::Test {
protected:
    GameLine() {
        manager.SetNetUnit(&unit);
        LoginServerAddress = {};
        setLoginServer(0, server.port());
    }
    ~GameLine() override {
        g_pNetTcpUnit = m_unitBefore;
        g_pGameNetManager = m_managerBefore;
        g_nConnectPhase = NothingSent;
        g_nLastNetError = g_bReconnect = g_bReconnected = 0;
        g_nServerStage = SignedOut;
        g_nLoginServerIndex = g_nDisconnectMsgCount = 0;
        g_nLastServerIndex = 0;
        g_gsServerList.clear();
        ClearEvents();
    }

    static void setLoginServer(int index, std::uint16_t port) {
        copyStringN(LoginServerAddress[index].Ip, "127.0.0.1");
        LoginServerAddress[index].Port = port;
    }

    // After the game has asked for a connection: the server takes it, and the first request arrives.
    standin::Message firstRequest(RawServer &at) {
        unit.Step();
        at.accept();
        unit.Step();
        at.send(at.wire.encode({}));
        unit.Step();
        const auto requests = at.requests();
        EXPECT_EQ(requests.size(), 1u);
        return requests.empty() ? standin::Message{} : requests.front();
    }

    void connect() {
        connectLoginServer();
        firstRequest(server);
        while (auto *packet = unit.PopRecvPacket())
            unit.ReleaseRecvPacket(packet);
    }

    RawServer server;
    NetTcpUnit unit;
    GameNetManager manager;

private:
    NetTcpUnit *m_unitBefore = std::exchange(g_pNetTcpUnit, &unit);
    GameNetManager *m_managerBefore = std::exchange(g_pGameNetManager, &manager);
};
