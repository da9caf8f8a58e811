using Zorvik.Assets.Circuits;

namespace Zorvik.Tests.Assets;

public sealed class OccludersTests : EngineTest
{
    private const float Reach = 100f;

    /// <summary>Rays from inside a closed sphere must be blocked in every direction. A single missing triangle would let light through.</summary>
    [Fact]
    public void ClosedShapeBlocksRaysFromInsideInEveryDirection()
    {
        var ball = new Occluders(Shapes.Sphere(5f, 24, 12));
        for (int turn = 0; turn < 360; turn += 7)
        {
            for (int height = -85; height < 90; height += 7)
            {
                Vector3 way = Quaternion.Euler(height + 0.3f, turn + 0.3f, 0f) * Vector3.Forward;
                Assert.False(ball.IsFree(Vector3.Zero, way, Reach), $"{turn}° round, {height}° up");
                Assert.True(ball.IsFree(Vector3.Zero, way, 4f));
                Assert.True(ball.IsFree(way * 6f, way, Reach));
            }
        }
    }
}
