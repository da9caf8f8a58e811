/*
 * Fills the header of a race description and passes the details to one of several sub panels.
 * FirstInit must run before Init, which stores the race, lets SelectSubPanel pick and fill the
 * matching sub panel, and then sets the mode and the timer. For a solo championship Init also
 * requests a leaderboard, whose answer arrives later and updates the sub panel that is current by
 * then. OnFrame refreshes the remaining time while a daily event is shown.
 */
using Network;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;
using Zorvik.UI;
using MapRace = Zorvik.Brenik.Catalogs.Race;

/// <summary>Describes a race of the world map: its track and mode, the allowed cars, the remaining time and the rewards.</summary>
public sealed class UIRacePanel : Component
{
    [Authored]
    internal UIRaceSubPanel _timeAttackSubPanel = null!;

    [Authored]
    internal UIRaceSubPanel _checkpointSubPanel = null!;

    [Authored]
    internal UIRaceSubPanel _challengeSubPanel = null!;

    [Authored]
    internal Image _imageRaceMode = null!;

    [Authored]
    internal Label _textRaceMode = null!;

    [Authored]
    internal Label _textRemainingTime = null!;

    [Authored]
    internal Image _imageChrono = null!;

    [Authored]
    internal Label _textRaceName = null!;

    [Authored]
    internal Image _imageChampionshipClass = null!;

    [Authored]
    internal Label _textChampionshipClass = null!;

    private Event? _currentEvent;
    private MapRace? _currentRace;
    private UIRaceSubPanel? _currentSubPanel;
    /// <summary>
    /// True just for the two daily event types. OnFrame relies on it to skip the time calculation
    /// for other races.
    /// </summary>
    private bool _hasRemainingTime;
    private DateTime _startDate = DateTime.MinValue;
    private DateTime _endDate = DateTime.MaxValue;

    private UIRaceSubPanel[] SubPanels => [_timeAttackSubPanel, _checkpointSubPanel, _challengeSubPanel];

    /// <summary>Prepares the panels. Called once, before the first race.</summary>
    public void FirstInit()
    {
        foreach (UIRaceSubPanel panel in SubPanels)
            panel.FirstInit();
    }

    // Dates are in UTC.
    public void Init(Event? currentEvent, MapRace race, DateTime startDate, DateTime endDate, LeaderBoard? leaderboard)
    {
        // SelectSubPanel, LoadBoard and OnFrame read these fields instead of taking arguments, so
        // they must be set before the calls below.
        _currentEvent = currentEvent;
        _currentRace = race;
        _startDate = startDate;
        _endDate = endDate;
        _textRaceName.Text = MapElementCatalog.Current?.FindTrack(race.TrackUID)?.Name ?? "";
        SelectSubPanel(leaderboard);
        _imageRaceMode.Sprite = MapElementHelpers.GetSprite(currentEvent, race);
        _textRaceMode.Text = MapElementHelpers.GetLocalizedRaceMode(currentEvent, race);
        _hasRemainingTime = currentEvent is { Type: MapElementType.DailyEventSolo or MapElementType.DailyEventPvP };
        _imageChrono.SceneObject.SetActive(_hasRemainingTime);
        _textRemainingTime.SceneObject.SetActive(_hasRemainingTime);
        // The sub panel already shows the leaderboard passed in, if there was one. The requested
        // results replace it when they arrive.
        if (currentEvent is { Type: MapElementType.ChampionshipSolo } && !DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode)
            LoadBoard(currentEvent);
    }

    public void InitAtMenuShow(Event? currentEvent, MapRace? race) => _currentSubPanel?.InitAtMenuShow(currentEvent, race);

    public void OnLeaderBoardUpdated(LeaderBoard leaderboard) => _currentSubPanel?.OnLeaderboardUpdated(leaderboard);

    protected override void OnFrame()
    {
        if (!_hasRemainingTime)
            return;
        Map.MapUtils.GetTimeEventAvailableInfos(
            ZorvikTime.UtcNow,
            _startDate,
            _endDate,
            _currentEvent,
            out string text,
            out _,
            out _,
            out _
        );
        _textRemainingTime.Text = text;
    }

    protected override void OnDestroy()
    {
        _currentEvent = null;
        _currentRace = null;
        _currentSubPanel = null;
    }

    /// <summary>
    /// Needs _currentRace, which Init has set by then. The request names the championship and the
    /// game mode, not the race, so the callback has to pick the race's part out of the board.
    /// </summary>
    private void LoadBoard(Event championship) =>
        LeaderBoardManager.TryGetInstance?.GetEventBoardAsync(
            championship.UniqueID,
            $"{_currentRace!.GetGameMode(RaceData.RaceModeModifier.None)}",
            new IBoardAsyncCallback(OnEventBoardSoloRetrieved, null, null),
            LeaderBoardManager.GetEventBoardTypeFromEvent(championship.UniqueID)
        );

    /// <summary>Shows the results of the current race. The player may have selected another race since the request.</summary>
    private void OnEventBoardSoloRetrieved(bool isSuccess, IBoard? board, IBoardAsyncCallback? nestedCallback, object? customData)
    {
        // Looks up the race that is current now, not the one at the time of the request. A failed
        // request, a board without results for this race, or a panel destroyed in the meantime
        // (OnDestroy clears _currentRace) leaves the display as it is.
        if (isSuccess && _currentRace is { } race && (board as EventBoard)?.GetRaceLeaderBoard(race.UniqueID) is { Count: > 0 } results)
            OnLeaderBoardUpdated(results);
    }

    private void SelectSubPanel(LeaderBoard? leaderboard)
    {
        foreach (UIRaceSubPanel panel in SubPanels)
            panel.Hide();
        // The order of the cases matters, because the condition covers both types of the first
        // case. A RaceTimeAttack outside a DailyEvent matches there; inside one it falls through
        // to the checkpoint panel. Other types keep the previously chosen sub panel, and if there
        // was none, the error below is logged.
        _currentSubPanel = _currentRace!.Type switch
        {
            // The time attack panel shows the player's best time, which isn't stored for daily events.
            MapElementType.RaceTimeAttack or MapElementType.RaceDerby when _currentEvent is not DailyEvent => _timeAttackSubPanel,
            MapElementType.RaceTimeAttack or MapElementType.RaceDerby or MapElementType.RaceCheckpoint => _checkpointSubPanel,
            _ => _currentSubPanel,
        };
        if (_currentSubPanel is not { } chosen)
        {
            Logger.LogError(nameof(UIRacePanel), "Could not find a sub panel for this MapInfo");
            return;
        }
        chosen.Show();
        chosen.Init(_currentEvent, _currentRace, leaderboard);
        string cars = _currentEvent is null ? "" : VehicleHelpers.GetEventClassOrSubClassString(_currentEvent);
        // The class text is limited to EventPvP, whereas the class image appears for any event
        // with a class string. Without an event the string is empty, so the image is hidden and
        // nothing is loaded.
        _textChampionshipClass.SceneObject.SetActive(_currentEvent is EventPvP);
        _textChampionshipClass.Text = cars.Length > 0 ? $"{LocalizationTools.GetText("CARDEALER_CATEGORY")} {cars}" : "";
        _imageChampionshipClass.SceneObject.SetActive(cars.Length > 0);
        if (cars.Length > 0)
            UIHelpers.LoadImage(ActorHelper.VehicleBlasonRscPath + cars, _imageChampionshipClass, null, GetType());
    }
}
