/*
 * Builds the home screen in code and brings it to life on entry. init lays a wide scrolling
 * picture under a fixed layout, which holds the figure and its speech bubble. onEnter then starts
 * the music, takes the shared bars and shows a guide step or, with no guide on screen, the image
 * notice. A touch on the figure opens the bubble and resets its clock, which update runs until the
 * bubble closes. onExit gives the bars back.
 */
#include "Classes/UI/Home/CHomePageLayer.h"

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Data/Tables/RoleTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/Game/TouchGroupEx.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Home/CMainBottomLayer2.h"
#include "Classes/UI/Home/CMainTopLayer.h"
#include "Classes/UI/Social/CImageNoticeLayer.h"

using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

static const InterfaceScreen<CHomePageLayer> s_screen(HomePageInterface);

static ui::ImageView *createPicture(const char *file, const CCPoint &position) {
    ui::ImageView *image = ui::ImageView::create();
    image->loadTexture(file);
    image->setPosition(position);
    return image;
}

bool CHomePageLayer::init() {
    if (!CCLayer::init())
        return false;
    TouchGroupEx *widgets = TouchGroupEx::create();
    widgets->swallowsTouches = false;
    addChild(widgets);
    m_touchGroup = widgets;
    m_layout = ui::Layout::create();
    // Above the scroll view, which has order 1, so the figure and the bubble stay in front of the
    // land.
    m_layout->setZOrder(2);
    widgets->addWidget(m_layout);
    buildBackground();
    buildRole();
    ShowArmature();
    return true;
}

void CHomePageLayer::buildBackground() {
    m_scrollView = ui::ScrollView::create();
    m_scrollView->setSize({768, 1280});
    m_scrollView->setDirection(ui::ScrollDirection::horizontal);
    // The view is 768 wide, which leaves 1720 - 768 = 952 points to scroll. The picture's
    // position, 860 and 640, is half of this inner size.
    m_scrollView->setInnerContainerSize({1720, 1280});
    m_scrollView->setBounceEnabled(false);
    m_scrollView->setClippingEnabled(false);
    m_scrollView->setZOrder(1);
    m_touchGroup->addWidget(m_scrollView);
    m_background = createPicture("json/texture/pic/bj/bj_03.png", {860, 640});
    m_scrollView->addChild(m_background);
}

// The image made here only takes the tap; the figure itself is drawn by ShowArmature.
void CHomePageLayer::buildRole() {
    ui::ImageView *role = createPicture("json/texture/pic/pic_touming_001.png", {580, 500});
    role->ignoreContentAdaptWithSize(false);
    role->setSize({300, 300});
    onQuietTap(role, [this] { OnRoleTouched(); });
    m_layout->addChild(role);

    m_bubble = createPicture("json/texture/pic/pic_duihuakuang_001.png", {460, 760});
    m_bubble->setVisible(false);
    m_layout->addChild(m_bubble);
    m_talk = ui::Label::create();
    m_talk->ignoreContentAdaptWithSize(false);
    m_talk->setSize({340, 90});
    m_talk->setFontSize(26);
    m_talk->setColor(ccc3(0x14, 0x24, 0x2E));
    m_talk->setTextVerticalAlignment(kCCVerticalTextAlignmentCenter);
    m_bubble->addChild(m_talk);
}

void CHomePageLayer::ShowArmature() {
    CreateGuideAnimation();
    m_role.show(m_layout, 0, GetRoleFigure(CPlayer::getInstance().GetRoleGender()), {570, 350}, 0.95f, 0.95f);
    // Hung on the background, so it scrolls with the land, while the figure stands on the fixed
    // layout.
    m_hills.show(m_background, 0, kHomeHillsEffect, CCPointZero);
}

void CHomePageLayer::onEnter() {
    CGameBaseLayer::onEnter();
    m_scrollView->jumpToRight();
    OnShow();
    scheduleUpdate();
}

void CHomePageLayer::onExit() {
    unscheduleUpdate();
    detachMainBottomLayer();
    detachMainBottomLayer2();
    RemoveMainTopLayer();
    CGameBaseLayer::onExit();
}

void CHomePageLayer::OnShow() {
    PushMusicMsg(kHomeMusic);
    attachMainBottomLayer(this);
    AddMainTopLayer(this);
    attachMainBottomLayer2(this);
    dropUnfinishedGuideGroup();
    if (tryShowNoviceGuide() == 0) {
        // The id is compared as well, so nothing but the row of g_GuideId itself is shown.
        const SFreshmanGuide *step = CGameDataManager::getInstance().GetGuideInfoData(g_GuideId);
        if (step && step->id == g_GuideId)
            showNoviceGuide(*step);
    }
    // While a guide is on screen the notice is not tried, so its flag stays unset and it can still
    // come on a later entry.
    if (!isNoviceGuideShown())
        ShowImageNotice();
}

// Once, as long as the program runs.
void CHomePageLayer::ShowImageNotice() {
    static bool s_isShown = false;
    if (!std::exchange(s_isShown, true))
        openPopup(CImageNoticeLayer::create());
}

void CHomePageLayer::update(float dt) {
    constexpr float kTalkSeconds = 2;
    if (!m_bubble->isVisible())
        return;
    m_bubbleTime += dt;
    if (m_bubbleTime > kTalkSeconds)
        m_bubble->setVisible(false);
}

void CHomePageLayer::OnRoleTouched() {
    const CPlayer &player = CPlayer::getInstance();
    // While the bubble is open a touch finds no talk, so it neither changes the text nor prolongs
    // the two seconds. A null from the table ends the same way.
    const SRoleTalkData *talk =
        m_bubble->isVisible()
            ? nullptr
            : CGameDataManager::getInstance().GetRoleTalkByGenderAndLvl(player.GetRoleGender(), player.GetLevel());
    if (!talk)
        return;
    m_talk->setText(talk->text);
    m_bubble->setVisible(true);
    // After an earlier talk the count is still above 2, and update would close the new bubble at
    // once.
    m_bubbleTime = 0;
    PushSoundEffectMsg(talk->soundId);
}

} // namespace Dunmarrow
