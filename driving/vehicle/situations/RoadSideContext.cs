/*
 * Overrides the traction control setting of the player's car beside the road and puts the earlier
 * setting back afterwards. TrySetState saves it on activation, the simulation steps override it,
 * and deactivation or Release restores it.
 */
namespace Zorvik.Vehicle;

/// <summary>Active while the player's car is beside the road. Turns on traction control if the player uses the throttle aid.</summary>
public class RoadSideContext(Dynamics dynamics) : BaseContext(dynamics)
{
    private bool _isTractionControlEnabled;

    private bool IsUnavailable =>
        _dynamics.HasDataExtracted || _dynamics.IsOpponent || _dynamics.IsControlledRemotely || !_dynamics.IsOnRoadSide;

    public override bool IsActivatable() => base.IsActivatable() && !IsUnavailable;

    public override bool IsDeactivatable() => base.IsDeactivatable() && (IsDeactivationForced || IsUnavailable);

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state))
            return false;
        // Must be saved before the first step, which overwrites the setting.
        if (state == ContextState.Activation)
            _isTractionControlEnabled = _dynamics.BrakingControl.IsTractionControlEnabled;
        else if (state == ContextState.Deactivation)
            RestoreTractionControl();
        return true;
    }

    protected override void Release()
    {
        // Deactivation has already restored the setting, so a second restore could overwrite a
        // later change.
        if (!IsDeactivating)
            RestoreTractionControl();
    }

    public override void ClearVelocity() { }

    protected override void SimulateActivationState(float deltaTime) => SimulateState();

    protected override void SimulateActivatedState(float deltaTime) => SimulateState();

    protected override void SimulateDeactivationState(float deltaTime) { }

    private void RestoreTractionControl() => _dynamics.BrakingControl.IsTractionControlEnabled = _isTractionControlEnabled;

    /// <summary>
    /// Evaluated on each step, so switching the aid off beside the road brings the saved setting
    /// back at once: false || false gives false.
    /// </summary>
    private void SimulateState() =>
        _dynamics.BrakingControl.IsTractionControlEnabled = _dynamics.HasAutoVelocity || _isTractionControlEnabled;
}
