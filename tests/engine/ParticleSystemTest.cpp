/*
 * Checks particle systems from the list file to the pixels on the screen. Tests change a few keys
 * of a basic list, write it to a temporary folder that is on the search path, and load it from
 * there by name. Some then step the system by hand and count particles, while others put it on a
 * stage and look at what is drawn. Damaged, absurd and incomplete lists go the same way, and there
 * the point is that loading refuses them or the system copes.
 */
#include "engine/particles/CCParticleSystemQuad.h"

#include "engine/files/CCFileUtils.h"
#include "platform/Chance.h"
#include "platform/Picture.h"
#include "tests/support/Stage.h"
#include "tests/support/whitePng.h"
#include <gtest/gtest.h>

#include <map>
#include <zlib.h>

using namespace orvel2d;

namespace {

using Values = std::map<std::string, std::string>;

// A fountain in the middle of the screen, white squares without a picture of their own.
const Values kFountain = {
    {"maxParticles", "100"},
    {"particleLifespan", "2"},
    {"duration", "-1"},
    {"emitterType", "0"},
    {"blendFuncSource", "1"},
    {"blendFuncDestination", "771"},
    {"startColorRed", "1"},
    {"startColorGreen", "1"},
    {"startColorBlue", "1"},
    {"startColorAlpha", "1"},
    {"finishColorRed", "1"},
    {"finishColorGreen", "1"},
    {"finishColorBlue", "1"},
    {"finishColorAlpha", "1"},
    {"startParticleSize", "20"},
    {"finishParticleSize", "-1"},
    {"sourcePositionx", "384"},
    {"sourcePositiony", "640"},
    {"textureFileName", "white.png"},
};

// Takes the base by value, so the caller's map stays as it was. Where both name a key the change
// wins, and keys that only the changes name are added.
Values with(Values values, const Values &changes) {
    for (const auto &[key, value] : changes)
        values[key] = value;
    return values;
}

// Writes each value as a string element, numbers too, so the loader has to convert them. Nothing
// is escaped here: a value must not contain characters such as < or &.
std::string list(const Values &values) {
    std::string text = "<?xml version=\"1.0\"?><plist version=\"1.0\"><dict>";
    for (const auto &[key, value] : values)
        text += "<key>" + key + "</key><string>" + value + "</string>";
    return text + "</dict></plist>";
}

std::string base64(const std::string &bytes) {
    constexpr char kLetters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text;
    // Three bytes form a 24-bit group that is cut into four 6-bit letters. Bytes past the end
    // count as zero, and letters without a byte behind them become '='. With 10 bytes the last
    // group starts at 9: letters 0 and 1 are written since 9 and 10 do not exceed 10, then two '='
    // follow. The cast to an unsigned byte keeps high bytes from filling the group with sign bits.
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        std::uint32_t group = 0;
        for (std::size_t j = 0; j < 3; ++j)
            group = group << 8 | (i + j < bytes.size() ? std::uint8_t(bytes[i + j]) : 0);
        for (std::size_t j = 0; j < 4; ++j)
            text += i + j <= bytes.size() ? kLetters[group >> (18 - 6 * j) & 63] : '=';
    }
    return text;
}

class ParticleSystem : public testing::Test {
protected:
    ParticleSystem() {
        CCFileUtils::sharedFileUtils()->addSearchPath(folder.path());
        folder.write("white.png", whitePng(1));
    }

    // As the lists hold pictures inside.
    static std::string packedPng(int width) {
        const std::string file = whitePng(width);
        std::string packed(compressBound(file.size()), '\0');
        // Goes in as the room in the buffer and comes out as the bytes written, which is why the
        // text is cut to it before encoding.
        uLongf size = packed.size();
        compress(reinterpret_cast<Bytef *>(packed.data()), &size, reinterpret_cast<const Bytef *>(file.data()),
                 file.size());
        return base64(packed.substr(0, size));
    }
    // Writes the list anew on each call, so a later call with the same name replaces the file.
    // Gives null when the list is refused, which several tests rely on.
    CCParticleSystemQuad *create(const Values &changes, const std::string &name = "list.plist") {
        folder.write(name, list(with(kFountain, changes)));
        return CCParticleSystemQuad::create(name.c_str());
    }
    // The width of the texture that a list comes with; 0 without one.
    unsigned textureWidth(const Values &changes, const std::string &name) {
        const CCParticleSystemQuad *system = create(changes, name);
        return system && system->getTexture() ? system->getTexture()->getPixelsWide() : 0;
    }

