/*
 * Writes small XML descriptions, turns them into live objects with Make, Clone or a scene load,
 * and checks the fields, links, events and reports that result. The components here are targets
 * for that: their Describe functions give the names a file may use as attributes or child
 * elements, the limits of values and the operations that events can call. An id written with @ has
 * to lead to a part of the new copy, so tests compare links with the copy's own children. The
 * fixture registers the component types first, because an element of an unknown name is reported
 * and left out.
 */
#include "engine/scene/template.h"

#include "engine/scene/scenes.h"
#include "engine/scene/value_types.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

// The gap in the values tells a lookup by name from one by position: Angry has to come out as 5,
// not as 1.
enum class Mood { Calm, Angry = 5 };

struct Prize {
    static void Describe(Fields<Prize>& f) {
        // The report for an unknown field lists these names, so a field added or renamed here
        // changes a text expected further down.
        f("coins", &Prize::coins);
        f("extras", &Prize::extras);
        f("giver", &Prize::giver);
    }
    int coins = 1;
    std::vector<Prize> extras;   // its own kind
    Ref<Object> giver;
};

class Bell : public Component {
public:
    static void Describe(Fields<Bell>& f) {
        f("rung", &Bell::rung);
        f("rungWith", &Bell::rungWith);
        f.Operation("Ring", &Bell::Ring);
        f.Operation("Strike", &Bell::Strike);
    }
    void Ring() { ++rings; }
    void Strike(int force) { rings += force; }

    Event<> rung;
    Event<int> rungWith;
    // Not described, so a file cannot set it; the case with rings="1" counts on being refused.
    int rings = 0;
};

class Coach : public Component {
public:
    static void Describe(Fields<Coach>& f) {
        f("mood", &Coach::mood);
        // Both the range and the type are checked on reading: 2.5 passes, 11 is reported as
        // outside 0 to 10.
        f("speed", &Coach::speed).Range(0, 10);
        f("words", &Coach::words);
        f("color", &Coach::color);
        f("ease", &Coach::ease);
        f("cones", &Coach::cones);
        f("prize", &Coach::prize);
        // A Coach without a bell is logged as soon as it is copied or loaded, which is why the
        // other tests give theirs one even when they are about another field.
        f("bell", &Coach::bell).Required();
        f("team", &Coach::team);
        f("hat", &Coach::hat);
    }
    Mood mood = Mood::Calm;
    float speed = 1;
    std::vector<std::string> words;
    Color color;
    Curve ease;
    std::array<Vec2, 2> cones{};
    Prize prize;
    Ref<Bell> bell;
    std::vector<Ref<Object>> team;
    std::shared_ptr<Template> hat;
};

// A bell that also counts in the dark.
class NightBell final : public Bell {
public:
    static void Describe(Fields<NightBell>& f) {
        // Takes over the fields and operations of Bell. Without it a NightBell would know neither
        // rung nor Ring, and could not step in for a Bell that a file has already wired.
        f.Base<Bell>();
        f("lamp", &NightBell::lamp);
    }
    Ref<Object> lamp;
};

class TemplateTest : public EngineTest {
protected:
    TemplateTest() {
        ComponentType::Register<NightBell>();
        ComponentType::Register<Bell>();
        ComponentType::Register<Coach>();
    }
};

