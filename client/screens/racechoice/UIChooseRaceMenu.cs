using Map;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Inputs;
using Zorvik.Localization;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>Shows a race of the world map: its conditions and rewards, the cars to choose from, and the buttons that start it.</summary>
public sealed partial class UIChooseRaceMenu : IMenu
{
    private const int None = -1;

    [Authored]
    internal UiRect _carSelectionBasePanel = null!;

    [Authored]
    internal Label _textLaps = null!;

    [Authored]
    internal SceneObject _panelCarBase = null!;

    [Authored]
    internal SceneObject _panelStars = null!;

    [Authored]
    internal SceneObject _panelSuggestedIp = null!;

    /// <summary>Reserves space below the menu if there is no leaderboard.</summary>
    [Authored]
    internal SceneObject? _layoutElementHelpBarHeight;

    // One for each star of a race.
    [Authored]
    internal List<SceneObject> _starList = [];

    [Authored]
    internal List<SceneObject> _starDisabledList = [];

    [Authored]
    internal UIIpDifficultyGauge _ipDifficultyGauge = null!;

    [Authored]
    internal UIRacePanel _racePanel = null!;

    [Authored]
    internal SoundClip? _soundZoom;

    private MapRace? _currentRace;
    private Event? _currentEvent;
    private DateTime _startDate = DateTime.MinValue;
    private DateTime _endDate = DateTime.MaxValue;
    private bool _haveRightVehicleClasses;
    private bool _isLocked;
    private bool _championshipFinished;

    /// <summary>Set while the menu is closing.</summary>
    private bool _lockButtons;

    public Event? CurrentEvent => _currentEvent;
    public MapRace? CurrentRace => _currentRace;
    public DateTime StartDate => _startDate;
    public DateTime EndDate => _endDate;

    /// <summary>Whether the event of this race has ended.</summary>
    public bool ChampionshipFinished => _championshipFinished;
    public SoundClip? SoundZoom => _soundZoom.Alive;
    public UiRect CarSelectionBasePanel
    {
        get => _carSelectionBasePanel;
        set => _carSelectionBasePanel = value;
    }

    private bool IsSolo => _currentEvent is { Type: MapElementType.ChampionshipSolo };

    public void Init(MapInfo mapInfo, bool haveRightVehicleClasses)
    {
        if (mapInfo is { UsedEvent: { } contest, UsedRace: { } race })
            Init(contest, race, haveRightVehicleClasses, mapInfo.IsLocked, mapInfo.DateBegin, mapInfo.DateEnd);
    }

    public void Init(Event newEvent, MapRace newRace, bool haveRightVehicleClasses)
    {
        DateTime start = DateTime.MinValue;
        DateTime end = DateTime.MaxValue;
        QuorPlayerProgressionHelper.GetRaceDates(newEvent.UniqueID, newRace.UniqueID, out start, out end);
        Init(
            newEvent,
            newRace,
            haveRightVehicleClasses,
            !QuorPlayerProgressionHelper.IsRaceUnlocked(newEvent.UniqueID, newRace.UniqueID),
            start,
            end
        );
    }

    public void RefreshUI()
    {
        if (_currentEvent is { } contest && _currentRace is { } race)
            Init(contest, race, _haveRightVehicleClasses, _isLocked, _startDate, _endDate);
    }

    public void InitAtMenuShow() => _racePanel.InitAtMenuShow(_currentEvent, _currentRace);

    public bool IsRaceFinished() => _endDate < ZorvikTime.UtcNow;

    public bool HasRaceBegun() => _startDate < ZorvikTime.UtcNow;

    public bool IsDailyEvent() => _currentEvent is { Type: MapElementType.DailyEventSolo or MapElementType.DailyEventPvP };

    public override void Show()
    {
        base.Show();
        ActiveCameras();
    }

    public override void Hide()
    {
        base.Hide();
        Uninitialize();
    }

    public override void FadeIn()
    {
        base.FadeIn();
        ActiveCameras();
        GiveToggleGroup();
    }

    public override void FadeOut(bool destroyAfterFade)
    {
        base.FadeOut(destroyAfterFade);
        _lockButtons = true;
    }

    /// <summary>Shows or hides the menu. Disables the cars' camera until the cars are visible.</summary>
    public override void EnableUI(bool enable)
    {
        if (_carCamera != null)
            _carCamera.Enabled = false;
        base.EnableUI(enable);
        if (enable)
            RefreshSelection();
        else
            EventHelpers.EventRegisteredSuccess -= OnEventRegisteredSuccess;
    }

