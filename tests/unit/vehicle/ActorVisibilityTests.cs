using Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Which cars are in view, so that their wheels have to be moved.</summary>
public sealed class ActorVisibilityTests : EngineTest
{
    [Theory]
    [InlineData(5f, 5f, -3f, true)]
    [InlineData(0.5f, 0.5f, -6f, false)]
    [InlineData(1.2f, 0.5f, 60f, true)]
    [InlineData(1.25f, 0.5f, 60f, false)]
    [InlineData(0.5f, -0.3f, 60f, false)]
    public void CarsInOrNearCameraViewCountAsVisible(float x, float y, float z, bool isInView) =>
        Assert.Equal(isInView, Actor.IsInView(new Vector3(x, y, z)));
}
