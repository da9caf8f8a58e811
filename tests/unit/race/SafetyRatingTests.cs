using Vehicle;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Race;
using Zorvik.Tests.Tracks;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;
using static Zorvik.Kivo.Race.RacePenaltyType;

namespace Zorvik.Tests.Race;

/// <summary>Tests which mistakes are penalised, and how earlier races affect the safety rating.</summary>
public sealed class SafetyRatingTests : EngineTest
{
    private readonly List<string> _received = [];
    private RacingLine _line = null!;

    public override void Dispose()
    {
        DynamicsManager.Instance.BehaviourAnalyzerType = null;
        SafetyRating.IsEnginePenaltyDisabled = false;
        base.Dispose();
    }

    // Headings are the cars' angles to the racing line, in degrees. Braking and swerving are in m/s².
    [Theory]
    [InlineData("front", 0f, 0f, 0f, 0f, 0f, false, true)]
    [InlineData("front", 0f, 0f, 0f, -25f, 0f, false, false)]
    [InlineData("front", 0f, 0f, 0f, -25f, 0f, true, true)]
    [InlineData("rear", 0f, 0f, -25f, 0f, 0f, false, true)]
    [InlineData("rear", 0f, 0f, 0f, 0f, 0f, false, false)]
    [InlineData("rear", 0f, 0f, -25f, 0f, 0f, true, false)]
    [InlineData("side", 0f, 0f, 0f, 0f, 25f, false, true)]
    [InlineData("side", 0f, 0f, 0f, 0f, 0f, false, false)]
    [InlineData("rear", 20f, 0f, 0f, 0f, 0f, false, true)]
    [InlineData("front", 0f, 20f, 0f, 0f, 0f, false, false)]
    [InlineData("rear", 20f, 0f, 0f, 0f, 0f, true, false)]
    public void CollisionPenalisesOnlyTheCarThatCausedIt(
        string place,
        float heading,
        float otherHeading,
        float braking,
        float otherBraking,
        float swerve,
        bool isTurn,
        bool isToBlame
    )
    {
        Cart own = Make(out _, isHero: true, heading);
        Cart other = Make(out _, isHero: false, otherHeading);
        if (isTurn)
            _line.Items.ToList().ForEach(static item => item.CurvatureRadius = 120f);
        own.MinLongitudinalAcceleration = braking;
        other.MinLongitudinalAcceleration = otherBraking;
        own.MaxLateralAcceleration = swerve;
        Hit(own, other, 50f, place);
        Assert.Equal(isToBlame ? [(OpponentHardCollision, 4f)] : [], GetReceived());
    }

    [Theory]
    [InlineData(CollisionType.Impact, 39f, "WallLightCollision 0 0")]
    [InlineData(CollisionType.Impact, 40f, "WallHardCollision 2 2")]
    [InlineData(CollisionType.Friction, 80f, "")]
    public void OnlyHardWallHitsArePenalised(CollisionType type, float velocity, string expected)
    {
        Cart cart = Make(out _);
        cart.TryRaiseFxEvent(
            new CollisionEventArgs(cart)
            {
                CollisionType = type,
                WallMaterialData = new TrackMaterialData(),
                NormalVelocityInKmph = velocity,
            },
            true
        );
        Assert.Equal(expected, string.Join(", ", _received));
    }

    [Fact]
    public void PushedCarsPenaltyGoesToTheCarThatPushedIt()
    {
        Cart own = Make(out SafetyRating rating);
        Cart other = Make(out SafetyRating pushed, isHero: false);
        Hit(own, other, 20f, "front");
        pushed.ForceShortcutPenalty(0.5f, 1f);
        Wait(rating, 3.9f);
        Assert.Equal(0f, rating.TotalRacePenalty);
        Wait(rating, 0.2f);
        Assert.Equal(5f, rating.TotalRacePenalty);

        // After a restart there is no penalty from the race before.
        Hit(own, other, 20f, "front");
        pushed.Restart();
        rating.Restart();
        Wait(rating, 5f);
        Assert.Equal(0f, rating.TotalRacePenalty);
    }

