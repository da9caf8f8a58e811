/*
 * Has a LineDriver steer the test drive's car, takes the recording of that drive and replays it on
 * a ghost ahead of the same car. Follower goes through its phases frame by frame: drive for 6
 * seconds with the camera off, restart, wait until a lap has begun, start the ghost, then follow
 * it. _isFollowing and _way together tell the phase, and _time is counted anew from the ghost's
 * start.
 */
using Zorvik.Driving;
using Zorvik.Vehicle;

namespace Zorvik.Visual.World;

/// <summary>A car that follows its own ghost: it drove the same way a moment earlier.</summary>
public sealed class GhostAhead : VisualScene
{
    public override string Shows => "the test drive's ghost: a glassy car just ahead, without its inside showing";
    public override bool NeedsContent => true;
    public override float PictureTime => 10f;

    public override void Build()
    {
        CatalogGarage.Open();
        Scenes.Load("TestDrive", additive: true);
        new SceneObject("Driver").AddComponent<Follower>();
    }

    private sealed class Follower : Component
    {
        private const float RecordedTime = 6f, HeadStart = 1.5f, Shown = 1.6f;

        private LineDriver? _pilot;
        private Camera? _camera;
        private byte[]? _way;
        private float _time;
        private bool _isFollowing;

        protected override void OnFrame()
        {
            // Nothing runs until the loaded scene has a car, so _time does not count the loading.
            if (Scenes.FindComponent<TestDrive>() is not { Car: { } car } drive) return;
            drive.Begin();
            _pilot ??= new LineDriver(car.Dynamics);
            _time += Clock.FrameTime;
            // Nobody has to watch how the ghost learns its way.
            _camera ??= Camera.Main!;
            // Follow sets _time to 0, so the picture appears 1.6 seconds after the ghost starts,
            // just past its head start of 1.5.
            _camera.Enabled = _isFollowing && _way is null && _time > Shown;
            if (!_isFollowing && _time > RecordedTime) Restart(drive, car.Dynamics);
            else if (_way is not null && drive.Laps!.Lap > 0) Follow(drive.Ghost!);
            car.Dynamics.Inputs = _pilot;
            _pilot.IsRolling = _isFollowing && _way is null && _time < HeadStart;
            // Comes last, so that the driver decides with this frame's IsRolling and after a
            // possible restart.
            _pilot.Think();
        }

        private void Restart(TestDrive drive, CarDynamics car)
        {
            car.TryStopWritingReplay(out _way, disposeReplayWriter: true);
            drive.Restart();
            _isFollowing = true;
        }

        /// <summary>Where the recording began too: on the start line.</summary>
        private void Follow(LapGhost ghost)
        {
            ghost.Car.SceneObject.SetActive(true);
            ghost.Car.TryStartReadingReplay(isMotionLocked: false, _way, hasRewindMode: false);
            (_way, _time) = (null, 0f);
        }
    }
}
