using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Shortcuts, wrong ways and collisions, as they are reported to the race's rules.</summary>
public sealed class BehaviourTests : EngineTest
{
    private const float Start = 100f;
    private const float Side = 3f;

    public override void Dispose()
    {
        DynamicsManager.Instance.BehaviourAnalyzerType = null;
        base.Dispose();
    }

    // The vehicle leaves the road for 3 s and returns 120 m further along the line.
    [Theory]
    [InlineData("", 80f, "shortcut 80 m 40 m 1 s 4 s")]
    [InlineData("on a worker", 80f, "shortcut 80 m 40 m 1 s 4 s")]
    [InlineData("", 130f, "no shortcut")]
    [InlineData("no speed for the curve", 80f, "no shortcut")]
    [InlineData("put back", 80f, "no shortcut")]
    [InlineData("backwards", 80f, "wrong way, no shortcut")]
    [InlineData("forgiven", 80f, "no shortcut")]
    [InlineData("beyond the barrier", 80f, "")]
    public void ReturningToTheRoadFurtherAheadThanDrivenIsAShortcut(string situation, float driven, string expected)
    {
        Cart cart = MakeObserved(out Observer observer);
        cart.CurveVelocity = situation == "no speed for the curve" ? 0f : 30f;
        Place(cart, Start, Side, velocity: 40f);
        cart.IsBesideTheRoad = true;
        observer.Update(1f / 60f);
        cart.FrameCount += 180f;
        cart.Distance += driven;
        if (situation == "forgiven")
            observer.ClearShortcutDetection();
        if (situation == "backwards")
        {
            cart.SetRotation(Quaternion.AngleAxis(180f, Vector3.Up));
            Place(cart, Start - 1f, Side, velocity: -1f);
        }
        Place(cart, Start + 120f, situation == "beyond the barrier" ? 30f : Side, velocity: situation == "backwards" ? -30f : 30f);
        if (situation == "put back")
            PutBack(cart, observer);
        cart.IsBesideTheRoad = false;
        if (situation == "on a worker")
        {
            var worker = new Thread(() => observer.Update(1f / 60f));
            worker.Start();
            worker.Join();
            Assert.Empty(observer.Received);
            // The shortcut is evaluated with the speed at the update. This change comes too late.
            cart.Velocity = Vector3.Zero;
            StepFrames(1);
        }
        else
        {
            observer.Update(1f / 60f);
        }
        Assert.Equal(expected, string.Join(", ", observer.Received));
    }

    [Fact]
    public void CollisionsWithIncoherentlyMovingCarsAreNotReported()
    {
        Cart cart = MakeObserved(out Observer observer);
        Cart other = Cart.Make();
        cart.AreFxEventsRaised = true;
        foreach (bool isJumping in new[] { false, true })
        {
            other.IsMovingIncoherently = isJumping;
            cart.TryRaiseFxEvent(new CollisionEventArgs(cart) { OpponentDynamics = other }, true);
        }
        cart.TryRaiseFxEvent(new CollisionEventArgs(cart), true);
        Assert.Equal(["collision", "collision"], observer.Received);
        EngineObject.DestroyNow(cart.SceneObject);
    }

    private static Cart MakeObserved(out Observer observer)
    {
        DynamicsManager.Instance.BehaviourAnalyzerType = typeof(Observer);
        Cart cart = Cart.Make(isHero: true);
        observer = (Observer)cart.BehaviourAnalyzer!;
        RacingLine line = Lines.Straight(-100f, 900f, roadSideWidth: 5f);
        line.Item(50).CurvatureRadius = -80f;
        cart.Analyzer.CreateRacingLineAnalyzer(
            line,
            reversedRacingLine: null,
            cloneRacingLines: false,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            checkpoints: null,
            raceLapCount: 1
        );
        cart.TryRaiseEvent(EventType.MotionInitialized, true);
        observer.Received.Clear();
        return cart;
    }

    private static void Place(Cart cart, float along, float aside, float velocity)
    {
        cart.SetPosition(new Vector3(aside, 0f, along));
        cart.Velocity = Vector3.Forward * velocity;
        cart.TryRaiseEvent(EventType.ValidSimulationUpdate, false);
    }

    private static void PutBack(Cart cart, Observer observer)
    {
        Vector3 velocity = cart.Velocity;
        cart.BackOnTrackContext.DeactivationTime = 1f;
        cart.BackOnTrackContext.TrySetState(ContextState.Activated);
        for (int i = 0; i < 20 && !cart.BackOnTrackContext.IsDoneSuccessfully; i++)
        {
            RoutineManager.UpdateRoutines();
            StepFrames(1);
        }
        Assert.True(cart.BackOnTrackContext.IsDoneSuccessfully);
        cart.Velocity = velocity;
        observer.Received.Clear();
    }

    private sealed class Observer(Dynamics dynamics) : BaseBehaviourAnalyzer(dynamics)
    {
        public readonly List<string> Received = [];

        protected override void OnCollision(CollisionEventArgs collisionEventArgs) => Received.Add("collision");

        protected override void OnWrongWay(bool isOnWrongWay) => Received.Add(isOnWrongWay ? "wrong way" : "right way");

        protected override void OnShortcut(
            float minAbsCurvatureRadius,
            float shortcutDistanceGain,
            float shortcutMaxTimeGain,
            float maxEstimatedTimeOnRacingLine
        ) =>
            Received.Add(
                $"shortcut {minAbsCurvatureRadius:0} m {shortcutDistanceGain:0} m "
                    + $"{shortcutMaxTimeGain:0} s {maxEstimatedTimeOnRacingLine:0} s"
            );

        protected override void OnOutOfLimitNoShortcut() => Received.Add("no shortcut");
    }
}
