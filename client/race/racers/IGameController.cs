/*
 * Stores what one driver does with the controls and answers the car's questions about it through
 * the IInputs methods. Each control has a position, and engine, brake, steering and gearbox also
 * have a set of objects that block them. Blocking and position are independent here: a blocked
 * pedal still reports its stored position, so a reader must also ask the matching enabled method.
 * Subclasses can override most answers and raise the shift requests, which stay set until they are
 * cleared.
 */
using Zorvik.Vehicle;

/// <summary>The pedals, steering and gears of one driver. A control works only while no object blocks it.</summary>
public abstract class IGameController : Component, IInputs
{
    /// <summary>The smallest change that counts as steering, as a fraction of the new steering position.</summary>
    public const float SteeringUpdateThreshold = 0.05f;

    /// <summary>
    /// A control is enabled only while its collection is empty. If a menu and a cutscene both block
    /// the engine, removing the menu leaves it blocked until the cutscene is removed too. Remove
    /// with the same object that was added.
    /// </summary>
    private readonly Preventer<object> _isEngineControlDisabled = new();
    private readonly Preventer<object> _isBrakingControlDisabled = new();
    private readonly Preventer<object> _isSteeringControlDisabled = new();
    private readonly Preventer<object> _isGearBoxControlDisabled = new();

    private float _enginePedalPosition;
    private float _brakingControlPedalPosition;
    private float _steeringControlPosition;
    /// <summary>
    /// A request stays true however often ShiftDown or ShiftUp reads it. Whoever carries out the
    /// shift has to call the matching clear method, or the same request is seen again.
    /// </summary>
    private protected bool _shiftDown;
    private protected bool _shiftUp;

    /// <summary>Whether the player accelerates. Otherwise the car does so by itself.</summary>
    public virtual bool HasManualAcceleration { get; set; }

    /// <summary>Whether the player brakes. Otherwise the car does so by itself.</summary>
    public bool HasManualBrake { get; set; }

    public float EnginePedalPosition
    {
        get => _enginePedalPosition;
        // Limits the pedal to the range from 0 to 1, so 1.2 is stored as 1.
        set => _enginePedalPosition = Maths.Clamp01(value);
    }

    public float BrakingControlPedalPosition
    {
        get => _brakingControlPedalPosition;
        set => _brakingControlPedalPosition = Maths.Clamp01(value);
    }

    /// <summary>
    /// Hand brake and clutch are stored as given, without the limits that the other positions have.
    /// </summary>
    public float HandBrakePosition { get; set; }
    public float ClutchPosition { get; set; }

    public float SteeringControlPosition
    {
        get => _steeringControlPosition;
        set
        {
            _steeringControlPosition = Maths.Clamp(value, -1f, 1f);
            // Compares with the last position that counted, not with the previous call, so many
            // small movements add up. From 0.5, a move to 0.52 changes 0.02, which is within 0.05
            // × 0.52 = 0.026, and doesn't count. A further move to 0.53 changes 0.03, above
            // 0.0265, and does.
            float change = MathF.Abs(_steeringControlPosition - LastSteeringControlPosition);
            // The position itself is already stored; only the record of the last movement is
            // skipped. At 0 the limit is 0 too, so any return to the exact centre counts, while
            // staying there doesn't, because equality returns.
            if (change <= SteeringUpdateThreshold * MathF.Abs(_steeringControlPosition))
                return;
            LastSteeringUpdatedInSeconds = Clock.RealTime;
            LastSteeringControlPosition = _steeringControlPosition;
        }
    }

    public GearBoxType GearBoxType { get; private set; }

    /// <summary>The time at which the player last moved the steering, in seconds since the program started.</summary>
    public float LastSteeringUpdatedInSeconds { get; private set; }
    public float LastSteeringControlPosition { get; private set; }

    public void AddPreventerInputEngine(object preventer) => _isEngineControlDisabled.Add(preventer);

    public void RemovePreventerInputEngine(object preventer) => _isEngineControlDisabled.Remove(preventer);

    public void AddPreventerInputBrake(object preventer) => _isBrakingControlDisabled.Add(preventer);

    public void RemovePreventerInputBrake(object preventer) => _isBrakingControlDisabled.Remove(preventer);

    public void AddPreventerInputSteering(object preventer) => _isSteeringControlDisabled.Add(preventer);

    public void RemovePreventerInputSteering(object preventer) => _isSteeringControlDisabled.Remove(preventer);

    public void AddPreventerInputGearBox(object preventer) => _isGearBoxControlDisabled.Add(preventer);

    public void RemovePreventerInputGearBox(object preventer) => _isGearBoxControlDisabled.Remove(preventer);

    /// <summary>Copies the state of all controls, but not the objects that block them.</summary>
    public virtual void Set(IGameController other)
    {
        HasManualAcceleration = other.HasManualAcceleration;
        HasManualBrake = other.HasManualBrake;
        // Writes the fields rather than the properties, so the steering setter doesn't run and the
        // time of the last movement comes from the other controller instead of the clock.
        _enginePedalPosition = other._enginePedalPosition;
        _brakingControlPedalPosition = other._brakingControlPedalPosition;
        HandBrakePosition = other.HandBrakePosition;
        _steeringControlPosition = other._steeringControlPosition;
        ClutchPosition = other.ClutchPosition;
        // Sets the property directly, so an override of SetGearBoxType isn't called by this copy.
        GearBoxType = other.GearBoxType;
        _shiftDown = other._shiftDown;
        _shiftUp = other._shiftUp;
        LastSteeringUpdatedInSeconds = other.LastSteeringUpdatedInSeconds;
        LastSteeringControlPosition = other.LastSteeringControlPosition;
    }

    public virtual void EnableController(bool enabled) { }

    public virtual void SetGearBoxType(GearBoxType type) => GearBoxType = type;

    public virtual void ClearShiftDown() => _shiftDown = false;

    public virtual void ClearShiftUp() => _shiftUp = false;

    public virtual bool IsEngineControlEnabled() => _isEngineControlDisabled.IsEmpty();

    public virtual float GetEnginePedalPosition() => _enginePedalPosition;

    public virtual bool IsEngineAutomaticallyControlled() => !HasManualAcceleration;

    public virtual bool IsBrakingControlEnabled() => _isBrakingControlDisabled.IsEmpty();

    public virtual float GetBrakingControlPedalPosition() => _brakingControlPedalPosition;

    public virtual bool IsBrakingControlAutomaticallyControlled() => !HasManualBrake;

    public virtual float GetHandBrakePosition() => HandBrakePosition;

    /// <summary>
    /// Not virtual, unlike the other enabled queries, so only the blocking objects decide about
    /// steering.
    /// </summary>
    public bool IsSteeringControlEnabled() => _isSteeringControlDisabled.IsEmpty();

    public virtual float GetSteeringControlPosition() => _steeringControlPosition;

    public virtual bool IsGearBoxControlEnabled() => _isGearBoxControlDisabled.IsEmpty();

    public virtual GearBoxType GetGearBoxType() => GearBoxType;

    public virtual bool ShiftDown() => _shiftDown;

    public virtual bool ShiftUp() => _shiftUp;

    /// <summary>Returns the gear that the driver selects directly, or <see cref="GearBoxRatio.Count"/> for none.</summary>
    public virtual GearBoxRatio ShiftTo() => GearBoxRatio.Count;

    public virtual float GetClutchPosition() => ClutchPosition;
}
