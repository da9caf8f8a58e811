using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Drives a car along the racing line to its grid position for a rolling start. With an end speed of 0, the car stops there.</summary>
public class RollingStartContext : BaseContext
{
    /// <summary>Distance of the point towards which the car steers, in metres.</summary>
    private const float SteeringDistance = 3f;

    /// <summary>Maximum duration of the drive, as a multiple of the planned duration.</summary>
    private const float MaxDurationScale = 1.5f;

    private readonly Action _resume;
    private readonly float _endRacingLineDistance;
    private readonly float _racingLineLateralCoefficient;

    // Whether the car was placed and hasn't reached its grid position yet.
    private bool _isActivatable;

    private float _duration;
    private float _startVelocity;
    private float _endVelocity;

    /// <summary>Distance that the car drives to its grid position, in metres.</summary>
    private float _distance;

    private float _startRacingLineDistance;

    /// <param name="dynamics">The car.</param>
    /// <param name="duration">In seconds.</param>
    /// <param name="startVelocityInKmph">Speed at the position where the car is placed.</param>
    /// <param name="endVelocityInKmph">Speed at the grid position.</param>
    /// <param name="endRacingLineDistance">Distance of the grid position on the racing line.</param>
    /// <param name="racingLineLateralCoefficient">The grid position across the road, from 0 at the left edge to 1 at the right edge.</param>
    public RollingStartContext(
        Dynamics dynamics,
        float duration,
        float startVelocityInKmph,
        float endVelocityInKmph,
        float endRacingLineDistance,
        float racingLineLateralCoefficient
    )
        : base(dynamics)
    {
        _resume = Resume;
        _endRacingLineDistance = endRacingLineDistance;
        _racingLineLateralCoefficient = racingLineLateralCoefficient;
        Set(duration, startVelocityInKmph, endVelocityInKmph);
    }

    public float Duration
    {
        set
        {
            _duration = MathF.Max(0f, value);
            UpdateDistance();
        }
    }

    public float StartVelocityInKmph
    {
        set
        {
            _startVelocity = MathF.Max(0f, value) * Constants.KmphToMps;
            UpdateDistance();
        }
    }

    public float EndVelocityInKmph
    {
        set
        {
            _endVelocity = MathF.Max(0f, value) * Constants.KmphToMps;
            UpdateDistance();
        }
    }

    /// <summary>In m/s.</summary>
    public float EndVelocity => _endVelocity;

    private bool IsStopping => _endVelocity == 0f;

    public void Set(float duration, float startVelocityInKmph, float endVelocityInKmph)
    {
        Duration = duration;
        StartVelocityInKmph = startVelocityInKmph;
        EndVelocityInKmph = endVelocityInKmph;
    }

    /// <summary>Moves the car back along the racing line, to where the rolling start begins.</summary>
    public override void Start()
    {
        base.Start();
        _isActivatable = false;
        float way = -_distance;
        if (_dynamics.RacingLineAnalyzer is not { } line)
            return;
        float lerpCoefficient = line.NearestPositionLerpCoefficient;
        bool isFound = line.TryGetData(
            extrapolationTime: 0f,
            ref way,
            _racingLineLateralCoefficient,
            RacingLineItem.NotGiven,
            out Vector3 position,
            out RacingLineItem? item,
            ref lerpCoefficient,
            out _
        );
        if (!isFound)
            return;
        _dynamics.SetTransform(position, item!.GetRotation(lerpCoefficient), Vector3.Zero);
        _dynamics.UpdateRigidBodyMotion(false);
        line.TryUpdate(position, item.Forward, stayOnItemSeries: false, isForwardSearch: false, mainItemMaxLengthOffset: -1f);
        _startRacingLineDistance = _dynamics.RacingLineDistance;
        _isActivatable = true;
    }

    /// <summary>Moves a car that hasn't arrived yet directly to its grid position.</summary>
    public override void Stop()
    {
        base.Stop();
        if (_isActivatable)
        {
            _dynamics.ApplyInitialMotion();
            _dynamics.LongitudinalVelocity = _endVelocity;
            _dynamics.TryUpdateRigidBodyMotion(false);
            ReleaseVehicle();
        }
        _duration = 0f;
    }

    public override bool IsActivatable() => base.IsActivatable() && _isActivatable;

    public override bool IsDeactivatable() =>
        base.IsDeactivatable() && (StateTimer >= MaxDurationScale * _duration || _dynamics.RacingLineDistance >= _endRacingLineDistance);

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state))
            return false;
        switch (state)
        {
            case ContextState.Activation:
                _dynamics.TryLockMotion(false);
                _dynamics.IsTimeLocked = true;
                if (Common.IsOnMainThread())
                    Resume();
                else
                    _dynamics.PostBetweenUpdates(_resume);
                break;
            case ContextState.Deactivation:
                _isActivatable = false;
                break;
            case ContextState.Disabled:
                ReleaseVehicle();
                break;
        }
        return true;
    }

    public override void ClearVelocity() { }

    protected override void SimulateActivationState(float deltaTime) { }

    protected override void SimulateActivatedState(float deltaTime)
    {
        float progress = IsStopping
            ? GetProgress(StateTimer, _duration)
            : GetProgress(_dynamics.RacingLineDistance - _startRacingLineDistance, _endRacingLineDistance - _startRacingLineDistance);
        _dynamics.LongitudinalVelocity = Utils.Lerp(_startVelocity, _endVelocity, progress);
        if (_dynamics.RacingLineAnalyzer is { } line)
            SteerAlong(line);
        _dynamics.Clutch.Position = 0f;
        _dynamics.GearBox.TryUpdateRatioIdFromVelocity();
    }

    private void SteerAlong(RacingLineAnalyzer line)
    {
        float distance = SteeringDistance;
        bool isFound = line.TryGetData(
            extrapolationTime: 0f,
            ref distance,
            _racingLineLateralCoefficient,
            RacingLineItem.NotGiven,
            out Vector3 target,
            out _,
            out _
        );
        if (isFound)
            _dynamics.SetSteeringControlPositionFromTarget(target);
    }

    protected override void SimulateDeactivationState(float deltaTime) { }

    /// <summary>Returns the completed fraction. 1 if the total is 0.</summary>
    private static float GetProgress(float done, float all) => all > 0f ? Maths.Clamp01(done / all) : 1f;

    private void UpdateDistance() => _distance = _duration * (_startVelocity + _endVelocity) / 2f;

    private void Resume() => _dynamics.PauseSimulation(false);

    private void ReleaseVehicle()
    {
        if (IsStopping)
            _dynamics.IsMotionLockedNextUpdate = true;
        else
            _dynamics.IsTimeLocked = false;
        _isActivatable = false;
    }
}
