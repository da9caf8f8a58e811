/*
 * Holds a group of race sessions together with the rule assets that apply to all of them. Each
 * rule is stored as a plain data asset and converted to its interface whenever it is read, so the
 * rest of the code sees only typed rules. The generic subclass stores the sessions themselves and
 * finds them by index, which SandboxPlayer uses to walk from one enabled session to the next.
 */
namespace Zorvik.Race.Sandbox;

/// <summary>Races that run automatically, so that developers can measure cars and AI drivers. The rules of these races are separate assets.</summary>
public abstract class ISandboxSessionsContainer : DataAsset
{
    /// <summary>
    /// The field type accepts any data asset; the matching property below decides whether the asset
    /// fits the slot.
    /// </summary>
    [Authored]
    internal DataAsset? _gameModePreStartListener;

    [Authored]
    internal DataAsset? _gameModeSequenceChangedListener;

    [Authored]
    internal DataAsset? _gameModeRetryListener;

    [Authored]
    internal DataAsset? _gameModeQuitListener;

    [Authored]
    internal DataAsset? _opponentsCountComputer;

    [Authored]
    internal DataAsset? _vehiclesPlacer;

    [Authored]
    internal DataAsset? _mainRacerSelector;

    [Authored]
    internal DataAsset? _aiManagerCreator;

    [Authored]
    internal DataAsset? _aiSetupComputer;

    /// <summary>A session ends when all these conditions are met. Without conditions, it ends after its first race.</summary>
    [Authored]
    internal DataAsset[] _sessionEndConditions = [];

    /// <summary>
    /// As with the other arrays, entries that lack the expected interface are filtered out when the
    /// matching property is enumerated.
    /// </summary>
    [Authored]
    internal DataAsset[] _raceEndConditions = [];

    [Authored]
    internal DataAsset[] _newStepSessionsListeners = [];

    [Authored]
    internal DataAsset[] _sessionStartListeners = [];

    [Authored]
    internal DataAsset[] _sessionEndListeners = [];

    [Authored]
    internal DataAsset[] _raceEndListeners = [];

    /// <summary>
    /// These casts give null both for an empty slot and for an asset that lacks the interface,
    /// without any error, so callers must treat each of these rules as optional.
    /// </summary>
    public ISandboxModePreStartListener? GameModePreStartListener => _gameModePreStartListener as ISandboxModePreStartListener;
    public ISandboxModeSequenceChangedListener? GameModeSequenceChangedListener =>
        _gameModeSequenceChangedListener as ISandboxModeSequenceChangedListener;
    public ISandboxModeRetryListener? GameModeRetryListener => _gameModeRetryListener as ISandboxModeRetryListener;
    public ISandboxModeQuitListener? GameModeQuitListener => _gameModeQuitListener as ISandboxModeQuitListener;
    public ISandboxOpponentsCountComputer? OpponentsCountComputer => _opponentsCountComputer as ISandboxOpponentsCountComputer;
    public ISandboxVehiclesPlacer? VehiclesPlacer => _vehiclesPlacer as ISandboxVehiclesPlacer;
    public ISandboxMainRacerSelectedListener? MainRacerSelector => _mainRacerSelector as ISandboxMainRacerSelectedListener;
    public ISandboxAiManagerCreator? AiManagerCreator => _aiManagerCreator as ISandboxAiManagerCreator;
    public ISandboxAiSetupComputer? AiSetupComputer => _aiSetupComputer as ISandboxAiSetupComputer;

    /// <summary>
    /// OfType drops null entries and assets of another type, and filters the array again on each
    /// enumeration.
    /// </summary>
    public IEnumerable<ISandboxRaceFinishCondition> RaceEndConditions => _raceEndConditions.OfType<ISandboxRaceFinishCondition>();
    /// <summary>
    /// If the only entry has the wrong type, the result is empty, and the session then ends after
    /// its first race, just as if no condition had been set.
    /// </summary>
    public IEnumerable<ISandboxSessionEndCondition> SessionEndConditions => _sessionEndConditions.OfType<ISandboxSessionEndCondition>();
    public IEnumerable<ISandboxNewSessionStepListener> NewStepSessionsListeners =>
        _newStepSessionsListeners.OfType<ISandboxNewSessionStepListener>();
    public IEnumerable<ISandboxSessionStartListener> SessionStartListeners => _sessionStartListeners.OfType<ISandboxSessionStartListener>();
    public IEnumerable<ISandboxSessionEndListener> SessionEndListeners => _sessionEndListeners.OfType<ISandboxSessionEndListener>();
    public IEnumerable<ISandboxRaceEndListener> RaceEndListeners => _raceEndListeners.OfType<ISandboxRaceEndListener>();

    /// <summary>
    /// Disabled sessions count too, because this is the length of the index range and not the
    /// number of playable races.
    /// </summary>
    public abstract int SessionsCount { get; }

    public abstract bool TryGetSession(int sessionIndex, out SandboxSession? session);

    /// <summary>Finds the first enabled session, starting with the given index. The returned index is -1 if there is none.</summary>
    public abstract bool TryGetNextEnabledSession(int fromSessionIndex, out SandboxSession? session, out int sessionIndex);
}

/// <summary>
/// The type parameter lets a container author a more specific kind of session, while callers keep
/// working with the base session type through the overrides.
/// </summary>
public abstract class BaseSandboxSessionsContainer<T> : ISandboxSessionsContainer
    where T : SandboxSession
{
    [Authored]
    internal T[] _sessions = [];

    public T[] Sessions => _sessions;
    public override int SessionsCount => _sessions.Length;

    public override bool TryGetSession(int sessionIndex, out SandboxSession? session)
    {
        // A negative index or one past the end gives null instead of an exception; the search
        // below relies on that for -1.
        session = _sessions.ElementAtOrDefault(sessionIndex);
        return session is not null;
    }

    public override bool TryGetNextEnabledSession(int fromSessionIndex, out SandboxSession? session, out int sessionIndex)
    {
        // A start at or past the end skips the search, since FindIndex throws when its start lies
        // beyond the array, and a negative start is raised to 0. With sessions off, on, off, a
        // start of 0 gives 1, while starts of 2 and 3 both give -1.
        sessionIndex =
            fromSessionIndex < _sessions.Length
                ? Array.FindIndex(_sessions, Math.Max(0, fromSessionIndex), static candidate => candidate.Enabled)
                : -1;
        // An index of -1 yields a null session and false here, so the result and both out values
        // agree.
        return TryGetSession(sessionIndex, out session);
    }
}

public sealed class SandboxSessionsContainer : BaseSandboxSessionsContainer<SandboxSession>;
