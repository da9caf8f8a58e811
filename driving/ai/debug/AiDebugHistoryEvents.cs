/*
 * Holds the records that a driver's history stores and can print as text. The history reuses these
 * objects: an event that is cleared or pushed out by a newer one returns to a pool and may later
 * be filled again through Init. A reader must therefore copy what it needs instead of keeping an
 * event. The text leaves out the time, which is read from EventTime.
 */
using System.Globalization;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>An event in a driver's history.</summary>
public abstract class IAiDebugHistoryEvent
{
    private float _eventTime;

    /// <summary>The time of the event, in seconds of the driver's clock.</summary>
    public float EventTime => _eventTime;

    /// <summary>
    /// Derived types with data of their own call this from their longer Init; PathGeneratedEvent
    /// has none, so this one is called on it directly.
    /// </summary>
    public void Init(float eventTime) => _eventTime = eventTime;
}

public sealed class FSMStateChangedEvent : IAiDebugHistoryEvent
{
    private int _fromStateId;
    private int _toStateId;
    private float _fromPriorityCoef;
    private float _toPriorityCoef;
    private Type? _fromStateType;
    private Type? _toStateType;

    public int FromStateId => _fromStateId;
    public int ToStateId => _toStateId;
    public float FromPriorityCoef => _fromPriorityCoef;
    public float ToPriorityCoef => _toPriorityCoef;
    public Type? FromStateType => _fromStateType;
    public Type? ToStateType => _toStateType;

    /// <summary>
    /// Must set each field, since a reused event still carries the state change it described
    /// before.
    /// </summary>
    public void Init(
        float eventTime,
        int fromState,
        float fromPriority,
        Type fromStateType,
        int toState,
        float toPriority,
        Type toStateType
    )
    {
        Init(eventTime);
        _fromStateId = fromState;
        _fromPriorityCoef = fromPriority;
        _fromStateType = fromStateType;
        _toStateId = toState;
        _toPriorityCoef = toPriority;
        _toStateType = toStateType;
    }

    /// <summary>
    /// The invariant culture keeps the decimal point whatever the system's language: a priority of
    /// 0.5 prints as 0.5, not as 0,5.
    /// </summary>
    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{_fromStateType?.Name}({_fromStateId}) -priority : {_fromPriorityCoef} => {_toStateType?.Name}({_toStateId}) -priority : {_toPriorityCoef}"
        );
}

public sealed class OvertakingStartDataEvent : IAiDebugHistoryEvent
{
    private OpponentAvoidanceData? _bestCandidate;
    private OvertakingCandidatesDataContainer? _overtakingCandidatesContainer;
    private string _name = "";

    /// <summary>The best car to overtake; null if there is none.</summary>
    public OpponentAvoidanceData? BestCandidate => _bestCandidate;
    public OvertakingCandidatesDataContainer? OvertakingCandidatesContainer => _overtakingCandidatesContainer;
    public string Name => _name;

    public void Init(float eventTime, OpponentAvoidanceData? bestCandidate, OvertakingCandidatesDataContainer? container, string name)
    {
        Init(eventTime);
        _bestCandidate = bestCandidate;
        _overtakingCandidatesContainer = container;
        _name = name;
    }

    /// <summary>
    /// Without a best candidate the name and the container are ignored. With a candidate but no
    /// container, the count at the end is left blank.
    /// </summary>
    public override string ToString() =>
        _bestCandidate is not { } best
            ? "No overtaking candidate"
            : string.Create(
                CultureInfo.InvariantCulture,
                $"TTC : {best.TTC} / Clr : {best.CLR} / Best candidate : {_name} /Candidates count : {_overtakingCandidatesContainer?.CurrentOvertakingCandidatesCount}"
            );
}

public sealed class OvertakingCancelledEvent : IAiDebugHistoryEvent
{
    private CancellationReason _cancellationReason;

    public CancellationReason CancellationReason => _cancellationReason;

    public void Init(float eventTime, CancellationReason reason)
    {
        Init(eventTime);
        _cancellationReason = reason;
    }

    public override string ToString() => $"Overtaking Cancelled : {_cancellationReason}";
}

public sealed class PathGeneratedEvent : IAiDebugHistoryEvent
{
    /// <summary>
    /// The event carries only its time, so the text is constant.
    /// </summary>
    public override string ToString() => "Path Generated";
}

public sealed class DynamicsSimulationModeChangedEvent : IAiDebugHistoryEvent
{
    /// <summary>
    /// Holds Count until the first Init; a reused event holds its last mode until Init replaces it.
    /// </summary>
    private DynamicsSimulationMode _simulationMode = DynamicsSimulationMode.Count;

    public DynamicsSimulationMode SimulationMode => _simulationMode;

    public void Init(float eventTime, DynamicsSimulationMode mode)
    {
        Init(eventTime);
        _simulationMode = mode;
    }

    public override string ToString() => $"SimulationMode => {_simulationMode}";
}
