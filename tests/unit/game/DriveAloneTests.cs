using Database;
using SDL;
using Zorvik.Assets.Catalogs;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Tools;
using Zorvik.Race;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>A single car on a circuit, as in the game's solo drive.</summary>
public sealed class DriveAloneTests : ShippedGameTest
{
    [Fact]
    public void EachSurfaceHasItsOwnParticleEffects()
    {
        CarDynamics car = Begin(out _);
        car.Inputs = new Driver { Throttle = 1f };
        var seen = new HashSet<string>();
        for (int i = 0; i < 60 * 25; i++)
        {
            StepFrames(1);
            foreach (ParticleSystem effect in car.GetComponentsInChildren<ParticleSystem>())
                if (effect.IsPlaying)
                    seen.Add(effect.Name.Split('(')[0]);
            foreach (SkidmarksRenderer marks in car.GetComponentsInChildren<SkidmarksRenderer>())
                if (marks.isPlaying)
                    seen.Add("Marks");
        }
        // The wheels spin on the road, the car crosses the verge of the first bend, and then hits the rail behind it.
        Assert.Superset(new HashSet<string> { "Smoke", "Marks", "Grass", "Sparks" }, seen);
    }

    [Fact]
    public void CarOffTheTrackIsPutBackOnIt()
    {
        CarDynamics car = Begin(out Racer racer);
        InputDriver.Press(Key.W);
        StepFrames(180);
        Assert.True(car.LongitudinalVelocity > 25f, $"{car.LongitudinalVelocity} m/s");
        InputDriver.Press(Key.D);
        StepFrames(150);
        InputDriver.Release(Key.D);
        InputDriver.Release(Key.W);
        StepFrames(60);
        Assert.True(GetDistanceFromLine(car) > 4f);

        InputDriver.Tap(Key.R);
        StepFrames(20);
        Assert.Equal(0f, car.LongitudinalVelocity, 0.5f);
        Assert.True(Vector3.Dot(car.ForwardVector, car.RacingLineAnalyzer!.NearestItem!.Forward) > 0.99f);

        // A car beyond the barrier or on its roof is put back on the track automatically.
        foreach ((float aside, float roll) in new[] { (40f, 0f), (0f, 180f) })
        {
            StepFrames(120);
            RacingLineItem item = car.RacingLineAnalyzer!.NearestItem!;
            Vector3 there = Middle(item) + item.Right * aside;
            Assert.True(Physics.RayCast(there + Vector3.Up * 20f, Vector3.Down, 40f, out RayHit ground));
            car.SetTransform(ground.Point + Vector3.Up, item.GetRotation(0f) * Quaternion.Euler(0f, 0f, roll), Vector3.Zero);
            car.ClearVelocity();
            car.UpdateRigidBodyMotion(true);
            StepFrames(240);
            Assert.True(GetDistanceFromLine(car) < 8f);
            Assert.True(car.UpVector.Y > 0.9f);
            Assert.True(MathF.Abs(car.LongitudinalVelocity) < 1f);
        }

        // With manual gears the car restarts in gear.
        InputDriver.Tap(Key.G);
        StepFrames(3);
        IRaceMode drive = racer.RaceMode!;
        drive.OnRetry();
        Await(() => !drive.IsRaceStarted && drive.Sequencer!.CurrentSequence is IIntroSequence, "the countdown");
        StepFrames(5);
        Assert.Equal(GearBoxRatio.First, car.GearBox.RatioId);
        // The player's research also affects the car in a solo drive.
        Assert.Equal(ResearchRecords.BaseLevel, car.CurrentDynamicSettings.MassLevel, 0.001f);
        InputDriver.Press(Key.W);
        Await(() => drive.IsRaceStarted, "the start");
        StepFrames(120);
        InputDriver.Release(Key.W);
        Assert.True(
            car.GearBox.RatioId == GearBoxRatio.First && car.LongitudinalVelocity > 8f,
            $"{car.GearBox.RatioId} at {car.LongitudinalVelocity} m/s"
        );
    }

