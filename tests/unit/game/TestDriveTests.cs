using Zorvik.Assets;
using Zorvik.Common;
using Zorvik.Driving;
using Zorvik.Inputs;
using Zorvik.Race;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>The test drive as it ships, without a window.</summary>
public sealed class TestDriveTests : EngineTest
{
    private static readonly string _folder = Path.Combine(AppContext.BaseDirectory, "shipped");

    private readonly TestDrive _drive;

    public TestDriveTests()
    {
        AssetsBuilder.Build(_folder);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        Scenes.Load("TestDrive");
        ShippedCars.Provide();
        // It lives in the start level, which isn't there.
        new SceneObject("input", typeof(ZorvikInputManager), typeof(TouchDeviceInputManager));
        _drive = Scenes.FindComponent<TestDrive>()!;
        for (int i = 0; i < 600 && _drive.Car is null; i++) GameLoop.Step();
        Assert.NotNull(_drive.Car);
    }

    [Fact]
    public void EachGroundAndWallThrowsUpItsOwn()
    {
        _drive.Begin();
        CarDynamics car = _drive.Car!.Dynamics;
        car.Inputs = new Driver { Throttle = 1f };
        var seen = new HashSet<string>();
        for (int i = 0; i < 60 * 25; i++)
        {
            GameLoop.Step();
            foreach (ParticleSystem effect in car.GetComponentsInChildren<ParticleSystem>())
                if (effect.IsPlaying) seen.Add(effect.Name.Split('(')[0]);
            foreach (SkidmarksRenderer marks in car.GetComponentsInChildren<SkidmarksRenderer>())
                if (marks.isPlaying) seen.Add("Marks");
        }
        // Wheels that spin on the road, the verge of the first bend, the rail behind it.
        Assert.Superset(new HashSet<string> { "Smoke", "Marks", "Grass", "Sparks" }, seen);
    }

    // Follows the whole way over road, joints of its pieces and hills: a hole or a step anywhere throws the car off.
    [Fact]
    public void ADriverFindsRoundTheCircuit()
    {
        _drive.Begin();
        CarDynamics car = _drive.Car!.Dynamics;
        LapTimes laps = _drive.Laps!;
        Transform start = Scenes.FindComponent<Course>()!._checkpoints.GetChild(0);
        var pilot = new LineDriver(car);
        car.Inputs = pilot;
        float widest = 0f, steepest = 0f, past = 0f;
        List<double> crossings = [];
        var pace = new LapPace(car, laps);
        List<(float Lost, float? OnTheWay)> splits = [];
        laps.SplitTaken += lost => splits.Add((lost, pace.Lost));
        for (int i = 0; i < 60 * 300 && laps.Lap < 3; i++)
        {
            pilot.Think();
            GameLoop.Step();
            pace.Update(laps.Time);
            Vector3 nose = car.Position + car.ForwardVector * car.Collider.LocalBounds.Max.Z - start.Position;
            float before = past;
            past = nose.Length < 30f ? Vector3.Dot(nose, start.Forward) : 0f;
            if (before < 0f && past >= 0f) crossings.Add(i - past / (past - before));
            if (laps.Lap == 0) continue;
            widest = MathF.Max(widest, pilot.Aside);
            steepest = MathF.Max(steepest, MathF.Abs(car.Velocity.Y));
        }
        Assert.InRange(laps.LastTime, 70f, 110f);
        Assert.Equal((crossings[2] - crossings[1]) / 60.0, laps.LastTime, 0.002);
        Assert.Equal(MathF.Min(laps.LastTime, (float)(crossings[1] - crossings[0]) / 60f), laps.BestTime, 0.002f);
        Assert.Equal(Scenes.FindComponent<Course>()!.CheckpointCount, splits.Count);
        Assert.All(splits, static split => Assert.Equal(split.Lost, split.OnTheWay!.Value, 0.05f));
        Assert.True(widest < 3f && steepest < 5f, $"{widest} m off the line, {steepest} m/s up or down");
    }

    [Fact]
    public void HighRevsMakeAQuickStartAndNobodyIsHeldOnTheGrid()
    {
        _drive.Begin();
        CarDynamics car = _drive.Car!.Dynamics;
        var told = new List<float>();
        car.StartContext!.EventHandler += (_, start) => told.Add(start.SuccessCoefficient);
        float plain = Launch([Key.W], []), quick = Launch([Key.W], [Key.S]), back = Launch([Key.S], []);
        Assert.True(plain > 10f && quick > plain + 2f && back < -5f, $"{plain}, {quick} and {back} m/s");
        Assert.Equal([0f, 1f, 0f], told);

        float Launch(Key[] pressed, Key[] heldBefore)
        {
            _drive.Restart();
            StepFrames(30);
            foreach (Key key in (Key[])[.. heldBefore, .. pressed]) InputDriver.Press(key);
            if (heldBefore.Length > 0) StepFrames(90);
            foreach (Key key in heldBefore) InputDriver.Release(key);
            StepFrames(110);
            float velocity = car.LongitudinalVelocity;
            foreach (Key key in pressed) InputDriver.Release(key);
            return velocity;
        }
    }