    // Steps the system directly in sixtieths of a second, without drawing. Part of a frame counts
    // as a whole one: 0.5 seconds are 30 steps, 0.51 would be 31.
    static void run(CCParticleSystem *system, double seconds) {
        for (int frame = 0; frame < seconds * 60; ++frame)
            system->update(1.0f / 60);
    }

    Stage stage;
    const TemporaryFolder folder;
};

} // namespace

TEST_F(ParticleSystem, emitsAtItsRateForItsTime) {
    CCParticleSystemQuad *system = create({{"duration", "1"}});
    ASSERT_TRUE(system);
    // The list names no rate. It follows from the particles and their lifespan: 100 / 2 = 50 a
    // second.
    EXPECT_EQ(system->getEmissionRate(), 50);
    run(system, 0.5);
    EXPECT_NEAR(system->getParticleCount(), 25, 1);
    // Now 1.1 seconds have passed. Emission ended after 1 second with 50 particles, and with a
    // lifespan of 2 seconds none of them has died yet.
    run(system, 0.6);
    EXPECT_FALSE(system->isActive());
    EXPECT_NEAR(system->getParticleCount(), 50, 1);
    system->setVisible(false);
    run(system, 3);
    EXPECT_NEAR(system->getParticleCount(), 50, 1); // nothing ages unseen
    system->setVisible(true);
    // Ageing goes on from where it stopped, so a little more than one lifespan is enough for the
    // youngest particle.
    run(system, 2.1);
    EXPECT_EQ(system->getParticleCount(), 0u);

    system->resetSystem();
    system->update(1.9f); // a long frame
    // One step emits for its whole length, 1.9 * 50 = 95, although the duration is 1 second. The
    // step after it is long enough for far more, which is where the limit of 100 has to hold.
    EXPECT_NEAR(system->getParticleCount(), 95, 1);
    system->update(1000);
    EXPECT_LE(system->getParticleCount(), 100u);
}

TEST_F(ParticleSystem, leavesItsParentWithTheLastParticle) {
    // Held by the test, because leaving the parent could otherwise end the system before it is
    // asked for its parent. The last particle is born at about 0.1 seconds and dies at about 0.6,
    // between the two checks at 0.4 and 0.7.
    const StrongRef<CCParticleSystemQuad> system = create({{"duration", "0.1"}, {"particleLifespan", "0.5"}});
    system->setAutoRemoveOnFinish(true);
    stage.show(system);
    run(system, 0.4);
    EXPECT_TRUE(system->getParent());
    run(system, 0.3);
    EXPECT_FALSE(system->getParent());
}

TEST_F(ParticleSystem, callsAfterEachStep) {
    struct Counting : CCParticleSystem {
        int steps = 0, written = 0;
        void updateQuadWithParticle(const tCCParticle &, const CCPoint &) override { ++written; }
        void postStep() override {
            ++steps;
            // Each living particle has to be written exactly once before this call. The exchange
            // sets the counter back for the next step. As a particle lives half a second and the
            // run lasts one, steps in which particles die are covered too.
            EXPECT_EQ(std::exchange(written, 0), int(getParticleCount()));
        }
    };
    const auto system = StrongRef<Counting>::adopt(new Counting);
    system->init();
    system->setLife(0.5f);
    system->setEmissionRate(60);
    system->setDuration(kCCParticleDurationInfinity);
    run(system, 1);
    EXPECT_EQ(system->steps, 60);
    EXPECT_GT(system->getParticleCount(), 0u);
}

