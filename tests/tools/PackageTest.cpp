/*
 * Tests how a package is made from a folder of sources: which files are made or removed, the bytes
 * they hold, and the faults reported for wrong input. Most tests use Sources, which keeps a source
 * folder and a package folder side by side: a test writes sources, calls pack(), then looks at the
 * faults, the number of files made or a packaged file. Calling pack() again on the same folders is
 * an update. The paths to resources are relative, so the tests must run from the folder that holds
 * it.
 */
#include "tools/pack/Package.h"

#include "platform/PropertyList.h"
#include "tests/support/TemporaryFolder.h"
#include "tools/pack/files.h"
#include "tools/pack/patches.h"
#include "tools/pack/sources.h"

#include <cairo.h>
#include <gmock/gmock.h>

namespace {

using namespace pack;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
namespace fs = std::filesystem;

// Sources of a test's own, with the game's look, and the package made from them.
class Sources {
public:
    Sources() {
        fs::create_directory(source());
        // The target is made absolute because a relative one would be resolved from the link's own
        // folder. The look is linked, not copied, so a test that wrote under source/look would
        // change the game's files.
        fs::create_directory_symlink(fs::absolute("resources/look"), source() / "look");
    }

    void write(const std::string &name, std::string_view text) { m_folder.write("source/" + name, text); }
    // A name that isn't there is passed over without an error, so a misspelt one leaves the
    // sources as they were.
    void remove(const std::string &name) { fs::remove(source() / name); }

    // The faults, without the folder's name.
    std::vector<std::string> pack() {
        // Each call starts with a new Package on the same target, so no object carries over from
        // one update to the next.
        Package package(target());
        std::vector<std::string> faults;
        // Faults come in two ways: update() returns a list, while a thrown SourceError gives its
        // own text alone. Any other exception goes on to the test.
        try {
            faults = package.update(readSources(source()));
        } catch (const SourceError &fault) {
            faults = {fault.what()};
        }
        // Read after the catch, so that a failed update doesn't leave the count of the one before.
        m_made = package.made();
        // Cuts out the source folder wherever it stands, as one fault can name two files.
        // /tmp/x/source/tables/T.csv:2:1 becomes tables/T.csv:2:1; the 1 that is added takes the
        // slash along.
        for (std::string &fault : faults)
            for (size_t at; (at = fault.find(source().string() + '/')) != std::string::npos;)
                fault.erase(at, source().string().size() + 1);
        return faults;
    }

    int made() const { return m_made; }
    // Counts on the temporary folder's path ending in a slash; only then is this the folder that
    // write() fills.
    fs::path source() const { return m_folder.path() + "source"; }
    fs::path target() const { return m_folder.path() + "package"; }
    std::string file(const std::string &name) const { return readFile(target() / name); }

private:
    TemporaryFolder m_folder;
    int m_made = 0;
};

TEST(Package, KeepsItsManifestTrue) {
    Sources sources;
    sources.write("files/top", "a");
    sources.write("files/one/two/deep", "");
    sources.pack();
    // The manifest groups files by folder, "." being the top, and gives each its MD5 and size. An
    // empty file is listed too. This piece includes the brace that closes the whole manifest, so
    // both expectations can end with it.
    const std::string deep = R"("one/two":{"deep":{"md5":"d41d8cd98f00b204e9800998ecf8427e","size":0}}})";
    EXPECT_EQ(sources.file(kManifest), R"({".":{"top":{"md5":"0cc175b9c0f1b6a831c399e269772661","size":1}},)" + deep);
    sources.remove("files/top");
    sources.pack();
    // With its last file gone, the group "." goes as well, instead of staying behind empty.
    EXPECT_EQ(sources.file(kManifest), "{" + deep);
}

TEST(Package, IsNotPublishedTwiceUnderOneVersion) {
    Sources sources;
    const TemporaryFolder served;
    const auto publishAs = [&](const std::string &version, const std::string &notes) {
        sources.write("files/notes", notes);
        sources.write("files/app_internal.json", R"({"res_version": ")" + version + R"(", "ios_version": "1",
            "lib_version": "1", "jni_apk_version": "1", "full_apk_version": "1"})");
        sources.pack();
        publish(sources.target(), served.path());
    };
    publishAs("1.0.1", "first");
    // The version is the same but the notes differ, so publishing is refused.
    EXPECT_THROW(publishAs("1.0.1", "second"), std::runtime_error);
    publishAs("1.0.2", "second");
    // "first" shows that the refused attempt left the served files of 1.0.1 alone, "second" that
    // 1.0.2 lies beside them.
    EXPECT_EQ(served.read("res/1.0.1/notes") + served.read("res/1.0.2/notes"), "firstsecond");
    // An old version may be published again as long as its contents are the same; http_server.json
    // then points back to it.
    publishAs("1.0.1", "first"); // taken back
    EXPECT_THAT(served.read("http_server.json"), testing::HasSubstr(R"("path": "res/1.0.1/")"));
}

