namespace Zorvik.Vehicle;

/// <summary>Holding a vehicle still, as on the grid: its time stands, while engine and pedals may move.</summary>
public abstract partial class Dynamics
{
    /// <summary>Answers false when nothing changes. A rolling start that ends at speed can't be held.</summary>
    public bool TryLockMotion(bool isMotionLocked)
    {
        if (IsMotionLocked == isMotionLocked || (isMotionLocked && IsLockMotionDisabled)) return false;
        IsTimeLocked = IsMotionLocked = IsMotionLockedNextUpdate = isMotionLocked;
        if (isMotionLocked)
        {
            ClearVelocity();
            State = DynamicsState.Deactivated;
            return true;
        }
        State = DynamicsState.Activation;
        if (_initialLongitudinalVelocity != 0f) InitializeLongitudinalVelocity(1, _initialLongitudinalVelocity);
        return true;
    }

    /// <summary>Does what <see cref="IsMotionLockedNextUpdate"/> asks for. A wish that can't be met is dropped.</summary>
    public void UpdateMotionLockedState()
    {
        IsMotionLockedPreviousUpdate = IsMotionLocked;
        if (IsMotionLocked == IsMotionLockedNextUpdate) return;
        TryLockMotion(IsMotionLockedNextUpdate);
        IsMotionLockedNextUpdate = IsMotionLocked;
    }

    /// <summary>Frees a vehicle that is measured: nothing holds it, whatever it was waiting for.</summary>
    internal void FreeMotion() => IsMotionLockedPreviousUpdate = IsMotionLocked = IsMotionLockedNextUpdate = false;

    public LockedMotion SaveLockedMotion(ref LockedMotion motion)
    {
        motion.EngineVelocity = _engine.Velocity;
        motion.GearBoxRatioId = _gearBox.RatioId;
        motion.EnginePosition = _engine.Position;
        motion.BrakingControlPosition = _brakingControl.Position;
        motion.SteeringControlPosition = _steeringControl.PositionCommand;
        return motion;
    }

    /// <summary>Keeps what the parts of a held vehicle do. False when nothing has changed since it was saved.</summary>
    public bool TrySaveLockedMotion(ref LockedMotion motion)
    {
        if (motion.EngineVelocity == _engine.Velocity && motion.GearBoxRatioId == _gearBox.RatioId
            && motion.EnginePosition == _engine.Position && motion.BrakingControlPosition == _brakingControl.Position
            && motion.SteeringControlPosition == _steeringControl.PositionCommand) return false;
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
