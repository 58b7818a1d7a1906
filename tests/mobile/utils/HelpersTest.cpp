#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/InternetChecker.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Random.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/Set.h"
#include "support/platform/Network.h"
#include "support/platform/ScriptedSite.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;

TEST(QXStringUtils, WorksOnCharactersNotBytes) {
    using namespace QXStringUtils;
    EXPECT_EQ(toNormalCase("éCHECS À"), "Échecs à");
    EXPECT_EQ(toNormalCase(""), "");
    EXPECT_EQ(removeAccents("Ação Évian Æñ Ô"), "Acao Evian Aen Ô");
    EXPECT_EQ(removeInvalidCharacters("joão_12!"), "joo_12");
    EXPECT_EQ(length("ação"), 4U);
    EXPECT_EQ(left("ação", 2), "aç");
    EXPECT_EQ(QXStringUtils::truncate("ação", 4), "aç");
}

TEST(QXStringUtils, TrimsSplitsAndMatches) {
    using namespace QXStringUtils;
    EXPECT_EQ(trim(" a b \r"), "a b");
    EXPECT_THAT(split(";a;;", ";"), ElementsAre("", "a", "", ""));
    EXPECT_TRUE(startsWith("--a", "-+"));
    EXPECT_FALSE(startsWith("a--", "x|--"));
    EXPECT_FALSE(endsWith("ab", "a|c"));
    EXPECT_EQ(parseInt(" -12px"), -12);
    EXPECT_EQ(parseInt("99999999999"), std::nullopt);
}

TEST(Random, ASeedFixesTheSequence) {
    Random random(1);
    for (const double state : {40108049.0, 75792675.0, 1803092343.0}) {
        EXPECT_DOUBLE_EQ(random.getNext(), state / 4294967295.0);
    }
    EXPECT_EQ(Random(-1).getNext(), Random(4294967295).getNext());
    EXPECT_NE(Random().getNext(), Random().getNext());
}

TEST(CollectionUtils, RemovesOneOccurrenceForEachItem) {
    Value::List list{"x", 7, "x", "y", "x"};
    CollectionUtils::removeAll(list, {"x", "x", "7", "absent"});
    EXPECT_EQ(CollectionUtils::insertAt(list, 1, "z"), listOf("y", "z", "x"));
    EXPECT_EQ(CollectionUtils::retainAll(list, {"x", "y"}), listOf("y", "x"));
}

TEST(CollectionUtils, ShuffleEmptiesItsListAndReachesEveryOrder) {
    Set orders;
    for (int i = 0; i < 100; ++i) {
        std::vector<int> list{1, 2, 3};
        orders.add(CollectionUtils::shuffle(list));
        ASSERT_TRUE(list.empty());
    }
    EXPECT_THAT(orders.toArray(), testing::UnorderedElementsAre("1,2,3", "1,3,2", "2,1,3", "2,3,1", "3,1,2", "3,2,1"));
}

TEST(InternetChecker, AnswersWithWhatTheProbeBeforeFound) {
    ScriptedSite site;
    const std::string noInternet = tr("noInternet");
    std::string known = noInternet;
    struct Case {
        const char* body;
        int status;
        bool ok;
        std::string message;
    };
    for (const Case& c : std::vector<Case>{{"false;Back at noon", 200, true, "Back at noon"},
                                           {"false;Ignored", 500, false, "Back at noon"},
                                           {"\uFEFF\n<p>Log in&nbsp;here", 200, false, "Back at noon"},
                                           {"true;Ignored", 200, false, noInternet},
                                           {"no separator", 200, true, noInternet},
                                           {"false;OK\n", 200, true, noInternet}}) {
        site.serve("/grid_status.jsp", c.body, c.status);
        EXPECT_EQ(InternetChecker::check(), std::exchange(known, c.message));
        settleNetwork();
        EXPECT_EQ(InternetChecker::internetOk, c.ok) << c.body;
    }
    EXPECT_EQ(InternetChecker::check(), known);
}

} // namespace
} // namespace kelmora::test
