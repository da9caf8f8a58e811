/*
 * Checks the lookup of a road type by environment name: the first added entry that lists the name
 * wins, and the default answers when none does.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class RoadInfoTests : EngineTest
{
    [Fact]
    public void EnvironmentUsesTheFirstRoadInfoThatListsIt()
    {
        var roads = new RoadInfoCollection { _defaultRoadInfo = new RoadInfo { _roadType = RoadType.Circuit } };
        foreach (RoadType type in new[] { RoadType.OffRoad, RoadType.Normal })
            roads.AddRoadInfo(new RoadInfo { _roadType = type, _subEnvironmentsInstanceIDs = [new("Desert")] });
        Assert.Equal(RoadType.OffRoad, Find("Desert"));
        // Names are compared with case, so this one matches no entry and gets the default.
        Assert.Equal(RoadType.Circuit, Find("desert"));

        RoadType Find(string name)
        {
            TrackEnvironment environment = DataAsset.Create<TrackEnvironment>();
            environment.Name = name;
            return roads.FindRoadInfo(environment).RoadType;
        }
    }
}
