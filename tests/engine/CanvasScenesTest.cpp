// Scenes in which nodes come, change and go while others are drawn. However a frame is painted, it must look as if each
// drawing had gone to the GL at once.

#include "engine/director/CCDirector.h"
#include "engine/nodes/CCSprite.h"
#include "engine/rendering/CCTexture2D.h"
#include "engine/rendering/Canvas.h"
#include "tests/support/Stage.h"
#include "tests/support/buildProgram.h"

#include <GLES2/gl2.h>
#include <gtest/gtest.h>
#include <random>

using namespace orvel2d;

namespace {

// The ways to paint one scene: as the canvas does it by itself, with the canvas made to forget
// before every frame, and from the update hook, which gives the expected pictures.
enum class Painting { inParts, whole, atOnce };

constexpr char kVertex[] = "attribute vec4 a_position, a_color; attribute vec2 a_texCoord; varying vec4 v_color;"
                           "varying vec2 v_place; void main() { gl_Position = CC_MVPMatrix * a_position;"
                           "v_color = a_color; v_place = a_texCoord; }";
// Two textures, as much of each as a uniform says.
constexpr char kMix[] = "varying vec4 v_color; varying vec2 v_place; uniform sampler2D u_one, u_other;"
                        "uniform float u_mix; void main() { gl_FragColor = v_color *"
                        "mix(texture2D(u_one, v_place), texture2D(u_other, v_place), u_mix); }";
// Changes from frame to frame without any change to the node. As pictures of separate runs are
// compared, the random and time values must come out the same in each run.
constexpr char kFlicker[] = "void main() { gl_FragColor = vec4(CC_Random01.rg, abs(CC_SinTime.w), 1.0); }";

// A scene that follows from its seed alone. Every choice comes from one generator, even those made
// while drawing, so the ways of painting see the same events only if they call the same draws in
// the same order. One roll more or less changes all that follows.
class Scene {
public:
    explicit Scene(unsigned seed) : m_dice(seed) {
        for (int i = 0; i < 12; ++i)
            add();
    }
    CCNode *root() const { return m_root; }

    // Between two frames, or in the middle of one.
    void happen() {
        // Keeps the scene from running empty, which would also leave the roll below with no sides.
        if (m_actors.size() < 8)
            add();
        const std::size_t chosen = roll(m_actors.size());
        // Holds the actor to the end of this function, since removal drops both the parent's
        // reference and the one in the list.
        const StrongRef<Actor> actor = m_actors[chosen];
        switch (roll(9)) {
        case 0:
            actor->removeFromParent();
            m_actors.erase(m_actors.begin() + std::ptrdiff_t(chosen));
            break;
        case 1:
            add();
            break;
        case 2:
            actor->setTexture(texture());
            break;
        case 3:
            actor->other = texture();
            break;
        case 4:
            actor->setShaderProgram(program());
            break;
        case 5:
            actor->mix = roll(2) ? 1 : 0.3f;
            break;
        case 6:
            actor->setPosition(place());
            break;
        case 7:
            actor->isCut = !actor->isCut;
            break;
        default:
            break; // often nothing happens
        }
    }

private:
    class Actor : public CCSprite {
    public:
        explicit Actor(Scene &scene) : m_scene(scene) {}

        // May change the scene in the middle of a frame, itself included. That comes before any GL
        // state is set, because an event can create textures and programs, which touches the
        // bindings.
        void draw() override {
            if (happens && m_scene.roll(4) == 0)
                m_scene.happen();
            // Uniforms go to the program in use, so it must be chosen first. Several actors may
            // share one program, so each sets its own values again for each draw.
            m_shaderProgram->use();
            m_shaderProgram->setUniformLocationWith1f(m_shaderProgram->getUniformLocation("u_mix"), mix);
            m_shaderProgram->setUniformLocationWith1i(m_shaderProgram->getUniformLocation("u_other"), 1);
            // Unit 1 is the one that u_other was just pointed at; the sprite's own texture is left
            // to the base class.
            ccGLBindTexture2DN(1, other->getName());
            // The box alone cuts nothing until the test is enabled. It is disabled again after
            // drawing, or it would cut the nodes that follow.
            glScissor(40, 60, 90, 170);
            if (isCut)
                glEnable(GL_SCISSOR_TEST);
            CCSprite::draw();
            glDisable(GL_SCISSOR_TEST);
        }

