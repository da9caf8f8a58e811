using Zorvik.Assets.Series;
using Zorvik.Kivo.Race;
using Zorvik.Tests.Game;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Race;

/// <summary>The forbidden short cuts on the shipped circuits.</summary>
public sealed class CornerCutTests : ShippedGameTest
{
    private const float HalfCar = 1f;

    [Fact]
    public void RacingLineNeverTouchesACornerCutTrigger()
    {
        int cuts = 0;
        foreach (CircuitPlan circuit in SeriesCircuits.All)
        {
            GameLoop.Stop();
            GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = ShippedFolder });
            Downloaded.Open();
            Scenes.Load(circuit.LevelName);
            StepFrames(1);
            RacingLine line = Scenes.FindComponent<RacingLineComponent>()!.RacingLine!;
            foreach (CornerCutTrigger cut in Scenes.FindComponents<CornerCutTrigger>())
            {
                cuts++;
                Assert.All(line.Items, item =>
                {
                    foreach (float side in new[] { -HalfCar, HalfCar })
                    {
                        Vector3 way = cut.Transform.Rotation.Inverse * (item.Position + item.Right * side - cut.Transform.Position);
                        Assert.False(
                            MathF.Abs(way.X) * 2f < cut.Size.X && MathF.Abs(way.Z) * 2f < cut.Size.Z,
                            $"{circuit.Name}: {cut.Name} lies in the way"
                        );
                    }
                });
            }
        }
        Assert.True(cuts > SeriesCircuits.All.Length, $"Only {cuts} corners can be cut");
    }
}
