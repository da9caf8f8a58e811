/*
 * Checks what a Racer does around a race: switching between warm-up and normal controls, its view,
 * the reward for clean driving and the camera lock of a rewind. All tests share one car with an
 * actor and one WarmUpRace, and Make builds a racer on them with the view and device a test needs.
 * Collisions are raised directly through Hit, so no second car is needed.
 */
using Vehicle;
using Zorvik.Kivo.Race;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Race;

public sealed class RacerTests : GameTest
{
    private readonly WarmUpRace _race = new SceneObject("race").AddComponent<WarmUpRace>();
    private readonly CarDynamics _car;

    public RacerTests()
    {
        _car = RoadCar.MakeUnplaced(instantiate: static car => car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null));
        RoadCar.Place(_car, Vector3.Zero, 0f, RoadCar.MakePlain());
    }

    /// <summary>
    /// Turns the warm-up on with a transition of 0.1 seconds. The tests wait 8 frames, about 0.13
    /// seconds at 60 frames per second, to be past it.
    /// </summary>
    private sealed class WarmUpRace : IKivoRaceMode
    {
        public override RaceModeType RaceType => RaceModeType.Single;
        public override global::Analytics.RaceSegment Mission => global::Analytics.RaceSegment.Start;

        public override bool AllowEndAsStart() => true;

        public override void OnDeckSelected(int deckIndex) { }

        public WarmUpRace() => (StartMiniGameEnabled, StartMinigameInputTransitionDuration) = (true, 0.1f);
    }

    [Fact]
    public void BrakeIsBlockedBrieflyAfterTheWarmUp()
    {
        Racer racer = Make(RacerViewType.FullScreen, device: 0);
        racer.ChangeConfig(TouchController.Config.ManualTransmission);
        Assert.Equal(GearBoxType.SemiAutomatic, racer.TouchController!.GetGearBoxType());
        // After the warm-up the brake is blocked for a moment, but only if the car accelerates automatically.
        racer.TouchController.HasManualAcceleration = false;
        List<(ITouchController?, ITouchController?)> changes = [];
        racer.ControllerChanged += (from, to) => changes.Add((from, to));
        racer.EnableIntroTouchController();
        Assert.Same(racer.IntroTouchController, _car.Inputs);
        // The clutch position has to carry over to the normal controls, or the car would jump from
        // one value to another at the switch.
        racer.IntroTouchController!.ClutchPosition = 0.4f;
        racer.EnableTouchController();
        Assert.Equal([(racer.TouchController, racer.IntroTouchController), (racer.IntroTouchController, racer.TouchController)], changes);
        Assert.Equal(0.4f, racer.TouchController.ClutchPosition);
        Assert.False(racer.TouchController.IsBrakingControlEnabled());
        StepFrames(8);
        Assert.True(racer.TouchController.IsBrakingControlEnabled());

        // This block belongs to the test and not to the transition. It must outlast the
        // transition, so the brake is still off after the same 8 frames.
        racer.AddPreventerInputBrake(this);
        racer.EnableIntroTouchController();
        racer.EnableTouchController();
        StepFrames(8);
        Assert.False(racer.TouchController.IsBrakingControlEnabled());
        racer.Delete();
        Assert.True(racer is { Actor: null, View: null, RaceMode: null, HasControllers: false });
    }

    [Fact]
    public void RacerWithoutADeviceHasNoControls()
    {
        Racer rival = Make(RacerViewType.UnRendered, Racer.NoDevice);
        // Without a device there are no controllers, and these calls must do nothing rather than
        // fail.
        rival.AddPreventerInputBrake(this);
        rival.EnableIntroTouchController();
        rival.ModifyView(RacerViewType.UnRendered, 0);
        Assert.True(rival is { HasControllers: false, CurrentGameController: null, View: null });
        // Changing to a rendered type creates the view that was missing until now.
        rival.ModifyView(RacerViewType.Split_2, 1);
        Assert.Equal((RacerViewType.Split_2, 1), (rival.View!.ViewType, rival.View.SplitIndex));
    }

    [Fact]
    public void CollisionsRemoveTheRewardForACleanRace()
    {
        Racer racer = Make(RacerViewType.UnRendered, device: 0);
        // Without this the car raises no collision events and the racer counts nothing.
        _car.AreFxEventsRaised = true;
        racer.OnGameModeStart(null, null, -1, Racer.NoDevice);
        racer.StartRace();
        // Friction alone doesn't count as a collision, so the reward for a race without collisions
        // remains.
        Hit(CollisionType.Friction);
        racer.FinishRace(FinishState.RaceComplete);
        Assert.Equal(
            RaceModeWearModificator.None | RaceModeWearModificator.NoCollisions | RaceModeWearModificator.StayedOnTrack,
            racer.WearModificator
        );
        racer.StartRace();
        Hit(CollisionType.Impact);
        Hit(CollisionType.Impact);
        Assert.Equal(2, racer.CollisionCount);
        // Giving up loses both rewards, even the one for staying on the track.
        racer.FinishRace(FinishState.PlayerGaveUp);
        Assert.Equal(RaceModeWearModificator.None, racer.WearModificator);
        // Finishing the same race again works out the rewards anew. The two impacts still count,
        // so only the reward for staying on the track returns.
        racer.FinishRace(FinishState.RaceComplete);
        Assert.Equal(RaceModeWearModificator.None | RaceModeWearModificator.StayedOnTrack, racer.WearModificator);
        racer.OnGameModeStop();
    }

    /// <summary>The camera controls are blocked during a rewind. They must work again when the race resumes.</summary>
    [Fact]
    public void EndOfRewindUnlocksTheCamera()
    {
        var rewind = new SceneObject("rewind").AddComponent<Zorvik.Race.Rewind>();
        Racer racer = Make(RacerViewType.UnRendered, device: 0);
        racer.OnGameModeStart(null, null, -1, Racer.NoDevice);
        racer.OnRewindStarted(true, 0, false);
        Assert.False(racer.CameraController!.IsFree);
        // The rewind state is set by hand, as nothing was recorded that could be played back.
        rewind.IsRewinding = true;
        rewind.CancelRewind();
        // The controls are checked only after 40 frames, so they needn't be free at once.
        StepFrames(40);
        Assert.True(racer.CameraController.IsFree);
        racer.OnGameModeStop();
    }

    private Racer Make(RacerViewType view, int device) =>
        new(_race, _car.GetComponent<Actor>(), view, 0, device, TouchController.Config.None, null, 0);

    /// <summary>
    /// Raised as if on the main thread, so the racer has counted the hit when this returns and no
    /// frame has to pass.
    /// </summary>
    private void Hit(CollisionType type) =>
        _car.TryRaiseFxEvent(new CollisionEventArgs(_car) { CollisionType = type }, isEventRaisedOnMainThread: true);
}
