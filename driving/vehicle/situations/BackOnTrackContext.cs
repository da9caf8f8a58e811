using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Resets a car to the racing line, for example after some time off the track.</summary>
public class BackOnTrackContext(Dynamics dynamics) : RelocatingContext(dynamics)
{
    /// <summary>Slows down the activation for a blocked car, because the car may still get away.</summary>
    private const float BlockedTimerFactor = 0.5f;

    private float _initialLongitudinalVelocity;
    private float _maxRollAngleInDegree = 30f;
    private float _maxRollTimerFactor = 7f;
    private bool _isDoneSuccessfully;

    /// <summary>Speed of the car after the reset, in m/s.</summary>
    internal float InitialLongitudinalVelocity
    {
        set => _initialLongitudinalVelocity = value;
    }

    /// <summary>Roll angle from which a car counts as rolled over, in degrees.</summary>
    public float MaxRollAngleInDegree => _maxRollAngleInDegree;

    /// <summary>Speed factor for the first simulation step of the activation, if the car has rolled over.</summary>
    public float MaxRollTimerFactor => _maxRollTimerFactor;

    /// <summary>Whether the car was reset and the context is still active.</summary>
    public bool IsDoneSuccessfully => _isDoneSuccessfully;

    private bool IsUnavailable => DynamicsManager.Instance.IsBackOnTrackDisabled || _dynamics.IsOpponent || _dynamics.HasBrokenPart;

    private bool IsRolledOver
    {
        get
        {
            Vector3 level = -Vector3.Cross(_dynamics.ForwardVector, Vector3.Up);
            return Vector3.Angle(_dynamics.RightVector, level) >= _maxRollAngleInDegree;
        }
    }

    private bool IsOffTrack =>
        _dynamics.IsFarFromGround
        || (_dynamics.RacingLineAnalyzer is { HasNearestItem: true } line && (line.IsOnWrongWay || !line.IsInWidthLimit));

    private bool IsBackOnTrack => !IsRolledOver && !IsOffTrack && !IsPushing && !_dynamics.IsOverlappingOpponent;

    /// <summary>Whether the player accelerates, but a wall or another car blocks the car.</summary>
    internal bool IsPushing => _dynamics is { IsBlocked: true, IsMotionLocked: false, Engine.IsPedalPressed: true };

    public override void Clear()
    {
        base.Clear();
        _isDoneSuccessfully = false;
    }

    public override bool IsActivatable()
    {
        TimerCoefficient = IsActivating && IsPushing && !IsRolledOver && !IsOffTrack ? BlockedTimerFactor : 1f;
        if (!base.IsActivatable() || IsRelocating || IsUnavailable)
            return false;
        if (IsRolledOver)
            TimerCoefficient = _maxRollTimerFactor;
        else if (!IsOffTrack)
        {
            if (!IsPushing)
                return false;
            TimerCoefficient = BlockedTimerFactor;
        }
        return true;
    }

    public override bool IsDeactivatable() => base.IsDeactivatable() && (IsDeactivationForced || IsUnavailable || IsBackOnTrack);

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state))
            return false;
        if (state == ContextState.Activated)
            BeginRelocation();
        else if (state == ContextState.Disabled)
            Clear();
        return true;
    }

    /// <summary>Whether the car must be moved. A remote car was already placed by its player.</summary>
    protected override bool IsFarEnough => !_dynamics.IsControlledRemotely;

    protected override void Relocate()
    {
        _isDoneSuccessfully = _dynamics.TryBackOnTrack(_initialLongitudinalVelocity);
        if (!_isDoneSuccessfully)
            _dynamics.EnableOpponentCollision();
    }

    public override void SerializeDescription(SerializationWriter writer)
    {
        base.SerializeDescription(writer);
        writer.Write(_initialLongitudinalVelocity);
        writer.Write(_maxRollAngleInDegree);
        writer.Write(_maxRollTimerFactor);
    }

    public override void DeserializeDescription(SerializationReader reader)
    {
        base.DeserializeDescription(reader);
        _initialLongitudinalVelocity = reader.ReadFinite();
        _maxRollAngleInDegree = reader.ReadFinite();
        _maxRollTimerFactor = reader.ReadFinite();
    }

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start BackOnTrackContext -----");
        base.WriteDescriptionFile(fileWriter);
        Utils.Write(fileWriter, "InitialLongitudinalVelocity", _initialLongitudinalVelocity, " m/s");
        fileWriter.WriteLine("------ End BackOnTrackContext ------");
    }
}
