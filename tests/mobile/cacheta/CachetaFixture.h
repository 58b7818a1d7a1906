/*
 * Gives the Cacheta tests the open table as a CachetaGameScreen, throwing std::bad_cast for any
 * other screen, and its button's label.
 */
#pragma once

#include "mobile/cacheta/CachetaGameScreen.h"
#include "support/app/RummyTest.h"

namespace kelmora::cacheta {

class CachetaFixture : public test::RummyTest {
protected:
    static CachetaGameScreen& screen() { return dynamic_cast<CachetaGameScreen&>(table()); }
    static std::string buttonLabel() { return table().obj<TextField>("cacheta_na_boa.cacheta_na_boa_text").text(); }
};

} // namespace kelmora::cacheta
