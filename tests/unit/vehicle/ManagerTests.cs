/*
 * Checks how the shared DynamicsManager orders racers, decides when a race is ready, flags
 * overlapping vehicles, scales time and passes its updates on to a loops manager. The tests act on
 * DynamicsManager.Instance, which knows a cart from the moment the cart is made, so no test has to
 * register one. Fake racing lines let a test pick a racer's ranking and readiness, and FakeLoops
 * counts the updates that reach it. The steps within a test build on one another, so their order
 * matters.
 */
using Zorvik.Multithreading;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class ManagerTests : EngineTest
{
    private static DynamicsManager Manager => DynamicsManager.Instance;

    private static Cart MakeRacer(int ranking, bool isReady = true)
    {
        Cart cart = Cart.Make();
        cart.Analyzer.RacingLineAnalyzer = new FakeRacingLine(cart) { Ranking = ranking, IsReady = isReady };
        return cart;
    }

    private static int[] Rankings(IEnumerable<Dynamics?> vehicles) =>
        [.. vehicles.Select(vehicle => vehicle!.RacingLineAnalyzer!.InitialRaceRanking)];

    /// <summary>
    /// Keeps the order of the opponent array, so the expected values also check that rivals are
    /// sorted by ranking.
    /// </summary>
    private static int[] Rivals(Dynamics vehicle) => Rankings(vehicle.Analyzer.OpponentRaceDataArray.Select(data => data.Dynamics));

    [Fact]
    public void RaceDataWaitsForAllVehiclesAndDropsDestroyedOnes()
    {
        // The last racer, with ranking 2, isn't ready. So the event that another racer raises
        // doesn't initialise the race yet.
        Cart[] racers = [.. new[] { 3, 1, 4, 2 }.Select(ranking => MakeRacer(ranking, isReady: ranking != 2))];
        racers[0].TryRaiseEvent(EventType.RaceDataInitialized, true);
        Assert.False(Manager.IsRaceInitialized);
        // This assignment supplies what the race was waiting for. The list is then sorted 1 to 4,
        // although the carts were made in the order 3, 1, 4, 2.
        racers[3].RacingLineAnalyzer!.InitialRaceRanking = 2;
        Assert.Equal([1, 2, 3, 4], Rankings(Manager.DynamicsList));
        Assert.Equal([1, 3, 4], Rivals(racers[3]));
        // An initialised race isn't enough for relative data: collisions between vehicles must be
        // enabled too.
        Assert.False(Manager.TryUpdateRelativeRaceData());
        Manager.IsCollisionBetweenVehiclesEnabled = true;
        Assert.True(Manager.TryUpdateRelativeRaceData());

        // The body is destroyed before the vehicle.
        RigidBody body = racers[0].Rigidbody!;
        EngineObject.DestroyNow(body);
        EngineObject.DestroyNow(racers[0].SceneObject);
        // A lookup by the destroyed body must fail instead of returning the dead vehicle. The
        // rivals of racer 2 shrink from 1, 3, 4 to 1, 4.
        Assert.False(Manager.TryGetDynamics(body, out _));
        Assert.Equal([1, 4], Rivals(racers[3]));
        Assert.True(Manager.TryUpdateRelativeRaceData());

        Cart late = MakeRacer(5);
        // The cart was added when it was made, so adding it again is refused. Its arrival also
        // makes the race uninitialised until the event is raised again.
        Assert.False(Manager.TryAddDynamics(late) || Manager.IsRaceInitialized);
        late.TryRaiseEvent(EventType.RaceDataInitialized, true);
        Assert.Equal([1, 2, 4], Rivals(late));

        // The race waits for a vehicle that isn't ready or couldn't be built, but only until that vehicle is destroyed.
        EngineObject.DestroyNow(MakeRacer(6, isReady: false).SceneObject);
        Assert.Equal([1, 2, 4], Rivals(late));
        Assert.True(Manager.TryUpdateRelativeRaceData());
        // A string has no parameterless constructor, so making a hero with this context type
        // throws. It leaves a cart in the scene that isn't instantiated, and that cart holds up
        // the race until it is destroyed below.
        Manager.StartContextType = typeof(string);
        Assert.ThrowsAny<MissingMethodException>(() => Cart.Make(isHero: true));
        Manager.StartContextType = null;
        Assert.False(Manager.IsRaceInitialized);
        EngineObject.DestroyNow(Scenes.FindComponents<Cart>().Single(cart => !cart.IsInstantiated).SceneObject);
        Assert.True(Manager.TryUpdateRelativeRaceData());
    }

    [Fact]
    public void VehicleOverlapsWhileAnyRivalIsInside()
    {
        // The carts at 0 and 1 m overlap, and the one at 30 m is clear. Moving the middle one to
        // 15 m later leaves 15 m on either side of it.
        Cart[] cars = [.. new[] { 0f, 1f, 30f }.Select(z => VehicleModel.MakeCart(new Vector3(0f, 0f, z)))];
        foreach (Cart car in cars)
            car.Analyzer.RacingLineAnalyzer = new FakeRacingLine(car);
        cars[0].TryRaiseEvent(EventType.RaceDataInitialized, true);
        Manager.IsCollisionBetweenVehiclesEnabled = true;
        Manager.Update();
        Assert.Equal([true, true, false], cars.Select(car => car.IsOverlappingOpponent));
        cars[1].SetPosition(new Vector3(0f, 0f, 15f));
        Manager.Update();
        Assert.DoesNotContain(true, cars.Select(car => car.IsOverlappingOpponent));
    }

    [Fact]
    public void TimeScaleIsLimitedLockableAndReportsChangesOnce()
    {
        int changes = 0;
        Action listener = () => changes++;
        Manager.TimeScaleChangeEventHandler += listener;
        // Adding the same listener twice must not make it run twice: the first change below counts
        // 1, not 2.
        Manager.TimeScaleChangeEventHandler += listener;
        // Zero is raised to the lower limit of 0.01. Setting it again changes nothing, so no
        // second event follows.
        Manager.TimeScale = 0f;
        Manager.TimeScale = 0f;
        Assert.Equal(1, changes);
        Assert.Equal(0.01f, Manager.TimeScale);
        Assert.Equal(0.01f / 60f, Clock.FixedStep);
        // The new step is applied with the next change of the time scale: the scaled step stays
        // 0.01 / 60 here, and becomes 1 * 0.02 afterwards.
        Manager.FixedDeltaTime = 0.02f;
        Assert.Equal(0.01f / 60f, Manager.ScaledFixedDeltaTime);
        Manager.TimeScale = 1f;
        Assert.Equal(0.02f, Manager.ScaledFixedDeltaTime);
        Manager.IsTimeScaleLocked = true;
        Manager.TimeScale = 2f;
        Assert.Equal((2, 1f), (changes, Manager.TimeScale));
    }

    [Fact]
    public void PositionAndMassCoefficientsDifferForRemoteVehicles()
    {
        Cart here = Cart.Make();
        Cart remote = Cart.Make();
        remote.IsControlledRemotely = true;
        Assert.Equal(0.05f, remote.PositionLerpCoefficient);
        Assert.Equal(0.1f, remote.RotationLerpCoefficient);
        // The local cart reads 1 after 1.5 is set, while the remote one keeps its own 0.05. The
        // mass coefficient works the other way round and affects the remote cart.
        Manager.PositionLerpCoefficient = 1.5f;
        Manager.ControlledRemotelyOpponentMassCoefficient = 5f;
        Assert.Equal((1f, 0.05f), (here.PositionLerpCoefficient, remote.PositionLerpCoefficient));
        Assert.Equal((1f, 5f), (here.OpponentMassCoefficient, remote.OpponentMassCoefficient));
        remote.IsControlledRemotely = false;
        Assert.Equal((1f, 1f), (remote.PositionLerpCoefficient, remote.OpponentMassCoefficient));
    }

    [Fact]
    public void LoopsManagerReplacesVehicleUpdateCallbacks()
    {
        Cart cart = Cart.Make();
        var loops = new FakeLoops();
        Manager.SetLoopsManager(loops);
        // The first loops manager stays in place, even though this second one is already on.
        Manager.SetLoopsManager(new FakeLoops { IsOn = true });
        Assert.True(ReferenceEquals(Manager.LoopsManager, loops) && cart.UseUpdateCallbacks);
        loops.Switch(true);
        // A cart made while the loops manager is on must start without its own callbacks, or it
        // would be updated twice.
        Cart late = Cart.Make();
        Assert.False(cart.UseUpdateCallbacks || late.UseUpdateCallbacks);
        Manager.FixedUpdate();
        Manager.Update();
        Assert.Equal((1, 1), (loops.FixedUpdates, loops.Updates));
        Assert.True(Manager.TryDestroyLoopsManager() && cart.UseUpdateCallbacks && late.UseUpdateCallbacks);
        Assert.False(Manager.TryDestroyLoopsManager());
    }

    private sealed class FakeLoops : ILoopsManager
    {
        public bool IsOn;
        public int FixedUpdates;
        public int Updates;

        public override bool IsMultithreaded { get; set; }
        public override bool IsEnabled => IsOn;
        public override event Action<bool>? EnableStatusChangedEvent;

        public void Switch(bool isOn)
        {
            // Set before the event is raised, so that a listener reading IsEnabled sees the new
            // state.
            IsOn = isOn;
            EnableStatusChangedEvent?.Invoke(isOn);
        }

        public override void Delete() { }

        public override void OnFixedUpdate() => FixedUpdates++;

        public override void OnUpdate() => Updates++;

        public override void ExecuteLoop(int loopId) { }

        public override void CompleteLoop(int loopId) { }
    }
}
