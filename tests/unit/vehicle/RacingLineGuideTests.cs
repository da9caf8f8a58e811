using Vehicle;
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Tests the strips that show the racing line on the road, up to 150 m ahead of a car.</summary>
public sealed class RacingLineGuideTests : EngineTest
{
    private const float Radius = 45f;
    private const float Straight = 900f;

    [Theory]
    [InlineData(1f, 0.5f, 150f, 100)]
    [InlineData(2f, 0.5f, 150f, 60)]
    [InlineData(1f, 0.5f, 150.75f, 100)]
    [InlineData(-1f, 0f, 150f, 0)]
    public void RacingLineGuideHasAsManyStripsAsFitItsLength(float length, float interval, float totalLength, int count)
    {
        var options = DataAsset.Create<RacingLineDrawOptions>();
        options.ImageLength = length;
        options.ImageInterval = interval;
        options.TotalLength = totalLength;
        Assert.Equal(count, options.ImageCount);
    }

    /// <summary>Distance to the bend in metres, and speed in m/s. Slow or distant cars needn't brake.</summary>
    [Theory]
    [InlineData(100f, 75f, true)]
    [InlineData(100f, 8f, false)]
    [InlineData(400f, 75f, false)]
    public void RacingLineGuideIsRedInBrakingZones(float distance, float velocity, bool isRed)
    {
        RacingLine line = Lines.Oval(Straight, Radius);
        RacingLineItem place = line.Items.First(item => item.Distance >= Straight / 2f - distance);
        CarDynamics car = new LineRoad(line).Add(place.Position, Quaternion.LookRotation(place.Forward).EulerAngles.Y);
        StepFrames(5);
        var options = DataAsset.Create<RacingLineDrawOptions>();
        options._firstFadeInDelay = 0f;
        options._colorCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        var guide = new RacingLineMesh(car, options, layer: 0, 1f, 1f, ratios: null);
        car.InitializeLongitudinalVelocity(2, velocity);
        for (int i = 0; i < 60; i++)
            Assert.True(guide.TryUpdate(Clock.FixedStep));
        Color[] colors = [.. guide.MeshSceneObject.GetComponent<MeshFilter>()!.SharedMesh!.Colors];
        Assert.Equal(400, colors.Length);
        Assert.Equal(isRed, colors.Any(static color => color is { R: > 0.9f, G: < 0.3f, A: > 0.9f }));
        // The strips are transparent at the car's nose.
        Assert.Equal(0f, colors[0].A);

        guide.ShowMesh(shown: false, fadeTime: 0f);
        Assert.False(guide.TryUpdate(Clock.FixedStep));
        guide.Destroy();
    }
}
