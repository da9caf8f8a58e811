using MessageBoard;
using Network;
using QuorProfile;
using RaceData;
using Zorvik.Brenik.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.DownloadableData;
using Zorvik.UI;

namespace Map;

// Starts races from the map. All checks come before any payment.
public sealed partial class Map
{
    private QuorVehicleProfile? _startRaceVehicleProfile;
    private bool _startRacePracticeMode;
    private RaceModeModifier _startRaceModifier;
    private Listeners<Action<Event, Race>> _tryStartRaceEvent;
    private Listeners<Action> _startRaceEvent;

    /// <summary>Raised when the player presses the start button of a race. Not raised for daily events.</summary>
    public event Action<Event, Race> TryStartRace
    {
        add => _tryStartRaceEvent.Add(value);
        remove => _tryStartRaceEvent.Remove(value);
    }

    /// <summary>Raised when a race has been requested, before the checks that may refuse it.</summary>
    public event Action StartRace
    {
        add => _startRaceEvent.Add(value);
        remove => _startRaceEvent.Remove(value);
    }

    public QuorVehicleProfile? GetStartRaceVehicleProfile() => _startRaceVehicleProfile;

    public void OnStartRaceButtonClicked(QuorVehicleProfile? vehicle, Event contest, Race race, bool practice, RaceModeModifier modifier)
    {
        _startRaceVehicleProfile = vehicle;
        _startRacePracticeMode = practice;
        _startRaceModifier = modifier;
        _tryStartRaceEvent.Alive?.Invoke(contest, race);
        DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(race, GetLevelName(race), null!, OnDownloadRaceElementsFinished);
    }

    public void OnDownloadRaceElementsFinished(bool cancelled, IRace race, string levelName, IGameModeData gameModeData)
    {
        if (!cancelled)
            OnStartRaceButtonPermission();
    }

    public void OnStartRaceButtonPermission()
    {
        _startRaceEvent.Alive?.Invoke();
        if (MenuContext.MenuContextManager is not MenuContextManagerMap contexts)
            return;
        MapInfo? place = contexts.GetMapInfoFromContextType(
            SelectedMapInfo is { Type: MapInfo.MapInfoType.DailyEvent } ? typeof(MenuContextDailyEvent) : typeof(MenuContextRace)
        );
        var open = contexts.FindContext(typeof(MenuContextRace)) as MenuContextRace;
        if ((open?.CurrentEvent ?? place?.UsedEvent) is not { } contest || (open?.CurrentRace ?? place?.UsedRace) is not { } race)
        {
            Logger.LogError(nameof(OnStartRaceButtonPermission), "Problem with Race");
            return;
        }
        // Events of the league aren't on the map, but the menu has their dates.
        bool isTimed = contest.AsTimeEvent() is not null;
        bool isOver = place?.IsFinished() ?? ChooseRaceMenu?.IsRaceFinished() == true;
        if (!CanLaunch(race))
        {
            MapTipsHelper.Queue("CHOOSERACE_NORACE");
            _startRaceVehicleProfile = null;
        }
        else if (isTimed && isOver)
            Refuse(MapTips.ChooseRace_ChampionshipFinished);
        else if (contest is EventPvP { TicketsNeeded: true })
        {
            SaveSelectedVehicleInProfile(_startRaceVehicleProfile);
            race.PurchaseRaceAccess(() => LaunchRace(contest, race), null);
        }
        else if (!isTimed || (place is null ? ChooseRaceMenu?.HasRaceBegun() != false : !place.IsNotStarted()))
        {
            SaveSelectedVehicleInProfile(_startRaceVehicleProfile);
            LaunchRace(contest, race);
        }
        else
            Refuse(MapTips.ChooseRace_ChampionshipNotStarted);

        void Refuse(MapTips tip)
        {
            MapTipsHelper.ShowTip(tip, contest.Name);
            _startRaceVehicleProfile = null;
        }
    }