TEST(Package, MakesOnlyWhatChanged) {
    Sources sources;
    sources.write("files/notes/read.me", "as it is\r\n");
    sources.write("texts/words.csv", "key,text\nyes,Yes\n");
    sources.write("tables/Ranks.csv", "id\n1\n");
    EXPECT_THAT(sources.pack(), IsEmpty());
    // One file from each of the three sources: a plain copy, a text list and a table.
    EXPECT_EQ(sources.made(), 3);
    EXPECT_EQ(sources.file("notes/read.me"), "as it is\r\n");
    sources.pack();
    EXPECT_EQ(sources.made(), 0);

    sources.write("tables/Ranks.csv", "id\n1\n2\n");
    fs::remove(sources.target() / "notes/read.me");
    sources.pack();
    // One is the table, whose source changed. The other is notes/read.me, whose source did not: a
    // packaged file that has gone missing is made again.
    EXPECT_EQ(sources.made(), 2);

    sources.remove("texts/words.csv");
    sources.pack();
    // A packaged file goes when its source goes, and the rest stay.
    EXPECT_FALSE(fs::exists(sources.target() / "localization/chs/fonts/words.xml"));
    EXPECT_TRUE(fs::exists(sources.target() / "notes/read.me"));
}

TEST(Package, KeepsTheOldFileWhereTheNewSourceIsWrong) {
    Sources sources;
    sources.write("tables/Ranks.csv", "id\n1\n");
    sources.pack();
    std::string old = sources.file("data/Ranks.dat");
    sources.write("tables/Ranks.csv", "id\nfirst\n");
    EXPECT_THAT(sources.pack(), ElementsAre("tables/Ranks.csv:2:1: 'first' is not a whole number"));
    EXPECT_EQ(sources.file("data/Ranks.dat"), old);
    // The source hasn't changed since the last try. Had the failed try been noted as done, this
    // one would skip the file and report nothing.
    EXPECT_FALSE(sources.pack().empty()) << "a fault stays a fault until it is mended";
}