        bool happens = false, isCut = false;
        float mix = 0.5f;
        StrongRef<CCTexture2D> other;

    private:
        Scene &m_scene;
    };

    // Gives 0 to sides - 1; sides must not be 0.
    std::size_t roll(std::size_t sides) { return m_dice() % sides; }
    // Braces fix the order of the two rolls, x before y, which plain call arguments would not.
    CCPoint place() { return {float(roll(768)), float(roll(1280))}; }

    StrongRef<CCTexture2D> texture() {
        // Four random texels, about half of them forced opaque, so that blending matters too.
        std::uint32_t pixels[4];
        for (std::uint32_t &pixel : pixels)
            pixel = std::uint32_t(m_dice()) | (roll(2) ? 0xff000000 : 0);
        auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D);
        texture->initWithData(pixels, kCCTexture2DPixelFormat_RGBA8888, 2, 2, CCSize(2, 2));
        return texture;
    }

    StrongRef<CCGLProgram> program() {
        // The first actors find nobody to borrow from. Later about a third of the calls build a
        // new program, and a quarter of those flicker.
        if (m_actors.empty() || roll(3) == 0)
            return buildProgram(kVertex, roll(4) == 0 ? kFlicker : kMix);
        return m_actors[roll(m_actors.size())]->getShaderProgram(); // several may share one
    }

    void add() {
        auto actor = StrongRef<Actor>::adopt(new Actor(*this));
        actor->initWithTexture(texture());
        actor->other = texture();
        // Roughly one actor in three can cause events while it is drawn.
        actor->happens = roll(3) == 0;
        actor->setPosition(place());
        actor->setScale(40 + float(roll(100)));
        if (roll(2))
            actor->setShaderProgram(program());
        m_root->addChild(actor, int(roll(5)));
        m_actors.push_back(actor);
    }

    std::mt19937 m_dice;
    StrongRef<CCNode> m_root = CCNode::create();
    std::vector<StrongRef<Actor>> m_actors;
};

std::vector<platform::Picture> picturesOf(unsigned seed, Painting painting) {
    constexpr int kFrames = 25;
    Stage stage(192, 320);
    Scene scene(seed);
    // Static because the hook's lambda captures nothing; it is set anew on each call, as each has
    // its own scene.
    static CCNode *s_root;
    s_root = scene.root();
    if (painting != Painting::atOnce)
        stage.show(scene.root());
    else
        stage.director()->SetUpdateFunction([](float) { s_root->visit(); });
    std::vector<platform::Picture> pictures;
    for (int i = 0; i < kFrames; ++i) {
        scene.happen();
        // Without its memory of the last frame the canvas has to paint all of this one.
        if (painting == Painting::whole)
            Canvas::forget();
        stage.frame();
        pictures.push_back(stage.picture());
    }
    // The scene ends with this function, and the hook must not visit its root after that.
    stage.director()->SetUpdateFunction(nullptr);
    return pictures;
}

} // namespace

TEST(CanvasScenes, lookAsTheyWereDrawn) {
    for (unsigned seed = 1; seed <= 3; ++seed) {
        // Painted once for each seed, then compared with both other ways, pixel for pixel and
        // without tolerance.
        const std::vector<platform::Picture> expected = picturesOf(seed, Painting::atOnce);
        for (const Painting painting : {Painting::inParts, Painting::whole}) {
            const std::vector<platform::Picture> pictures = picturesOf(seed, painting);
            for (std::size_t i = 0; i < pictures.size(); ++i)
                ASSERT_TRUE(pictures[i].pixels == expected[i].pixels)
                    << "seed " << seed << ", frame " << i << (painting == Painting::whole ? ", whole" : ", in parts");
        }
    }
}