TEST_F(TemplateTest, FieldsOfAllKindsAreReadAndCopied) {
    Content("Hat.xml", R"(<Object name="Hat"/>)");
    // Short forms are mixed in: one number fills a whole vector, so the scale 2 becomes (2, 2, 2)
    // and the cone 3 becomes (3, 3), and lists are split at commas without keeping the blanks. The
    // links point forward, to ids that stand after the Coach.
    Object& made = Make(R"(
        <Object name="Coach" tag="Staff" layer="UI" position="1 2 3" rotation="0 90 0" scale="2">
          <Coach mood="Angry" speed="2.5" words="go, run" color="#FF000080" ease="0 0; 1 2 0 0" cones="1 2, 3" bell="@bell" team="@bell, @left" hat="Hat">
            <prize coins="5" giver="@left">
              <extras>
                <item coins="7"><extras><item/></extras></item>
                <item coins="8"/>
              </extras>
            </prize>
          </Coach>
          <Object name="Bell" id="bell"><Bell rung="@bell.Ring" rungWith="@bell.Strike, @bell.Ring"/></Object>
          <Object name="Left" id="left" active="false"/>
        </Object>)");
    // A copy of a copy: everything must have come along, and point into the second.
    Object& copy = Clone(made);
    // With the original gone, a link that was copied as it stood could not equal a child of the
    // copy.
    DestroyNow(made);

    EXPECT_EQ(copy.Name(), "Coach");
    EXPECT_EQ(copy.tag, "Staff");
    EXPECT_EQ(copy.layer, 5);
    // The file gives Bell no layer of its own; the 5 comes down from its parent.
    EXPECT_EQ(copy.Child("Bell")->layer, 5);
    EXPECT_EQ(copy.LocalPosition(), Vec3(1, 2, 3));
    EXPECT_EQ(copy.LocalScale(), Vec3(2));
    EXPECT_NEAR(copy.LocalEuler().y, 90, 1e-3f);
    EXPECT_FALSE(copy.Child("Left")->IsActiveSelf());

    const Coach& coach = *copy.Get<Coach>();
    EXPECT_EQ(coach.mood, Mood::Angry);
    EXPECT_EQ(coach.speed, 2.5f);
    EXPECT_EQ(coach.words, (std::vector<std::string>{"go", "run"}));
    EXPECT_EQ(coach.color.ToHex(), 0xFF0000u);
    EXPECT_EQ(coach.ease.At(1), 2);
    EXPECT_EQ(coach.cones, (std::array{Vec2(1, 2), Vec2(3, 3)}));
    EXPECT_EQ(coach.prize.coins, 5);
    ASSERT_EQ(coach.prize.extras.size(), 2u);
    EXPECT_EQ(coach.prize.extras[0].extras.size(), 1u);
    // The innermost item has no attributes and keeps the default of 1; it does not inherit the 7
    // of the item around it.
    EXPECT_EQ(coach.prize.extras[0].extras[0].coins, 1);
    EXPECT_EQ(coach.prize.extras[1].coins, 8);
    EXPECT_EQ(coach.hat->Root().Name(), "Hat");

    EXPECT_EQ(coach.prize.giver, copy.Child("Left"));
    EXPECT_EQ(coach.team, (std::vector<Ref<Object>>{copy.Child("Bell"), copy.Child("Left")}));
    ASSERT_EQ(coach.bell, copy.Child("Bell")->Get<Bell>());
    coach.bell->rung();
    EXPECT_EQ(coach.bell->rings, 1);
    coach.bell->rungWith(3);
    // Strike adds the 3 and Ring adds 1, ignoring the value of the event: 1 + 3 + 1 = 5. The other
    // way round, a Strike on an event that gives nothing, is refused among the cases below.
    EXPECT_EQ(coach.bell->rings, 5);
}

TEST_F(TemplateTest, ACopyTakesNoListenersThatCodeHasAdded) {
    Bell& bell = *Make(R"(<Object><Bell id="bell" rung="@bell.Ring"/></Object>)").Get<Bell>();
    // This listener is bound to the original, so if it were copied along, ringing the copy would
    // show in the original's count.
    bell.rung.Add(&bell, &Bell::Ring);
    Bell& copy = Clone(bell);
    copy.rung();
    EXPECT_EQ(copy.rings, 1);
    EXPECT_EQ(bell.rings, 0);
}

