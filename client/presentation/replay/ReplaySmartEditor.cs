/*
 * Decides which replay camera is shown and reports each choice through CameraChangedEvent; the
 * subscriber does the switching. Requests arrive through PushCamera, while the update in each
 * replay frame checks that the car is visible and near enough, and shuffles the cameras on the
 * car. Losing the car or entering a tunnel starts a fallback, which asks for a camera from the
 * shuffle bag. A request that comes too early is kept in _waitingCamera, which holds only the
 * latest one. Initialize must fill the bag before a fallback can find a camera.
 */
using System.Collections;
using Zorvik.Common;
using Zorvik.TrackCommon;
using Zorvik.Vehicle;

/// <summary>Chooses the cameras of a replay. When a camera beside the track loses the car, a camera on the car takes over for a while.</summary>
public sealed class ReplaySmartEditor : SingletonForLevel<ReplaySmartEditor>
{
    /// <summary>In metres.</summary>
    [Authored]
    internal float _maxDistance = 100f;

    // In seconds.
    [Authored]
    internal float _fallbackDuration = 2f;

    /// <summary>
    /// In seconds. A change requested sooner than this after the previous one is stored and carried
    /// out later.
    /// </summary>
    [Authored]
    internal float _minCameraDuration = 2f;

    /// <summary>
    /// In seconds. The car may be out of view this long before a fallback starts.
    /// </summary>
    [Authored]
    internal float _carNotVisibleDuration = 1f;

    [Authored]
    internal float _minTimeBeforeCameraShuffle = 3f;

    [Authored]
    internal float _maxTimeBeforeCameraShuffle = 5f;

    /// <summary>
    /// Refilled by each visibility test, which saves allocating an array per frame.
    /// </summary>
    private readonly Plane[] _frustumPlanes = new Plane[6];
    private ShuffleBag<ReplayCamera> _fallbackCameras = new([]);
    private ReplayCamera? _currentCamera;
    private ReplayCamera? _waitingCamera;
    private Routine? _timeoutRoutine;
    private bool _inReplay;
    private bool _inTunnel;
    private bool _inFallback;

    /// <summary>Number of frames in which the car was too far away. The second such frame starts a fallback.</summary>
    private int _accum;
    private float _timeUntilNextShuffle = 5f;
    private float _timeSinceLastChange;
    private Listeners<Action<ReplayCamera>> _cameraChangedEvent;

    public event Action<ReplayCamera> CameraChangedEvent
    {
        add => _cameraChangedEvent.Add(value);
        remove => _cameraChangedEvent.Remove(value);
    }

    private bool HasShowableCamera => _fallbackCameras.ShuffleValues.Any(static camera => camera != null && !camera.DontUseForFallback);

    /// <summary>
    /// Fills the bag with the usable cameras on the car. The default camera joins them whatever its
    /// positioning, and the zeroed timer protects its shot for the first _minCameraDuration
    /// seconds.
    /// </summary>
    public void Initialize(ReplayCamera? defaultCamera, IEnumerable<ReplayCamera> cameras)
    {
        IEnumerable<ReplayCamera> onCar = cameras.Where(static camera =>
            camera is { Positioning: ReplayCameraPositioningOnVehicle, DontUseForFallback: false }
        );
        _fallbackCameras = new ShuffleBag<ReplayCamera>(defaultCamera is null ? onCar : onCar.Append(defaultCamera));
        _currentCamera = defaultCamera;
        _timeSinceLastChange = 0f;
    }

    /// <summary>Requests a camera. It has to wait while a fallback camera is shown.</summary>
    public void PushCamera(ReplayCamera camera)
    {
        if (_inFallback)
            _waitingCamera = camera;
        else
            ChangeCamera(camera);
    }

    /// <summary>Shows a camera. If the current shot has just begun, the new camera has to wait.</summary>
    public void ChangeCamera(ReplayCamera camera)
    {
        if (_timeSinceLastChange < _minCameraDuration)
        {
            _waitingCamera = camera;
            return;
        }
        if (!CanShow(camera) && !HasShowableCamera)
            return;
        // Replaces an unsuitable camera by drawing from the bag. The check above ensures that the
        // bag has a camera to end the loop: one that is showable there passes CanShow even in a
        // tunnel.
        while (!CanShow(camera))
            camera = _fallbackCameras.GetNext();
        _currentCamera = camera;
        _timeSinceLastChange = 0f;
        _cameraChangedEvent.Alive?.Invoke(camera);
    }

    public void OnReplayStarted(bool started) => _inReplay = started;

    public void OnTunnelEntered(bool entered)
    {
        _inTunnel = entered;
        if (_inReplay && entered && _currentCamera != null && !_fallbackCameras.Contains(_currentCamera))
            Fallback();
    }