    public void LaunchRace(Event contest, Race race)
    {
        if (!CanLaunch(race))
            return;
        RaceModeDataParameters parameters = race.CurrentRaceModeParameters;
        if (_startRacePracticeMode)
            parameters |= RaceModeDataParameters.PracticeMode;
        _eventToSave = contest;
        RaceModeData data =
            contest is ESportsEvent
                ? new ESportsEventRaceData(
                    ESportsEventHelpers.FindESportsDecriptionFromEvent(contest.UniqueID),
                    contest,
                    race,
                    RaceModeModifier.ESportsEvent,
                    parameters,
                    float.MaxValue,
                    _startRaceVehicleProfile
                )
                : new RaceModeData(
                    contest,
                    race,
                    _startRaceModifier,
                    parameters,
                    float.MaxValue,
                    raceSettingsOverride: null,
                    extraCustomData: null,
                    new PlayerVehicleData(_startRaceVehicleProfile)
                );
        GameManager.Instance.PushGameMode(GetLevelName(race), race.GetGameMode(_startRaceModifier), data);
    }

    /// <summary>Starts a daily event. An attempt costs tickets if it starts too soon after the previous one.</summary>
    /// <param name="callback">Receives whether the race starts.</param>
    public void OnStartDailyEventButtonClicked(QuorVehicleProfile? vehicle, Action<bool>? callback)
    {
        _startRaceEvent.Alive?.Invoke();
        var contexts = MenuContext.MenuContextManager as MenuContextManagerMap;
        if (contexts?.GetMapInfoFromContextType(typeof(MenuContextDailyEvent)) is not { UsedEvent: DailyEvent today } place)
            return;
        if (FindGameMode(today) is null || place.LevelName.Length == 0)
        {
            MapTipsHelper.Queue("CHOOSERACE_NORACE");
            callback?.Invoke(false);
        }
        // Register the attempt only after the circuit has been downloaded. If the services haven't received an earlier win yet, send that win instead
        // of starting a new attempt.
        else if (place.UsedRace is { } race)
        {
            DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(race, place.LevelName, null!, (cancelled, _, _, _) =>
            {
                if (cancelled)
                    callback?.Invoke(false);
                else
                    Zorvik.Race.CareerRuns.ReportWin(today, Enter);
            });
        }

        void Enter()
        {
            if (today.Complete)
                StartDailyEvent(success: true, place, vehicle, callback);
            else if (FlashEventTools.ComputeFlashEventCooldownFloat(today) > 0f)
                FlashEventTools.Retry(today, Begin);
            else if (today is DailyEventSolo alone)
                FlashEventTools.FreeTry(alone, Begin);
        }

        void Begin(bool success)
        {
            if (!success && today.EndDate <= ZorvikTime.UtcNow)
                MapTipsHelper.ShowTip(MapTips.ChooseRace_ChampionshipFinished, today.Name);
            StartDailyEvent(success, place, vehicle, callback);
        }
    }

    /// <param name="success">Whether the backend accepted the attempt.</param>
    public void StartDailyEvent(bool success, MapInfo mapInfo, QuorVehicleProfile? vehicle, Action<bool>? callback)
    {
        callback?.Invoke(success);
        // The map may have been closed in the meantime.
        if (
            !success
            || !_canUpdate
            || mapInfo == null
            || mapInfo is not { UsedEvent: DailyEvent today, UsedRace: { } race }
            || FindGameMode(today) is not { } mode
        )
            return;
        _eventToSave = today;
        GameManager.Instance.PushGameMode(
            mapInfo.LevelName,
            mode,
            new RaceModeData(
                today,
                race,
                RaceModeModifier.DailyEvent,
                parameters: null,
                float.MaxValue,
                raceSettingsOverride: null,
                extraCustomData: null,
                new PlayerVehicleData(vehicle)
            )
        );
    }

    /// <summary>Opens the challenges menu for the race of a place.</summary>
    public void OpenChallenges(MapInfo place)
    {
        if (ChallengesMenu is not { } menu || place.UsedRace is null)
            return;
        menu.Init(place);
        MenuContext.MenuContextManager.PushContext(new MenuContextChallenges(place, menu, place.DaridIcon?.GetContextOfSelectable()));
    }

