/*
 * Lets a new player choose between two figures before naming one. Each can be chosen by its
 * picture or its button, and both ways end in choose(), which stores the choice and redraws the
 * two sides to match. The choice outlives the screen in a global.
 */
#include "Classes/UI/Login/CPlayerSelectLayer.h"

#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/NetWork/ServerConnections.h"
#include "Classes/UI/Shared/Kinds.h"

using namespace orvel2d;

namespace Dunmarrow {

static const InterfaceScreen<CPlayerSelectLayer> s_screen(SelectRoleInterface);

bool CPlayerSelectLayer::init() {
    if (!initializeLayerFromJsonFile("json/roleselectlayer.json"))
        return false;
    onTap(7, [] { OpenInterface(CreateRoleInterface); });
    for (const int role : {0, 1}) {
        // The picture lies where the figure stands. It isn't drawn, and takes touches all the same.
        onTap<ui::ImageView>(5 + role, [this, role] { choose(role); })->setVisible(false);
        onTap(8 + role, [this, role] { choose(role); });
    }
    m_figures[0].show(m_layout, 4, GetRoleFigure(0), {212, 620}, -0.79f, 0.79f);
    m_figures[1].show(m_layout, 4, GetRoleFigure(1), {576, 629}, 0.8f, 0.8f);
    // This comes after the figures are shown, because choose() colours them. It also brings back
    // an earlier choice when the player returns from naming.
    choose(g_selectRoleIndex);
    return true;
}

void CPlayerSelectLayer::choose(int role) {
    constexpr ccColor3B kDimmed{107, 107, 107};
    constexpr int kFirstButton = 8, kFirstGoldPodium = 10, kFirstMark = 12;
    g_selectRoleIndex = std::uint8_t(role);
    for (int i = 0; i < 2; ++i) {
        // The widgets of the two sides have neighbouring tags. For role 1, podium 11 and mark 13
        // appear and button 9 goes, while the first side keeps only button 8 and its figure is
        // dimmed.
        find(kFirstGoldPodium + i)->setVisible(i == role);
        find(kFirstMark + i)->setVisible(i == role);
        setShown(find(kFirstButton + i), i != role);
        // A figure may have no armature, and then there is nothing to colour.
        if (extension::CCArmature *figure = m_figures[std::size_t(i)].armature())
            figure->setColor(i == role ? ccWHITE : kDimmed);
    }
}

} // namespace Dunmarrow
