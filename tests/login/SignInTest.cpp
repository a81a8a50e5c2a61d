#include "Classes/Data/Player/CPlayer.h"
#include "Classes/NetWork/LoginInfo.h"
#include "tests/login/LoginStage.h"

using Dunmarrow::Data::CPlayer;
using testing::StrEq;

using SignIn = LoginStage;

TEST_F(SignIn, aNewPlayerFindsAServerAndTakesTheStage) {
    signIn("rosa");
    stage.savePicture("login-notices");
    closeNotices();
    EXPECT_TRUE(reads("Dusk Row"));
    stage.savePicture("login-server");
    press("Dusk Row");
    ASSERT_TRUE(isOpen(ServerListInterface));
    stage.savePicture("login-servers");
    EXPECT_TRUE(reads("Trapdoor"));
    press("Dusk Row");
    ASSERT_TRUE(isOpen(SelectServerInterface));
    closeNotices();
    press("Enter");

    ASSERT_TRUE(isOpen(SelectRoleInterface));
    stage.savePicture("login-roles");
    constexpr orvel2d::CCPoint kLeftFigure{212, 800}, kRightFigure{576, 800};
    // The right figure comes first, so that the index is seen to move both ways and 0 can't just
    // be a starting value.
    stage.tap(kRightFigure);
    EXPECT_EQ(g_selectRoleIndex, 1);
    stage.tap(kLeftFigure);
    EXPECT_EQ(g_selectRoleIndex, 0);
    press("Next");

    ASSERT_TRUE(isOpen(CreateRoleInterface));
    constexpr struct {
        const char *name;
        // Number of the text that tells the player why the name is refused. Three letters, "Ros",
        // are too few for a name, while the four of "Rosa" are taken below.
        std::uint32_t refusal;
    } kRefused[] = {{"", 1}, {"GM Rosa", 1}, {"Ros", 2}, {"罗罗罗罗罗罗罗", 3}};
    // The field is found by the text it shows: the placeholder at first, then whatever was typed
    // last. The empty name leaves the placeholder standing, so the loop changes field only after a
    // name with letters.
    std::string field = "Your name";
    for (const auto &[name, refusal] : kRefused) {
        type(field, name);
        press("Take the stage");
        stage.frames(2);
        EXPECT_TRUE(reads(GetString(refusal))) << name;
        if (*name)
            field = name;
    }
    type(field, "Rosa");
    stage.frames(20, 0.2);
    stage.savePicture("login-name");
    press("Take the stage");
    EXPECT_TRUE(until([] { return g_bInGame; }));
    EXPECT_THAT(CPlayer::getInstance().GetPlayerName(), StrEq("Rosa"));
}

TEST_F(SignIn, aKnownPlayerEntersWhereHeWasAndAnotherAccountIsAnother) {
    createPlayer("mara", "Mara", 2);
    signIn("mara");
    closeNotices();
    press("Dusk Row");
    ASSERT_TRUE(isOpen(ServerListInterface));
    press("The Gods");
    ASSERT_TRUE(isOpen(SelectServerInterface));
    press("Enter"); // behind the notices
    // Still 0: the press has not got through to the button.
    EXPECT_EQ(g_nGameServerId, 0);
    closeNotices();
    press("Enter");
    ASSERT_TRUE(until([] { return g_bInGame; }));
    EXPECT_THAT(CPlayer::getInstance().GetPlayerName(), StrEq("Mara"));

    platform::StandInChannel::instance().logout();
    ASSERT_TRUE(isOpen(LoginInterface));
    EXPECT_FALSE(g_bInGame);
    signIn("rosa");
    closeNotices();
    EXPECT_TRUE(reads("The Gods")); // as before
    press("Enter");
    ASSERT_TRUE(until([] { return g_bInGame; }));
    // This account has made no role in this test, yet on this server it enters at once under its
    // own name, without the naming that the first test goes through.
    EXPECT_THAT(CPlayer::getInstance().GetPlayerName(), StrEq("rosa"));

    // The next start finds the server in its file.
    resetGameState();
    // Puts the choice back to the first server, so that "The Gods" below can only come from what
    // readLoginInfo finds.
    g_selectServerIndex = 0;
    readLoginInfo();
    signIn("mara");
    closeNotices();
    EXPECT_TRUE(reads("The Gods"));
}