TEST_F(ParticleSystem, readsEveryKey) {
    const CCParticleSystemQuad *gravity = create({{"gravityx", "1"},
                                                  {"gravityy", "2"},
                                                  {"speed", "3"},
                                                  {"radialAcceleration", "4"},
                                                  {"tangentialAccelVariance", "5"},
                                                  {"rotationIsDir", "true"},
                                                  {"maxRadius", "9"},
                                                  {"sourcePositionVariancey", "6"},
                                                  {"startColorVarianceAlpha", "0.25"}});
    ASSERT_TRUE(gravity);
    EXPECT_TRUE(gravity->getGravity().equals({1, 2}));
    EXPECT_EQ(gravity->getSpeed(), 3);
    EXPECT_EQ(gravity->getRadialAccel(), 4);
    EXPECT_EQ(gravity->getTangentialAccelVar(), 5);
    EXPECT_TRUE(gravity->getRotationIsDir());
    // The basic list selects emitter type 0, where radius keys are passed over. The second list
    // below selects type 1, and there it is the speed that stays 0.
    EXPECT_EQ(gravity->getStartRadius(), 0); // the other mode's
    EXPECT_TRUE(gravity->getPosVar().equals({0, 6}));
    EXPECT_EQ(gravity->getStartColorVar().a, 0.25f);
    // The source position in the list places the node itself. The system's own source position
    // stays at zero, otherwise the offset would count twice.
    EXPECT_TRUE(gravity->getPosition().equals({384, 640}));
    EXPECT_TRUE(gravity->getSourcePosition().equals({0, 0}));

    const CCParticleSystemQuad *radius = create({{"emitterType", "1"},
                                                 {"maxRadius", "1"},
                                                 {"minRadius", "2"},
                                                 {"rotatePerSecondVariance", "3"},
                                                 {"speed", "9"}});
    ASSERT_TRUE(radius);
    EXPECT_EQ(radius->getStartRadius(), 1);
    EXPECT_EQ(radius->getEndRadius(), 2);
    EXPECT_EQ(radius->getRotatePerSecondVar(), 3);
    EXPECT_EQ(radius->getSpeed(), 0);

    EXPECT_FALSE(create({{"emitterType", "2"}}));
    // Counts out of range are clamped and not refused: negative ones to 0, huge ones to 16384. An
    // unknown emitter type, as above, refuses the whole list.
    EXPECT_EQ(create({{"maxParticles", "-5"}})->getTotalParticles(), 0u);
    EXPECT_EQ(create({{"maxParticles", "2000000000"}})->getTotalParticles(), 16384u);
    EXPECT_FALSE(CCParticleSystemQuad::create("none.plist"));
}

TEST_F(ParticleSystem, findsItsPictureBesideTheListOrInside) {
    // Each picture has a width of its own, so the width tells which file was found. A list in fx
    // that names img/b.png gets fx/b.png, 3 wide: the folder in the name is dropped and the list's
    // own folder is used. The picture in img, 4 wide, is not expected from any of these lists.
    folder.write("b.png", whitePng(2));
    folder.write("fx/b.png", whitePng(3));
    folder.write("img/b.png", whitePng(4));
    EXPECT_EQ(textureWidth({{"textureFileName", "b.png"}}, "fx/a.plist"), 3u);
    EXPECT_EQ(textureWidth({{"textureFileName", "img/b.png"}}, "fx/a.plist"), 3u);
    EXPECT_EQ(textureWidth({{"textureFileName", "img/b.png"}}, "a.plist"), 2u);
    EXPECT_EQ(textureWidth({{"textureFileName", "none.png"}}, "a.plist"), 0u);
    EXPECT_TRUE(create({{"textureFileName", ""}}));

    // Lists that call their pictures the same, or nothing, keep their own.
    for (const char *name : {"", "texture.png"}) {
        const std::string prefix = std::string("inside") + name;
        // The next list differs in its file name and data but not in the texture name. Were the
        // picture stored under that name alone, the second width would come out as 5 again.
        EXPECT_EQ(textureWidth({{"textureFileName", name}, {"textureImageData", packedPng(5)}}, prefix + "5"), 5u);
        EXPECT_EQ(textureWidth({{"textureFileName", name}, {"textureImageData", packedPng(6)}}, prefix + "6"), 6u);
    }
    for (const std::string &broken : {std::string("AAAA"), packedPng(5).substr(0, 40), base64("no picture")})
        EXPECT_FALSE(create({{"textureFileName", ""}, {"textureImageData", broken}}, "broken.plist"));

    const auto refused = StrongRef<CCParticleSystemQuad>::adopt(new CCParticleSystemQuad());
    // Reads the list left by the last round of the loop above. A failed init must leave the count
    // at the one reference the test adopted.
    EXPECT_FALSE(refused->initWithFile("broken.plist"));
    EXPECT_EQ(refused->retainCount(), 1u) << "the scheduler must not keep it";
}

