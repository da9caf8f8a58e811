/*
 * Runs one grand prix session and works out what the player must reach in it. GPEventManager holds
 * the current event, serie, session and season, and the mode looks these up in two catalogs each
 * time, so a result follows the manager's selection at that moment. In OnGameModePreStart the
 * catalogs are found, then a GrandPrixRewardsHolder is set, then SetObjective fills it. BeginRace
 * and OnRetry start an attempt and tell the listeners of RaceRunningEvent. Missing catalogs throw,
 * while a missing session, season profile or objective is logged and gives 0.
 */
using Analytics;
using SeasonalContent;
using Zorvik.AI;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Race;

/// <summary>One session of a grand prix: qualifying alone against a time, or one part of the race against the season's drivers.</summary>
public sealed partial class GrandPrixRaceMode : IKivoRaceMode
{
    private const int Unset = -1;

    /// <summary>
    /// Stays -1 until OnDeckSelected is called. OnPreStartOperationsComplete hands the value to
    /// SaveDeckForTrack, so a selection made after that point isn't saved by it.
    /// </summary>
    private int _deckIndex = Unset;
    private KivoRacesCatalog _kivoRacesCatalog = null!;
    private SeasonalContentCatalog _seasonalContentCatalog = null!;
    private Listeners<Action<bool>> _raceRunningEvent;

    /// <summary>Raised with true when the cars may drive off, with false when the player retries.</summary>
    public event Action<bool> RaceRunningEvent
    {
        add => _raceRunningEvent.Add(value);
        remove => _raceRunningEvent.Remove(value);
    }

    public override RaceModeType RaceType => RaceModeType.GrandPrix;
    public override RaceSegment Mission => RaceSegment.Overtaking;
    /// <summary>
    /// Null while no rewards holder is set, or if the holder has another type.
    /// </summary>
    public GrandPrixRewardsHolder? GrandPrixRewardsHolder => RewardsHolder as GrandPrixRewardsHolder;

    /// <summary>Always false, because the catalog has no <see cref="KivoRaceEvent"/> for grands prix.</summary>
    protected override bool HasEvents => false;

    private static GPEventManager Events => GPEventManager.Instance;
    /// <summary>
    /// Without RaceModeData this is NoSegment, so IsQualifying is false then.
    /// </summary>
    private SegmentType Segment => RaceModeData?.SegmentType ?? SegmentType.NoSegment;
    private bool IsQualifying => Segment == SegmentType.Qualifying;

    public override bool AllowEndAsStart() => true;

    public override void OnDeckSelected(int deckIndex) => _deckIndex = deckIndex;

    protected override void OnPreStartOperationsComplete(IAsyncOperation operation)
    {
        base.OnPreStartOperationsComplete(operation);
        SaveDeckForTrack(_deckIndex);
    }

    public GPEventSessionDescription? GetGPEventSession() => _kivoRacesCatalog.FindGPEventSessionDescription(Events.CurSessionUID);

    public GPEventDescription? GetGPEventDescription() =>
        _seasonalContentCatalog.FindSeasonalContent(Events.CurrentEventUID) as GPEventDescription;

    /// <summary>
    /// Null if the current event isn't in the seasonal catalog, or if it is there but isn't a
    /// GPEventDescription.
    /// </summary>
    public GPEventSerie? GetGPEventSerie() => GetGPEventDescription()?.GetSerieById(Events.CurrentSerieId);

    /// <summary>Returns the index of the current session in the current <see cref="GPEventSerie"/>; -1 if the session isn't there.</summary>
    public int GetGPEventSessionIndex() => GetGPEventSerie()?.GetGPEventSessionDescriptionIndex(Events.CurSessionUID) ?? -1;

    /// <summary>Returns the player's objective: a time in seconds for qualifying, a position for a race.</summary>
    public float GetObjectiveValue() => FindObjectiveValue() is { } value ? value.Value : 0f;

    /// <summary>Returns the target time of a race, in seconds. Players who beat it get additional points.</summary>
    public float GetObjectiveSubValue()
    {
        // FindObjectiveValue has already logged the reason, so nothing is logged here.
        if (FindObjectiveValue() is not { } value)
            return 0f;
        if (value is GPEventObjectiveValueSubValue { SubValue: var subValue })
            return subValue;
        LogError("No objectif sub-value found");
        return 0f;
    }