TEST_F(TemplateTest, NestedTemplatesAreChangedFromOutsideAndFilledWithContent) {
    // The id "content" marks where the children of a Use go. Clapper therefore lands in Inside,
    // while Desk has no such id and takes Note directly under its root.
    Content("Kit/Bell.xml", R"(
        <Object name="Bell"><Bell id="bell" rung="@bell.Ring"/><Object name="Frame"><Object name="Inside" id="content"/></Object></Object>)");
    Content("Kit/RedBell.xml", R"(<Use template="Kit/Bell" name="RedBell" tag="Red"/>)");
    Content("Kit/Desk.xml", R"(
        <Object name="Desk">
          <Use template="Kit/Bell" id="left" name="Left"/>
          <Use template="Kit/Bell" name="Right" active="false"/>
          <Coach id="coach" bell="@left.bell"/>
        </Object>)");
    // A dotted attribute walks inwards by ids: left.bell.rung means the part left of the desk,
    // then its bell, then that field. The value belongs to the outer file, so @alarm is looked up
    // in the room and not in the kit.
    Object& room = Make(R"(
        <Object name="Room">
          <Use template="Kit/Desk" id="desk" position="0 0 4" coach.speed="3" left.bell.rung="@alarm.Ring" left.content.tag="Open">
            <Object name="Note"/>
          </Use>
          <Use template="Kit/RedBell" bell.enabled="false"><Object name="Clapper"/></Use>
          <Object><Bell id="alarm"/></Object>
        </Object>)");

    Object& desk = *room.Child("Desk");
    EXPECT_EQ(desk.LocalPosition(), Vec3(0, 0, 4));
    EXPECT_FALSE(desk.Child("Right")->IsActive());
    EXPECT_TRUE(desk.Child("Note"));
    EXPECT_EQ(desk.Get<Coach>()->speed, 3);
    EXPECT_EQ(desk.Child("Left")->FindDeep("Inside")->tag, "Open");
    // The change made through left reaches that one copy of Kit/Bell; Right is made from the same
    // template and stays as written.
    EXPECT_EQ(desk.Child("Right")->FindDeep("Inside")->tag, "");
    EXPECT_TRUE(room.Child("RedBell")->FindDeep("Inside")->Child("Clapper"));
    // The id bell stands two files down, in Kit/Bell, and is still reached through Kit/RedBell,
    // which consists of nothing but a Use.
    EXPECT_FALSE(room.Child("RedBell")->Get<Bell>()->IsEnabled());

    Bell& left = *desk.Get<Coach>()->bell;
    EXPECT_EQ(&left.Owner(), desk.Child("Left"));
    left.rung();
    EXPECT_EQ(left.rings, 1);
    // A link given from outside joins the one in the template instead of replacing it, so one call
    // rings both the left bell and the alarm.
    EXPECT_EQ(room.Child("Object")->Get<Bell>()->rings, 1);
}

TEST_F(TemplateTest, AComponentInsideACopyTakesThePlaceOfTheOneItDerivesFrom) {
    Content("Kit/Bell.xml", R"(
        <Object name="Bell"><Bell id="bell" rung="@bell.Ring"/><Coach id="coach" bell="@bell"/><Object name="Lamp" id="lamp"/></Object>)");
    Content("Kit/Tower.xml", R"(<Use template="Kit/Bell" id="low" name="Tower"><NightBell lamp="@low.lamp"/></Use>)");
    const Object& tower = Clone(*Resources::Load<Template>("Kit/Tower"));
    // GetAll counts derived types too, so a NightBell put beside the Bell rather than in its place
    // would give 2.
    EXPECT_EQ(tower.GetAll<Bell>().size(), 1u);
    auto* bell = tower.Get<NightBell>();
    ASSERT_TRUE(bell);
    EXPECT_EQ(bell->lamp, tower.Child("Lamp"));
    // The link was written for the Bell in the inner file; it has to follow the id to the
    // component that took its place.
    EXPECT_EQ(tower.Get<Coach>()->bell, bell);
    bell->rung();
    EXPECT_EQ(bell->rings, 1);
    // The two bells in this attribute differ: the name on the left is looked up inside Tower, the
    // link on the right in this file.
    Object& room = Make(R"(<Object><Use template="Kit/Tower" bell.rung="@bell.Ring"/><Object><Bell id="bell"/></Object></Object>)");
    room.Child("Tower")->Get<NightBell>()->rung();
    EXPECT_EQ(room.Child("Object")->Get<Bell>()->rings, 1) << "its id leads to the new one";
}

TEST_F(TemplateTest, ATemplateNeverWakes) {
    Content("Room.xml", R"(<Object name="Room"><Bell/></Object>)");
    const auto room = Resources::Load<Template>("Room");
    room->Root().SetActive(false);
    // Going from inactive to active would wake the components of a live object, so this is the
    // change that must do nothing here.
    room->Root().SetActive(true);
    EXPECT_FALSE(room->Get<Bell>()->IsRunning());
    EXPECT_EQ(FindObject("Room"), nullptr);
    EXPECT_TRUE(Clone(*room).Get<Bell>()->IsRunning());
}

