/*
 * Checks that GeneralCurrency compares and subtracts its three amounts one by one.
 */
#include "client/contracts/GeneralCurrency.h"
#include "client/contracts/ICountable.h"
#include "client/contracts/IFluidView.h"
#include "client/contracts/IHolderView.h"
#include "client/contracts/IObject.h"
#include "client/contracts/RegionName.h"
#include "client/contracts/Relationship.h"
#include "client/core/definitions/IContainer.h"

#include <gtest/gtest.h>

using namespace Data;

TEST(GeneralCurrency, ComparesAndSubtractsEachAmount)
{
    // 1 is below 2 but 5 is above 3, so neither a <= b nor a >= b holds.
    GeneralCurrency a{1, 5, 0}, b{2, 3, 0};
    EXPECT_FALSE(a <= b);
    EXPECT_FALSE(a >= b);
    EXPECT_TRUE(a <= a && a >= a);
    // The lowest int minus 1 must wrap to the highest, which plain signed subtraction does not
    // guarantee.
    EXPECT_EQ((GeneralCurrency{0, 0, std::numeric_limits<int>::min()} - GeneralCurrency{1, -2, 1}),
        (GeneralCurrency{-1, 2, std::numeric_limits<int>::max()}));
    EXPECT_EQ(a.GetValue(CurrencyCategory::Prosperity), 5);
    EXPECT_THROW(a.GetValue(CurrencyCategory(3)), std::out_of_range);
}
