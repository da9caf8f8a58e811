namespace Zorvik.Vehicle;

/// <summary>
/// Locks the motion of a vehicle, for example on the grid. The driver can still rev the engine and steer, but the race time doesn't advance.
/// </summary>
public abstract partial class Dynamics
{
    /// <summary>Locks or unlocks the motion. Returns false if nothing changes.</summary>
    public bool TryLockMotion(bool isMotionLocked)
    {
        if (IsMotionLocked == isMotionLocked || (isMotionLocked && IsLockMotionDisabled))
            return false;
        IsMotionLockedNextUpdate = isMotionLocked;
        IsMotionLocked = isMotionLocked;
        IsTimeLocked = isMotionLocked;
        if (isMotionLocked)
        {
            ClearVelocity();
            State = DynamicsState.Deactivated;
            return true;
        }
        State = DynamicsState.Activation;
        if (_initialLongitudinalVelocity != 0f)
            InitializeLongitudinalVelocity(1, _initialLongitudinalVelocity);
        return true;
    }

    /// <summary>Applies <see cref="IsMotionLockedNextUpdate"/>. A request that can't be met is dropped.</summary>
    public void UpdateMotionLockedState()
    {
        IsMotionLockedPreviousUpdate = IsMotionLocked;
        if (IsMotionLocked == IsMotionLockedNextUpdate)
            return;
        TryLockMotion(IsMotionLockedNextUpdate);
        IsMotionLockedNextUpdate = IsMotionLocked;
    }

    /// <summary>
    /// Unlocks the motion of a car whose performance is being measured. Unlike <see cref="TryLockMotion"/>, doesn't start the race time or change the
    /// car's state or velocity.
    /// </summary>
    internal void UnlockMotion() => IsMotionLockedPreviousUpdate = IsMotionLocked = IsMotionLockedNextUpdate = false;

    public LockedMotion SaveLockedMotion(ref LockedMotion motion)
    {
        motion.EngineVelocity = _engine.Velocity;
        motion.GearBoxRatioId = _gearBox.RatioId;
        motion.EnginePosition = _engine.Position;
        motion.BrakingControlPosition = _brakingControl.Position;
        motion.SteeringControlPosition = _steeringControl.PositionCommand;
        return motion;
    }

    /// <summary>Stores the state of a locked vehicle's parts. Returns false if it hasn't changed.</summary>
    public bool TrySaveLockedMotion(ref LockedMotion motion)
    {
        if (
            motion.EngineVelocity == _engine.Velocity
            && motion.GearBoxRatioId == _gearBox.RatioId
            && motion.EnginePosition == _engine.Position
            && motion.BrakingControlPosition == _brakingControl.Position
            && motion.SteeringControlPosition == _steeringControl.PositionCommand
        )
            return false;
        SaveLockedMotion(ref motion);
        return true;
    }

    public virtual void SetLockedMotion(LockedMotion motion)
    {
        _engine.Velocity = motion.EngineVelocity;
        _clutch.Position = 1f;
        _gearBox.RatioId = motion.GearBoxRatioId;
        _engine.Position = motion.EnginePosition;
        _brakingControl.Position = motion.BrakingControlPosition;
        _steeringControl.PositionCommand = motion.SteeringControlPosition;
    }

    public void ApplLockedMotion(LockedMotion motion)
    {
        SetLockedMotion(motion);
        PostSetMotion();
    }
}