    [Theory]
    [InlineData(120f, 80f, 180f, "StartEnginePenalty 0 0, HardShortcut 5 5")]
    [InlineData(81f, 80f, 120f, "LightShortcut 2 2")]
    [InlineData(80.2f, 80f, 120f, "OutOfTrack 1 1")]
    [InlineData(120f, 80f, 300f, "Count 0 0")]
    [InlineData(80f, 90f, 180f, "OutOfTrack 1 1")]
    public void ShortcutPenaltyGrowsWithTheDistanceGained(float along, float driven, float frames, string expected)
    {
        Cart cart = Make(out SafetyRating rating);
        _line.Item(50).CurvatureRadius = -80f;
        cart.CurveVelocity = 30f;
        Place(cart, 100f, velocity: 30f);
        cart.IsBesideTheRoad = true;
        rating.Update(1f / 60f);
        cart.FrameCount += frames;
        cart.Distance += driven;
        Place(cart, 100f + along, velocity: 30f);
        cart.IsBesideTheRoad = false;
        rating.Update(1f / 60f);
        Assert.Equal(expected, string.Join(", ", _received));
    }

    /// <summary>The first step after the rewind still uses the ground from before it.</summary>
    [Fact]
    public void RewindFromBesideTheRoadCausesNoPenalty()
    {
        Cart cart = Make(out SafetyRating rating);
        Place(cart, 100f, velocity: 30f);
        cart.FrameCount = 60f;
        cart.IsBesideTheRoad = true;
        rating.Update(1f / 60f);
        Rewind(cart, 0.5f);
        rating.Update(1f / 60f);
        cart.IsBesideTheRoad = false;
        rating.Update(1f / 60f);
        Assert.Empty(_received);

        // A cancelled rewind doesn't spare the driver the penalty.
        cart.IsBesideTheRoad = true;
        rating.Update(1f / 60f);
        Rewind(cart, 0.6f);
        cart.IsBesideTheRoad = false;
        rating.Update(1f / 60f);
        Assert.Equal(["OutOfTrack 1 1"], _received);
    }

    /// <summary>The engine penalty then ends as if the later ones hadn't happened.</summary>
    [Theory]
    [InlineData(0.5f, 0f, false, 0f)]
    [InlineData(2f, 5f, false, 2.45f)]
    [InlineData(3.1f, 14f, true, 4.9f)]
    public void RewindCancelsPenaltiesFromTheRewoundTime(float moment, float total, bool hasCollided, float engineSeconds)
    {
        Cart cart = Make(out SafetyRating rating);
        Cart other = Make(out _, isHero: false);
        cart.FrameCount = 60f;
        rating.ForceShortcutPenalty(0.5f, 0f);
        Wait(rating, 2f);
        cart.FrameCount = 180f;
        Hit(cart, other, 50f, "front");
        rating.ForceShortcutPenalty(0.5f, 0f);

        Rewind(cart, moment);
        Assert.Equal((total, hasCollided), (rating.TotalRacePenalty, rating.HasCollidedOpponent));
        Wait(rating, engineSeconds - 0.05f);
        Assert.Equal(0.65f, cart.Engine.MaxPedalPosition);
        Wait(rating, 0.1f);
        Assert.Equal(1f, cart.Engine.MaxPedalPosition);
    }

