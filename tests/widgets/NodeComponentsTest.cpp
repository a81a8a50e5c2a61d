/*
 * Sets components up from descriptions and checks what they do on a node or by themselves. Audio
 * and attribute components are read both from JSON and from the same description turned into
 * binary form, and have to behave alike. Controllers are counted instead: a subclass notes each
 * update, touch and sample it gets, while the tests switch touches and the accelerometer on and
 * off. A stage has to live for as long as a controller is driven.
 */
#include "engine/director/CCDirector.h"
#include "engine/files/CCFileUtils.h"
#include "engine/input/AccelerometerDispatcher.h"
#include "engine/nodes/CCLayer.h"
#include "engine/nodes/CCScene.h"
#include "extensions/Studio/Components/CCComAttribute.h"
#include "extensions/Studio/Components/CCComAudio.h"
#include "extensions/Studio/Components/CCComController.h"
#include "extensions/Studio/Components/CCComRender.h"
#include "extensions/Studio/Components/ComSerializeData.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "extensions/Studio/Reader/BinaryLayout.h"
#include "extensions/Studio/Reader/ObjectFactory.h"
#include "tests/support/BinaryLayoutFile.h"
#include "tests/support/Listening.h"
#include "tests/widgets/PackageStage.h"

using namespace orvel2d;
using namespace orvel2d::extension;

namespace {

// Names for the two values of isBinary, which the loops below go through.
constexpr bool kJson = false, kBinary = true;

// Sets a component up from a description, or from the same in binary form.
bool serialize(CCComponent &component, const std::string &description, bool isBinary) {
    rapidjson::Document document;
    document.Parse(description.c_str());
    EXPECT_FALSE(document.HasParseError()) << description;
    ComSerializeData data{.json = &document};
    // Lives outside the branch because data points to it and to its nodes until the component has
    // been set up.
    StudioLoader loader;
    if (isBinary) {
        const std::string bytes = BinaryLayoutFile(document).bytes();
        EXPECT_TRUE(loader.ReadStudioBinBuff({reinterpret_cast<const std::uint8_t *>(bytes.data()), bytes.size()}));
        data = {.json = nullptr, .node = loader.GetRootStudioNode(), .loader = &loader};
    }
    return component.serialize(&data);
}

// With every member at the place where binary files have it.
std::string describe(const std::string &className, const std::string &path, const std::string &more = "",
                     const std::string &plist = "", int type = 0) {
    // The text given as more replaces the last members and isn't added to them, so a caller who
    // wants a loop writes these members out in full.
    return R"({"id": 0, "classname": ")" + className + R"(", "name": "itsname", "x": 0, "fileData": {"path": ")" +
           path + R"(", "plistFile": ")" + plist + R"(", "resourceType": )" + std::to_string(type) + "}, " +
           (more.empty() ? R"("loop": 0, "selectedactionname": "")" : more) + "}";
}

} // namespace

using AudioComponent = Listening;

TEST_F(AudioComponent, playsMusicAtOnceAndMakesEffectsReady) {
    const std::string path = writeLevel(folder, "music.wav", 0.2, 30'000);
    for (const bool isBinary : {kJson, kBinary}) {
        // A new stage for each round, so that the binary round doesn't build on the nodes of the
        // JSON one.
        Stage stage;
        CCComAudio *music = CCComAudio::create();
        EXPECT_TRUE(serialize(*music, describe("CCBackgroundAudio", path, R"("loop": 1, "end": 0)"), isBinary));
        EXPECT_STREQ(music->getName(), "itsname");
        EXPECT_EQ(music->getFile(), path);
        EXPECT_TRUE(music->isLoop());
        // Reading the description is enough to start the music; no node is needed yet.
        EXPECT_EQ(level(), 200);

        CCComAudio *effect = CCComAudio::create();
        EXPECT_TRUE(serialize(*effect, describe("CCComAudio", path, R"("loop": 1, "end": 0)"), isBinary));
        // The description asks for a loop, but that counts for background music only.
        EXPECT_FALSE(effect->isLoop());
        EXPECT_EQ(level(), 200) << "an effect waits to be played";

        stage.scene()->addComponent(effect);
        // The effect itself never played. Its removal from the node still silences the music,
        // which another component started.
        stage.scene()->removeComponent(effect);
        EXPECT_EQ(level(), 0) << "all sound stops, whoever began it";
    }
}

TEST_F(AudioComponent, refusesWhatIsNoSound) {
    const std::string path = writeLevel(folder, "music.wav", 0.2, 30'000);
    // Among the cases are a class name that isn't an audio one, a resource type of 1 where the
    // accepted descriptions have 0, and descriptions without file data.
    const std::string cases[] = {describe("CCComAudio", ""), describe("CCSprite", path),
                                 describe("CCComAudio", path, "", "", 1), R"({"classname": "CCComAudio"})", "{}"};
    for (const std::string &description : cases)
        for (const bool isBinary : {kJson, kBinary})
            EXPECT_FALSE(serialize(*CCComAudio::create(), description, isBinary)) << description;
    EXPECT_FALSE(CCComAudio::create()->serialize(nullptr));
    // Here there is data, but it holds neither a JSON document nor a binary node.
    ComSerializeData nothing;
    EXPECT_FALSE(CCComAudio::create()->serialize(&nothing));
}

TEST(AttributeComponent, keepsAFilesAttributes) {
    const TemporaryFolder folder;
    const std::string path = folder.write("hero.json", R"({"life": 250})"),
                      damaged = folder.write("half.json", "{\"life\"");
    // Hides the function of the same name above and gives only the members that an attribute
    // component needs here.
    const auto describe = [](const std::string &path) {
        return R"({"id": 0, "classname": "CCComAttribute", "name": "itsname", "fileData":
                  {"path": ")" +
               path + R"(", "plistFile": "", "resourceType": 0}})";
    };
    for (const bool isBinary : {kJson, kBinary}) {
        CCComAttribute *hero = CCComAttribute::create();
        EXPECT_TRUE(serialize(*hero, describe(path), isBinary));
        EXPECT_EQ(hero->getAttributes()["life"].GetInt(), 250);
        for (const std::string &wrong : {damaged, folder.path() + "missing.json", std::string()}) {
            // The same component has already been set up with a good file, so this also shows that
            // a refused one leaves it with its name.
            EXPECT_FALSE(serialize(*hero, describe(wrong), isBinary)) << wrong;
            EXPECT_STREQ(hero->getName(), "itsname");
        }
    }
}