    public void PushMessage(string message, float duration) { }

    public void ProcessMessages() { }

    /// <summary>Chooses the camera. Called once per frame of the replay.</summary>
    internal void UpdateCamera(float time)
    {
        CheckVisibility();
        CheckDistance();
        _timeUntilNextShuffle -= time;
        if (_timeUntilNextShuffle < 0f)
        {
            // Only a camera from the bag is shuffled away; one beside the track stays. The timer
            // is drawn again in both cases.
            if (_currentCamera != null && _fallbackCameras.Contains(_currentCamera))
                ShowRandomCamera();
            _timeUntilNextShuffle = SharedRandom.Range(_minTimeBeforeCameraShuffle, _maxTimeBeforeCameraShuffle);
        }
        // The waiting camera is released only in the frame in which the shot reaches its minimum
        // length: with 2 s, a step from 1.99 to 2.01 s does it. The time must be advanced first,
        // or ChangeCamera would store the camera again.
        float before = _timeSinceLastChange;
        _timeSinceLastChange += time;
        if (_waitingCamera == null || before >= _minCameraDuration || _timeSinceLastChange < _minCameraDuration)
            return;
        ChangeCamera(_waitingCamera);
        _waitingCamera = null;
    }

    protected override void OnEnable()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode race)
            race.ReplayStartedEvent += OnReplayStarted;
        CurrentTrack.EnterTunnelEvent += OnTunnelEntered;
    }

    protected override void OnFrame()
    {
        if (_inReplay && IRaceMode.IsReplayAllowed())
            UpdateCamera(Clock.FrameTime);
    }

    protected override void OnDisable()
    {
        CurrentTrack.EnterTunnelEvent -= OnTunnelEntered;
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode race)
            race.ReplayStartedEvent -= OnReplayStarted;
        // The timers have stopped, because their routines belong to this component.
        _timeoutRoutine = null;
        // Left set, this would block later fallbacks and make PushCamera store its requests, as
        // the countdown that clears it is gone.
        _inFallback = false;
    }

    /// <summary>
    /// With a duration of 1 s and frames of 0.25 s, it yields four times and then calls done.
    /// </summary>
    private static IEnumerator CountDown(float duration, Action done)
    {
        for (float time = 0f; time < duration; time += Clock.FrameTime)
            yield return null;
        done();
    }

    /// <summary>
    /// In a tunnel, only cameras from the bag qualify.
    /// </summary>
    private bool CanShow(ReplayCamera camera) =>
        camera != null && !camera.DontUseForFallback && (!_inTunnel || _fallbackCameras.Contains(camera));

    private void CheckVisibility()
    {
        if (
            _currentCamera == null
            || _currentCamera.Camera is not { } eye
            || _currentCamera.Positioning is ReplayCameraPositioningOnVehicle
        )
            return;
        if (_currentCamera.VehicleTarget?.GetComponent<Dynamics>() is not { } car)
            return;
        Frustum.Extract(eye.CullingMatrix, _frustumPlanes);
        // The countdown starts once and runs on while the car stays out of view. Seeing the car
        // again cancels it.
        if (!Frustum.Intersects(_frustumPlanes, car.Collider.LocalBounds.Transformed(car.Transform.LocalToWorld)))
            _timeoutRoutine ??= StartRoutine(CountDown(_carNotVisibleDuration, Fallback));
        else if (_timeoutRoutine is not null)
        {
            StopRoutine(_timeoutRoutine);
            _timeoutRoutine = null;
        }
    }

    private void CheckDistance()
    {
        if (_currentCamera == null || _currentCamera.VehicleTarget is not { } car)
            return;
        if (Vector3.Distance(car.Transform.Position, _currentCamera.Transform.Position) <= _maxDistance)
            return;
        _accum++;
        if (_accum < 2 || _inFallback)
            return;
        _accum = 0;
        Fallback();
    }

    private void Fallback()
    {
        if (_inFallback)
            return;
        // Visibility, distance and tunnels can each ask for a fallback, so this flag keeps a
        // second countdown from starting beside the first.
        _inFallback = true;
        ShowRandomCamera();
        StartRoutine(CountDown(_fallbackDuration, OnFallbackFinished));
    }

    /// <summary>
    /// A camera requested during the fallback takes precedence over a random one. If the current
    /// shot is still too short, ChangeCamera keeps it waiting.
    /// </summary>
    private void OnFallbackFinished()
    {
        _inFallback = false;
        if (_waitingCamera != null)
            ChangeCamera(_waitingCamera);
        else
            ShowRandomCamera();
    }

    private void ShowRandomCamera()
    {
        if (HasShowableCamera)
            ChangeCamera(_fallbackCameras.GetNext());
    }
}
