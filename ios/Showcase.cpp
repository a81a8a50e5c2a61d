#include "ios/Showcase.h"
#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/input/CCTouch.h"
#include "engine/nodes/CCLayerGradient.h"
#include "engine/nodes/CCSprite.h"
#include "engine/rendering/CCTextureCache.h"

using namespace orvel2d;

static CCLabelTTF *label(const char *text, float size, const CCPoint &position) {
    CCLabelTTF *label = CCLabelTTF::create(text, "", size);
    label->setFontSize(size);
    label->setPosition(position);
    return label;
}

CCScene *Showcase::create() {
    CCScene *scene = CCScene::create();
    scene->addChild(createObject<Showcase>());
    return scene;
}

bool Showcase::init() {
    if (!CCLayer::init())
        return false;
    CCLayerGradient *dusk = CCLayerGradient::create();
    dusk->initWithColor(ccc4(20, 36, 46, 255), ccc4(42, 128, 135, 255));
    addChild(dusk);
    addChild(label("Dunmarrow", 72, {384, 1180}));
    addChild(label("欢迎来到邓马罗", 40, {384, 1105}));
    addPortraits();
    addSparks();

    m_field = createObject<CCTextFieldTTF>();
    m_field->setFontSize(32);
    m_field->setColorSpaceHolder(ccc3(170, 160, 180));
    m_field->setPlaceHolder("Tap here and type");
    m_field->setPosition({384, 200});
    addChild(m_field);

    setTouchMode(kCCTouchesOneByOne);
    setTouchEnabled(true);
    return true;
}

void Showcase::addPortraits() {
    for (int i = 0; i < 24; ++i) {
        char file[60];
        std::snprintf(file, sizeof file, "json/texture/monster/a/m_a_%04d.png", i < 12 ? i + 1 : i + 89);
        CCSprite *portrait = CCSprite::create(file);
        if (!portrait)
            continue;
        const int column = i % 6, row = i / 6;
        portrait->setPosition({114.0f + float(column) * 108, 980.0f - float(row) * 150});
        addChild(portrait);
        CCActionInterval *hop = CCJumpBy::create(0.5f, {0, 0}, 24, 1);
        CCActionInterval *turn = CCRotateBy::create(0.8f, i % 2 ? 360.0f : -360.0f);
        portrait->runAction(CCRepeatForever::create(
            CCSequence::create(CCDelayTime::create(0.25f * float(column)), hop, CCDelayTime::create(2), turn,
                               CCDelayTime::create(0.25f * float(5 - column)))));
    }
}

void Showcase::addSparks() {
    m_sparks = StrongRef<CCParticleSystemQuad>::adopt(new CCParticleSystemQuad);
    m_sparks->initWithTotalParticles(300);
    m_sparks->setTexture(CCTextureCache::sharedTextureCache()->addImage("json/texture/pic/pic_wuxing_001.png"));
    m_sparks->setDuration(kCCParticleDurationInfinity);
    m_sparks->setEmissionRate(150);
    m_sparks->setLife(1.2f);
    m_sparks->setLifeVar(0.6f);
    m_sparks->setAngle(90);
    m_sparks->setAngleVar(40);
    m_sparks->setSpeed(140);
    m_sparks->setSpeedVar(60);
    m_sparks->setGravity({0, -160});
    m_sparks->setStartSize(26);
    m_sparks->setStartSizeVar(10);
    m_sparks->setEndSize(4);
    m_sparks->setStartColor(ccc4f(1, 0.8f, 0.4f, 1));
    m_sparks->setEndColor(ccc4f(0.9f, 0.2f, 0.1f, 0));
    m_sparks->setBlendAdditive(true);
    m_sparks->setPosition({384, 320});
    addChild(m_sparks);
}

bool Showcase::ccTouchBegan(CCTouch *touch, CCEvent *event) {
    ccTouchMoved(touch, event);
    return true;
}

void Showcase::ccTouchMoved(CCTouch *touch, CCEvent *event) {
    m_sparks->setPosition(touch->getLocation());
}

void Showcase::ccTouchEnded(CCTouch *touch, CCEvent *event) {
    if (m_field->boundingBox().containsPoint(touch->getLocation()))
        m_field->attachWithIME();
}
