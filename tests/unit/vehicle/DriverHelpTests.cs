using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Tests the information for drivers: nearby opponents, pedal positions for a wanted speed, and braking distances.</summary>
public sealed class DriverHelpTests : EngineTest
{
    private const float Max = float.MaxValue;

    // An opponent is written as "x/z x/z": first the gap in metres (x to the right, z ahead), then the overlap as a fraction of the vehicle's size.
    // "h" marks the player's car, "-" a car that hasn't reached the start line. The expected opponents are given by their index, or -1 for none.
    [Theory]
    [InlineData("", -1, -1, -1, -1, -1)]
    [InlineData("0/20 0.5/0, 0/9 -0.2/0, 0/9 0.3/0", 1, -1, -1, -1, -1)]
    [InlineData("0/20 0.5/0 h, 0/9 0.2/0 -", 0, -1, 0, -1, 0)]
    [InlineData("1/0 0.05/0.4, -0.6/0 0/-0.3 h, 0.5/0 0.06/0.5", 0, 1, 1, 1, -1)]
    [InlineData("3/15 0/0, 0/-5 0.5/0", -1, -1, -1, -1, -1)]
    public void NearestOpponentsAreFoundAheadAndAlongside(
        string opponents,
        int front,
        int lateral,
        int hero,
        int heroLateral,
        int heroFront
    )
    {
        Cart cart = Cart.Make();
        DynamicsAnalyzer analyzer = cart.Analyzer;
        analyzer.OpponentCount = -3;
        Assert.Empty(analyzer.OpponentRaceDataArray);
        string[] all = opponents.Length == 0 ? [] : opponents.Split(", ");
        analyzer.OpponentCount = all.Length;
        for (int i = 0; i < all.Length; i++)
        {
            string[] parts = all[i].Split(' ');
            float[] offset = [.. parts[0].Split('/').Select(float.Parse)];
            float[] overlap = [.. parts[1].Split('/').Select(float.Parse)];
            ref OpponentRaceData data = ref analyzer.OpponentRaceDataArray[i];
            data.Dynamics = Cart.Make(isHero: all[i].EndsWith('h'));
            data.IsValid = !all[i].EndsWith('-');
            data.LocalOffset = new Vector3(offset[0], 0f, offset[1]);
            data.LocalOverlappingCoefficient = new Vector3(overlap[0], 0f, overlap[1]);
        }
        Assert.True(analyzer.TryUpdateOpponentRaceDataArray());
        Assert.Equal(front, Find(analyzer.FrontOpponentRaceData));
        Assert.Equal(lateral, Find(analyzer.LateralOpponentRaceData));
        Assert.Equal(hero, Find(analyzer.HeroRaceData));
        Assert.Equal(heroLateral, Find(analyzer.HeroLateralOpponentRaceData));
        Assert.Equal(heroFront, Find(analyzer.HeroFrontOpponentRaceData));

        // The nearest opponent ahead is also found if the analyzer doesn't evaluate the others.
        analyzer.AreOpponentRaceDataUpdated = false;
        Assert.False(analyzer.TryUpdateOpponentRaceDataArray());
        Assert.Equal(front, Find(analyzer.FrontOpponentRaceData));

        int Find(OpponentRaceData found) =>
            Array.FindIndex(analyzer.OpponentRaceDataArray, data => found.IsValid && ReferenceEquals(data.Dynamics, found.Dynamics));
    }