    [Fact]
    public void ConsecutiveEnginePenaltiesExtendTheReducedThrottle()
    {
        Cart cart = Make(out SafetyRating rating);
        rating.ForceShortcutPenalty(0.5f, 1f);
        rating.ForceShortcutPenalty(0.5f, 1f);
        Assert.Equal((5f, 0.65f), (rating.TotalRacePenalty, cart.Engine.MaxPedalPosition));
        Wait(rating, 1.1f);
        rating.ForceShortcutPenalty(0.5f, 1f);
        Wait(rating, 2f * 3.45f - 1.3f);
        Assert.Equal(0.65f, cart.Engine.MaxPedalPosition);
        Wait(rating, 0.3f);
        Assert.Equal(1f, cart.Engine.MaxPedalPosition);
        Assert.Equal(1, _received.Count(static line => line.StartsWith("StopEngine", StringComparison.Ordinal)));

        rating.ForceShortcutPenalty(0.5f, 0f);
        SafetyRating.IsEnginePenaltyDisabled = true;
        Wait(rating, 0.1f);
        Assert.Equal(1f, cart.Engine.MaxPedalPosition);
    }

    [Theory]
    [InlineData("drives", 5f)]
    [InlineData("is a rival", 0f)]
    [InlineData("is put onto the grid", 0f)]
    public void DrivingThroughACornerCutTriggerIsPenalised(string who, float penalty)
    {
        var place = new SceneObject("cut").AddComponent<CornerCutTrigger>();
        place.Size = Vector3.One * 6f;
        Cart cart = Make(out SafetyRating rating, isHero: who != "is a rival");
        cart.SceneObject.AddComponent<BoxCollider>();
        cart.HasCollision = true;
        StepFrames(3);
        Assert.Single(place.Inside);
        if (who == "is put onto the grid")
            cart.TryLockMotion(true);
        StepFrames(2);
        place.Transform.Position = Vector3.Forward * 30f;
        StepFrames(3);
        Assert.Empty(place.Inside);
        Assert.Equal(penalty, rating.TotalRacePenalty);
    }

    [Fact]
    public void WrongWayPenaltyGrowsWithTheDistance()
    {
        Cart cart = Make(out SafetyRating rating);
        Place(cart, 100f, velocity: 30f);
        cart.SetRotation(Quaternion.AngleAxis(180f, Vector3.Up));
        Place(cart, 95f, velocity: -30f);
        // After a rewind to a moment at which the car already drove the wrong way, this isn't penalised again.
        VehicleManager.Instance.IsRewinding = true;
        cart.TryRaiseEvent(EventType.StartRewinding, true);
        cart.TryRaiseEvent(EventType.StopRewinding, true);
        VehicleManager.Instance.IsRewinding = false;
        Assert.Equal(["WrongWayInitialPenalty 2 2"], _received);
        for (int i = 0; i < 25; i++)
        {
            cart.Distance += 10f;
            rating.Update(1f / 60f);
        }
        Assert.Equal(4f, rating.TotalRacePenalty);
    }

    [Fact]
    public void PenaltiesFoundByWorkersAreRaisedOnTheMainThread()
    {
        Make(out SafetyRating rating);
        rating.ForceShortcutPenalty(0f, 0f);
        _received.Clear();
        var worker = new Thread(() => Wait(rating, 3f));
        worker.Start();
        worker.Join();
        Assert.Empty(_received);
        rating.ApplyRageQuitPenalty();
        Assert.Equal(["StopEnginePenalty 0 5", "RageQuit 0 5"], _received);
    }

    [Fact]
    public void SafenessHistoryWeightsRecentRacesAndIsStored()
    {
        var settings = new KivoSafetyRatingSettingsDescription();
        var history = new SafenessHistory(settings);
        Assert.Equal((500, 0.12f), (history.Values.Length, MathF.Round(history.Rate()!.Value, 3)));
        history.Add(30f, 30);
        float afterOne = history.Rate()!.Value;
        history.Add(3f, 200);
        Assert.True(afterOne > 0.3f && history.Rate() < afterOne, $"{afterOne}, then {history.Rate()}");
        history.Store();
        Assert.True(StoredPrefsHelper.TryGetString(SafetyRating.SafenessValuesKey, out string text));
        byte[] stored = Convert.FromBase64String(text);
        Assert.Equal(2015, stored.Length);
        Assert.Equal(2015, BitConverter.ToInt32(stored));
        Assert.Equal((byte)207, stored[12]);
        Assert.Equal(history.Values, new SafenessHistory(settings).Values);
        history.Add(30f, 500);
        Assert.Equal(1f, history.Rate());
    }

