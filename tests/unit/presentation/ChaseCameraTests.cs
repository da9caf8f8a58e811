/*
 * Checks the chase camera behind a simulated car: its shaking, its reaction to hits, its place
 * after a reset, its rewind record and its memory use. The constructor builds the car, a racer for
 * it and the camera, then lets the scene settle. The tests steer through the shared driver's
 * throttle, step frames and read the camera's transform. Hits are raised as collision events on
 * the car, so no second body is needed.
 */
using Vehicle;
using Zorvik.Assets.Race;
using Zorvik.Serialization;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Presentation;

/// <summary>The chase camera as races use it, on an endless plain.</summary>
public sealed class ChaseCameraTests : GameTest
{
    private readonly Driver _driver = new();
    private readonly CarDynamics _car;
    private readonly CameraRacing _camera;

    public ChaseCameraTests()
    {
        _car = RoadCar.MakeUnplaced(instantiate: static car => car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null));
        // The car starts far back on the plain because the shaking test needs a long run: at 60
        // m/s, its last 62 seconds alone cover about 3.7 km.
        RoadCar.Place(_car, new Vector3(0f, 0f, -7000f), 0f, RoadCar.MakePlain(16000f, 40));
        _car.Inputs = _driver;
        _car.AreFxEventsRaised = true;
        RaceDebug race = new SceneObject("Race").AddComponent<RaceDebug>();
        var racer = new Racer(
            race,
            _car.GetComponent<Actor>(),
            RacerViewType.UnRendered,
            0,
            Racer.NoDevice,
            TouchController.Config.None,
            null,
            0
        );
        // The clone gets its target before it is activated, so it doesn't run a frame without a
        // car to follow.
        _camera = EngineObject.Clone(RaceCameras.MakeChaseCamera(new SceneObject("Templates"), "Follow", RaceModeCameraType.Follow));
        _camera.SetTargetRacer(racer);
        _camera.SceneObject.SetActive(true);
        StepFrames(30);
    }

    /// <summary>The shaking at high speed doesn't accumulate.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void ShakingAtFullSpeedDoesntTurnTheCameraOverTime(int pictures)
    {
        // After 25 s at full throttle the car must be faster than 60 m/s. Otherwise the test would
        // say nothing about shaking at high speed.
        _driver.Throttle = 1f;
        for (int i = 0; i < 25 * pictures; i++)
            GameLoop.Step(1.0 / pictures);
        Assert.True(_car.LongitudinalVelocity > 60f, $"{_car.LongitudinalVelocity} m/s");
        // Look steps through a second of its own, so the two directions are averages and a
        // momentary shake hardly counts.
        Vector3 before = Look(pictures);
        for (int i = 0; i < 60 * pictures; i++)
            GameLoop.Step(1.0 / pictures);
        Assert.InRange(Vector3.Angle(before, Look(pictures)), 0f, 0.5f);
    }

    [Fact]
    public void HarderHitShakesTheCameraMoreAndThenSettles()
    {
        // Hit runs for 90 frames, so the light touch has died down before the crash is measured.
        float touch = Hit(40f, 0.2f);
        float crash = Hit(200f, 0.6f);
        Assert.True(touch > 0.003f && crash > 5f * touch, $"{touch} m, {crash} m");

        // The car gets no throttle in this test, so the camera's resting place in the world can
        // serve as the reference.
        Vector3 place = _camera.Transform.Position;
        Quaternion view = _camera.Transform.Rotation;
        Raise(200f, 0.6f);
        StepFrames(4);
        Assert.True(Quaternion.Angle(view, _camera.Transform.Rotation) > 0.5f);
        StepFrames(90);
        Assert.InRange(Vector3.Distance(place, _camera.Transform.Position), 0f, 0.01f);
        Assert.InRange(Quaternion.Angle(view, _camera.Transform.Rotation), 0f, 0.1f);
    }

    [Fact]
    public void CameraIsBehindTheCarAfterItIsPutBackOnTheTrack()
    {
        _car.GetComponent<Actor>()!.StartRaceMode();
        _driver.Throttle = 1f;
        StepFrames(200);
        _driver.Throttle = 0f;
        _car.BackOnTrack(new LiteMotion { Position = _car.Position + new Vector3(12f, 0f, 5f), Rotation = Quaternion.Euler(0f, 80f, 0f) });
        // Five frames are too few for a slow swing, so the camera has to follow the jump of 12 m
        // and the turn of 80 degrees almost at once.
        StepFrames(5);
        Assert.InRange(_car.Transform.InverseTransformPoint(_camera.Transform.Position).X, -0.2f, 0.2f);
        Assert.InRange(Vector3.Angle(_car.Transform.Forward, _camera.Transform.Forward), 0f, 20f);
    }

    [Fact]
    public void RewindRestoresTheStateOfTheCamera()
    {
        _driver.Throttle = 1f;
        StepFrames(200);
        byte[] record = Write();
        // The record has a fixed size that the camera also reports. A change to what the camera
        // saves has to keep both numbers equal and update this one.
        Assert.Equal((245, 245), (record.Length, _camera.GetRewindDataSize()));
        StepFrames(100);
        // The state must have changed in the meantime, or the comparison after reading would prove
        // nothing.
        Assert.NotEqual(record, Write());
        Assert.True(_camera.TryReadRewindData(new SerializationReader(record), 0f));
        Assert.Equal(record, Write());

        byte[] Write()
        {
            using var stream = new MemoryStream();
            Assert.True(_camera.TryWriteRewindData(new SerializationWriter(stream, allowUpdateHeader: false, length: 0)));
            return stream.ToArray();
        }
    }

    [Fact]
    public void CameraFollowingACarAllocatesNoMemory()
    {
        _driver.Throttle = 1f;
        // The long run and the hit come before the measurement, so that memory allocated on first
        // use isn't counted. The measured frames still include the end of the shaking.
        StepFrames(1500);
        Raise(200f, 0.6f);
        StepFrames(10);
        Assert.Equal(0, Allocations.Of(() => StepFrames(300)));
    }

    /// <summary>Returns the mean direction of view over a second, relative to the car.</summary>
    private Vector3 Look(int pictures)
    {
        Vector3 sum = Vector3.Zero;
        for (int i = 0; i < pictures; i++)
        {
            GameLoop.Step(1.0 / pictures);
            // Directions are taken in the car's space, so a turn of the car itself doesn't count
            // as a turn of the camera.
            sum += _car.Transform.InverseTransformDirection(_camera.Transform.Forward);
        }
        return sum.Normalized;
    }

    private void Raise(float speed, float slowdown) =>
        _car.TryRaiseFxEvent(
            new CollisionEventArgs(_car)
            {
                CollisionType = CollisionType.Impact,
                Normal = Vector3.Right,
                NormalVelocityInKmph = speed,
                SlowdownCoefficient = slowdown,
            },
            isEventRaisedOnMainThread: true
        );

    /// <summary>Returns how far a collision moves the camera.</summary>
    private float Hit(float speed, float slowdown)
    {
        Vector3 place = _camera.Transform.Position;
        Raise(speed, slowdown);
        float farthest = 0f;
        for (int i = 0; i < 90; i++)
        {
            StepFrames(1);
            // The largest distance is kept because the camera returns to its place, so the
            // distance at the end would be close to zero.
            farthest = MathF.Max(farthest, Vector3.Distance(place, _camera.Transform.Position));
        }
        return farthest;
    }
}
