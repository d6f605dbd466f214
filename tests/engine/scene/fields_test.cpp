/*
 * Checks that described records survive the way to JSON and back. Writing and reading both follow
 * a type's Describe, so that one list settles the names, their order and what is read. Card joins
 * two described bases with numbers, an enum, lists, a shared pointer and a reference, and can hold
 * further cards.
 */
#include "engine/scene/value_types.h"

#include "tests/support/engine_test.h"

namespace engine {
namespace {

enum class Rarity : std::uint8_t { Common, Rare };

struct Named {
    static void Describe(Fields<Named>& f) { f("name", &Named::name); }
    virtual ~Named() = default;
    std::string name = "none";
};
struct Counted {
    static void Describe(Fields<Counted>& f) { f("count", &Counted::count); }
    int count = 3;
};
struct Card : Named, Counted {
    static void Describe(Fields<Card>& f) {
        f.Base<Named>();
        f.Base<Counted>();
        f("id", &Card::id);
        f("rarity", &Card::rarity);
        f("worn", &Card::worn);
        f("scores", &Card::scores);
        f("parts", &Card::parts);
        f("twin", &Card::twin);
        f("owner", &Card::owner);
    }
    std::int64_t id = 0;
    Rarity rarity = Rarity::Common;
    bool worn = false;
    std::vector<float> scores;
    std::vector<Card> parts;
    std::shared_ptr<Card> twin;
    Ref<Tracked> owner;
};

TEST(FieldsTest, RecordsGoToJsonInTheirOrderAndBack) {
    Card card;
    card.name = "Ada";
    card.count = 7;
    card.id = 640'000'000'000'000'001;   // more digits than a double keeps
    card.rarity = Rarity::Rare;
    card.worn = true;
    card.scores = {1, 0.5f};
    card.parts.resize(1);
    card.twin = std::make_shared<Card>();
    const std::string text = ToJson(card).ToText();
    EXPECT_EQ(text.substr(0, text.find(",\"parts\"")),
              R"({"name":"Ada","count":7,"id":640000000000000001,"rarity":1,"worn":true,"scores":[1.0,0.5])");
    // An empty reference leaves no member in the text.
    EXPECT_EQ(text.find("owner"), text.npos);

    Card read;
    FromJson(read, *Json::Parse(text));
    // Comparing the texts covers the nested part and the twin too, which is read into an object of
    // its own.
    EXPECT_EQ(ToJson(read).ToText(), text);
    EXPECT_NE(read.twin, card.twin);
}

TEST(FieldsTest, MembersThatAreMissingOrWrongKeepTheirValues) {
    Card card;
    card.parts.resize(2);
    card.parts[0].name = "old";
    // Each value fails in its own way: 5 is no string, 5000000000 is above the int limit of
    // 2147483647, 300 does not fit the enum's single byte, and 1 is no bool. None of them, nor the
    // unknown "new", may keep the parts behind them from being read.
    FromJson(card,
             *Json::Parse(R"({"name": 5, "count": 5000000000, "id": null, "rarity": 300, "worn": 1, "new": 1, "parts": [{"count": 9}]})"));
    EXPECT_EQ(card.name, "none");
    EXPECT_EQ(card.count, 3);
    EXPECT_EQ(card.rarity, Rarity::Common);
    EXPECT_FALSE(card.worn);
    ASSERT_EQ(card.parts.size(), 1u);
    EXPECT_EQ(card.parts[0].name, "none");   // a new item, not the old one changed
    EXPECT_EQ(card.parts[0].count, 9);
}

}   // namespace
}   // namespace engine
