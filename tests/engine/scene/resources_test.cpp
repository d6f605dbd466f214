/*
 * Checks which files a path may reach and how long a loaded asset is shared. The tests write small
 * text files into a content folder of their own, partly with links beside them, and load them
 * singly or as a folder. What cannot be loaded gives null, and a folder that may not be read gives
 * an empty list.
 */
#include "engine/scene/resources.h"

#include <fstream>

#include "tests/support/engine_test.h"

namespace engine {
namespace {

using ResourcesTest = EngineTest;

TEST_F(ResourcesTest, NothingOutsideTheContentFolderIsRead) {
    Content("Tips/first.txt", "Pass the ball.");
    std::filesystem::create_directory(folder / "secret");
    std::ofstream(folder / "secret" / "key.txt") << "hidden";
    std::filesystem::create_symlink(folder / "secret", folder / "content" / "Linked");
    std::filesystem::create_symlink(folder / "secret" / "key.txt", folder / "content" / "key.txt");
    std::filesystem::create_symlink(folder / "content" / "Tips", folder / "content" / "Hints");

    // Extra slashes do no harm. Hints is a link too, but it leads to a folder within the content
    // and is followed.
    for (const char* path : {"Tips/first", "/Tips/first", "Tips//first", "Hints/first"}) {
        const auto tip = Resources::Load<TextAsset>(path);
        ASSERT_TRUE(tip) << path;
        EXPECT_EQ(tip->text, "Pass the ball.");
        EXPECT_EQ(tip->Name(), "first");
    }
    const auto absolute = (folder / "secret" / "key").string();
    // Cut at its zero byte, one of these would become Tips/first, which exists. Its length of 15
    // is given so that the string keeps the zero and what follows.
    for (const std::string& path :
         {std::string("../secret/key"), std::string("Tips/../../secret/key"), absolute, std::string("Linked/key"), std::string("key"),
          std::string("..\\secret\\key"), std::string("Tips/first\0.png", 15), std::string("")})
        EXPECT_FALSE(Resources::Load<TextAsset>(path)) << path;
    EXPECT_TRUE(Resources::LoadFolder<TextAsset>("Linked").empty());
    EXPECT_TRUE(Resources::LoadFolder<TextAsset>("../secret").empty());
}

TEST_F(ResourcesTest, AFolderComesInNameOrderWithoutFilesOfOtherKinds) {
    // Written out of order on purpose. JSON counts as text, while sheets, pictures and files in
    // deeper folders are left out.
    for (const char* name : {"c.txt", "a.txt", "b.json", "d.sheet.xml", "e.png", "Deeper/f.txt"})
        Content(std::string("Tips/") + name, name);
    std::string names;
    for (const auto& tip : Resources::LoadFolder<TextAsset>("Tips")) names += tip->text + " ";
    EXPECT_EQ(names, "a.txt b.json c.txt ");
}

TEST_F(ResourcesTest, AnAssetIsSharedWhileSomebodyHoldsIt) {
    Content("tip.txt", "old");
    auto first = Resources::Load<TextAsset>("tip");
    Content("tip.txt", "new");
    Resources::ReleaseUnused();
    EXPECT_EQ(Resources::Load<TextAsset>("tip"), first);
    // The last holder has to let go before ReleaseUnused, or the old text would be handed out
    // again.
    first = nullptr;
    Resources::ReleaseUnused();
    EXPECT_EQ(Resources::Load<TextAsset>("tip")->text, "new");
    EXPECT_FALSE(Resources::Load<TextAsset>("missing"));
}

}   // namespace
}   // namespace engine
