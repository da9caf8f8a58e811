namespace Zorvik.Vehicle;

/// <summary>Selects and engages the gears. A gear is requested first, and engaged when the clutch is open and the shift time has passed.</summary>
public sealed partial class GearBox
{
    // Recorded with the vehicle's variables, so don't change these masks.
    private const int ReverseStateForced = 32;
    private const int NeutralStateForced = 64;
    private const int ShiftingToReverseEnabled = 128;
    private const int ShiftingToNeutralEnabled = 256;
    private const int ShiftingToDriveEnabled = 512;
    private const int ShiftingDownEnabled = 1024;
    private const int ShiftingUpEnabled = 2048;
    private const int DeclutchForced = 4096;
    private const int Cracking = 8192;
    private const int ShiftingLocked = 16384;
    private const int Decisions =
        ShiftingToReverseEnabled | ShiftingToNeutralEnabled | ShiftingToDriveEnabled | ShiftingDownEnabled | ShiftingUpEnabled;

    /// <summary>Minimum revs for pulling away, as a fraction of the range from idle to the red line.</summary>
    private const float PullAwayRevsRatio = 0.2f;

    private GearBoxRatio _ratioId = GearBoxRatio.Neutral;
    private GearBoxRatio _shiftedRatioId = GearBoxRatio.Neutral;

    /// <summary>How long the clutch has been open in this shift, in seconds. In neutral: how long the brake has been pressed for reverse.</summary>
    private float _elapsedTime;

    /// <summary>How long the brake must be fully pressed in neutral until reverse is engaged, in seconds.</summary>
    internal float _reverseTime;

    /// <summary>An automatic gearbox shifts down if the revs in the lower gear would be below this fraction of the red line.</summary>
    internal float _autoShiftDownCoefficient = 0.8f;

    /// <summary>An automatic gearbox only shifts up above this fraction of the gear's maximum speed.</summary>
    internal float _autoShiftUpCoefficient = 0.8f;

    /// <summary>The engaged gear. Setting it changes the gear immediately.</summary>
    public GearBoxRatio RatioId
    {
        get => _ratioId;
        set => TryApplyRatioId(value);
    }

    /// <summary>The requested gear. Equal to <see cref="RatioId"/> when no shift is in progress.</summary>
    public GearBoxRatio ShiftedRatioId => _shiftedRatioId;
    public bool IsShiftedRatioIdApplied => _shiftedRatioId == _ratioId;
    public bool IsAtReverseRatioId => _ratioId == GearBoxRatio.Reverse;
    public bool IsAtNeutralRatioId => _ratioId == GearBoxRatio.Neutral;

    public bool IsReverseStateForced
    {
        get => _flags.GetBit(ReverseStateForced);
        set => _flags.SetBit(ReverseStateForced, value);
    }

    public bool IsNeutralStateForced
    {
        get => _flags.GetBit(NeutralStateForced);
        set => _flags.SetBit(NeutralStateForced, value);
    }

    public bool IsShiftingToNeutralEnabled
    {
        get => _flags.GetBit(ShiftingToNeutralEnabled);
        set => _flags.SetBit(ShiftingToNeutralEnabled, value);
    }

    public bool IsShiftingToDriveEnabled
    {
        get => _flags.GetBit(ShiftingToDriveEnabled);
        set => _flags.SetBit(ShiftingToDriveEnabled, value);
    }

    public bool IsShiftingDownEnabled
    {
        get => _flags.GetBit(ShiftingDownEnabled);
        set => _flags.SetBit(ShiftingDownEnabled, value);
    }

    public bool IsShiftingUpEnabled
    {
        get => _flags.GetBit(ShiftingUpEnabled);
        set => _flags.SetBit(ShiftingUpEnabled, value);
    }

    /// <summary>Whether an automatic clutch is kept open.</summary>
    public bool IsDeclutchForced
    {
        get => _flags.GetBit(DeclutchForced);
        set => _flags.SetBit(DeclutchForced, value);
    }

    /// <summary>Whether the driver has shifted without the clutch. The gears grind, and the shift waits for the clutch pedal.</summary>
    public bool IsCracking
    {
        get => _flags.GetBit(Cracking);
        set => _flags.SetBit(Cracking, value);
    }