    [Fact]
    public void KeysDriveAndWhoLeavesTheRoadComesBack()
    {
        _drive.Begin();
        CarDynamics car = _drive.Car!.Dynamics;
        InputDriver.PlugIn(1);
        InputDriver.Press(Key.W);
        StepFrames(180);
        Assert.True(car.LongitudinalVelocity > 25f, $"{car.LongitudinalVelocity} m/s");
        Assert.Equal(0f, Joysticks.GetRumble(1).X);
        InputDriver.Press(Key.D);
        StepFrames(150);
        Assert.Equal(0f, Joysticks.GetRumble(1).X);
        Assert.True(car.HasStabilityAssistance);
        InputDriver.Release(Key.D);
        InputDriver.Release(Key.W);
        StepFrames(60);
        Assert.True(Away(car) > 4f);

        InputDriver.Tap(Key.R);
        StepFrames(20);
        Assert.Equal(0f, car.LongitudinalVelocity, 0.5f);
        Assert.True(Vector3.Dot(car.ForwardVector, car.RacingLineAnalyzer!.NearestItem!.Forward) > 0.99f);

        // Nobody has to ask who can't go on: beyond the barrier, and on the roof.
        foreach ((float aside, float roll) in (ReadOnlySpan<(float, float)>)[(40f, 0f), (0f, 180f)])
        {
            StepFrames(120);
            RacingLineItem item = car.RacingLineAnalyzer!.NearestItem!;
            Vector3 there = Middle(item) + item.Right * aside;
            Assert.True(Physics.RayCast(there + Vector3.Up * 20f, Vector3.Down, 40f, out RayHit ground));
            car.SetTransform(ground.Point + Vector3.Up, item.GetRotation(0f) * Quaternion.Euler(0f, 0f, roll), Vector3.Zero);
            car.ClearVelocity();
            car.UpdateRigidBodyMotion(true);
            StepFrames(240);
            Assert.True(Away(car) < 8f && car.UpVector.Y > 0.9f && MathF.Abs(car.LongitudinalVelocity) < 1f);
        }

        PauseManager.Instance.PauseGame();
        StepFrames(2);
        Vector3 place = car.Position;
        InputDriver.Press(Key.W);
        StepFrames(60);
        Assert.True(_drive.IsPaused && car.Position == place);
        PauseManager.Instance.ResumeGame();
        StepFrames(60);
        Assert.True(car.Position != place);

        // Whoever steers finely catches slides himself.
        InputDriver.Push(1, SDL.SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 0.9f);
        StepFrames(1);
        Assert.False(car.HasStabilityAssistance);
        float shaken = 0f;
        for (int i = 0; i < 300; i++)
        {
            GameLoop.Step();
            shaken = MathF.Max(shaken, Joysticks.GetRumble(1).X);
        }
        Assert.True(shaken > 0.2f, $"On grass the pad in the player's hands shakes by {shaken}");
    }

    // Whatever the player holds, and however many pictures a second he sees.
    [Theory]
    [InlineData("keys", 60)]
    [InlineData("keys", 30)]
    [InlineData("keys", 144)]
    [InlineData("pad", 60)]
    [InlineData("mouse", 60)]
    [InlineData("finger", 60)]
    public void EachDeviceDrivesALap(string device, int pictures)
    {
        InputDriver.PlugIn(1);
        _drive.Begin();
        CarDynamics car = _drive.Car!.Dynamics;
        var hands = new PlayersHands(new LineDriver(car) { Courage = 0.85f }, Scenes.FindComponent<TouchController>()!);
        float widest = 0f;
        for (int i = 0; i < pictures * 150 && _drive.Laps!.Lap < 2; i++)
        {
            hands.Use(device);
            GameLoop.Step(1.0 / pictures);
            widest = MathF.Max(widest, MathF.Abs(car.RacingLineAnalyzer!.LateralDeviation));
        }
        Assert.InRange(_drive.Laps!.LastTime, 75f, 130f);
        Assert.True(widest < 6f, $"{widest} m off the line");
    }

    private static float Away(CarDynamics car)
    {
        RacingLineItem item = car.RacingLineAnalyzer!.NearestItem!;
        return MathF.Abs(Vector3.Dot(car.Position - Middle(item), item.Right));
    }

    private static Vector3 Middle(RacingLineItem item) => (item.LeftPosition + item.RightPosition) * 0.5f;
}
