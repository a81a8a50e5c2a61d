/*
 * Holds the page for a player without an alliance, the shared name box, and the page on which an
 * alliance is founded. The first page only leads on to the applications or the founding. There, a
 * tap on the button takes the typed name as a fixed-size field, checks name, level, diamonds and
 * wording in turn, and sends it with the emblem. The first check that fails ends the attempt.
 */
#include "Classes/UI/Alliance/CCreateAllianceLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/SensitiveWords.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Alliance/AllianceScreens.h"
#include "Classes/UI/Alliance/CAlliancePicSelectTipsLayer.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Shared/TextBox.h"

using namespace orvel2d;

namespace Dunmarrow {

static constexpr int kLongestName = 24, kFoundersLevel = 20, kFoundingPrice = 500;

static const InterfaceScreen<CNotAllianceMemberLayer> s_entry(NotAllianceMemberInterface);
static const InterfaceScreen<CCreateAllianceLayer> s_founding(CreateAllianceInterface);

bool CNotAllianceMemberLayer::init() {
    enum { Join = 2, Found };
    if (!initPage("json/gonghui_layer01.json", BottomBar))
        return false;
    onTap(Join, [] { OpenInterface(AllianceApplicationInterface); });
    onTap(Found, [] { OpenInterface(CreateAllianceInterface); });
    return true;
}

// Needs the page's layout, in which it finds the place for the box. False means that there is no
// box, and the page's init() must then fail, as the other name methods use m_name unchecked.
bool CInputTextBase::initNameBox(int place, int mostCharacters, std::function<void()> onReturn) {
    constexpr std::uint32_t kNameHint = 1601;
    m_name = TextBox::create(find(place), GetString(kNameHint), mostCharacters);
    if (m_name)
        m_name->onReturn(std::move(onReturn));
    return m_name != nullptr;
}

std::optional<CInputTextBase::NameField> CInputTextBase::typedName() const {
    const std::string_view text = m_name->getText();
    // size() counts bytes: in UTF-8, eight characters of three bytes each fill the 24, and a ninth
    // is refused.
    if (text.size() > kLongestName) {
        ShowTipsMessage(GetString(kTooLongText));
        return {};
    }
    // Zeroed first, because copy() adds no terminator. An empty text leaves a zero in front, which
    // found() tests for.
    NameField name{};
    text.copy(name.data(), kLongestName);
    return name;
}

void CInputTextBase::clearName() {
    m_name->setText("");
}

bool CCreateAllianceLayer::init() {
    enum { Emblem = 1, Found, EmblemFrame = 5, Founder = 7, Name = 11, Back };
    // The order matters: initNameBox() searches the layout that initPage() loads.
    if (!initPage("json/gonghui_layer02.json", NoBars) || !initNameBox(Name, kLongestName))
        return false;
    find<ui::Label>(Founder)->setText(Data::CPlayer::getInstance().GetPlayerName());
    // Has to be found before setEmblem(), which draws into it.
    m_emblemImage = find<ui::ImageView>(Emblem, find(EmblemFrame));
    setEmblem(kUsualEmblem);
    setPrice(find(Found), Currency::Diamonds, kFoundingPrice);

    const auto choose = [this] {
        CAlliancePicSelectTipsLayer::open(m_emblem, [this](int emblem) { setEmblem(emblem); });
    };
    onQuietTap(find(EmblemFrame), choose);
    onQuietTap(Found, [this] { found(); });
    onQuietTap(Back, [] { OpenInterface(NotAllianceMemberInterface); });
    return true;
}

void CCreateAllianceLayer::setEmblem(int emblem) {
    m_emblem = std::uint8_t(emblem);
    showEmblem(m_emblemImage, emblem);
}

void CCreateAllianceLayer::found() {
    constexpr std::uint32_t kRudeNameText = 1, kTooEarlyText = 244, kNoNameText = 248;
    const std::optional<NameField> name = typedName();
    if (!name)
        return;
    if (name->front() == '\0')
        return ShowTipsMessage(GetString(kNoNameText));
    // The price is checked here as well as shown on the button, so both use kFoundingPrice.
    if (!hasLevel(kFoundersLevel, kTooEarlyText) || !canPayDiamonds(kFoundingPrice))
        return;
    if (IsContainSensitiveWord(name->data()))
        return ShowTipsMessage(GetString(kRudeNameText));
    // The name is cleared only when the request was made; otherwise the player keeps what he
    // typed.
    if (askForAllianceHome(kFoundAlliance, *name, m_emblem))
        clearName();
}

} // namespace Dunmarrow