    public bool IsShiftingLocked
    {
        get => _flags.GetBit(ShiftingLocked);
        set => _flags.SetBit(ShiftingLocked, value);
    }

    private bool IsShiftAwaitingClutch => _clutch.IsAutomatic && !IsDeclutchForced && _clutch.IsNotEngaged && IsShiftedRatioIdApplied;
    private bool IsSlowOrOnGround => _dynamics.IsMovingSlowly || _dynamics.AllDrivenWheelsOnGround();

    /// <summary>Requests a gear.</summary>
    public bool TrySetShiftedRatioId(GearBoxRatio ratioId)
    {
        ratioId = (GearBoxRatio)Maths.Clamp((int)ratioId, (int)_minRatioId, (int)_maxRatioId);
        if (ratioId == _shiftedRatioId)
            return false;
        _state = ratioId > _shiftedRatioId ? GearBoxState.ShiftingUp : GearBoxState.ShiftingDown;
        _shiftedRatioId = ratioId;
        _elapsedTime = 0f;
        return true;
    }

    /// <summary>Engages a gear.</summary>
    public bool TrySetRatioId(GearBoxRatio ratioId)
    {
        if (ratioId == _ratioId)
            return false;
        _ratioId = ratioId;
        _shiftedRatioId = ratioId;
        UpdateState();
        _flags.SetBit(Decisions, false);
        HasSettingsOutdated = true;
        UpdateDataRec();
        return true;
    }

    public bool TryApplyShiftedRatioId() => TrySetRatioId(_shiftedRatioId);

    /// <summary>Requests a gear and engages it immediately.</summary>
    public bool TryApplyRatioId(GearBoxRatio ratioId)
    {
        TrySetShiftedRatioId(ratioId);
        if (TryApplyShiftedRatioId())
            return true;
        UpdateState();
        return false;
    }

    public void UpdateState() =>
        _state = _ratioId switch
        {
            GearBoxRatio.Reverse => GearBoxState.Reverse,
            GearBoxRatio.Neutral => GearBoxState.Neutral,
            _ => GearBoxState.Drive,
        };

    public bool TryShift(int shiftCount) => shiftCount != 0 && TrySetShiftedRatioId(_ratioId + shiftCount);

    public bool TryShiftUp(int shiftCount)
    {
        if (IsShifting)
            return false;
        IsShiftingUpEnabled = false;
        return TryShift(shiftCount);
    }

    public bool TryShiftDown(int shiftCount)
    {
        if (IsShifting)
            return false;
        IsShiftingDownEnabled = false;
        return TryShift(-shiftCount);
    }

    public bool TryShiftTo(GearBoxRatio ratioId) => !IsShifting && TrySetShiftedRatioId(ratioId);

    /// <summary>Shifts according to the driver's input. Called once per step.</summary>
    public bool TryShiftFromInputs()
    {
        IInputs inputs = _dynamics.Inputs!;
        Type = inputs.GetGearBoxType();
        if (IsAutomatic)
            return false;
        if (_type != GearBoxType.SemiAutomatic)
            return TryShiftTo(inputs.ShiftTo());
        // Always read both, because reading a press consumes it. An unread press would still count in a later step.
        bool isDown = inputs.ShiftDown();
        bool isUp = inputs.ShiftUp();
        if (isDown == isUp)
            return false;
        return isDown ? TryShiftDown(1) : TryShiftUp(1);
    }

