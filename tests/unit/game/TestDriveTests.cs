using Zorvik.Assets;
using Zorvik.Common;
using Zorvik.Driving;
using Zorvik.Tests.Vehicle;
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
        _drive = Scenes.FindComponent<TestDrive>()!;
        for (int i = 0; i < 600 && _drive.Car is null; i++) GameLoop.Step();
        Assert.NotNull(_drive.Car);
    }

    // Follows the whole way over road, joints of its pieces and hills: a hole or a step anywhere throws the car off.
    [Fact]
    public void ADriverFindsRoundTheCircuit()
    {
        _drive.Begin();
        CarDynamics car = _drive.Car!.Dynamics;
        var pilot = new LinePilot(car, Scenes.FindComponent<CircuitLine>()!);
        car.Inputs = pilot;
        float widest = 0f, steepest = 0f;
        for (int i = 0; i < 60 * 150 && _drive.Timer!.LastTime == 0f; i++)
        {
            pilot.Think();
            GameLoop.Step();
            if (_drive.Timer.Lap == 0) continue;
            widest = MathF.Max(widest, pilot.Aside);
            steepest = MathF.Max(steepest, MathF.Abs(car.Velocity.Y));
        }
        Assert.InRange(_drive.Timer!.LastTime, 75f, 110f);
        Assert.Equal(_drive.Timer.LastTime, _drive.Timer.BestTime);
        Assert.Equal(2, _drive.Timer.Lap);
        Assert.True(widest < 3f && steepest < 5f, $"{widest} m off the middle, {steepest} m/s up or down");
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
        float shaken = 0f;
        for (int i = 0; i < 150; i++)
        {
            GameLoop.Step();
            shaken = MathF.Max(shaken, Joysticks.GetRumble(1).X);
        }
        Assert.True(shaken > 0.2f, $"On grass the pad shakes by {shaken}");
        Assert.True(car.HasStabilityAssistance);
        InputDriver.Release(Key.D);
        InputDriver.Release(Key.W);
        StepFrames(60);
        CircuitLine line = Scenes.FindComponent<CircuitLine>()!;
        Assert.True(Away(car, line) > 4f);

        InputDriver.Tap(Key.R);
        StepFrames(20);
        Assert.Equal(15f, car.LongitudinalVelocity, 1f);
        Assert.True(Vector3.Dot(car.ForwardVector, line.DirectionAt(line.Find(car.Position))) > 0.99f);

        // Nobody has to ask who can't go on: beyond the barrier, and on the roof.
        foreach ((float aside, float roll) in (ReadOnlySpan<(float, float)>)[(40f, 0f), (0f, 180f)])
        {
            StepFrames(120);
            int point = line.Find(car.Position);
            Vector3 there = line.PointAt(point) + line.RotationAt(point) * new Vector3(aside, 0f, 0f);
            Assert.True(Physics.RayCast(there + Vector3.Up * 20f, Vector3.Down, 40f, out RayHit ground));
            car.SetTransform(ground.Point + Vector3.Up, line.RotationAt(point) * Quaternion.Euler(0f, 0f, roll), Vector3.Zero);
            car.ClearVelocity();
            car.UpdateRigidBodyMotion(true);
            StepFrames(240);
            Assert.True(Away(car, line) < 8f && car.UpVector.Y > 0.9f && car.LongitudinalVelocity > 5f);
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
        InputDriver.Push(1, SDL.SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 0.5f);
        StepFrames(1);
        Assert.False(car.HasStabilityAssistance);
    }

    [Theory]
    [InlineData("forwards", 1, 2)]
    [InlineData("back and forth over the line", 1, 1)]
    [InlineData("by a short cut", 1, 1)]
    public void OnlyWholeLapsAreTimed(string way, int lapAfterStart, int lapAtEnd)
    {
        CircuitLine line = Scenes.FindComponent<CircuitLine>()!;
        int count = line.PointCount;
        var timer = new LapTimer(line, line.PointAt(-4));
        Go(-4, 4);
        Assert.Equal(lapAfterStart, timer.Lap);
        if (way == "forwards") Go(4, count + 4);
        else if (way == "by a short cut")
        {
            Go(4, count / 3);
            timer.Jump(line.PointAt(count - 20));
            Go(count - 20, count + 4);
        }
        else
        {
            Go(4, -10);
            Go(-10, 10);
        }
        Assert.Equal(lapAtEnd, timer.Lap);
        Assert.Equal(lapAtEnd > lapAfterStart, timer.LastTime > 0f);

        void Go(int from, int to)
        {
            for (int i = from; i != to; i += Math.Sign(to - from)) timer.Update(line.PointAt(i), 0.05f);
        }
    }

    private static float Away(CarDynamics car, CircuitLine line)
    {
        int point = line.Find(car.Position);
        Vector3 way = car.Position - line.PointAt(point);
        return (way - line.DirectionAt(point) * Vector3.Dot(way, line.DirectionAt(point))).Length;
    }
}