    // Without pedals, the vehicle slows down by 2 m/s². Full throttle accelerates it by 8 m/s², and full braking slows it down by 20 m/s².
    [Theory]
    [InlineData(30f, 0f, true, 1f, 0f)]
    [InlineData(20f, 0f, true, 0f, 0f)]
    [InlineData(10f, 0f, true, 0f, 1f)]
    [InlineData(28f, 1f, true, 1f, 0f)]
    [InlineData(23f, 1f, true, 0.5f, 0f)]
    [InlineData(18f, 1f, true, 0f, 0f)]
    [InlineData(10f, 1f, true, 0f, 0.5f)]
    [InlineData(10f, 0.25f, true, 0f, 1f)]
    [InlineData(Max, 1f, true, 1f, 0f)]
    [InlineData(23f, 1f, false, 0f, 0f)]
    [InlineData(Max, 1f, false, 1f, 0f)]
    public void PedalsAreSetToReachTargetVelocityInGivenTime(float targetVelocity, float time, bool isFree, float throttle, float brake)
    {
        Cart cart = MakeWithTables();
        cart.LongitudinalVelocity = 20f;
        cart.Analyzer.PreSimulate(1f / 60f);
        cart.HasObstacleAhead = !isFree;
        Assert.Equal(
            isFree || targetVelocity == Max,
            cart.Analyzer.TryUpdateVelocityControls(targetVelocity, time, forceBrakingVelocityCommand: false, 1f / 60f)
        );
        Assert.Equal(throttle, cart.Analyzer.EnginePedalPosition);
        Assert.Equal(brake, cart.Analyzer.BrakingControlPedalPosition);

        cart.Analyzer.RacingLineAnalyzer = new FakeRacingLine(cart) { IsDone = true };
        cart.Analyzer.TryUpdateVelocityControls(targetVelocity, time, forceBrakingVelocityCommand: true, 1f / 60f);
        bool isForced = brake is > 0f and < 1f;
        Assert.Equal(throttle / 2f, cart.Analyzer.EnginePedalPosition);
        Assert.Equal(isForced ? 0f : brake, cart.Analyzer.BrakingControlPedalPosition);
        Assert.Equal(isForced ? targetVelocity : 20f, cart.LongitudinalVelocity);
    }

    // At the lowest braking level, braking from a speed of v takes v²/40 metres. At the highest level it takes half of that.
    [Theory]
    [InlineData(20f, 10f, 200000f, 0f, 7.5f)]
    [InlineData(20f, 10f, 200000f, 1f, 3.75f)]
    [InlineData(20f, 10f, 1f, 0f, 13.88f)]
    [InlineData(20f, 10f, 0.5f, 0f, Max)]
    [InlineData(10f, 20f, 200000f, 0f, 0f)]
    [InlineData(40f, 0f, 200000f, 0f, 40f)]
    public void BrakingDistanceIsEstimatedFromMotionTables(float velocity, float targetVelocity, float radius, float level, float distance)
    {
        Cart cart = MakeWithTables();
        cart.LongitudinalVelocity = velocity;
        LevelingModel.LevelTypeRatio[] ratios = [new(DynamicSettingsLevelType.Braking, 1f)];
        cart.CurrentDynamicSettings.BrakingLevel = level;
        Assert.True(cart.Analyzer.TryEstimateBrakingDistance(velocity, targetVelocity, radius, ratios, out float estimated));
        Assert.Equal(distance, estimated, distance == Max ? 0f : 0.01f);
        Assert.False(Cart.Make().Analyzer.TryEstimateBrakingDistance(targetVelocity, radius, null, out estimated));
        Assert.Equal(Max, estimated);
    }

    private static Cart MakeWithTables()
    {
        Cart cart = Cart.Make();
        // The vehicle reaches 30 m/s at the lowest level of its settings, and 40 m/s at the highest.
        cart.StartStraightLineMotionDataArray = [.. Enumerable.Range(0, 4).Select(i => Record(i * 10f, 1f))];
        cart.EndStraightLineMotionDataArray = [.. Enumerable.Range(0, 5).Select(i => Record(i * 10f, 0.5f))];
        return cart;
    }

    private static LinearMotionData Record(float velocity, float scale)
    {
        var data = new LinearMotionData { LongitudinalVelocity = velocity, UnloadedEngineDeceleration = -2f };
        data.LoadedEngineMeasure.LocalAcceleration = new Vector3(0f, 0f, 8f);
        data.MaxBrakingMeasure.LocalAcceleration = new Vector3(0f, 0f, -20f);
        data.MaxBrakingMeasure.Distance = velocity * velocity / 40f * scale;
        return data;
    }
}