TEST_F(ParticleSystem, blendsAsItsTextureNeeds) {
    CCParticleSystemQuad *system = create({});
    EXPECT_EQ(system->getBlendFunc(), kBlendPremultiplied);
    EXPECT_TRUE(system->isOpacityModifyRGB());

    const ccColor4B pixel = ccc4(255, 255, 255, 255);
    const auto plain = StrongRef<CCTexture2D>::adopt(new CCTexture2D);
    plain->initWithData(&pixel, kCCTexture2DPixelFormat_RGBA8888, 1, 1, CCSize(1, 1));
    // The picture from the file had its colours multiplied by alpha, this raw pixel has not.
    // Changing the texture therefore has to change the blend function and the way opacity acts on
    // the colour.
    system->setTexture(plain);
    EXPECT_EQ(system->getBlendFunc(), kBlendNonPremultiplied);
    EXPECT_FALSE(system->isOpacityModifyRGB());
    system->setBlendAdditive(true);
    EXPECT_TRUE(system->isBlendAdditive());
    EXPECT_EQ(system->getBlendFunc(), (ccBlendFunc{GL_SRC_ALPHA, GL_ONE}));
    // Turning additive blending off goes back to what the current texture needs, not to the
    // function the list came with.
    system->setBlendAdditive(false);
    EXPECT_EQ(system->getBlendFunc(), kBlendNonPremultiplied);
}

TEST_F(ParticleSystem, particlesStayOrComeAlong) {
    struct Case {
        tCCPositionType type;
        bool followsNode, followsParent;
    };
    for (const Case &it : {Case{kCCPositionTypeFree, false, false}, Case{kCCPositionTypeRelative, false, true},
                           Case{kCCPositionTypeGrouped, true, true}}) {
        SCOPED_TRACE(it.type);
        // The rate is fixed on loading, 1 / 0.05 = 20 a second, so the one particle soon appears.
        // The longer life set below then keeps it for the rest of the case; with that life in the
        // list, the rate would be one in 100 seconds.
        CCParticleSystemQuad *system = create({{"maxParticles", "1"},
                                               {"particleLifespan", "0.05"},
                                               {"sourcePositionx", "100"},
                                               {"sourcePositiony", "100"}});
        system->setPositionType(it.type);
        CCNode *parent = CCNode::create();
        parent->addChild(system);
        stage.show(parent);
        system->setLife(100);
        stage.frames(4);
        ASSERT_EQ(system->getParticleCount(), 1u);
        system->setPosition(200, 100);
        stage.frame();
        // The particle was born at (100, 100). It is seen there if it stays behind when its node
        // moves, and at (200, 100) if it comes along.
        EXPECT_EQ(stage.pixel(100, 100) == ccWHITE, !it.followsNode);
        EXPECT_EQ(stage.pixel(200, 100) == ccWHITE, it.followsNode);
        parent->setPosition(0, 200);
        stage.frame();
        // The parent's move adds 200 to y for those that follow it. Free particles are expected at
        // (100, 100), relative ones at (100, 300) and grouped ones at (200, 300).
        EXPECT_EQ(stage.pixel(it.followsNode ? 200 : 100, it.followsParent ? 300 : 100), ccWHITE);
        // Clears the stage, or this particle could show up in the pixels of the next case.
        parent->removeFromParent();
    }
}

// It starts anew, and all its particles show their picture.
TEST_F(ParticleSystem, growsAndShrinks) {
    CCParticleSystemQuad *system = create({});
    stage.show(system);
    run(system, 0.5);
    // Some 25 particles are alive here, more than the new limit. The system has to come down to 3,
    // and adding one by hand must then fail.
    system->setTotalParticles(3);
    run(system, 0.5);
    EXPECT_EQ(system->getParticleCount(), 3u);
    EXPECT_FALSE(system->addParticle());
    system->setTotalParticles(500);
    // Passes no time, so no new particle can hide whether growing has emptied the system.
    system->updateWithNoTime();
    EXPECT_EQ(system->getParticleCount(), 0u);
    stage.frames(3);
    EXPECT_EQ(stage.pixel(384, 640), ccWHITE);
}