    public override void StartRace()
    {
        base.StartRace();
        // An answer belongs to one attempt only, so the flag is cleared here and again in OnRetry.
        ScoreRequestAnswered = false;
    }

    public override void BeginRace()
    {
        base.BeginRace();
        BeginAttempt();
        _raceRunningEvent.Alive?.Invoke(true);
    }

    public override void OnRetry()
    {
        base.OnRetry();
        BeginAttempt();
        // The attempt's time starts anew, on the same seasonal UTC clock that OnGameModeStart
        // uses.
        _attemptStart = SeasonalManager.GetSeasonalUTCNow();
        SetObjective();
        ScoreRequestAnswered = false;
        Utils.InvokeEach(_raceRunningEvent.Alive, static handler => handler(false));
        Retry();
    }

    /// <summary>Finds the catalogs that define the session.</summary>
    internal void FindCatalogs()
    {
        // Without a DatabaseManager the first lookup gives null and throws, so the second can use
        // the database without a null check.
        DatabaseManager? database = DatabaseManager.TryGetInstance;
        _kivoRacesCatalog = database?.GetCatalog<KivoRacesCatalog>()
            ?? throw new InvalidOperationException("KivoRacesCatalog was not found");
        _seasonalContentCatalog = database.GetCatalog<SeasonalContentCatalog>()
            ?? throw new InvalidOperationException("SeasonalContentCatalog was not found.");
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        // This comes first because SetObjective and GetGPEventSession below read the catalog
        // fields, which are null until now.
        FindCatalogs();
        base.OnGameModePreStart(gameModeRequiredOperations);
        // Must precede SetObjective, which uses the holder without a null check.
        SetRewardsHolder(new GrandPrixRewardsHolder());
        SetObjective();
        // Race is a copy, so the catalog doesn't change.
        if (Race is not null && GetGPEventSession() is { } session)
            Race.LapCount = session.LapCount;
    }

    protected override void OnGameModeStart()
    {
        base.OnGameModeStart();
        _attemptStart = SeasonalManager.GetSeasonalUTCNow();
        // Both handlers are removed again in OnGameModeStop. Keep the pairs matched, or a stopped
        // mode would still react to checkpoints and laps.
        RacerProgression.CheckpointEvent += OnCheckpoint;
        RacerProgression.NewLapEvent += OnNewLap;
    }

    protected override void OnGameModeStop()
    {
        base.OnGameModeStop();
        RacerProgression.CheckpointEvent -= OnCheckpoint;
        RacerProgression.NewLapEvent -= OnNewLap;
    }

    protected override void OnDestroy()
    {
        // Drops every listener at once, so those that never unsubscribed aren't kept by this mode.
        _raceRunningEvent = default;
        base.OnDestroy();
    }

    public override global::Analytics.RaceType RetrieveRaceType() => global::Analytics.RaceType.GrandPrix;

    private void SetObjective()
    {
        GrandPrixRewardsHolder holder = GrandPrixRewardsHolder!;
        // The score is 0 if no objective was found. The type is set separately below and keeps its
        // previous value if the session has no objectives.
        holder.SetObjectiveScore(GetObjectiveValue());
        if (GetGPEventSession()?.Objectives is { } objective)
            holder.SetObjectiveType(objective.ObjectiveType);
    }

    private GPEventObjectiveValue? FindObjectiveValue()
    {
        // The target depends on session and player: the session lists objectives per pool, and the
        // player's season profile names the pool. For example, two players in the same session get
        // different targets if their PoolId values lead to different entries.
        if (GetGPEventSession() is not { } session)
        {
            LogError("Can not find session description");
            return null;
        }
        // FindSeasonProfile logs this case itself.
        if (FindSeasonProfile() is not { } season)
            return null;
        if (session.Objectives?.GetObjectiveValuesForPoolId(season.PoolId) is { } value)
            return value;
        LogError("No objectif value found");
        return null;
    }

    private static GPEventSeasonProfile? FindSeasonProfile()
    {
        int season = Events.GetCurSeasonID();
        GPEventSeasonProfile? profile = Events.GetEventSeasonProfile(season);
        if (profile is null)
            LogError($"Can not find GP Season event Profile for UID : {season}");
        return profile;
    }

    private static void LogError(string message) => Logger.LogError(nameof(GrandPrixRaceMode), message);
}
