using System.Collections;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.DownloadableData;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Kivo.UI.DownloadableData;
using Zorvik.Odr;
using Zorvik.Rendering;
using static GameManager;

namespace Zorvik.DownloadableData;

/// <summary>
/// Determines which circuits the player needs. Circuits for duels and circuits marked `Prefetch` are downloaded in the background. If a circuit is
/// still missing before a race, the player is asked whether to download it.
/// </summary>
public sealed class KivoDownloadableDataProgressionManager : DownloadableDataProgressionManager
{
    private const string RaceName = "%%raceName%%";
    private const string Count = "%%count%%";

    [Authored]
    internal string _dowloadableDataOneRaceQuestion = "DOWNLOADABLE_DATA_QUESTION_ONE_RACE";

    [Authored]
    internal string _dowloadableDataSeveralRacesQuestion = "DOWNLOADABLE_DATA_QUESTION_SEVERAL_RACE";

    /// <summary>Number of leagues above the player's for which the circuits are also downloaded.</summary>
    [Authored]
    internal int _leagueDuelThreshold = 1;

    [Authored]
    internal List<TrackUIDLeagueInfos> _TrackInfosToForceDownload = [];

    private bool _waitMenuAnswer;
    private bool _dialogButtonDownloading;

    /// <summary>A track, and the league progress at which players start to need it for duels.</summary>
    [Storable]
    public sealed class TrackUIDLeagueInfos
    {
        [Authored]
        internal int _trackUID;

        [Authored]
        internal float _leagueProgressionPercent;

        /// <param name="leagueUID">Ignored.</param>
        public TrackUIDLeagueInfos(int trackUID, int leagueUID, float leagueProgressionPercent) =>
            (_trackUID, _leagueProgressionPercent) = (trackUID, leagueProgressionPercent);

        private TrackUIDLeagueInfos() { }

        public int TrackUID => _trackUID;
        public float LeagueProgressionPercent => _leagueProgressionPercent;
    }

    private static KivoRacesCatalog? Races => DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>();

    /// <summary>Downloads what the player's next duel may need.</summary>
    /// <param name="loadFinished">Called at the end, with true if content is still missing.</param>
    public static void LoadDownloadableDataTagsDuelHelper(Action<bool> loadFinished)
    {
        if (TryGetInstance is KivoDownloadableDataProgressionManager manager && Data is { Enabled: true })
            manager.LoadDownloadableDataTagsDuel(loadFinished);
        else
            loadFinished(false);
    }

    public void LoadDownloadableDataTagsDuel(Action<bool> loadFinished)
    {
        List<DownloadableDataTag> tags = [];
        if (KivoPlayerProfile.Current is { Ranking: { } ranking })
        {
            AddDownloadableDataTagMandatoryListFromLeagueTier(
                Math.Max(ranking.LeagueTier - _leagueDuelThreshold, 0),
                ranking.CupsPoints,
                DunvikGameModes.Duel,
                tags
            );
        }
        if (tags.Count == 0 || IsBusy)
            loadFinished(tags.Count > 0);
        else
            RoutineManager.Start(DownloadDataTagsFromDuelRoutine(tags, loadFinished));
    }

