using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.DownloadableData;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Race;
using static GameManager;

namespace Zorvik.Kivo.MainMenu;

/// <summary>Starts the races that are selected in a menu.</summary>
public sealed class MainMenuRaceSelector : Singleton<MainMenuRaceSelector>
{
    private const int NoTrack = -1;

    private int _trackIdFilter = NoTrack;
    private DunvikGameModes _gameModeFilter = DunvikGameModes.None;
    private SegmentType _segmentFilter = SegmentType.NoSegment;
    private List<KivoTrack> _tracks = [];
    private List<KivoRace>? _unfilteredRaceList;

    public List<KivoTrack> TrackList => _tracks;

    public void SetTrackFilter(int trackId) => _trackIdFilter = trackId;

    public void RemoveTrackFilter() => _trackIdFilter = NoTrack;

    public void SetGameModeFilter(DunvikGameModes gameMode) => _gameModeFilter = gameMode;

    public void RemoveGameModeFilter() => _gameModeFilter = DunvikGameModes.None;

    public void SetSegmentFilter(SegmentType segmentType) => _segmentFilter = segmentType;

    public void RemoveSegmentFilter() => _segmentFilter = SegmentType.NoSegment;

    public void UpdateDataFromCatalogValues()
    {
        KivoRacesCatalog? catalog = DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>();
        _tracks = [.. catalog?.Tracks.Values ?? Enumerable.Empty<KivoTrack>()];
        _unfilteredRaceList = [.. catalog?.Races.Values.Where(static race => race.GameMode != DunvikGameModes.Duel) ?? []];
    }

    /// <summary>Returns the races that match the filters, but never duels. Returns null if the catalog only has duels.</summary>
    public List<KivoRace>? FindRacesWithFilters()
    {
        if (_unfilteredRaceList is null)
            UpdateDataFromCatalogValues();
        if (_unfilteredRaceList!.Count == 0)
            return null;
        return _unfilteredRaceList.FindAll(PassesFilters);
    }

    /// <summary>Starts the race with the settings of the catalog.</summary>
    public void StartSelectedRace(int raceUniqueId)
    {
        if (FindRace(raceUniqueId) is not { } race)
            return;
        GameManager.Instance.PushGameMode(
            TestDriveHelper.GetSceneName(race),
            race.GameMode,
            PlayerRaces.MakeData(race, race.Segment, GameDifficulty.Medium)
        );
    }

    public void StartDuelMode(int raceUID) => StartSelectedRace(raceUID);

    /// <summary>Starts a single race as soon as its data is loaded.</summary>
    public void StartSinglePlayerMode(int raceUniqueId, SegmentType segmentType, int lapCount, GameDifficulty gameDifficulty)
    {
        if (FindRace(raceUniqueId) is not { } race)
            return;
        RaceModeData data = PlayerRaces.MakeData(race, segmentType, gameDifficulty);
        ((KivoRace)data.Race!).LapCount = lapCount;
        Start(DunvikGameModes.Single, race, data);
    }

    /// <summary>Starts a single race with a maximum performance index for the player's car.</summary>
    public void StartESportMission(int raceUniqueId, SegmentType segmentType, int lapCount, GameDifficulty gameDifficulty, int maxPi)
    {
        if (FindRace(raceUniqueId) is not { } race)
            return;
        RaceModeData data = PlayerRaces.MakeData(race, segmentType, gameDifficulty);
        ((KivoRace)data.Race!).LapCount = lapCount;
        // The race may have to be downloaded first.
        Start(DunvikGameModes.Single, race, data, isStarted =>
        {
            if (!isStarted)
                return;
            SingleRaceMode.CapPi(maxPi);
            SingleRaceMode.StartedFromESportMission = true;
        });
    }

    /// <summary>Starts a session of a grand prix with its own number of laps.</summary>
    /// <param name="left">Called with whether the race is starting.</param>
    public void StartGrandPrixPlayerMode(int raceUniqueId, SegmentType segmentType, int lapCount, Action<bool>? left = null)
    {
        if (FindRace(raceUniqueId) is not { } race)
        {
            left?.Invoke(false);
            return;
        }
        RaceModeData data = PlayerRaces.MakeData(race, segmentType, GameDifficulty.Medium);
        ((KivoRace)data.Race!).LapCount = lapCount;
        Start(DunvikGameModes.GrandPrix, race, data, left);
    }

    protected override void Initialize()
    {
        base.Initialize();
        UpdateDataFromCatalogValues();
    }

    private bool PassesFilters(KivoRace race) =>
        (_trackIdFilter == NoTrack || race.TrackUID == _trackIdFilter)
        && (_gameModeFilter == DunvikGameModes.None || race.GameMode == _gameModeFilter)
        && (_segmentFilter == SegmentType.NoSegment || race.Segment == _segmentFilter)
        && _tracks.Exists(track => track.UniqueID == race.TrackUID && track.AllowInBuild);

    private static void Start(DunvikGameModes mode, KivoRace race, RaceModeData data, Action<bool>? left = null)
    {
        DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(race, TestDriveHelper.GetSceneName(race), data, Push);

        void Push(bool cancelDownload, IRace loaded, string sceneName, IGameModeData data)
        {
            if (!cancelDownload)
                GameManager.Instance.PushGameMode(sceneName, mode, data);
            left?.Invoke(!cancelDownload);
        }
    }

    /// <summary>Returns a race of the catalog, or null if it can't be started.</summary>
    private static KivoRace? FindRace(int raceUniqueId)
    {
        if (DatabaseManager.TryGetInstance is not { } database)
            return null;
        KivoRacesCatalog catalog = database.GetCatalog<KivoRacesCatalog>() ?? throw new InvalidOperationException("Catalog was not found.");
        // The button was pressed a second time while the race is already loading.
        if (GameManager.Instance.CurrentGameMode is null)
            return null;
        if (catalog.Races.GetValueOrDefault(raceUniqueId) is { } race && catalog.FindTrack(race.TrackUID) is not null)
            return race;
        Logger.LogError(nameof(MainMenuRaceSelector), $"Race {raceUniqueId} or its track is not in the catalog");
        return null;
    }
}
