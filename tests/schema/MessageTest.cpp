#include <gtest/gtest.h>

#include "schema/Build.h"
#include "schema/InstanceRecord.h"

TEST(Message, ARecordComesBackAsItWasBuilt)
{
    zell::servermsg::GenericFluidT fluid;
    schema::InstanceRecord instance{.nameId = 5, .id = 77, .parentId = 12};
    fluid.instance = instance.ToWire();
    fluid.curr_volume = 150;

    auto message = schema::OpenServerMessage(schema::ServerMessage(fluid));
    ASSERT_TRUE(message && message->msg_as_GenericFluid());
    EXPECT_EQ(message->msg_as_GenericFluid()->curr_volume(), 150);
    EXPECT_EQ(schema::InstanceRecord::FromWire(*message->msg_as_GenericFluid()->instance()), instance);
}