    [Theory]
    [InlineData("no base 64", 500)]
    [InlineData("AAAA", 500)]
    [InlineData("not a number", 500)]
    [InlineData("empty", 0)]
    public void DamagedSafenessHistoryIsReplacedByDefaultValues(string stored, int count)
    {
        var settings = new KivoSafetyRatingSettingsDescription { _maxSafenessValueCount = stored == "empty" ? 0 : 500 };
        if (stored is "not a number" or "empty")
        {
            var history = new SafenessHistory(settings);
            history.Add(float.NaN, stored == "empty" ? 0 : 1);
            history.Store();
        }
        else
            StoredPrefsHelper.SetString(SafetyRating.SafenessValuesKey, stored);
        var read = new SafenessHistory(settings);
        Assert.Equal((count, count == 0), (read.Values.Length, read.Rate() is null));
        Assert.All(read.Values, static value => Assert.Equal(3f, value));
    }

    private Cart Make(out SafetyRating rating, bool isHero = true, float heading = 0f)
    {
        DynamicsManager.Instance.BehaviourAnalyzerOnlyOnHero = false;
        DynamicsManager.Instance.BehaviourAnalyzerType = typeof(SafetyRating);
        Cart cart = Cart.Make(isHero);
        rating = (SafetyRating)cart.BehaviourAnalyzer!;
        _line ??= Lines.Straight(-100f, 900f, roadSideWidth: 5f);
        cart.AreFxEventsRaised = true;
        cart.Analyzer.CreateRacingLineAnalyzer(
            _line,
            reversedRacingLine: null,
            cloneRacingLines: false,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            checkpoints: null,
            raceLapCount: 1
        );
        cart.TryRaiseEvent(EventType.MotionInitialized, true);
        cart.SetRotation(Quaternion.AngleAxis(heading, Vector3.Up));
        if (isHero)
            rating.RacePenaltyEventHandler += (_, type, penalty, total) => _received.Add($"{type} {penalty} {total}");
        return cart;
    }

    private static void Hit(Cart cart, Cart other, float velocity, string place)
    {
        Vector3 size = cart.LocalBounds.Extents;
        cart.TryRaiseFxEvent(
            new CollisionEventArgs(cart)
            {
                CollisionType = CollisionType.Impact,
                OpponentDynamics = other,
                NormalVelocityInKmph = velocity,
                LocalPosition = place switch
                {
                    "front" => new Vector3(0f, 0f, size.Z + 0.1f),
                    "rear" => new Vector3(0f, 0f, -size.Z - 0.1f),
                    _ => new Vector3(size.X + 0.1f, 0f, 0f),
                },
            },
            true
        );
    }

    private static void Place(Cart cart, float along, float velocity)
    {
        cart.SetPosition(new Vector3(3f, 0f, along));
        cart.Velocity = Vector3.Forward * velocity;
        cart.TryRaiseEvent(EventType.ValidSimulationUpdate, false);
    }

    private static void Rewind(Cart cart, float seconds)
    {
        cart.FrameCount = 60f * seconds;
        cart.TryRaiseEvent(EventType.StopRewinding, true);
    }

    private static void Wait(SafetyRating rating, float seconds)
    {
        for (int i = 0; i < (int)MathF.Round(seconds * 60f); i++)
            rating.Update(1f / 60f);
    }

    private (RacePenaltyType, float)[] GetReceived() =>
        [
            .. _received
                .Select(static line => line.Split(' '))
                .Select(static parts =>
                    (Enum.Parse<RacePenaltyType>(parts[0]), float.Parse(parts[1], System.Globalization.CultureInfo.InvariantCulture))
                ),
        ];
}