TEST_F(SignIn, whereThereIsNoChannelThePlayerTypesAnAccount) {
    g_nPlatformId = 0;
    OpenInterface(LoginInterface);
    stage.frames(2);
    constexpr struct {
        const char *account, *password;
        // Number of the refusal's text. With both fields empty it is 4, with only the account
        // missing 5, with only the password missing 6. The rest fail by the account itself: "ros"
        // is too short, and a hyphen or a Chinese character isn't allowed, though the dot and the
        // @ further down are.
        std::uint32_t refusal;
    } kRefused[] = {
        {"", "", 4},
        {"", "secret", 5},
        {"rosa", "", 6},
        {"ros", "secret", 184},
        {"rosa-lee", "secret", 183},
        {"罗罗", "secret", 183},
    };
    std::string account = "Account", password = "Password";
    for (const auto &[typedAccount, typedPassword, refusal] : kRefused) {
        type(account, typedAccount);
        type(password, typedPassword);
        press("Sign in");
        stage.frames(2);
        EXPECT_TRUE(reads(GetString(refusal))) << typedAccount;
        // Both fields are found by what they show, and typing replaces it. The password shows a
        // star for each letter, six for "secret", and its placeholder returns when nothing is
        // typed, as in the third case.
        account = *typedAccount ? typedAccount : "Account";
        password = *typedPassword ? "******" : "Password";
    }
    type(account, "rosa.lee@tarn");
    press("******"); // a golden edge shows where he types
    stage.frames(20, 0.2);
    stage.savePicture("login-account");
    press("Sign in");
    ASSERT_TRUE(isOpen(SelectServerInterface));

    // The next start knows him.
    scene->CloseInterfaceLayer(LoginInterface);
    HasLastLoginInfo = LastLoginRead;
    OpenInterface(LoginInterface);
    EXPECT_TRUE(reads("rosa.lee@tarn") && reads("******"));
}

TEST_F(SignIn, theListFollowsTheServersThatThereAre) {
    signIn("rosa");
    closeNotices();
    // Index 2 is the third server. With the list cut to one it points behind the end, and both
    // interfaces have to show the first server all the same.
    g_selectServerIndex = 2;
    g_gsServerList.resize(1);
    OpenInterface(ServerListInterface);
    stage.frames(4, 0.1);
    EXPECT_TRUE(reads("Dusk Row"));
    EXPECT_FALSE(reads("Trapdoor"));
    OpenInterface(SelectServerInterface);
    stage.frame();
    EXPECT_TRUE(reads("Dusk Row"));
}

TEST_F(SignIn, thereIsAWayOnWhereverTheLineIsCut) {
    constexpr std::uint32_t kConnectionLost = 152;
    servers.tell([](standin::Server &running) { running.login.faults.refuse = true; });
    OpenInterface(LoginInterface);
    stage.frames(2);
    press("Sign in");
    EXPECT_TRUE(until([&] { return reads(GetString(kConnectionLost)); }));
    servers.tell([](standin::Server &running) { running.login.faults.refuse = false; });
    signIn("rosa");
    closeNotices();

    servers.tell([](standin::Server &running) { running.game.faults.refuse = true; });
    // The failed attempt leaves the player at the choice of a server, so the same button serves
    // again once the fault is lifted.
    press("Enter");
    EXPECT_TRUE(until([&] { return reads(GetString(kConnectionLost)); }));
    servers.tell([](standin::Server &running) { running.game.faults.refuse = false; });
    press("Enter");
    ASSERT_TRUE(isOpen(SelectRoleInterface));
    press("Next");
    ASSERT_TRUE(isOpen(CreateRoleInterface));

    servers.tell([](standin::Server &running) { running.sessions().clear(); });
    // Waits until the game has noticed the loss, so that the name is sent with no line there,
    // which leads back to the choice of a server.
    ASSERT_TRUE(until([&] { return !manager.IsConnected(); }));
    type("Your name", "Rosa");
    press("Take the stage");
    ASSERT_TRUE(isOpen(SelectServerInterface));
    closeNotices();
    press("Enter");
    EXPECT_TRUE(isOpen(SelectRoleInterface));
}