TEST_F(ParticleSystem, survivesDamagedLists) {
    const std::string whole = list(with(kFountain, {{"textureImageData", packedPng(5)}, {"textureFileName", ""}}));
    folder.write("cut.plist", whole);
    // The whole list must load, otherwise the refusals below would not show that the cut is the
    // cause.
    ASSERT_TRUE(CCParticleSystemQuad::create("cut.plist"));
    for (std::size_t length = 0; length < whole.size(); length += 7) {
        folder.write("cut.plist", whole.substr(0, length));
        EXPECT_FALSE(CCParticleSystemQuad::create("cut.plist")) << length;
    }
    const std::vector<std::string> absurd = {"", "-1", "0", "nan", "inf", "-inf", "1e38", "text", "99999999999"};
    // Puts each absurd text in turn under each key of the basic list. Refusing the list and
    // accepting it are both fine; a system that does come back has to get through no time, a short
    // step and a long one.
    for (const auto &[key, value] : kFountain)
        for (const std::string &text : absurd)
            if (CCParticleSystemQuad *system = create({{key, text}})) {
                system->update(0);
                system->update(0.1f);
                system->update(10);
            }
}

TEST_F(ParticleSystem, looksLikeFire) {
    platform::Chance::seed(1); // the same fire each time
    constexpr int kSide = 64;
    platform::Picture glow{.width = kSide, .height = kSide};
    for (int y = 0; y < kSide; ++y)
        for (int x = 0; x < kSide; ++x) {
            // Distance from the middle, as a share of half the side. The added half takes pixel
            // centres, so columns 31 and 32 lie equally far from the middle at -0.5 and 0.5.
            const float distance = std::hypot(x - kSide / 2 + 0.5f, y - kSide / 2 + 0.5f) / (kSide / 2);
            // Falls off with the square: halfway out, 255 * 0.25 gives 63. Without the maximum the
            // corners would light up again, since squaring makes negative values positive.
            const auto alpha = std::uint8_t(255 * std::pow(std::max(0.0f, 1 - distance), 2));
            glow.pixels.insert(glow.pixels.end(), {255, 255, 255, alpha});
        }
    platform::writePng(folder.path() + "glow.png", glow);
    const Values fire = {{"textureFileName", "glow.png"},
                         {"maxParticles", "400"},
                         {"particleLifespan", "1.2"},
                         {"particleLifespanVariance", "0.4"},
                         {"angle", "90"},
                         {"angleVariance", "12"},
                         {"speed", "260"},
                         {"speedVariance", "60"},
                         {"startParticleSize", "110"},
                         {"startParticleSizeVariance", "30"},
                         {"finishParticleSize", "20"},
                         {"startColorGreen", "0.45"},
                         {"startColorBlue", "0.12"},
                         {"startColorAlpha", "0.6"},
                         {"finishColorGreen", "0.1"},
                         {"finishColorBlue", "0"},
                         {"finishColorAlpha", "0"},
                         {"sourcePositionVariancex", "40"},
                         {"blendFuncSource", "770"},
                         {"blendFuncDestination", "1"},
                         {"sourcePositiony", "300"}};
    const Values ring = {{"emitterType", "1"},        {"maxRadius", "160"},       {"minRadius", "20"},
                         {"rotatePerSecond", "120"},  {"angleVariance", "360"},   {"textureFileName", "glow.png"},
                         {"maxParticles", "300"},     {"startColorRed", "0.3"},   {"startColorGreen", "0.6"},
                         {"startParticleSize", "30"}, {"sourcePositiony", "950"}, {"finishColorAlpha", "0"}};
    for (const Values &values : {fire, ring}) {
        CCParticleSystemQuad *system = create(values);
        stage.show(system);
        run(system, 2);
    }
    stage.frame();
    stage.savePicture("particles");
    // The point lies 30 above the fire's source. The ring is centred at 950 with a radius of 160,
    // too far up to colour it.
    const ccColor3B heart = stage.pixel(384, 330);
    EXPECT_GT(heart.r, 200);
    EXPECT_LT(heart.b, heart.r);
    EXPECT_EQ(stage.pixel(50, 330), ccBLACK);
}