TEST(Package, SaysWhereAPersonWroteSomethingWrong) {
    const std::string pictures = "path,kind,size,arguments\n";
    const std::string sounds = "path,instrument,notes,arguments\n";
    // A fault reads file:line:column, both counted from 1, and leaves out the place where it
    // concerns the file as a whole. Columns count characters, not bytes: in the row 1,金,币 the
    // third cell starts at column 5, although 金 takes three bytes. For a misspelt name the fault
    // may add a near one, as 'Sport' for 'Sprot'.
    const struct {
        const char *file;
        std::string text;
        const char *fault;
    } cases[] = {
        {"tables/T.csv", "id,name:text\n1,\"a\n", ":2:3: this text has no closing quote"},
        {"tables/T.csv", "id,name:text\n1,\"a\"b\n",
         ":2:6: a comma is missing after the closing quote; a quote inside a "
         "text is doubled"},
        {"tables/T.csv", "id,name:text\n1,金,币\n",
         ":2:5: this row has 3 cells, the table 2 columns; a text with a comma "
         "stands in quotes"},
        {"tables/T.csv", "id,rate:real\n1,\n", ":2:3: a number is missing"},
        {"tables/T.csv", "id,rate:real\n1,nan\n", ":2:3: 'nan' is not a number"},
        {"tables/T.csv", "id\n3000000000\n", ":2:1: 3000000000 is too large for a table"},
        {"tables/T.csv", "id,name:string\n1,a\n",
         ":1:4: a column is written 'name', 'name:text' or 'name:real'; 'name[3]' is a run of three, 'name=0' the same "
         "in every row"},
        {"tables/T.csv", "id,costs[3]\n1,5 6 7 8\n", ":2:9: there are only 3 columns for these values"},
        {"tables/T.csv", "id,costs[3]\n1,5 x ...\n", ":2:5: 'x' is not a whole number"},
        {"tables/T.csv", "id\n", ": a table has a line of column names and at least one row"},
        {"tables/T.csv", "id,name:text\n1,\xFF\n", ":2:3: this is not UTF-8 text"},
        {"texts/t.csv", "key,text\n# first\n1,One\n\n1,Two\n", ":5:1: line 3 has the key '1' too"},
        {"texts/t.csv", "key,text\n1,\n", ":2:3: the text of '1' is missing; the game would show nothing"},
        {"questions.csv", "subject,question,answer,wrong,wrong,wrong\nSprot,Q,a,b,c,d\n",
         ":2:1: no subject is named 'Sprot'; did you mean 'Sport'?"},
        {"questions.csv", "subject,question,answer,wrong,wrong,wrong\nSport,Q,a,b,c\n",
         ":2:13: a question has four answers"},
        {"questions.csv", "subject,question,answer,wrong,wrong,wrong\nSport,Q,a,b,c,a\n",
         ":2:15: the answer 'a' is there twice"},
        {"texts/t.csv", "key,words\n1,One\n", ":1:5: the first line must name the columns: key,text"},
        {"pictures/p.csv", "a.png,hero,100x100,1\n",
         ": the first line must name the columns: path,kind,size,arguments"},
        {"pictures/p.csv", pictures + "a.png,hreo,100x100,1\n",
         ":2:7: no kind of picture is named 'hreo'; did you mean 'hero'?"},
        {"pictures/p.csv", pictures + "a.png,icon,50x50,swrd\n",
         ":2:18: no shape is named 'swrd'; did you mean 'sword'?"},
        {"pictures/p.csv", pictures + "a.png,icon,50x50,sword,accent=glod\n",
         ":2:31: no colour is named 'glod'; did you mean 'gold'?"},
        {"pictures/p.csv", pictures + "a.png,icon,50x50,sword,pressed\n", ":2:24: 'icon' has no use for 'pressed'"},
        {"pictures/p.csv", pictures + "a.png,hero,100x100\n", ":2:7: 'hero' needs the hero's number"},
        {"pictures/p.csv", pictures + "a.png,frame,124x124,7\n", ":2:21: a quality lies between 1 and 6"},
        {"pictures/p.csv", pictures + "a.png,hero,100,1\n",
         ":2:12: '100' is not a size; one is written 100x100, or "
         "'100x100 at 20 30' for a part"},
        {"pictures/p.csv", pictures + "a.png,hero,99999x100,1\n",
         ":2:12: '99999x100' is not a size; one is written "
         "100x100, or '100x100 at 20 30' for a part"},
        {"pictures/p.csv", pictures + "a_[3-1].png,hero,100x100,*\n",
         ":2:1: a row of pictures is written name_[001-012].png"},
        {"pictures/p.csv", pictures + ",hero,100x100,1\n",
         ":2:1: a line without a path adds to the picture above it; "
         "there is none"},
        {"pictures/p.csv", pictures + "a.jpg,hero,100x100,1\n",
         ":2:1: a picture's path ends in .png, a font's in .fnt"},
        {"screens/s.ui", "# a screen\nbuton 1,1\n", ":2:1: no kind is named 'buton'; did you mean 'button'?"},
        {"screens/s.ui", "label \"金\" 1,1 glow=3\n", ":1:20: no word for 'label' is named 'glow'"},
        {"screens/s.ui", "label 1,1 \"a\n", ":1:11: this text has no closing quote"},
        {"screens/s.ui", "label 1,1\n\tlabel 2,2\n", ":2:1: lines are indented and parted by blanks, not by tabs"},
        {"screens/s.ui", "label 1,1 \"金\t币\"\n", ":1:13: lines are indented and parted by blanks, not by tabs"},
        {"screens/s.ui", "panel\n    label\n  label\n",
         ":3:3: this line is indented less than the one above, yet like none before"},
        {"screens/s.ui", "label 1,1 2,2\n", ":1:11: the place is said twice"},
        {"screens/s.ui", "label 1,up\n", ":1:9: 'up' is not a number"},
        {"screens/s.ui", "image 1,1\n", ":1:1: 'image' needs a size, such as 100x100, or a picture"},
        {"screens/s.ui", "image btn/none\n", ":1:7: no picture is named 'btn/none'"},
        {"screens/s.ui", "label colour=glod\n", ":1:14: no colour is named 'glod'; did you mean 'gold'?"},
        {"screens/s.ui", "label #5\nimage 9x9\ngroup\n  label #5\n",
         ":4:9: #5 stands in line 1 already; of two in one parent the game finds only the first"},
        {"screens/s.ui", "kind place label {text} {icon}\nplace \"Home\"\n", ":2:1: 'place' needs icon="},
        {"screens/s.ui", "label #[1-3] \"[a|b]\"\n", ":1:14: these are 2, those before them 3"},
        {"screens/s.ui", "label #[3-1] \"[3-1]\"\n", ":1:7: several at once are written [1-6] or [one|other]"},
        {"screens/s.ui", "label opacity=50\n", ":1:15: opacity lies between 0 and 1"},
        {"screens/s.ui", "label\nscreen 9x9\n", ":2:1: only the first line can tell of the screen itself"},
        {"screens/kinds.ui", "label\n", ":1:1: kinds.ui holds kinds alone: 'kind NAME WIDGET'"},
        {"figures/f.fig", "hero a size=1 moves=m\n", ":1:1: 'hero' needs look=, such as look=7"},
        {"figures/f.fig", "hero a look=1 size=1 moves=m\n", ":1:28: no list of moves is named 'hero m'"},
        {"figures/f.fig", "hero a look=1 size=1 moves=m turn=9\n", ":1:35: no word for 'hero' is named 'turn'"},
        {"figures/f.fig", "moves hero m\n  loose hed 2 0.3 60\n",
         ":2:9: no part of a puppet is named 'hed'; did you mean 'head'?"},
        {"figures/f.fig", "moves hero m\n  huxi 0 loops\n    0 stand\n", ":2:8: a movement lasts 1 to 36000 frames"},
        {"figures/f.fig", "moves hero m\n  huxi 9\n    4 stand\n", ":2:3: a movement begins with a pose at frame 0"},
        {"figures/f.fig", "moves hero m\n  huxi 9\n    0 stand arm+4\n",
         ":3:13: no part of a puppet is named 'arm'; did you mean 'armL'?"},
        {"figures/f.fig", "effect a\n  picture b burst 9x9 gold\n  play 9\n    b 0 12\n",
         ":4:9: keys stand in their order and within the movement's 9 frames"},
        {"figures/f.fig", "kind k\n  picture b burst 9x9 {colour}\neffect a k\n", ":3:1: 'effect' needs colour="},
        {"figures/f.fig", "kind k\n  play {length=9}\n    b 0\neffect a k lenght=5\n",
         ":4:19: no word for 'effect' is named 'lenght'; did you mean 'length'?"},
        {"figures/f.fig", "kind k\n  play 9\nkind k\n  play 9\n", ":3:6: there is a kind of that name already"},
        {"figures/f.fig", "effect a_[1-1]\n",
         ":1:1: a figure needs a movement, such as 'play 30' with its cards below"},
        {"figures/f.fig", "effect a\n", ":1:1: a figure needs a movement, such as 'play 30' with its cards below"},
        {"sounds.csv", "a.wav,harp,A4\n", ": the first line must name the columns: path,instrument,notes,arguments"},
        {"sounds.csv", sounds + "a.mp3,harp,A4\n", ":2:1: an effect's path ends in .wav, that of music in .ogg"},
        {"sounds.csv", sounds + ",harp,A4\n", ":2:1: a line without a path adds to the sound above it; there is none"},
        {"sounds.csv", sounds + "a.wav,hrap,A4\n", ":2:7: no instrument is named 'hrap'; did you mean 'harp'?"},
        {"sounds.csv", sounds + "a.wav,harp\n", ":2:7: a voice has an instrument and notes"},
        {"sounds.csv", sounds + "a.wav,harp,A4 H4\n",
         ":2:12: 'H4' is no note; one is written F#4, x, or with chords 1 3 5 7 8 …, 0 or c"},
        {"sounds.csv", sounds + "a.wav,harp,A4 5\n",
         ":2:12: '5' is no note; one is written F#4, x, or with chords 1 3 5 7 8 …, 0 or c"},
        {"sounds.csv", sounds + "a.wav,harp,A4,setp=1\n", ":2:20: 'harp' has no use for 'setp='"},
        {"sounds.csv", sounds + "a.wav,harp,A4,step=0\n",
         ":2:7: this voice has steps that are too short, or lies outside its song"},
        {"sounds.csv", sounds + "a.ogg,song,Am Hm\n", ":2:12: 'Hm' is no chord; one is written Dm, Bb7 or F/A"},
        {"sounds.csv", sounds + "a.ogg,song,Am,tempo=0\n",
         ":2:7: a song has chords, at most 600 beats a minute, and lasts at most three minutes"},
        {"pictures/p.csv", pictures + "a.png,hero,9x9,1\na.png,hero,9x9,2\n",
         ":3:1: a.png is already made by pictures/p.csv:2:1"},
    };
    for (const auto &[file, text, fault] : cases) {
        // Fresh folders for each case keep the files of one from showing up in another.
        // ElementsAre with one element also demands that there be no second fault, so a single
        // mistake must not set off others.
        Sources sources;
        sources.write(file, text);
        EXPECT_THAT(sources.pack(), ElementsAre(std::string(file) + fault)) << text;
    }
}