    /// <summary>Returns the first dealer if the player owns no suitable car, otherwise the first available button.</summary>
    public override SceneObject? GetFirstSelectable()
    {
        if (
            VehicleSelectorMenu?.CarDealersHub is { SceneObject.ActiveInHierarchy: true } dealers
            && dealers.GetFirstDealerButton() is { } way
        )
            return way;
        ReadOnlySpan<Button?> buttonsByPriority =
        [
            _buttonGo,
            _buttonCompete,
            _buttonInscription,
            _buttonPractice,
            _buttonReroll,
            _buttonVsFriends,
        ];
        foreach (Button? button in buttonsByPriority)
            if (CanUseButton(button))
                return button!.SceneObject;
        return _buttonDefault != null ? _buttonDefault.SceneObject : base.GetFirstSelectable();
    }

    /// <summary>Prevents the player from moving the map with the mouse or a finger.</summary>
    protected override void _OnGamepadConnected(InputDevice device)
    {
        FindOpenContext()?.EndFreeRoam();
        base._OnGamepadConnected(device);
    }

    protected override void _OnGamepadDisconnected(InputDevice device)
    {
        base._OnGamepadDisconnected(device);
        FindOpenContext()?.SetupFreeRoam();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        _racePanel.FirstInit();
        StartBoards();
        StartCars();
        FadeFinishedEvent += OnFadeFinished;
    }

    protected override void OnFrame()
    {
        UpdateCooldown();
        UpdateStart();
    }

    protected override void OnDestroy()
    {
        FadeFinishedEvent -= OnFadeFinished;
        EventHelpers.EventRegisteredSuccess -= OnEventRegisteredSuccess;
        StopCars();
        Uninitialize();
        _currentEvent = null;
        _currentRace = null;
        base.OnDestroy();
    }

    private MenuContextRace? FindOpenContext() => MenuContext is MenuContextRace open && open.IsLastContext() ? open : null;

    /// <summary>Shows a race. Called again after every change, so everything is reset first.</summary>
    private void Init(Event newEvent, MapRace newRace, bool haveRightVehicleClasses, bool isLocked, DateTime startDate, DateTime endDate)
    {
        _currentEvent = newEvent;
        _currentRace = newRace;
        _haveRightVehicleClasses = haveRightVehicleClasses;
        _isLocked = isLocked;
        _startDate = startDate;
        _endDate = endDate;
        ClearBoards();
        RefreshVehicles();
        HideAll();
        _lockButtons = false;
        _panelCarBase.SetActive(!isLocked);
        _textLaps.Text = newRace.LapCount switch
        {
            < 1 => "",
            1 => LocalizationTools.GetText("MENUCHOOSERACE_LAPNUMBER"),
            _ => LocalizationTools.GetText("MENUCHOOSERACE_LAPSNUMBER").Replace("%%lapNumber%%", $"{newRace.LapCount}"),
        };
        if (IsSolo)
            ShowSolo(newEvent, newRace);
        // Other events have no suggested performance index to compare with.
        else
            OnIpGaugeChangeColor(_defaultTextColor);
        if (newEvent is EventPvP pvp)
            ShowPvP(pvp, newRace);
        _championshipFinished = newEvent.AsTimeEvent() is not null && IsRaceFinished();
        UpdateButtonsVisibility();
        ShowTrack(newRace);
        _racePanel.Init(newEvent, newRace, startDate, endDate, _leaderBoard);
    }

    private void HideAll()
    {
        HidePlayerInfoPanel();
        HideRewardList();
        ShowBoard(false);
        ReadOnlySpan<Button?> buttons = [_buttonGo, _buttonPractice, _buttonCompete, _buttonReroll, _buttonVsFriends, _buttonInscription];
        foreach (Button? button in buttons)
            Show(button, false);
        ReadOnlySpan<EngineObject?> parts =
        [
            _textLocInscription,
            _textCooldown,
            _ipDifficultyGauge,
            _panelStars,
            _panelLockByRace,
            _panelLockByStars,
            _panelLockPvpCompleted,
            _panelLockPvpNotStarted,
            _panelSuggestedIp,
            _buttonToggleReward,
            _friendLeaderboard,
        ];
        foreach (EngineObject? part in parts)
            Show(part, false);
        _textTicketCost.Text = "";
        AllowFillLeaderboard = false;
    }

    private void OnFadeFinished(bool isIn)
    {
        if (!isIn)
            Uninitialize();
    }

    private static bool CanUseButton(Button? button) => button != null && button.SceneObject.ActiveInHierarchy && button.IsInteractable();

    private static void Show(EngineObject? part, bool isShown)
    {
        if (part != null)
            (part as SceneObject ?? ((Component)part).SceneObject).SetActive(isShown);
    }
}
