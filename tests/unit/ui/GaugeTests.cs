/*
 * Drives three canvas widgets frame by frame and checks what they draw: a gauge that animates its
 * fill, a gauge that shows the difference between two values, and a spider graph. Each test builds
 * its widget on the Canvas, sets values, lets StepFrames run the animation and then reads fill
 * amounts or positions. Events are collected in _received, which starts empty because xUnit
 * constructs the class anew for each test.
 */
using Zorvik.Assets.Ui;
using Zorvik.UI;
using static Zorvik.UI.GaugeCompare;

namespace Zorvik.Tests.Ui;

public sealed class GaugeTests : UiTest
{
    private readonly List<string> _received = [];

    public GaugeTests() => StaticConstructorAttribute.Initialize();

    [Fact]
    public void GaugeAnimatesToItsValueAndFinishesOnce()
    {
        Gauge gauge = Canvas.RunningGauge();
        gauge.Value = 0.8f;
        gauge.Value = 1.2f;
        // 1.2 is more than a full gauge, and the fill stays at 0.8 instead of going to 1.
        Assert.Equal(0.8f, gauge.FrontImage!.FillAmount);
        gauge.AnimationFinished += () => _received.Add("done");
        gauge.SubOverTime(0.6f, 0.2f);
        StepFrames(7);
        // The target is 0.8 - 0.6 = 0.2, so a value from 0.3 to 0.7 proves that the gauge is still
        // on its way.
        Assert.InRange(gauge.Value, 0.3f, 0.7f);
        StepFrames(20);
        Assert.Equal((0.2f, 1), (MathF.Round(gauge.FrontImage.FillAmount, 3), _received.Count));

        // The gauge may be destroyed during its animation.
        gauge.SetValueAnimated(1f);
        StepFrames(2);
        EngineObject.Destroy(gauge.SceneObject);
        StepFrames(30);
        Assert.Single(_received);
    }

    [Fact]
    public void GaugeCompareShowsTheDirectionOfTheDifference()
    {
        (float Standard, float Other, ComparisonDirection Direction)[] cases =
        [
            (0.5f, 0.5004f, ComparisonDirection.Still),
            (0f, 0f, ComparisonDirection.Still),
            (0f, 0.1f, ComparisonDirection.Bonus),
            (0.5f, 0.6f, ComparisonDirection.Bonus),
            (0.5f, 0.4f, ComparisonDirection.Malus),
        ];
        foreach ((float standard, float other, ComparisonDirection direction) in cases)
            Assert.Equal(direction, ComputeDirection(standard, other, 0.001f));

        GaugeCompare gauge = Canvas.Comparison();
        gauge.SetStandardAndComparisonValues(0.50049f, 0.6f, smooth: false);
        Assert.Equal(0.5f, gauge.StandardValue, 1e-5f);
        // The second image covers only the difference, 0.6 - 0.5 = 0.1, and starts where the
        // standard value ends, at half the width.
        Assert.Equal(0.1f, gauge.ImageComparison.FillAmount, 1e-4f);
        Assert.Equal(gauge.ImageStandard.UiRect.Size.X * 0.5f, gauge.ImageComparison.UiRect.LocalPosition.X, 0.01f);
        gauge.ComparisonDirectionChanged += direction => _received.Add($"{direction}");
        gauge.SetComparisonValue(0.8f, smooth: true);
        StepFrames(30);
        gauge.SetComparisonValue(0.2f, smooth: true);
        StepFrames(30);
        Assert.Equal(0.2f, gauge.ComparisonValue, 1e-5f);
        Assert.Equal("Malus", _received[^1]);
        // Falling from 0.8 to 0.2 crosses the standard value once, so the animation reports Malus
        // once, not in each frame.
        Assert.Single(_received, static direction => direction == "Malus");
    }

    [Fact]
    public void SpiderGraphPlacesItsValuesAroundTheCentre()
    {
        SpiderGraph graph = Canvas.Spider(5, 160f);
        graph.Initialize(0);
        ExpectError("Can not initialize spidergraph with 0 parameters");
        graph.Initialize(5);
        Assert.All(graph._dotList, static dot => Assert.Equal(10f, dot.LocalPosition.Length, 0.01f));
        graph.SetPositions([0.1f, 1f, 0f, 0f, 0f], instant: false, 0.2f);
        StepFrames(30);
        // A value of 0 lies 10 from the centre and a value of 1 lies 160 from it. The scale
        // between them isn't linear: 0.1 lands at about 70.6, not at 25.
        Assert.True((graph._dotList[0].LocalPosition - new Vector3(0f, 10f + 0.4037f * 150f, 0f)).Length < 0.05f);
        Assert.Equal(160f, graph._dotList[1].LocalPosition.Length, 0.01f);
        Assert.True(graph._dotList[1].LocalPosition.X < 0f);
    }
}
