using Zorvik.Assets;
using Zorvik.Assets.Circuits;

namespace Zorvik.Tests.Tracks;

public sealed class LandTests
{
    /// <summary>Two sections of Valdoro's road lie close together, one about 35 m higher. The land must not cover the lower section.</summary>
    [Fact]
    public void LandStaysBelowTheRoadside()
    {
        Road road = Valdoro.Design.BuildRoad();
        Roadside sides = Valdoro.Design.BuildRoadside(road);
        var land = new Land(road, sides, [], Valdoro.Design.Landscape);
        for (int i = 0; i < road.Count; i++)
        {
            for (int side = -1; side <= 1; side += 2)
            {
                foreach (float behindBarrier in new[] { -2f, 0f, 0.9f })
                {
                    Vector3 ground = sides.Ground(i, side, sides.Barrier(i, side) + behindBarrier);
                    Assert.InRange(land.HeightAt(ground.X, ground.Z), float.MinValue, ground.Y);
                }
            }
        }
    }
}
