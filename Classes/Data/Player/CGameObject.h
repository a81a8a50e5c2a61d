#pragma once

#include <cstdint>

namespace Dunmarrow::Data {

enum EObjectKind : std::int8_t {
    HeroObject = 1,
    FriendObject,
    EquipObject,
    ItemObject,
    AllianceMemberObject,
    ObjectKindCount
};

// What the server knows by a code of its own: the player's heroes, equipment, items, friends and fellow members of the
// alliance. The player owns them; the bag numbers them.
class CGameObject {
public:
    CGameObject(const CGameObject &) = delete;
    CGameObject &operator=(const CGameObject &) = delete;
    virtual ~CGameObject() = default;

    EObjectKind GetType() const { return m_kind; }
    std::uint64_t GetUniqueCode() const { return m_uniqueCode; } // 0: made for display only
    void SetUniqueCode(std::uint64_t code) { m_uniqueCode = code; }
    std::int16_t GetIndex() const { return m_index; } // in the bag; -1: not in it
    void SetIndex(std::int16_t index) { m_index = index; }

protected:
    explicit CGameObject(EObjectKind kind, std::uint64_t uniqueCode = 0) : m_uniqueCode(uniqueCode), m_kind(kind) {}

private:
    std::uint64_t m_uniqueCode;
    std::int16_t m_index = -1;
    EObjectKind m_kind;
};

} // namespace Dunmarrow::Data
