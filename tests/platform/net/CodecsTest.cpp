/*
 * Pins the URL, JSON and cryptography helpers to exact results for good and bad input, in tests
 * that share no state and run in any order.
 */
#include "platform/net/Crypto.h"
#include "platform/net/Json.h"
#include "platform/net/Url.h"

#include <gmock/gmock.h>

namespace kelmora {
namespace {

TEST(Url, encodesAndDecodes) {
    EXPECT_EQ(url::encode("a b&é/~"), "a%20b%26%C3%A9%2F~");
    // A percent sign without two hex digits after it stays as it is, so %zz and %4 survive while
    // %41 becomes A.
    EXPECT_EQ(url::decode("%C3%A9%zz%4%41"), "é%zz%4A");
    // UTF-16 units below 256 become %XX and larger ones %uXXXX, so the emoji leaves as both halves
    // of its surrogate pair.
    EXPECT_EQ(url::escape("a@*_+-./ ~é€😀"), "a@*_+-./%20%7E%E9%u20AC%uD83D%uDE00");
    const std::map<std::string, std::string> pairs{{"a", "2"}, {"b c", "x=+"}, {"feed", ""}};
    // The later a wins, only the first = splits a pair, and the empty pair between && is dropped.
    EXPECT_EQ(url::parseQuery("a=1&b+c=x=%2B&&feed&a=2"), pairs);
}

TEST(Url, onlyHttpAndHttpsAreWebAddresses) {
    for (const char* address : {"http://a.example", "HTTPS://a.example:8/x?y=%u20AC z", "http://127.0.0.1?x"})
        EXPECT_TRUE(url::isWeb(address)) << address;
    for (const char* address : {"", "a.example", "file:///etc/passwd", "javascript:go('http://a')", "http:///x",
                                " http://a.example", "market://details?id=x"})
        EXPECT_FALSE(url::isWeb(address)) << address;
}

TEST(Json, readsLenientlyAndWritesBack) {
    const std::string text = R"({"big":1767268800000,"list":[true,null,"é"],"order":"10"})";
    const Json json = Json::parse(text);
    EXPECT_EQ(json.dump(), text);
    EXPECT_EQ(json["order"].integer(), 10);
    EXPECT_EQ(json["big"].text(), "1767268800000");
    // The number exceeds 32 bits and gives 0, not its truncated low bits.
    EXPECT_EQ(json["big"].integer(), 0);
    EXPECT_TRUE(json["list"].items().at(0).isTrue());
    EXPECT_TRUE(json["absent"]["deeper"].items().empty());
    EXPECT_TRUE(Json::parse("{broken").isNull());
    EXPECT_TRUE(Json::parse(std::string(100000, '[')).isNull());
}

TEST(Crypto, matchesTheStandardsVectors) {
    EXPECT_EQ(crypto::toHex(crypto::hmacSha256("Jefe", "what do ya want for nothing?")),
              "5BDCC146BF60754E6A042426089575C75A003F089D2739839DEC58B964EC3843");
    EXPECT_EQ(crypto::toBase64("fooba"), "Zm9vYmE=");
    EXPECT_NE(crypto::randomBytes(16), crypto::randomBytes(16));
}

} // namespace
} // namespace kelmora