    /// <summary>Applies the pedals and shifts gears. Called once per simulation step, before the rest of the drivetrain.</summary>
    public void Update(float deltaTime)
    {
        bool areBothPedalsPressed = _dynamics.IsMovingSlowly && _engine.IsPedalPressed && _brakingControl.IsPedalPressed;
        if (IsAutomatic)
            UpdateAllowedShifts(areBothPedalsPressed);
        // The throttle is still the one from the previous step.
        IsShiftingToNeutralEnabled =
            _dynamics.IsSimulationModeNormal && !_engine.IsActive && _ratioId <= GearBoxRatio.First && _engine.IsAtIdleVelocity;
        IsDeclutchForced = areBothPedalsPressed || _dynamics.IsMotionLocked || _brakingControl.IsHandBrakeActive;
        _engine.Position = _engine.PedalPosition;
        _brakingControl.Position = _brakingControl.PedalPosition;
        switch (_state)
        {
            case GearBoxState.ShiftingDown:
                UpdateShiftingDownState(deltaTime);
                break;
            case GearBoxState.ShiftingUp:
                UpdateShiftingUpState(deltaTime);
                break;
            case GearBoxState.Reverse:
                UpdateReverseState();
                break;
            case GearBoxState.Neutral:
                UpdateNeutralState(deltaTime);
                break;
            case GearBoxState.Drive:
                UpdateDriveState();
                break;
        }
        if (!_clutch.IsAutomatic)
            return;
        if (IsDeclutchForced)
            _clutch.Position = 1f;
        _clutch.UpdateState(deltaTime);
    }

    public void UpdateShiftingDownState(float deltaTime)
    {
        LiftThrottle();
        UpdateShifting(_shiftTimeDown, deltaTime);
    }

    public void UpdateShiftingUpState(float deltaTime)
    {
        if (IsAutomatic && IsAtReverseRatioId)
            BrakeWithBothPedals();
        LiftThrottle();
        UpdateShifting(_shiftTimeUp, deltaTime);
    }

    public void UpdateShifting(float shiftingTime, float deltaTime)
    {
        IsCracking = false;
        if (IsAutomatic && _shiftedRatioId == GearBoxRatio.Neutral)
        {
            IsShiftingLocked = false;
        }
        else if (_clutch.IsAutomatic)
        {
            if (_clutch.IsNotDisengaged)
            {
                _clutch.TrySetState(ClutchState.Disengaging);
                return;
            }
            if (!IsManual)
            {
                _elapsedTime += deltaTime;
                if (_elapsedTime <= shiftingTime)
                    return;
            }
        }
        else if (IsManual)
        {
            IsCracking = IsShiftingLocked = _clutch.IsEngaged && !IsShiftedRatioIdApplied;
            if (IsCracking)
                return;
        }
        // The shift also ends if the gear was already engaged.
        if (!TryApplyShiftedRatioId())
            UpdateState();
    }

    public void UpdateReverseState()
    {
        if (IsShiftAwaitingClutch)
            _clutch.TrySetState(ClutchState.Engaging);
        if (!IsAutomatic)
        {
            DeclutchAtIdle();
            return;
        }
        // In reverse, the brake pedal accelerates and the throttle brakes.
        (_engine.Position, _brakingControl.Position) = (_brakingControl.Position, _engine.Position);
        if (!IsSlowOrOnGround)
            return;
        bool canShiftToNeutral = _dynamics.IsMovingSlowly || IsShiftingToNeutralEnabled;
        if (IsNeutralStateForced || (canShiftToNeutral && !_engine.IsActive))
            TrySetShiftedRatioId(GearBoxRatio.Neutral);
        if (_brakingControl.IsActive)
            _brakingControl.HandBrakePositionCommand = 1f;
    }

    public void UpdateNeutralState(float deltaTime)
    {
        if (_clutch.IsAutomatic)
            _clutch.Position = 1f;
        if (!IsAutomatic || !_engine.IsRunning)
            return;
        if (IsNeutralStateForced)
            _elapsedTime = 0f;
        else if (!IsSlowOrOnGround)
            return;
        else if (IsMovingBackFasterThan(0.1f))
            UpdateRollingBack();
        else if (_engine.IsPedalPressed || _brakingControl.Position != 1f)
            TryPullAway();
        else if (!IsAutoReverseEnabled)
            _elapsedTime = 0f;
        else
        {
            _elapsedTime += deltaTime;
            if (_elapsedTime > _reverseTime)
                TrySetShiftedRatioId(GearBoxRatio.Reverse);
        }
    }

