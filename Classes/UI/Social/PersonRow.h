#pragma once

#include "Classes/UI/Shared/ListRow.h"
#include "Classes/UI/Social/People.h"

namespace Dunmarrow {

// The row of the friends' mail and of the search: somebody, and one verb for him, or the word that it is done. His
// portrait leads to his team.
class PersonRow : public ListRow {
public:
    bool init() override;

protected:
    enum RowTag : int { Decline = 1, Verb, Power, Level, Name, Head = 7 };

    void show(const Data::CFriend &someone, const char *verb);
    void showDone(const char *word);

    virtual Data::CFriend *person() const = 0; // null when he is gone
    virtual void onVerb(Data::CFriend &someone) = 0;
    virtual void onDecline() {} // its button is hidden unless a row shows it

private:
    PersonView m_person;
};

} // namespace Dunmarrow
