/*
 * Reads the shared configuration by key, checking that values answer by their kind and that the
 * caller's default steps in otherwise. A second, separate test checks that script handler entries
 * get consecutive numbers.
 */
#include "engine/director/CCConfiguration.h"

#include "engine/base/CCAutoreleasePool.h"
#include "engine/director/CCScriptSupport.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace orvel2d;

TEST(Configuration, answersByKindOrGivesTheDefault) {
    Stage stage(192, 320);
    const CCConfiguration &configuration = *CCConfiguration::sharedConfiguration();

    EXPECT_GE(configuration.getMaxTextureSize(), 64);
    EXPECT_EQ(configuration.getNumber("gl.max_texture_size", 1), configuration.getMaxTextureSize());
    // A number is not turned into text: asked for as a string, the key yields the default.
    EXPECT_STREQ(configuration.getCString("gl.max_texture_size", "a number"), "a number");
    EXPECT_TRUE(configuration.getBool("gl.supports_NPOT", false));
    EXPECT_TRUE(configuration.getBool("gl.supports_vertex_array_object", false));
    EXPECT_TRUE(configuration.getBool("gl.vendor", false)) << "a text counts as true";

    EXPECT_STREQ(configuration.getCString("orvel2d.x.version", ""), "orvel2d 2.2.6");
    EXPECT_EQ(configuration.getNumber("orvel2d.x.fps", 60), 60);
    EXPECT_FALSE(configuration.getBool("orvel2d.x.display_fps", false));

    EXPECT_NE(configuration.dumpInfo().find("gl.renderer"), std::string::npos);
}

TEST(ScriptSupport, numbersItsEntries) {
    CCThreadAutoreleasePool pool;
    // Only the distance between two numbers is checked, since entries created earlier in the same
    // process would shift the first one.
    const int first = CCTouchScriptHandlerEntry::create(0, false, 0, true)->getEntryId();
    EXPECT_EQ(CCTouchScriptHandlerEntry::create(0, true, -1, false)->getEntryId(), first + 1);
}
