// The frame that decides the game's speed: many small pictures, all moving and turning. BareGL is the measure: the same
// picture with nothing between the program and the GL.

#include "bench/measureFrames.h"
#include "engine/nodes/CCScene.h"
#include "engine/nodes/CCSprite.h"
#include "engine/nodes/CCSpriteBatchNode.h"
#include "engine/platform/ios/EAGLView.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/CCTexture2D.h"
#include "tests/support/Stage.h"

using namespace orvel2d;

namespace {

// Draws the same field of moving, turning quads in three ways and times the frames: straight
// through GL, as single sprites, and as sprites below one batch node. placing() is their common
// script and picture() makes the texture for each, so they differ in the path to the screen and
// not in the picture. drawSprites() serves both sprite variants, which hand it different parents.
// IdleTree stands apart and times the walk over plain nodes that nobody moves.
constexpr int kWidth = 768, kHeight = 1280;
constexpr int kPictureSize = 64;
constexpr float kScale = 0.25f;

struct Placing {
    float x, y, degrees;
};

// Depends on its two arguments alone, so a given frame looks the same in each variant. Quad 30 in
// frame 10 gets x = 1120 % 768 = 352, y = 2750 % 1280 = 190 and 60 degrees.
Placing placing(int quad, int frame) {
    return {float((quad * 37 + frame) % kWidth), float((quad * 91 + frame * 2) % kHeight), float(quad + frame * 3)};
}

StrongRef<CCTexture2D> picture() {
    std::vector<ccColor4B> pixels(kPictureSize * kPictureSize);
    for (int i = 0; i < int(pixels.size()); ++i) {
        const int x = i % kPictureSize, y = i / kPictureSize;
        // The last column and row give 63 * 4 = 252, which still fits the byte.
        pixels[i] = ccc4(x * 4, y * 4, 128, 255);
    }
    auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D());
    texture->initWithData(pixels.data(), kCCTexture2DPixelFormat_RGBA8888, kPictureSize, kPictureSize,
                          CCSize(kPictureSize, kPictureSize));
    return texture;
}

// One quad in a buffer, and for each picture its place and a draw call.
class BareQuads {
public:
    explicit BareQuads(int count) : m_count(count) {
        constexpr float half = kPictureSize * kScale / 2;
        constexpr ccColor4B white = ccc4(255, 255, 255, 255);
        // Centred on the origin, 8 to each side, so that the matrix turns it about its middle. The
        // corners run top left, bottom left, top right, bottom right, as a strip of two triangles
        // needs them.
        const ccV3F_C4B_T2F_Quad quad = {{{-half, half, 0}, white, {0, 0}},
                                         {{-half, -half, 0}, white, {0, 1}},
                                         {{half, half, 0}, white, {1, 0}},
                                         {{half, -half, 0}, white, {1, 1}}};
        glGenBuffers(1, &m_vertices);
        glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
        glBufferData(GL_ARRAY_BUFFER, sizeof(quad), &quad, GL_STATIC_DRAW);
        ccGLEnableVertexAttribs(kCCVertexAttribFlag_PosColorTex);
        // With a buffer bound, GL takes the pointer as an offset into it, hence the cast, and
        // remembers that buffer, so the binding above must come first. GL_TRUE maps colour bytes
        // to the range 0 to 1.
        const auto pointTo = [](GLuint input, GLint size, GLenum type, std::uintptr_t offset) {
            glVertexAttribPointer(input, size, type, GL_TRUE, sizeof(ccV3F_C4B_T2F),
                                  reinterpret_cast<const void *>(offset)); // NOLINT(performance-no-int-to-ptr)
        };
        pointTo(kCCVertexAttrib_Position, 3, GL_FLOAT, offsetof(ccV3F_C4B_T2F, vertices));
        pointTo(kCCVertexAttrib_Color, 4, GL_UNSIGNED_BYTE, offsetof(ccV3F_C4B_T2F, colors));
        pointTo(kCCVertexAttrib_TexCoords, 2, GL_FLOAT, offsetof(ccV3F_C4B_T2F, texCoords));
        // Program, texture and blending are set once here; draw() changes none of them and sends
        // just a matrix per quad.
        ccGLUseProgram(m_program->getProgram());
        ccGLBindTexture2D(m_texture->getName());
        ccGLBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    }
    ~BareQuads() {
        glBindBuffer(GL_ARRAY_BUFFER, 0);
        glDeleteBuffers(1, &m_vertices);
    }

