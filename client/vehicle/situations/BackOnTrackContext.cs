using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// Puts the player's car back on the racing line that fell, lies on its side, has left the track, drives the wrong way or only pushes against
/// something. Who helps himself before the activation time is over drives on.
/// </summary>
public class BackOnTrackContext(Dynamics dynamics) : RelocatingContext(dynamics)
{
    /// <summary>Who pushes may still get away by himself: his time passes more slowly, as long as that is all.</summary>
    private const float BlockedTimerFactor = 0.5f;

    private float _initialLongitudinalVelocity;
    private float _maxRollAngleInDegree = 30f;
    private float _maxRollTimerFactor = 7f;
    private bool _isDoneSuccessfully;

    /// <summary>The speed that the car gets on the line, in m/s.</summary>
    internal float InitialLongitudinalVelocity { set => _initialLongitudinalVelocity = value; }

    /// <summary>How far a car leans that counts as rolled over.</summary>
    public float MaxRollAngleInDegree => _maxRollAngleInDegree;

    /// <summary>How much faster the first step of a rolled car's ramp is.</summary>
    public float MaxRollTimerFactor => _maxRollTimerFactor;

    /// <summary>The car has been put back, and the context is still on.</summary>
    public bool IsDoneSuccessfully => _isDoneSuccessfully;

    /// <summary>Nobody puts this car back.</summary>
    private bool IsUnavailable => DynamicsManager.Instance.IsBackOnTrackDisabled || _dynamics.IsOpponent || _dynamics.HasBrokenPart;

    private bool IsRolledOver
    {
        get
        {
            Vector3 level = -Vector3.Cross(_dynamics.ForwardVector, Vector3.Up);
            return Vector3.Angle(_dynamics.RightVector, level) >= _maxRollAngleInDegree;
        }
    }

    private bool IsOffTrack => _dynamics.IsFarFromGround
        || (_dynamics.RacingLineAnalyzer is { HasNearestItem: true } line && (line.IsOnWrongWay || !line.IsInWidthLimit));

    /// <summary>Whether the player accelerates, but a wall or another car holds the car back.</summary>
    internal bool IsPushing => _dynamics is { IsBlocked: true, IsMotionLocked: false, Engine.IsPedalPressed: true };

    public override void Clear()
    {
        base.Clear();
        _isDoneSuccessfully = false;
    }

    public override bool IsActivatable()
    {
        TimerCoefficient = IsActivating && IsPushing && !IsRolledOver && !IsOffTrack ? BlockedTimerFactor : 1f;
        if (!base.IsActivatable() || IsRelocating || IsUnavailable) return false;
        if (IsRolledOver) TimerCoefficient = _maxRollTimerFactor;
        else if (!IsOffTrack)
        {
            if (!IsPushing) return false;
            TimerCoefficient = BlockedTimerFactor;
        }
        return true;
    }

    public override bool IsDeactivatable() => base.IsDeactivatable()
        && (IsDeactivationForced || IsUnavailable || (!IsRolledOver && !IsOffTrack && !IsPushing && !_dynamics.IsOverlappingOpponent));

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state)) return false;
        if (state == ContextState.Activated) BeginRelocation();
        else if (state == ContextState.Disabled) Clear();
        return true;
    }

    /// <summary>Whether the car has to be moved. Another player's car is where he put it already.</summary>
    protected override bool IsFarEnough => !_dynamics.IsControlledRemotely;

    protected override void Relocate()
    {
        _isDoneSuccessfully = _dynamics.TryBackOnTrack(_initialLongitudinalVelocity);
        if (!_isDoneSuccessfully) _dynamics.EnableOpponentCollision();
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
