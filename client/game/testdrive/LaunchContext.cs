using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>
/// The start of a drive without lights: the engine counts. Whoever holds the car with both pedals until the revs are high, and then lets go
/// of the brake, gets away better than whoever just drives off.
/// </summary>
public sealed class LaunchContext : CarStartContext
{
    /// <summary>Shares of the red line: below the first there is nothing to win, from the second on everything.</summary>
    private const float LeastRevs = 0.5f, FullRevs = 0.85f;

    private const float MostExtraTorque = 0.15f, MostExtraFriction = 0.2f, EndVelocityInKmph = 120f;

    /// <summary>In seconds: whoever stays on the brake alone wants to go back.</summary>
    private const float BrakingTime = 0.3f;

    private float _brakingTime;

    public LaunchContext(Dynamics dynamics) : base(dynamics) => VelocityDeactivationInKmph = EndVelocityInKmph;

    public override void Start()
    {
        base.Start();
        _brakingTime = 0f;
    }

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state)) return false;
        // A car that was put elsewhere before it started has started.
        if (state == ContextState.Disabled) _isActivatable = false;
        return true;
    }

    protected override void SimulateActivationState(float deltaTime) => SimulateLaunch(deltaTime);
    protected override void SimulateActivatedState(float deltaTime) => SimulateLaunch(deltaTime);
    protected override void SimulateDeactivationState(float deltaTime) => SimulateLaunch(deltaTime);

    private void SimulateLaunch(float deltaTime)
    {
        if (!IsEvaluatingSuccessCoefficient)
        {
            ApplyExtraScaleValues();
            _timer += deltaTime;
            return;
        }
        bool isBraking = _dynamics.BrakingControl.IsPedalPressed, isAccelerating = _dynamics.Engine.IsPedalPressed;
        _brakingTime = isBraking && !isAccelerating ? _brakingTime + deltaTime : 0f;
        if (_brakingTime < BrakingTime && (isBraking || !isAccelerating)) return;
        float revs = isAccelerating ? _dynamics.Engine.Velocity / _dynamics.Engine.RedLine : 0f;
        float success = Utils.ClampedIntervalLerp(revs, LeastRevs, FullRevs, 0f, 1f);
        Judge(success, success * MostExtraTorque, success * MostExtraFriction);
        _isActivatable = false;
    }
}