    void draw(int frame) const {
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        for (int i = 0; i < m_count; ++i) {
            const auto [x, y, degrees] = placing(i, frame);
            const float sine = std::sin(degrees * 0.017453292f), cosine = std::cos(degrees * 0.017453292f);
            constexpr float wide = 2.0f / kWidth, high = 2.0f / kHeight;
            // Column by column, as GL reads it: turned x axis, turned y axis, depth, place. The
            // factors bring points to clip units: x = 384 becomes 384 * 2 / 768 - 1 = 0, the
            // middle. Positive angles turn clockwise: at 90 degrees the point (8, 0) goes to (0,
            // -8).
            const float place[] = {cosine * wide,
                                   -sine * high,
                                   0,
                                   0,
                                   sine * wide,
                                   cosine * high,
                                   0,
                                   0, //
                                   0,
                                   0,
                                   1,
                                   0,
                                   x * wide - 1,
                                   y * high - 1,
                                   0,
                                   1};
            glUniformMatrix4fv(m_place, 1, GL_FALSE, place);
            glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
        }
    }

private:
    int m_count;
    StrongRef<CCTexture2D> m_texture = picture();
    CCGLProgram *m_program = CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor);
    // Asks m_program, which therefore has to be declared before it.
    GLint m_place = m_program->getUniformLocation("CC_MVPMatrix");
    GLuint m_vertices = 0;
};

void BareGL(benchmark::State &state) {
    Stage stage(kWidth, kHeight);
    // Declared after the stage, so that its destructor, which calls GL, runs while the stage still
    // stands.
    const BareQuads quads(int(state.range(0)));
    measureFrames(state, [&](int frame) {
        quads.draw(frame);
        EAGLView::sharedEGLView()->swapBuffers();
    });
}

void drawSprites(benchmark::State &state, Stage &stage, CCNode &parent, CCTexture2D *texture) {
    std::vector<CCSprite *> sprites;
    for (int i = 0; i < state.range(0); ++i) {
        // The written-out pointer type picks one overload of initWithTexture.
        CCSprite *sprite = createWith<CCSprite, bool (CCSprite::*)(CCTexture2D *)>(&CCSprite::initWithTexture, texture);
        sprite->setScale(kScale);
        parent.addChild(sprite);
        sprites.push_back(sprite);
    }
    measureFrames(state, [&](int frame) {
        // The moving is on the clock, just as BareQuads::draw works out its matrices there.
        for (int i = 0; i < int(sprites.size()); ++i) {
            const auto [x, y, degrees] = placing(i, frame);
            sprites[i]->setPosition(x, y);
            sprites[i]->setRotation(degrees);
        }
        stage.frame();
    });
}

void Sprites(benchmark::State &state) {
    Stage stage(kWidth, kHeight);
    // The temporary texture lives until drawSprites returns, thus through the whole measurement.
    drawSprites(state, stage, *stage.scene(), picture());
}

void BatchedSprites(benchmark::State &state) {
    Stage stage(kWidth, kHeight);
    const StrongRef<CCTexture2D> texture = picture();
    CCSpriteBatchNode *batch = CCSpriteBatchNode::createWithTexture(texture, unsigned(state.range(0)));
    stage.show(batch);
    drawSprites(state, stage, *batch, texture);
}

// A screen of plain nodes, ten below each, of which nothing changed since the last frame.
void IdleTree(benchmark::State &state) {
    Stage stage(kWidth, kHeight);
    std::vector<CCNode *> nodes{stage.scene()};
    for (int i = 0; i < state.range(0); ++i) {
        CCNode *node = CCNode::create();
        node->setPosition(float(i % 10), float(i % 7));
        node->setRotation(float(i));
        // The scene is nodes[0] and node i lands at i + 1, so the parent is always there already:
        // nodes 0 to 9 hang below the scene, 10 to 19 below node 0. The z order cycles through -1,
        // 0 and 1, so children are not added in drawing order.
        nodes[i / 10]->addChild(node, i % 3 - 1);
        nodes.push_back(node);
    }
    measureFrames(state, [&](int) { stage.scene()->visit(); });
}

BENCHMARK(BareGL)->Arg(1000)->Arg(5000)->Arg(20000)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(Sprites)->Arg(1000)->Arg(5000)->Arg(20000)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(BatchedSprites)->Arg(1000)->Arg(5000)->Arg(20000)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(IdleTree)->Arg(2000)->Unit(benchmark::kMicrosecond)->UseRealTime();

} // namespace
