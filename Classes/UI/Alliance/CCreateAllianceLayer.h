#pragma once

#include "Classes/UI/Alliance/AllianceViews.h"

#include <array>
#include <functional>
#include <optional>

namespace Dunmarrow {

class TextBox;

// For a player without an alliance: he looks for one, or founds his own.
class CNotAllianceMemberLayer : public CAlliancePage {
public:
    static CNotAllianceMemberLayer *create() { return orvel2d::createObject<CNotAllianceMemberLayer>(); }
    bool init() override;
};

// The base of the pages on which an alliance's name is typed.
class CInputTextBase : public CAlliancePage {
protected:
    using NameField = std::array<char, sizeof(GameNet::SSAllianceData::name)>;

    [[nodiscard]] bool initNameBox(int place, int mostCharacters, std::function<void()> onReturn = {});
    // The box counts characters, a request bytes. Empty, with a word to the player, when they are too many.
    std::optional<NameField> typedName() const;
    void clearName();

private:
    TextBox *m_name = nullptr;
};

// An alliance is founded with a name, an emblem and diamonds. Its home opens when its members arrive.
class CCreateAllianceLayer : public CInputTextBase {
public:
    static CCreateAllianceLayer *create() { return orvel2d::createObject<CCreateAllianceLayer>(); }
    bool init() override;

private:
    void setEmblem(int emblem);
    void found();

    orvel2d::ui::ImageView *m_emblemImage = nullptr;
    std::uint8_t m_emblem = 0;
};

} // namespace Dunmarrow