TEST(Package, WritesTablesByteForByte) {
    Sources sources;
    // The byte order mark, the remark, the Windows line ends and the blanks after commas must not
    // reach the table. Blanks inside quotes must, and a doubled quote becomes one.
    sources.write("tables/Goods.csv",
                  "\xEF\xBB\xBF# sold\r\nid, name:text, rate:real\r\n-2, \" a, \"\"b\"\" \", 0.5\r\n"
                  "7, 剑, -1\r\n");
    ASSERT_THAT(sources.pack(), IsEmpty());
    using namespace std::string_literals;
    // Numbers take four bytes, lowest first. After the head come the kinds of the columns, 0 for
    // whole, 2 for text and 1 for real, then the rows one after another. -2 is FE FF FF FF and 0.5
    // is 00 00 00 3F. A text has its length in bytes before it, so 剑 counts as 3 and the quoted
    // text, with its blanks, as 8. The suffix s keeps the zero bytes, at which a plain C string
    // would end.
    EXPECT_EQ(sources.file("data/Goods.dat"), "\1\0\0\0\2\0\0\0\3\0\0\0"s // rows and columns
                                              "\0\0\0\0\2\0\0\0\1\0\0\0"s // what the columns hold
                                              "\xFE\xFF\xFF\xFF"s
                                              "\x08\0\0\0 a, \"b\" "s
                                              "\0\0\0\x3F"s
                                              "\7\0\0\0"s
                                              "\3\0\0\0剑"s
                                              "\0\0\x80\xBF"s);
}

