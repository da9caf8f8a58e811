using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.Race;

/// <summary>Knows the season, how far the player has come in its grands prix, and which session of them is being driven.</summary>
public sealed partial class GPEventManager : Singleton<GPEventManager>
{
    private const int None = -1;

    private readonly List<ISeasonalContentProfile> _seasonalContentProfiles = [];
    private SeasonalContentCatalog? _seasonalContentCatalog;
    private GPSeasonUIResourcesManager? _seasonUIResourcesManager;
    private GPEventSerie? _gpEventSerie;
    private GPEventSessionDescription? _gpEventSessionDescription;
    private Listeners<Action> _seriesEventSendScore, _seriesEventJoined;

    /// <summary>The services have a score, or have refused it.</summary>
    public event Action SeriesEventSendScore { add => _seriesEventSendScore.Add(value); remove => _seriesEventSendScore.Remove(value); }

    public event Action SeriesEventJoined { add => _seriesEventJoined.Add(value); remove => _seriesEventJoined.Remove(value); }

    public SeasonalContentCatalog SeasonalContentCatalog => _seasonalContentCatalog ??= DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>()
        ?? throw new InvalidOperationException("SeasonalContentCatalog was not found.");

    /// <summary>The pictures of seasons.</summary>
    public GPSeasonUIResourcesManager SeasonUIResourcesManager => _seasonUIResourcesManager != null ? _seasonUIResourcesManager
        : _seasonUIResourcesManager = SceneObject.GetComponent<GPSeasonUIResourcesManager>() ?? SceneObject.AddComponent<GPSeasonUIResourcesManager>();

    /// <summary>None outside of a grand prix.</summary>
    public GPEventDescription? CurrentEvent { get; private set; }
    public int CurrentEventUID => CurrentEvent?.UniqueID ?? None;
    public int CurrentSerieId => _gpEventSerie?.Id ?? None;
    public int CurSessionUID => _gpEventSessionDescription?.UniqueID ?? None;

    /// <summary>As long as seasons neither open nor close, the catalog's first one runs.</summary>
    public GPEventSeasonDescription? GetCurSeasonDescription() =>
        SeasonalContentCatalog.ContentsDescriptions.OfType<GPEventSeasonDescription>().FirstOrDefault();

    public int GetCurSeasonID() => GetCurSeasonDescription()?.UniqueID ?? None;

    /// <summary>The grand prix that is held on a track.</summary>
    public GPEventDescription? FindEvent(KivoTrack track) =>
        SeasonalContentCatalog.ContentsDescriptions.OfType<GPEventDescription>().FirstOrDefault(grandPrix => grandPrix.GetFirstTrack(out _) == track);

    /// <summary>A grand prix that was begun anew has several; the last one counts.</summary>
    public GPEventProfile? GetCurrentGPEventProfile(int eventUID) => FindProfile<GPEventProfile>(eventUID);

    public GPEventSeasonProfile? GetEventSeasonProfile(int seasonUID) => FindProfile<GPEventSeasonProfile>(seasonUID);
    public GPEventSeasonProfile? GetCurrentEventSeasonProfile() => GetEventSeasonProfile(GetCurSeasonID());

    public void AddSeasonalContentProfile(ISeasonalContentProfile profile) => _seasonalContentProfiles.Add(profile);

    public void SetGPEventInfos(GPEventDescription? description, GPEventSerie? serie, GPEventSessionDescription? session) =>
        (CurrentEvent, _gpEventSerie, _gpEventSessionDescription) = (description, serie, session);

    /// <summary>Leads into a session. Nothing happens when the series has no such one.</summary>
    public void StartSession(GPEventDescription description, int serieID, int sessionIndex)
    {
        if (description.GetSerieById(serieID) is not { } serie || serie.GetGPEventSessionDescriptionByIndex(sessionIndex) is not { } session) return;
        SetGPEventInfos(description, serie, session);
        MainMenuRaceSelector.Instance.StartGrandPrixPlayerMode(session.RaceUID, ComputeSegmentType(serie, session), lapCount: 1);
    }

    /// <summary>A race has two sessions: its first laps and its last.</summary>
    public static SegmentType ComputeSegmentType(GPEventSerie serie, GPEventSessionDescription session)
    {
        switch (serie.SerieType)
        {
            case GPEventSerieType.Qualification: return SegmentType.Qualifying;
            case GPEventSerieType.Race:
                int index = serie.GetGPEventSessionDescriptionIndex(session.UniqueID);
                if (index is 0 or 1) return index == 0 ? SegmentType.RaceStart : SegmentType.RaceFinish;
                Logger.LogError(nameof(GPEventManager), $"unmanaged session index :{index}");
                return SegmentType.Qualifying;
            default:
                Logger.LogError(nameof(GPEventManager), $"unmanaged serie type :{serie.SerieType}");
                return SegmentType.NoSegment;
        }
    }

    /// <summary>Another player may sign in.</summary>
    public void Clear()
    {
        SetGPEventInfos(null, null, null);
        _seasonalContentProfiles.Clear();
        ForgetSeasons();
    }

    public void OnGPEventSendScore() => _seriesEventSendScore.Alive?.Invoke();
    public void OnGPEventJoined() => _seriesEventJoined.Alive?.Invoke();

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game) game.GameRestartedEvent += Clear;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game) game.GameRestartedEvent -= Clear;
        base.OnDestroy();
    }

    /// <summary>What was told since the player has signed in is newer than what was known then.</summary>
    private T? FindProfile<T>(int descriptionUID) where T : ISeasonalContentProfile =>
        (GameManager.TryGetInstance?.PlayerProfile?.SeasonalContentProfiles ?? []).Concat(_seasonalContentProfiles).OfType<T>()
            .LastOrDefault(profile => profile.DescriptionUID == descriptionUID);
}
