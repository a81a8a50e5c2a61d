/*
 * Checks that an exception shows its kind and message together and that its copies own their
 * nested causes.
 */
#include "Classes/Common/Exceptions.h"

#include <gmock/gmock.h>

using Dunmarrow::Exception;
using Dunmarrow::IOException;
using Dunmarrow::Net::NetException;

TEST(Exceptions, sayTheirKindAndMessage) {
    const NetException failure("send data failed!", -3);
    EXPECT_STREQ(failure.what(), "Net Exception");
    EXPECT_EQ(failure.GetDisplayText(), "Net Exception: send data failed!");
    EXPECT_EQ(failure.code(), -3);
    EXPECT_EQ(NetException().GetDisplayText(), "Net Exception");
    EXPECT_STREQ(IOException().what(), "I/O error");
    EXPECT_STREQ(Dunmarrow::RuntimeException().what(), "Runtime exception");
    // The call goes through a base reference and still has to give the name of the dynamic type.
    EXPECT_STREQ(static_cast<const Exception &>(failure).GetClassName(), typeid(NetException).name());
}

TEST(Exceptions, rethrowKeepsTheKind) {
    const NetException failure("lost", 7);
    const Exception &seen = failure;
    try {
        // A plain "throw seen" would copy only the Exception part, and the handler for
        // NetException below would not catch it.
        seen.Rethrow();
    } catch (const NetException &caught) {
        EXPECT_EQ(caught.code(), 7);
    }
}

TEST(Exceptions, copiesHoldCausesOfTheirOwn) {
    auto failure = std::make_unique<IOException>("read", 1);
    failure->setNested(NetException("reset", 2));
    const IOException copy = *failure;
    ASSERT_TRUE(copy.nested());
    EXPECT_NE(copy.nested(), failure->nested());
    // The original goes first, so a copy that merely pointed to its cause would read freed memory
    // below.
    failure.reset();
    EXPECT_EQ(copy.nested()->GetDisplayText(), "Net Exception: reset");
    EXPECT_FALSE(copy.nested()->nested());
}
