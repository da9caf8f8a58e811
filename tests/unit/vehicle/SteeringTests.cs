/*
 * Checks how SteeringResponse moves a simulated wheel towards the player's input over time. A
 * response keeps the wheel's position between calls to Turn, so the tests feed it a series of
 * short time steps and compare successive positions. One setup holds the curves for keys, and the
 * other has a constant pace per curve, which makes the chosen curve readable from the distance
 * moved. Positions run from -1 to 1, and paces are in positions per second.
 */
using Zorvik.Assets.Screens;
using Zorvik.Inputs;

namespace Zorvik.Tests.Input;

/// <summary>How the steering wheel follows the player's input.</summary>
public sealed class SteeringTests : EngineTest
{
    /// <summary>
    /// Tests derive other conditions from this one using "with", which makes a changed copy and
    /// leaves the shared value as it is.
    /// </summary>
    private static readonly SteeringConditions _standing = new(0f, 0f, 0f, SteeringSetups.DefaultSensitivity);

    private readonly ControllerSteeringSetup _keys = DataAsset.Create<ControllerSteeringSetup>();
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so a test may change these
    /// curves without affecting another.
    /// </summary>
    private readonly ControllerSteeringSetup _plain = DataAsset.Create<ControllerSteeringSetup>();

    public SteeringTests()
    {
        SteeringSetups.FillKeys(_keys);
        // Give each curve a different speed, so that the speed of the wheel shows which curve was used.
        _plain._steeringAscendingNeutralZoneAngularVelocity = AnimationCurve.Constant(1f);
        _plain._steeringDescendingNeutralZoneAngularVelocity = AnimationCurve.Constant(2f);
        _plain._steeringNeutralToMaxZoneAngularVelocity = AnimationCurve.Constant(3f);
        _plain._steeringNeutralToMaxOppositeDirZoneAngularVelocity = AnimationCurve.Constant(4f);
        _plain._steeringMaxToNeutralZoneAngularVelocity = AnimationCurve.Constant(5f);
        _plain._steeringMaxZoneAngularVelocity = AnimationCurve.Constant(6f);
        _plain._steeringDescendingMaxZoneAngularVelocity = AnimationCurve.Constant(7f);
        _plain._steeringMaxToOtherMaxZoneAngularVelocity = AnimationCurve.Constant(8f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void HeldKeySteersEquallyToBothSidesUpToLimit(int pictures)
    {
        SteeringResponse left = new();
        // Each side needs its own response, as the two wheels are in mirrored positions at every
        // step.
        SteeringResponse right = new();
        var fast = new SteeringConditions(250f, 0f, 0.1f, SteeringSetups.DefaultSensitivity);
        List<float> path = [];
        // The input is held to one side for 3 s, released for 0.2 s and held to the other side for
        // 0.4 s. At 60 pictures per second this gives 180 + 12 + 24 entries in the path.
        foreach ((float way, float seconds) in new[] { (-1f, 3f), (0f, 0.2f), (1f, 0.4f) })
        {
            for (int i = 0; i < (int)(seconds * pictures); i++)
            {
                float turned = left.Turn(way, _keys, fast, 1f / pictures);
                Assert.Equal(-turned, right.Turn(-way, _keys, fast, 1f / pictures), 0.0001f);
                Assert.InRange(turned, -0.6201f, 0.6201f);
                path.Add(turned);
            }
        }
        // Entry n is the position after n + 1 pictures, so the end of the first 3 s is at index 3
        // * 60 - 1 = 179 for 60 pictures per second.
        Assert.Equal(-0.62f, path[3 * pictures - 1], 0.001f);
        // The wheel after 0.4 s of steering, 0.2 s after the key was released, and after steering to the other side.
        Assert.Equal(-0.36f, path[(int)(0.4f * pictures) - 1], 0.03f);
        Assert.Equal(-0.32f, path[(int)(3.2f * pictures) - 1], 0.06f);
        // The last 0.4 s must be enough to cross the centre and steer visibly to the other side.
        Assert.True(path[^1] > 0.1f);
        // In a slide the player can use the full range to catch the car.
        Assert.Equal(1f, GetSettledPosition(_keys, 1f, fast with { SlipAngleInDeg = -14f }), 0.001f);
    }

    /// <param name="from">Initial position of the wheel.</param>
    /// <param name="pace">Expected speed of the wheel. At speed 1, it moves from the centre to full lock in one second.</param>
    [Theory]
    [InlineData(0f, 0.3f, 1f)]
    [InlineData(0.4f, 0.1f, 2f)]
    [InlineData(0.4f, -0.1f, 2f)]
    [InlineData(0f, 1f, 3f)]
    [InlineData(0.3f, 1f, 3f)]
    [InlineData(0.3f, -1f, 4f)]
    [InlineData(0.8f, 0f, 5f)]
    [InlineData(0.8f, 1f, 6f)]
    [InlineData(1f, 0.7f, 7f)]
    [InlineData(0.8f, -1f, 8f)]
    public void SteeringSpeedDependsOnWheelPositionAndInput(float from, float target, float pace)
    {
        foreach (float side in new[] { 1f, -1f })
        {
            var response = new SteeringResponse();
            // Two simulated seconds bring the wheel to rest at the initial position, so that the
            // step measured below starts there and depends only on the new target.
            for (int i = 0; i < 200; i++)
                response.Turn(from * side, _plain, _standing, 0.01f);
            float before = response.Turn(from * side, _plain, _standing, 0.01f);
            // At pace 6 a step of 0.01 s moves the wheel by 0.06. The absolute value lets the same
            // expectation hold for both sides and for returning wheels.
            Assert.Equal(pace * 0.01f, MathF.Abs(response.Turn(target * side, _plain, _standing, 0.01f) - before), 0.0005f);
        }
    }

    [Fact]
    public void ReturningWheelSlowsDownNearCentre()
    {
        var response = new SteeringResponse();
        // One second is enough for full lock, as the wheel needs at most a third of a second at
        // pace 3 or more. The initial value of 1 for the last position relies on this.
        for (int i = 0; i < 100; i++)
            response.Turn(1f, _plain, _standing, 0.01f);
        List<float> paces = [];
        float last = 1f;
        while (last > 0.05f)
        {
            float now = response.Turn(0f, _plain, _standing, 0.01f);
            // Dividing by the 0.01 s step turns the distance into a pace, and rounding removes
            // float noise, so that the paces below can be compared exactly.
            paces.Add(MathF.Round((last - now) * 100f));
            last = now;
        }
        Assert.Equal(5f, paces[0]);
        // The wheel returns from 1 to 0.2 in steps of 0.05, then more slowly.
        Assert.Equal(paces.FindIndex(static pace => pace == 2f), paces.FindLastIndex(static pace => pace == 5f) + 1);
        // From 1 to 0.2 there are 0.8 / 0.05 = 16 steps. One more is allowed for a position that
        // rounding leaves just above the limit.
        Assert.InRange(paces.Count(static pace => pace == 5f), 16, 17);
    }

    [Fact]
    public void SteeringIsFasterAfterSuddenInputAndSlowerAtHighSpeed()
    {
        _plain._inputDeltaVelocityFactorCurve = AnimationCurve.Constant(2f);
        _plain._lowSpeedVelocityFactorCurve = AnimationCurve.Linear((0f, 1f), (100f, 0.5f));
        _plain._counterSteeringVelocityFactorCurve = AnimationCurve.Linear((0f, 1f), (1f, 3f));
        _plain._sensitivityOnMax = AnimationCurve.Linear((1f, 1f), (2f, 2f));
        foreach (int pictures in new[] { 30, 60, 144 })
        {
            var response = new SteeringResponse();
            // A second without input comes first, so that the jump to 0.6 is a sudden change
            // against a steady past.
            for (int i = 0; i < pictures; i++)
                response.Turn(0f, _plain, _standing, 1f / pictures);
            float place = 0f;
            float suddenTime = 0f;
            for (int i = 0; i < pictures / 3; i++)
            {
                float now = response.Turn(0.6f, _plain, _standing, 1f / pictures);
                // The factor of 2 lifts a pace of 3 to 6, and the threshold of 4 separates the
                // two. At 30 pictures per second, the accepted range below allows 2 or 3 fast
                // pictures, or 0.067 s to 0.1 s.
                if ((now - place) * pictures > 4f)
                    suddenTime += 1f / pictures;
                place = now;
            }
            // The sudden movement takes about 0.1 s at any frame rate.
            Assert.InRange(suddenTime, 0.06f, 0.11f);
        }
        Assert.Equal(0.5f, First(1f, _standing with { SpeedInKmph = 100f }) / First(1f, _standing), 0.01f);
        Assert.Equal(2f, First(1f, _standing with { Sensitivity = 2f }) / First(1f, _standing), 0.01f);

        // A new response starts at the centre, and after 1 ms it is still far from the target. Its
        // position is then proportional to the pace, and factors common to both calls cancel out
        // in the ratios above.
        float First(float target, SteeringConditions car) => new SteeringResponse().Turn(target, _plain, car, 0.001f);
    }

    [Fact]
    public void SensitivitySettingChangesSteeringSpeed()
    {
        float[] turned =
        [
            .. new[] { SteeringSetups.MinSensitivity, SteeringSetups.DefaultSensitivity, SteeringSetups.MaxSensitivity }.Select(choice =>
                new SteeringResponse().Turn(1f, _keys, _standing with { Sensitivity = choice }, 0.05f)
            ),
        ];
        // Each choice must turn the wheel less than 70% as far as the next one in the same 0.05 s,
        // so that the player can feel the difference.
        Assert.True(turned[0] < turned[1] * 0.7f && turned[1] < turned[2] * 0.7f, string.Join(" ", turned));
        // The default is in the middle of the range that the settings page offers.
        Assert.Equal(
            0.5f,
            Maths.InverseLerp(SteeringSetups.MinSensitivity, SteeringSetups.MaxSensitivity, SteeringSetups.DefaultSensitivity),
            0.001f
        );
    }

    /// <summary>
    /// With no curves to set a pace, the wheel must reach the input within a single step.
    /// </summary>
    [Fact]
    public void SteeringSetupWithoutCurvesPassesInputUnchanged() =>
        Assert.Equal(-0.7f, new SteeringResponse().Turn(-0.7f, DataAsset.Create<ControllerSteeringSetup>(), _standing, 0.01f), 0.0001f);

    private static float GetSettledPosition(ControllerSteeringSetup setup, float way, SteeringConditions car)
    {
        var response = new SteeringResponse();
        float place = 0f;
        // Ten simulated seconds let the wheel come to rest, so the result shows the limit of its
        // range and not its pace.
        for (int i = 0; i < 600; i++)
            place = response.Turn(way, setup, car, 1f / 60f);
        return place;
    }
}