    /// <summary>
    /// A player who holds the throttle down gets away from a barrier, even with all driving aids. A car that loses a wheel restarts.
    /// </summary>
    [Fact]
    public void CarGetsAwayFromABarrierWithTheThrottleHeld()
    {
        CarDynamics car = Begin(out Racer racer);
        car.AutoBrakingCoefficient = 1f;
        car.AutoVelocityCoefficient = 1f;
        InputDriver.Press(Key.W);
        RacingLineItem item = car.RacingLineAnalyzer!.NearestMainItem!;
        for (int place = 0; place < 4; place++)
        {
            for (int i = 0; i < 25; i++)
                item = item.NextMainItem!;
            Vector3 aside = place % 2 == 0 ? item.Right : -item.Right;
            car.SetMotion(
                item.Position + Vector3.Up * 0.3f,
                Quaternion.LookRotation(aside, Vector3.Up),
                initializeTransform: true,
                isRestartTransform: true,
                Vector3.Zero,
                forceRigidBodyTransform: true,
                initialLongitudinalVelocity: 0f,
                simulationIterationCount: 50,
                raceLapIndexBegin: -1
            );
            car.TryLockMotion(false);
            car.Velocity = aside * 10f;
            int standing = 0;
            for (int i = 0; i < 60 * 20 && standing < 60 * 9; i++)
            {
                StepFrames(1);
                standing = MathF.Abs(car.LongitudinalVelocity) < 0.5f ? standing + 1 : 0;
            }
            Assert.True(standing < 60 * 9, $"place {place}: {car.Engine.PedalPosition} of the throttle, {car.GearBox.RatioId}");
        }
        // Sparks still appear after a pause during which the effects were cleared.
        VehicleFx effects = racer.Actor!.VehicleFx!;
        CollisionEventArgs wall = car.MeshColliderToMaterial!.MaterialNames.Select(TouchWall).First(effects.TryPlayCollisionParticleSystem);
        effects.PauseGame(true);
        effects.ClearFx(onlySkidmarks: false);
        effects.PauseGame(false);
        Assert.True(effects.TryPlayCollisionParticleSystem(wall));
        Assert.Contains(racer.Actor.GetComponentsInChildren<ParticleSystem>(), sparks =>
            sparks.IsPlaying && sparks.Name.EndsWith($"_{wall.MaterialName}")
        );

        Assert.True(effects.TryBreakWheelJoint(car.GetWheels()![0]));
        Await(() => !racer.RaceMode!.IsRaceStarted, "the next run");
        Await(() => racer.RaceMode!.IsRaceStarted, "its start");
        Assert.False(car.HasBrokenPart);

        CollisionEventArgs TouchWall(string material) =>
            new(car)
            {
                CollisionType = CollisionType.Friction,
                WallMaterialData = new TrackMaterialData { MaterialName = material },
                TangentialVelocityInKmph = 100f,
            };
    }

    /// <summary>The player only steers and holds the throttle down. The braking aid brakes less in better cars, but still enough.</summary>
    [Fact]
    public void FullBrakingAssistanceKeepsTheBestCarOnTheTrack()
    {
        const int points = 700;
        CarDynamics car = Begin(out Racer racer);
        car.DynamicSettings = RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(points));
        KivoGameSettingsDescription settings = DatabaseManager.Instance.GetCatalog<KivoGameSettingsCatalog>()!.Description!;
        car.AutoBrakingCoefficient = settings.KivoAssistanceSettings.ProgressiveBrakingAssistanceCurve.Evaluate(points);
        car.AutoVelocityCoefficient = 1f;
        var driver = new LineDriver(car) { SpeedShare = 10f };
        car.Inputs = driver;
        float widest = 0f;
        for (int i = 0; i < 60 * 80 && !racer.Progression!.GetLapTime(0, out _); i++)
        {
            driver.UpdateInputs();
            StepFrames(1);
            widest = MathF.Max(widest, driver.DistanceFromLine);
        }
        Assert.True(widest < 10f, $"{widest} m off the line");
    }

    // A lap can be driven with any device, and at any frame rate.
    [Theory]
    [InlineData("keys", 60)]
    [InlineData("keys", 30)]
    [InlineData("keys", 144)]
    [InlineData("pad", 60)]
    [InlineData("mouse", 60)]
    [InlineData("finger", 60)]
    public void LapCanBeDrivenWithEachDeviceAndFrameRate(string device, int pictures)
    {
        CarDynamics car = Begin(out Racer racer);
        if (device == "pad")
        {
            InputDriver.PlugIn(1);
            // Wait until the game has found the gamepad.
            StepFrames(70);
            RaceModeCameraType view = default;
            // The first press shows the button hints, the second closes them, and the third changes the view. None of them pauses the game.
            foreach (bool isShown in new[] { true, false, false })
            {
                view = racer.View!.CameraType;
                InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
                StepFrames(2);
                InputDriver.Release(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
                StepFrames(5);
                Assert.Equal(isShown, GamepadConnectionUI.Instance._bindingsPanelGo.ActiveSelf);
                Assert.False(Manager.IsPaused());
            }
            Assert.NotEqual(view, racer.View!.CameraType);
        }
        var hands = new PlayersHands(new LineDriver(car) { SpeedShare = 0.85f }, racer.TouchController!);
        float widest = 0f;
        float time = 0f;
        for (int i = 0; i < pictures * 150 && !racer.Progression!.GetLapTime(0, out time); i++)
        {
            hands.Use(device);
            GameLoop.Step(1.0 / pictures);
            widest = MathF.Max(widest, MathF.Abs(car.RacingLineAnalyzer!.LateralDeviation));
        }
        Assert.InRange(time, 75f, 130f);
        Assert.True(widest < 6f, $"{widest} m off the line");
    }

    private CarDynamics Begin(out Racer racer)
    {
        TimeAttackMode mode = StartSoloDrive("Larkmoor");
        racer = mode.MainRacer!;
        return (CarDynamics)racer.Actor!.Dynamics;
    }

    private static float GetDistanceFromLine(CarDynamics car)
    {
        RacingLineItem item = car.RacingLineAnalyzer!.NearestItem!;
        return MathF.Abs(Vector3.Dot(car.Position - Middle(item), item.Right));
    }

    private static Vector3 Middle(RacingLineItem item) => (item.LeftPosition + item.RightPosition) * 0.5f;
}