namespace {

class Controller : public CCComController {
public:
    static Controller *create() { return createObject<Controller>(); }

    void update(float) override { ++updates; }
    bool ccTouchBegan(CCTouch *touch, CCEvent *event) override {
        ++touches;
        // The inherited method decides whether the touch is taken; the others only count and don't
        // pass the call on.
        return CCComController::ccTouchBegan(touch, event);
    }
    void ccTouchesBegan(CCSet *, CCEvent *) override { ++sets; }
    void didAccelerate(CCAcceleration *) override { ++samples; }

    int updates = 0, touches = 0, sets = 0, samples = 0;
};

} // namespace

TEST(ControllerComponent, isUpdatedWithItsNode) {
    Stage stage;
    Controller *controller = Controller::create();
    stage.scene()->addComponent(controller);
    stage.frames(2);
    EXPECT_EQ(controller->updates, 2);
}

TEST(ControllerComponent, takesTouchesWhileItWantsThem) {
    Stage stage;
    StrongRef<Controller> controller = Controller::create();
    const auto tap = [&] { stage.tap(CCPoint(100, 100)); };
    controller->setTouchEnabled(true);
    // The priority has no effect yet, as the touch arrives through ccTouchesBegan, which the
    // controller gets until its mode is changed.
    controller->setTouchPriority(5); // counts later
    tap();
    EXPECT_EQ(controller->sets, 1);

    controller->setTouchMode(kCCTouchesOneByOne);
    StrongRef<Controller> behind = Controller::create();
    behind->setTouchMode(kCCTouchesOneByOne);
    // Lower numbers come first: 5 gets the touch before 6 and swallows it. Once the first
    // controller has 7, the other one is asked first and keeps the touch to itself.
    behind->setTouchPriority(6);
    behind->setTouchEnabled(true);
    tap();
    EXPECT_EQ(controller->touches, 1);
    EXPECT_EQ(behind->touches, 0) << "swallowed before it";
    controller->setTouchPriority(7);
    tap();
    EXPECT_EQ(behind->touches, 1);

    controller->setTouchEnabled(false);
    behind->setTouchEnabled(false);
    tap();
    // One touch each from before; the last tap reached neither of them.
    EXPECT_EQ(controller->touches + behind->touches, 2);
    // Switched off, the controller is held by this test alone, so the touch dispatcher has let go
    // of it.
    EXPECT_EQ(controller->retainCount(), 1u);
}

TEST(ControllerComponent, leavesTheAccelerometerWhenItGoes) {
    Stage stage;
    const auto shake = [] { AccelerometerDispatcher::sharedAccelerometerDispather()->processSample("any,1,0,0,1"); };
    // Adopted, so that the test's reference is the only one it has to give up, and setting it to
    // nullptr ends the controller there and then.
    auto first = StrongRef<Controller>::adopt(new Controller), second = StrongRef<Controller>::adopt(new Controller);
    first->setAccelerometerEnabled(true);
    shake();
    EXPECT_EQ(first->samples, 1);
    second->setAccelerometerEnabled(true);
    // The second controller has taken over the accelerometer by now. The first one's end must not
    // switch it off, and after the second one's end a sample has to pass without a listener.
    first = nullptr;
    shake();
    EXPECT_EQ(second->samples, 1) << "which another one's end doesn't concern";
    second = nullptr;
    shake();
}