TEST(Package, WritesManyColumnsFromFewCells) {
    Sources sources;
    // costs[4] stands for four columns: "5 6" fills the rest with 0, while "7 ..." repeats the 7
    // to the end. Columns with "=" take no cell: x is 3 in both rows, and y[2]=1 gives 1 and 0.
    // That leaves five cells a row.
    sources.write("tables/Short.csv", "id, costs[4], rate[2]:real, name:text, x=3, y[2]=1, z:text=-, p[5]:irt\n"
                                      "1, 5  6, 0.5 ..., a, 8 9 8\n2, 7 ..., , b,\n");
    // The same table written out in full. p[5]:irt goes through its kinds in turn: whole, real,
    // text, whole, real. Numbers pass over the text column, so "8 9 8" becomes 8, 9, an empty
    // text, 8 and 0. An empty cell for a run gives zeros.
    sources.write(
        "tables/Long.csv",
        "id, c1, c2, c3, c4, r1:real, r2:real, name:text, x, y1, y2, z:text, p1, p2:real, p3:text, p4, p5:real\n"
        "1, 5, 6, 0, 0, 0.5, 0.5, a, 3, 1, 0, -, 8, 9, , 8, 0\n"
        "2, 7, 7, 7, 7, 0, 0, b, 3, 1, 0, -, 0, 0, , 0, 0\n");
    ASSERT_THAT(sources.pack(), IsEmpty());
    // The columns are named differently in the two sources, yet the files must match, as names
    // aren't written.
    EXPECT_EQ(sources.file("data/Short.dat"), sources.file("data/Long.dat"));
}

