using Vehicle;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Tools;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>Puts the driver into the car and turns the steering wheel together with their hands.</summary>
[FrameOrder(10)]
public sealed class RacerModelInitializer : Component
{
    private const string SteeringWheel = "SteeringWheel";
    private const float HalfTurn = 180f;
    private const int SmoothFrames = 4;

    /// <summary>Texts in the names of cameras that don't show the driver's helmet.</summary>
    private static readonly string[] _innerCameras = ["Internal", "Hood", "Cockpit"];

    private readonly FloatRingBuffer _smoothedAngle = new(SmoothFrames);
    private Racer? _racer;
    private Actor? _actor;
    private SeatedPilot? _pilot;
    private Transform? _steeringWheel;
    private float _wheelLean;
    private float _shownPosition = float.NaN;

    public RacerModelControler? PilotAnimation => _pilot?.Model is { } model && model != null ? model : null;

    public void Initialize(Racer racer)
    {
        _racer = racer;
        if (racer.Actor is not { } actor)
            return;
        if (racer.Pilot is { } pilot)
        {
            actor.Nickname = pilot.Nickname;
            actor.ShortName = pilot.ShortName;
        }
        Initialize(actor);
    }

    /// <summary>Puts the driver into a car, which needn't belong to a <see cref="Racer"/>.</summary>
    public void Initialize(Actor actor)
    {
        _actor = actor;
        _pilot = SeatedPilot.Seat(actor, warnsWithoutSeat: true);
        if (_pilot is null)
            Logger.LogError(nameof(RacerModelInitializer), $"Unable to find {SeatedPilot.ANIMATED_PILOT_MODEL_RESOURCE_NAME} in resources");
        _steeringWheel = actor.BundleRoot.FindChildRecursively(SteeringWheel, allowIncompleteName: false);
        _wheelLean = _steeringWheel?.LocalEulerAngles.X ?? 0f;
        if (CameraManager.TryGetInstance is not { } cameras)
            return;
        cameras.MainCameraChanged += OnCameraChange;
        if (CameraManager.MainFrameCurrentCamera is { } current)
            OnCameraChange(current);
    }

    public void SetPilotHelmet(KivoHelmet helmet) => _pilot?.SetHelmet(helmet, RegisterHelmetForGhost);

    protected override void OnFrame()
    {
        if (_actor == null || _actor.Dynamics is not CarDynamics car)
            return;
        _smoothedAngle.Add(car.SteeringControl.AngleInDeg);
        float angle = Maths.Clamp(_smoothedAngle.Mean, -HalfTurn, HalfTurn);
        float position = Maths.Clamp(angle * KivoConstants.WHEEL_ROTATION_RATIO / HalfTurn, -1f, 1f);
        PilotAnimation?.SetHandsPosition(position);
        if (_steeringWheel == null || position == _shownPosition)
            return;
        _shownPosition = position;
        _steeringWheel.LocalRotation = Quaternion.Euler(_wheelLean, 0f, 0f) * Quaternion.Euler(0f, 0f, position * -HalfTurn);
    }

    protected override void OnDestroy()
    {
        _racer = null;
        _actor = null;
        _pilot = null;
        _steeringWheel = null;
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged -= OnCameraChange;
    }

    /// <summary>Hides the helmet while the camera is one of the car's inner cameras.</summary>
    private void OnCameraChange(Camera camera)
    {
        if (PilotAnimation is not { } pilot)
            return;
        if (IsCameraInCar(camera) && Array.Exists(_innerCameras, camera.Name.Contains))
            pilot.HideHelmet();
        else
            pilot.ShowHelmet();
    }

    private bool IsCameraInCar(Camera camera) =>
        camera.Transform.IsChildOf(_actor!.Transform) || (_racer is not null && camera.Transform.IsChildOf(_racer.Transform));

    /// <summary>Makes a new helmet look like the rest of the car, which may be a ghost.</summary>
    private void RegisterHelmetForGhost()
    {
        if (_actor == null || PilotAnimation is not { } pilot || GhostRenderManager.TryGetInstance is not { } ghosts)
            return;
        ghosts.SetHelmetForGhost(_actor.Transform, pilot.HelmetRenderer);
        // A ghost's opacity isn't set here, because it depends on the ghost's distance.
        if (!ghosts.IsGhost(_actor.Transform))
            ghosts.FadeActor(_actor.Transform, 1f);
    }
}