    /// <summary>
    /// Adds the tracks of all events that a league may enter. If the player has entered this league, tracks that are new in it are omitted until the
    /// player has enough cups.
    /// </summary>
    public void AddDownloadableDataTagMandatoryListFromLeagueTier(
        int leagueTierMin,
        int cupPoints,
        DunvikGameModes gameMode,
        List<DownloadableDataTag> tags
    )
    {
        List<KivoRaceEvent> events = [];
        ComputeRaceEventListFromLeagueTierMin(leagueTierMin, gameMode, events);
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Description?.GetLeague(leagueTierMin, false) is not { } league)
        {
            Logger.LogError(nameof(KivoDownloadableDataProgressionManager), "Unable add downloadable data tag as league returned is null");
            return;
        }
        int progress = cupPoints - league.MinCupsPoints;
        int range = league.MaxCupsPoints + 1 - league.MinCupsPoints;
        foreach (KivoRaceEvent races in events)
        {
            foreach (KivoRace race in GetRaces(races))
            {
                if (Races?.FindTrack(race.TrackUID) is not { } track)
                    continue;
                int threshold = (int)(range * FindLeagueProgressionPercent(track.UniqueID) / 100f) * 100;
                if (races.MinimumLeagueID == leagueTierMin && progress >= 0 && progress < threshold)
                    continue;
                AddDownloadableDataTagListFromTrack(track, null, tags);
            }
        }
    }

    /// <summary>Adds the tracks of all events that a league may enter.</summary>
    public void AddDownloadableDataTagListFromLeagueTier(int leagueTierMin, DunvikGameModes gameMode, List<DownloadableDataTag> tags)
    {
        List<KivoRaceEvent> events = [];
        ComputeRaceEventListFromLeagueTierMin(leagueTierMin, gameMode, events);
        foreach (KivoRace race in events.SelectMany(GetRaces).Distinct())
            AddDownloadableDataTagListFromRace(race, null, tags);
    }

    public static void ComputeRaceEventListFromLeagueTierMin(int leagueTierMin, DunvikGameModes gameMode, List<KivoRaceEvent> events)
    {
        events.Clear();
        events.AddRange(
            (Races?.ConstructEventsArray() ?? []).Where(races => races.GameMode == gameMode && races.MinimumLeagueID >= leagueTierMin)
        );
    }

    /// <summary>
    /// Returns the league progress, from 0 to 1, at which players start to need a track for duels. Returns 0 if the track isn't listed.
    /// </summary>
    public float FindLeagueProgressionPercent(int trackUID) =>
        _TrackInfosToForceDownload.Find(info => info.TrackUID == trackUID)?.LeagueProgressionPercent ?? 0f;

    /// <summary>Returns the tracks that can be raced immediately, including those that ship with the game.</summary>
    public static List<int> ComputeTracksUIDAvailableInLocal()
    {
        return [.. (Races?.ConstructTracksArray() ?? []).Where(IsAvailable).Select(static track => track.UniqueID)];

        static bool IsAvailable(KivoTrack track)
        {
            if (FindTag(track) is { } tag)
                return IsDownloadableDataTagOnDevice(tag);
            return Scenes.Exists(GraphicsQualityHelper.ComputeQualityProfiledSceneName(track.LevelName));
        }
    }

    /// <summary>Returns the name of a circuit, followed by its location in brackets if it has one.</summary>
    internal static string GetTrackName(KivoTrack? track)
    {
        if (track is null)
            return "";
        return track.LocationKey is { Text: { Length: > 0 } place } ? $"{track.Name} ({place})" : track.Name;
    }

    protected override void OnGameStarted()
    {
        base.OnGameStarted();
        if (Data is { Enabled: true } && KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LeagueChangedEvent += OnLeagueTierChanged;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LeagueChangedEvent -= OnLeagueTierChanged;
    }

    protected override void OnGameModeStarted(IGameMode gameMode)
    {
        base.OnGameModeStarted(gameMode);
        if (
            GameManager.TryGetInstance?.CurrentGameModeType != DunvikGameModes.MainMenu
            || MainMenuNavigator.TryGetInstance is not { } pages
        )
            return;
        pages.ChangeFocusEvent += OnFocusChanged;
        OnFocusChanged(pages.FocusedButton);
    }

    protected override void OnGameModeStopped(IGameMode gameMode)
    {
        base.OnGameModeStopped(gameMode);
        if (MainMenuNavigator.TryGetInstance is { } pages)
            pages.ChangeFocusEvent -= OnFocusChanged;
    }

    protected override void AddDownloadableDataTagListFromRace(IRace? race, IGameModeData? gameModeData, List<DownloadableDataTag> tags)
    {
        if (race is not null)
            AddDownloadableDataTagListFromTrack(Races?.FindTrack(race.TrackUID), gameModeData, tags);
    }

    protected override void FillListDownloadableDataTagsPredictive(List<DownloadableDataTag> tags)
    {
        base.FillListDownloadableDataTagsPredictive(tags);
        if (KivoPlayerProfile.Current is { Ranking: { } ranking })
            AddDownloadableDataTagListFromLeagueTier(ranking.LeagueTier - _leagueDuelThreshold, DunvikGameModes.Duel, tags);
    }

    /// <summary>Returns whether silent downloads may start: not during duels, the tutorial, or the loading of the game.</summary>
    protected override bool CanLaunchPredictiveDownload() =>
        GameManager.TryGetInstance is { CurrentGameLoopState: GameLoopState.Running } game
        && game.CurrentGameModeType != DunvikGameModes.Duel
        && TutorialManager.TryGetInstance?.IsOnboardingInProgress() != true
        && base.CanLaunchPredictiveDownload();

    protected override void StartRaceRoutineDownloadData(
        List<DownloadableDataTag> tags,
        IRace race,
        string levelName,
        IGameModeData gameModeData,
        RaceContentLoaded loadFinished
    ) =>
        RoutineManager.Start(
            DownloadDataTagsFromRaceRoutine(race, tags, cancelled => loadFinished(cancelled, race, levelName, gameModeData))
        );

    protected override void OnDownloadingMenuAnswer(bool downloading)
    {
        _waitMenuAnswer = false;
        _dialogButtonDownloading = downloading;
    }

    private static IEnumerable<KivoRace> GetRaces(KivoRaceEvent races) =>
        races.RacesUIDs.Select(static id => Races?.FindRace(id)).OfType<KivoRace>();

    private IEnumerator DownloadDataTagsFromRaceRoutine(IRace race, List<DownloadableDataTag> tags, Action<bool> loadFinished) =>
        ConfirmAndDownload(
            tags,
            Races?.FindTrack(race.TrackUID) ?? KivoDownloadableDataManager.GetTrack(tags[0]),
            DunvikGameModes.Single,
            loadFinished
        );

    private IEnumerator DownloadDataTagsFromDuelRoutine(List<DownloadableDataTag> tags, Action<bool> loadFinished) =>
        ConfirmAndDownload(
            tags,
            tags.Count == 1 ? KivoDownloadableDataManager.GetTrack(tags[0]) : null,
            DunvikGameModes.Duel,
            loadFinished
        );

    /// <summary>
    /// Asks the player, then downloads the tags. Doesn't ask if one of the tags is already being downloaded, or if the player had all of them before
    /// an update.
    /// </summary>
    /// <param name="track">The only track; null if there are several.</param>
    private IEnumerator ConfirmAndDownload(
        List<DownloadableDataTag> tags,
        KivoTrack? track,
        DunvikGameModes gameMode,
        Action<bool> loadFinished
    )
    {
        using IDisposable request = BeginRequest();
        if (!IsDownloadingOneOfDataTags(tags) && tags.Except(Data!.ListDownloaded()).Any())
        {
            _waitMenuAnswer = true;
            StopPredictiveDownload(null);
            yield return LoadDownloadableDataMenuAsync();
            if (DownloadableDataMenu is not { } menu)
            {
                loadFinished(true);
                yield break;
            }
            menu.ShowQuestion(OnDownloadingMenuAnswer, OnDownloadingMenuClose);
            if (menu.QuestionLocalizedText is { } question)
            {
                question.SetUniqueId(track is null ? _dowloadableDataSeveralRacesQuestion : _dowloadableDataOneRaceQuestion);
                if (track is null)
                    question.AddReplacementString(Count, tags.Count.ToString());
                else
                    question.AddReplacementString(RaceName, GetTrackName(track));
                (menu as KivoUIDownloadableDataMenu)?.SetFirstDownloadableDataTag(tags[0]);
            }
            while (_waitMenuAnswer && DownloadableDataMenu is not null)
                yield return null;
            if (_waitMenuAnswer || !_dialogButtonDownloading)
            {
                UnloadDownloadableDataMenu();
                loadFinished(true);
                yield break;
            }
        }
        ReportInterfaceStart(gameMode);
        yield return DownloadDataTagsFromListRoutine(tags, loadFinished);
    }

    private void OnLeagueTierChanged(int previousLeagueTier, int leagueTier, bool newHighestLeague)
    {
        try
        {
            UpdatePredictiveDownloadableDataTags();
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(KivoDownloadableDataProgressionManager), $"Unable to handle LeagueChangedEvent: {error}");
        }
    }

    private void OnFocusChanged(MainMenuNavigatorButton? button)
    {
        if (button is not null && BackgroundMenu is KivoUIDownloadableDataBackgroundMenu banner)
            banner.OnPageChanged(button.Page);
    }
}
