#include "engine/motion/clips.h"

#include "engine/render/renderers.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

class ClipPlayerTest : public EngineTest {
protected:
    // An object with a lamp below it; notes what its player says.
    ClipPlayer& Play(std::string_view clip) {
        Content("Test.clip.xml", clip);
        Object& object =
            Make("<Object><ClipPlayer playsOnEnable='false' clip='Test'/><Object name='Lamp'><SpriteRenderer/></Object></Object>");
        auto& player = *object.Get<ClipPlayer>();
        player.reached.Add([this](std::string name) { heard += name + " "; });
        player.ended.Add([this] { heard += "end "; });
        player.Play();
        return player;
    }
    std::string heard;
};

TEST_F(ClipPlayerTest, MovesFieldsOfEveryKind) {
    auto& player = Play(R"(<Clip length="1">
        <Track field="position.y" keys="0 0 2 2; 1 2 2 2"/>
        <Track field="rotation.y" keys="0 0 400 400; 1 400 400 400"/>
        <Track field="scale" keys="0 1; 0.5 3; 1 1"/>
        <Track object="Lamp" component="SpriteRenderer" field="color.a" keys="0 1 -1 -1; 1 0 -1 -1"/>
        <Track object="Lamp" component="SpriteRenderer" field="sortingOrder" keys="0 0 10 10; 1 10 10 10"/>
        <Track object="Lamp" component="SpriteRenderer" field="color" values="0 #102030; 0.4 #405060"/>
        <Track object="Lamp" component="SpriteRenderer" field="flipX" keys="0 0; 0.1 1"/>
    </Clip>)");
    player.Owner().SetLocalPosition({7, 0, 0});
    Frames(30);
    const auto& lamp = *player.Owner().Child("Lamp")->Get<SpriteRenderer>();
    EXPECT_LT(glm::distance(player.Owner().LocalPosition(), Vec3(7, 1, 0)), 0.01f) << "x is not the clip's";
    EXPECT_NEAR(player.Owner().LocalEuler().y, 200, 0.5f);
    EXPECT_NEAR(player.Owner().LocalScale().z, 3, 0.01f);
    EXPECT_EQ(lamp.sortingOrder, 5);
    EXPECT_EQ(lamp.color.ToHex(), 0x405060u);
    EXPECT_TRUE(lamp.flipX);
}

TEST_F(ClipPlayerTest, TellsEventsInOrderAndItsEnd) {
    auto& player = Play("<Clip length='0.5'><Event time='0.3' name='late'/><Event name='start'/><Event time='0.5' name='last'/></Clip>");
    Frames(2);
    EXPECT_EQ(heard, "start ");
    Seconds(1);
    EXPECT_EQ(heard, "start late last end ");
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(ClipPlayerTest, GoesRound) {
    auto& player = Play(
        "<Clip length='0.1' loops='true'><Track field='position.x' keys='0 0 10 10; 0.1 1 10 10'/><Event time='0.05' name='x'/></Clip>");
    player.speed = 3;
    Seconds(1);   // 30 rounds
    EXPECT_EQ(heard.size(), 60u);
    player.Seek(0.46f);
    EXPECT_NEAR(player.Owner().LocalPosition().x, 0.6f, 0.01f);
}

TEST_F(ClipPlayerTest, AListenerMayStopOrRestartIt) {
    auto& player = Play("<Clip length='0.1'><Event name='a'/><Event name='b'/></Clip>");
    int rounds = 0;
    player.reached.Add([&](const std::string& name) {
        if (name == "a" && ++rounds < 3) player.Play();
        else if (name == "a") player.Stop();
    });
    Seconds(1);
    EXPECT_EQ(heard, "a a a ");
}

TEST_F(ClipPlayerTest, MissingThingsAreNamed) {
    Play(R"(<Clip length="1">
        <Track component="Lantern" field="color" keys="0 0"/>
        <Track component="SpriteRenderer" field="glow" keys="0 0"/>
        <Track field="position.x"/>
        <Track object="Lamb" field="position" keys="0 1"/>
    </Clip>)");
    ExpectLogged("Test.clip.xml:2");
    ExpectLogged("Test.clip.xml:3");
    ExpectLogged("Test.clip.xml:4");
    ExpectLogged("nothing to move for \"Lamb\"");
    Frames(3);
}

}   // namespace
}   // namespace engine