TEST(Package, CountsNumberedTexts) {
    Sources sources;
    sources.write("texts/strings/common.csv", "key,text\n2,\"<b> & \"\n");
    sources.write("texts/strings/shops.csv", "key,text\n11,Eleven\n");
    sources.write("texts/tips.csv", "key,text\nE_1,One\n");
    ASSERT_THAT(sources.pack(), IsEmpty());
    auto strings = platform::parsePropertyList(sources.file("localization/chs/fonts/strings.xml"));
    auto tips = platform::parsePropertyList(sources.file("localization/chs/fonts/tips.xml"));
    ASSERT_TRUE(strings && tips);
    // Both files of the folder strings end up in one list. "Number" is added at the end and holds
    // the highest key, 11, not the count of texts, which is 2.
    EXPECT_THAT(strings->keys, ElementsAre("2", "11", "Number"));
    // Characters that mean something in XML come back unchanged, as does the blank at the end.
    EXPECT_EQ(strings->children[0].text, "<b> & ");
    EXPECT_EQ(strings->children[2].text, "11");
    // Keys that aren't numbers get no "Number".
    EXPECT_THAT(tips->keys, ElementsAre("E_1"));
}

// What the game's own files must keep to, beyond being readable.
TEST(Package, MakesTheGamesOwnSources) {
    TemporaryFolder folder;
    Package package(folder.path() + "package");
    std::vector<Recipe> recipes = readSources("resources");
    std::erase_if(recipes, [](const Recipe &recipe) { return recipe.files[0].ends_with(".ogg"); }); // music takes long
    EXPECT_THAT(package.update(recipes), IsEmpty());

    // The statistics read a blank as a cell below the picture, which repeats its last row.
    cairo_surface_t *digits =
        cairo_image_surface_create_from_png((folder.path() + "package/cc_fps_images.png").c_str());
    // cairo gives a surface in a state of error rather than null, so the status is asked before
    // anything is read from it.
    ASSERT_EQ(cairo_surface_status(digits), CAIRO_STATUS_SUCCESS);
    ASSERT_EQ(cairo_image_surface_get_width(digits), 256);
    ASSERT_EQ(cairo_image_surface_get_height(digits), 32);
    // Row 31 is the last of 32. Rows are a stride apart, which may be more than the width needs.
    const unsigned char *lastRow =
        cairo_image_surface_get_data(digits) + ptrdiff_t(31) * cairo_image_surface_get_stride(digits);
    // Four bytes a pixel make 1024 for the row, and each has to be zero for a blank to show
    // nothing.
    EXPECT_EQ(std::count(lastRow, lastRow + 256 * 4, 0), 256 * 4);
    cairo_surface_destroy(digits);

    // The word list ends at its first blank line.
    std::string words = readFile(folder.path() + "package/data/SensitiveWord.txt");
    EXPECT_TRUE(words.starts_with("\xEF\xBB\xBF"));
    // A doubled line end would be such a blank line and cut off the words after it.
    EXPECT_EQ(words.find("\r\n\r\n"), std::string::npos);
    EXPECT_THAT(words, Not(EndsWith("\n")));
}

} // namespace