TEST_F(TemplateTest, WhatCannotBeUsedIsReportedWithItsLineAndLeftOut) {
    Content("Loop.xml", "<Object name=\"Loop\">\n<Use template=\"Loop2\"/></Object>");
    Content("Loop2.xml", "<Object name=\"Loop2\">\n\n<Use template=\"Loop\"/></Object>");
    Content("Broken.xml", "<Object>\n<Bell></Object>");
    // Each part holds one mistake, placed in a file that is otherwise in order. That file already
    // has a Bell with the id "bell", which the links need and which the case of the doubled id
    // relies on.
    const struct {
        const char* part;
        const char* report;
    } cases[] = {
        {R"(<Bel/>)", "there is no component <Bel>"},
        {R"(<Bell rings="1"/>)", "there is no field \"rings\" here; there are: rung, rungWith"},
        {R"(<Coach bell="@bell" speed="fast"/>)", "speed: expected a number, not \"fast\""},
        {R"(<Coach bell="@bell" speed="11"/>)", "speed: 11 is outside 0 to 10"},
        {R"(<Coach bell="@bell" mood="Sad"/>)", "mood: expected one of Calm, Angry, not \"Sad\""},
        {R"(<Coach bell="@bell" team="@bell, @nobody"/>)",
         "item 2: expected \"@\" and the id of a fitting part of this file, not \"@nobody\""},
        {R"(<Coach bell="@bell" hat="Cap"/>)", "hat: expected the path of a resource, without extension, not \"Cap\""},
        {R"(<Coach bell="@bell"><prize coin="1"/></Coach>)", "there is no field \"coin\" here; there are: coins, extras, giver"},
        {R"(<Coach bell="@bell" enabled="no"/>)", "enabled: expected true or false, not \"no\""},
        {R"(<Coach bell="@bell">Go!</Coach>)", "a text has no place here: \"Go!\""},
        {R"(<Bell rung="@bell.Sing"/>)", "\"bell\" offers no operation \"Sing\""},
        {R"(<Bell rung="@horn.Ring"/>)", "there is no part with the id \"horn\""},
        {R"(<Bell rung="@bell.Strike"/>)", "@bell.Strike takes int, the event gives nothing"},
        {R"(<Object colour="red"/>)", "an object has no attribute \"colour\""},
        {R"(<Object id="bell"/>)", "the id \"bell\" stands twice in this file"},
        {R"(<Use template="Chair"/>)", "there is no usable template \"Chair\""},
        {R"(<Use template="Loop" leg.length="2"/>)", "there is no inner part for \"leg.length\""},
    };
    // Loop asks for Loop2, whose third line asks for Loop again while that is still being read.
    // Only this inner Use is dropped: Loop stays usable, and the last case above needs it.
    Resources::Load<Template>("Loop");
    ExpectLogged("Loop2.xml:3: the template \"Loop\" would contain itself");
    Resources::Load<Template>("Broken");
    // Only the place is checked here, not the wording of the complaint.
    ExpectLogged("Broken.xml:2: ");
    for (const auto& one : cases) {
        // The part lands on the third line, after Object and Bell, hence test.xml:3 in each
        // report. Rest comes after it and shows that reading goes on past the mistake.
        Object& made = Make(std::string("<Object>\n<Bell id=\"bell\"/>\n") + one.part + "\n<Object name=\"Rest\"/></Object>");
        ExpectLogged(std::string("test.xml:3: ") + one.report);
        EXPECT_TRUE(made.Child("Rest"));
    }
}

TEST_F(TemplateTest, MissingRequiredLinksAreNamedAtOnce) {
    Make(R"(<Object name="Bench"><Coach/></Object>)");
    ExpectLogged("a copy of Bench:0: Bench (Coach): \"bell\" is missing");
    Content("Scenes/Pitch.xml", "<Scene>\n<Object name=\"Bench\">\n<Coach/></Object></Scene>");
    Scenes::Load("Pitch");
    Frames();
    ExpectLogged("Scenes/Pitch.xml:3: Bench (Coach): \"bell\" is missing");
}

}   // namespace
}   // namespace engine