    public void UpdateDriveState()
    {
        if (IsShiftAwaitingClutch)
        {
            // The clutch closes without throttle after a shift, except when pulling away.
            if (_ratioId != GearBoxRatio.First && !_dynamics.IsMovingSlowly)
                _engine.Position = 0f;
            _clutch.TrySetState(ClutchState.Engaging);
        }
        if (!IsAutomatic)
        {
            DeclutchAtIdle();
            return;
        }
        if (!IsSlowOrOnGround)
            return;
        if (IsReverseStateForced)
        {
            TrySetShiftedRatioId(GearBoxRatio.Reverse);
        }
        else if (IsNeutralStateForced)
        {
            TrySetShiftedRatioId(GearBoxRatio.Neutral);
        }
        else if (IsShiftingToNeutralEnabled)
        {
            if (_engine.IsPedalReleased)
                TrySetShiftedRatioId(GearBoxRatio.Neutral);
            else if (IsMovingBackFasterThan(1f))
                _brakingControl.Position = _engine.Position;
        }
        else if (_dynamics.IsMovingSlowly && _brakingControl.IsPedalPressed && _engine.IsPedalReleased)
        {
            TrySetShiftedRatioId(GearBoxRatio.Neutral);
        }
        if (IsShiftingUpEnabled)
            TryShiftUp(1);
        else if (IsShiftingDownEnabled)
            TryShiftDown(1);
    }

    /// <summary>Determines which shifts an automatic gearbox may do in this step.</summary>
    private void UpdateAllowedShifts(bool areBothPedalsPressed)
    {
        bool isNormal = _dynamics.IsSimulationModeNormal;
        bool isAtRedLine = _engine.IsAtRedLine;
        bool isStartEvaluated = _dynamics.StartContext is { IsActive: true, IsEvaluatingSuccessCoefficient: true };
        bool isOnlyBraking = _brakingControl.IsPedalPressed && _engine.IsPedalReleased;
        IsReverseStateForced = isOnlyBraking && _dynamics.IsMovingVerySlowly && IsAutoReverseEnabled;
        bool isHeld = areBothPedalsPressed || _dynamics.IsMotionLocked || isStartEvaluated;
        IsNeutralStateForced = isNormal && isHeld;
        _flags.SetBit(ShiftingToReverseEnabled, isAtRedLine);
        IsShiftingToDriveEnabled = !isNormal || _engine.Velocity >= Utils.Lerp(_engine.IdleVelocity, _engine.RedLine, PullAwayRevsRatio);
        IsShiftingDownEnabled =
            _ratioId >= GearBoxRatio.Second && DownRatio * FinalRatio * Velocity < _autoShiftDownCoefficient * _engine.RedLine;
        IsShiftingUpEnabled =
            isAtRedLine
            && !_dynamics.DriftContext.IsActivated
            && _dynamics.LongitudinalVelocity > _autoShiftUpCoefficient * LongitudinalVelocityAtRedLine;
    }

    /// <summary>
    /// Brakes a car that rolls backwards in neutral, and engages first gear when it has almost stopped. A fully pressed brake requests reverse
    /// instead.
    /// </summary>
    private void UpdateRollingBack()
    {
        if (_brakingControl.Position == 1f)
        {
            if (IsAutoReverseEnabled)
                TrySetShiftedRatioId(GearBoxRatio.Reverse);
            _elapsedTime = 0f;
            return;
        }
        BrakeWithBothPedals();
        if (_brakingControl.IsActive)
            _brakingControl.HandBrakePositionCommand = 1f;
        if (!IsMovingBackFasterThan(0.3f) && IsShiftingToDriveEnabled)
            TryApplyRatioId(GearBoxRatio.First);
        else
            _elapsedTime = 0f;
    }

    private void TryPullAway()
    {
        if (IsShiftingToDriveEnabled)
            TryApplyRatioId(GearBoxRatio.First);
    }

    private bool IsMovingBackFasterThan(float velocity) => _dynamics.IsStrictlyMovingBack(-velocity);

    private void BrakeWithBothPedals() => _brakingControl.Position = MathF.Max(_brakingControl.Position, _engine.Position);

    private void LiftThrottle()
    {
        if (_clutch.IsAutomatic && !IsAtNeutralRatioId)
            _engine.Position = 0f;
    }

    /// <summary>Opens an automatic clutch near idle, so that the engine doesn't stall. Only used if the driver selects the gears.</summary>
    private void DeclutchAtIdle()
    {
        if (_clutch.IsAutomatic && IsShiftingToNeutralEnabled)
            IsDeclutchForced = true;
    }
}
