using Zorvik.TrackCommon;

namespace Zorvik.Tests.Presentation;

/// <summary>Objects that travel along a path of 12 m.</summary>
public sealed class FollowPathTests : GameTest
{
    // The object moves one metre per frame. With `Once` and `Clamp`, it starts at 1.5 m. At the end, `Once` returns it to its start. `Clamp` stops it
    // at 11.5 m, because the next step would pass the end.
    [Theory]
    [InlineData(FollowPathWrapMode.Loop, 0f, 1f, 2f, 3f)]
    [InlineData(FollowPathWrapMode.PingPong, 11f, 10f, 9f, 8f)]
    [InlineData(FollowPathWrapMode.Once, 1.5f, 1.5f, 1.5f, 1.5f)]
    [InlineData(FollowPathWrapMode.Clamp, 11.5f, 11.5f, 11.5f, 11.5f)]
    public void WrapModeDecidesWhatHappensAtTheEndOfThePath(FollowPathWrapMode mode, params float[] places)
    {
        FollowPath traveller = Travel(mode, initialDistance: mode is FollowPathWrapMode.Once or FollowPathWrapMode.Clamp ? 1.5f : 0f);
        for (int i = 0; i < 60 && traveller.Transform.Position.Z < 11f - 1e-3f; i++)
            GameLoop.Step();
        if (mode is FollowPathWrapMode.Loop or FollowPathWrapMode.PingPong)
            GameLoop.Step();
        foreach (float place in places)
        {
            GameLoop.Step();
            Assert.Equal(place, traveller.Transform.Position.Z, 0.02f);
        }
    }

    [Fact]
    public void StoppedObjectReturnsToItsOriginalPosition()
    {
        FollowPath traveller = Travel(FollowPathWrapMode.Loop, initialDistance: 3f);
        StepFrames(2);
        // The object travels beside the path, at the offset that it had from its parent.
        Assert.Equal(2f, traveller.Transform.Position.X, 1e-3f);
        Assert.True(traveller.Transform.Position.Z > 3f);
        traveller.Play = false;
        Assert.Equal(new Vector3(2f, 0f, 0f), traveller.Transform.LocalPosition);
    }

    private static FollowPath Travel(FollowPathWrapMode mode, float initialDistance)
    {
        Spline way = new SceneObject("Way").AddComponent<Spline>();
        way.AddVertex();
        way.InsertVertex(1, new SplineVertex { InitialLocalForwardPosition = 12f });
        var traveller = new SceneObject("Traveller").AddComponent<FollowPath>();
        traveller.Transform.LocalPosition = new Vector3(2f, 0f, 0f);
        traveller._spline = way;
        traveller._speed = 60f;
        traveller._wrapMode = mode;
        traveller._initialDistance = initialDistance;
        return traveller;
    }
}