    public void StartChallengeRace(QuorChallengeProfile challenge, Race race, QuorVehicleProfile vehicle)
    {
        _startRaceModifier = RaceModeModifier.None;
        if (!CanLaunch(race))
        {
            MapTipsHelper.Queue("CHOOSERACE_NORACE");
            return;
        }
        DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(race, GetLevelName(race), null!, (cancelled, _, level, _) =>
        {
            if (!cancelled)
                ChallengeTools.StartRace(challenge, race, level, vehicle);
        });
    }

    /// <summary>Stores the car in the player's profile, so that race menus preselect it.</summary>
    public void SaveSelectedVehicleInProfile(QuorVehicleProfile? vehicle)
    {
        if (vehicle is null || !QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true).Contains(vehicle))
            return;
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
            player.LastSelectedVehicleId = vehicle.UniqueID;
        QuorPlayerHelper.UploadProfilesPooled(ProfileUploadFlags.Player, ignoreDirty: false, callback: null);
    }

    public QuorVehicleProfile? LoadSelectedVehicleFromProfile() =>
        QuorPlayerProgressionHelper.GetProfile() is { } player
            ? QuorPlayerHelper
                .RetrievePlayerCars(includeExtraVehicles: true)
                .Find(vehicle => vehicle.UniqueID == player.LastSelectedVehicleId)
            : null;

    public void LoadCarDealer(MapInfo mapInfo)
    {
        if (mapInfo.UsedElement is CarDealer dealer)
            OnDownloadCarDealerElementsFinished(cancelled: false, dealer, dealer.LevelName, MapUtils.CreateVehicleDealerData(dealer));
    }

    public void OnDownloadCarDealerElementsFinished(bool cancelled, Element element, string sceneName, IGameModeData gameModeData)
    {
        if (cancelled)
            return;
        Transitions.TransitionManager.TryGetInstance?.SkipNextFadeToBlack();
        GameManager.Instance.PushGameMode(sceneName, GameManager.DunvikGameModes.VehicleDealer, gameModeData);
    }

    public void OnDownloadPerformanceShopElementsFinished(bool cancelled, string sceneName, IGameModeData gameModeData)
    {
        if (!cancelled)
            GameManager.Instance.PushGameMode(sceneName, GameManager.DunvikGameModes.DeduzazovudIrad, gameModeData);
    }

    /// <summary>Opens the league's menu, because the league has no scene of its own.</summary>
    public void OnDownloadLeagueConfigurationElementsFinished(
        bool cancelled,
        Element element,
        string sceneName,
        IGameModeData? gameModeData
    )
    {
        if (!cancelled)
            LeagueManager.TryGetInstance?.DisplayLeagueMenu();
    }

    /// <summary>Returns the game mode of a daily event, or null if this game doesn't support it.</summary>
    private static GameManager.DunvikGameModes? FindGameMode(DailyEvent today)
    {
        GameManager.DunvikGameModes? mode = today.RaceMode switch
        {
            RaceModeType.TimeAttack => GameManager.DunvikGameModes.TimeAttack,
            RaceModeType.Checkpoint => GameManager.DunvikGameModes.Checkpoint,
            RaceModeType.Derby => GameManager.DunvikGameModes.Derby,
            _ => null,
        };
        return mode is { } type && GameManager.GameModesTypes.ContainsKey(type) ? type : null;
    }

    private static string GetLevelName(IRace race) =>
        MapElementCatalog.Current is { } catalog && catalog.ContainsTrack(race.TrackUID) ? catalog.FindTrack(race.TrackUID)!.LevelName : "";

    /// <summary>Returns whether the race has a circuit and a supported mode.</summary>
    private bool CanLaunch(Race race) =>
        GetLevelName(race).Length > 0 && GameManager.GameModesTypes.ContainsKey(race.GetGameMode(_startRaceModifier));
}
