/*
 * Presents the championship selected on the map. Init hides all panels, fills in texts and
 * pictures, then shows either the solo panel or the one for events against other players, where
 * ShowBottomPanel chooses between leaderboard, registration and a notice about missing cars.
 * BottomPanelCurrentMode records that choice for the sliding of panels and for the first
 * selection. The leaderboard is requested here but filled in later by UpdateAll, once it has
 * arrived and AllowFillLeaderboard is set. After a successful registration the menu runs Init
 * again with the stored arguments.
 */
using Map;
using Purchase;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Inputs;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Describes a championship beside the map: its picture, its rewards, and the player's rank or how to register.</summary>
public sealed partial class UIChampionshipMenu : IMenu
{
    /// <summary>
    /// Says which panel EnableCurrentBottomPanelMode slides and where GetFirstSelectable looks for
    /// a button.
    /// </summary>
    public enum BottomPanelMode
    {
        /// <summary>
        /// Used for solo championships, and for events that an unregistered player can't join
        /// because they are finished, not started or locked.
        /// </summary>
        None = 0,
        /// <summary>
        /// The player is registered, so the board is shown even if the event is finished.
        /// </summary>
        LeaderBoard = 1,

        /// <summary>The player owns no suitable car.</summary>
        CantRegister = 2,
        /// <summary>
        /// The player owns a suitable car and can still register.
        /// </summary>
        Inscription = 3,
    }

    [Authored]
    internal Label _textChampionshipName = null!;

    [Authored]
    internal Label _textChampionshipComment = null!;

    [Authored]
    internal Label _textInscriptionCost = null!;

    [Authored]
    internal Label _textCantRegister = null!;

    [Authored]
    internal SceneObject _iconTickets = null!;

    /// <summary>
    /// Visible unless the event is finished or the player lacks the stars for it.
    /// </summary>
    [Authored]
    internal SceneObject _iconClock = null!;

    [Authored]
    internal RectTranslator _inscriptionPanel = null!;

    [Authored]
    internal RectTranslator _cantRegisterPanel = null!;

    /// <summary>Whether to show the price of the registration, and to update the menu when the player has registered.</summary>
    [Authored]
    internal bool _registerToPvp = true;

    [Authored]
    internal UIChampionshipPanelPvP _panelPvp = null!;

    [Authored]
    internal UIChampionshipPanelSolo _panelSolo = null!;

    /// <summary>
    /// Cloned once in OnFirstFrame. Without it or its position there is no reward list, and
    /// ShowRewardList does nothing.
    /// </summary>
    [Authored]
    internal SceneObject? _panelRewardListTemplate;

    [Authored]
    internal UiRect? _panelRewardListPosition;

    [Authored]
    internal UiRect? _panelBackground;

    [Authored]
    internal ButtonToggle? _buttonToggleReward;

    [Authored]
    internal Image _imageDiapoBackground = null!;

    [Authored]
    internal Image _imageDiapoBlazon = null!;

    [Authored]
    internal Image _imageDiapoCars = null!;

    [Authored]
    internal SoundClip? _soundZoom;

    [Authored]
    internal ChampionshipDiapoNames _championshipDiapoNames = null!;

    private readonly ChampionshipDiapoLoader _diapoBackgroundLoader = new();
    private readonly ChampionshipDiapoLoader _diapoBlazonLoader = new();
    private readonly ChampionshipDiapoLoader _diapoCarsLoader = new();
    /// <summary>
    /// Also identifies the pending board request: a response that belongs to another object is
    /// dropped.
    /// </summary>
    private MapInfo? _mapInfo;
    /// <summary>
    /// Kept so that RefreshUI can repeat Init with the same arguments.
    /// </summary>
    private bool _haveRightVehicleClasses;
    private UIPanelRewardList? _panelRewardList;

    public MapInfo? MapInfo => _mapInfo;
    public SoundClip? SoundZoom => _soundZoom.Alive;
    public BottomPanelMode BottomPanelCurrentMode { get; private set; }
    public UIPanelRewardList? PanelRewardList => _panelRewardList.Alive;
    public bool IsRewardListShown => PanelRewardList is { IsActiveAndEnabled: true };

    private static PlayerInfoManager? Players => PlayerInfoManager.TryGetInstance;

    /// <param name="haveRightVehicleClasses">Whether the player owns a suitable car for an event against other players.</param>
    public void Init(MapInfo mapInfo, bool haveRightVehicleClasses)
    {
        _mapInfo = mapInfo;
        _haveRightVehicleClasses = haveRightVehicleClasses;
        // Unknown until UpdateAll has filled the board. Resetting it keeps the reward list from
        // using the rank of the previous championship.
        _playerRank = None;
        Event? shown = mapInfo.UsedEvent;
        _textChampionshipName.Text = shown?.Name ?? "";
        _textChampionshipComment.Text = "";
        HidePlayerInfoPanel();
        BottomPanelCurrentMode = BottomPanelMode.None;
        // Also cancels a scheduled repeat of a failed request, which would otherwise still fire
        // for a championship without a board.
        ShowBoard(false);
        _inscriptionPanel.SceneObject.SetActive(false);
        _cantRegisterPanel.SceneObject.SetActive(false);
        _iconTickets.SetActive(false);
        _iconClock.SetActive(false);
        LoadDiapo(shown);

        EventPvP? pvp = shown?.AsEventPvP();
        if (pvp is not null)
            _panelPvp.Init(mapInfo, pvp);
        if (shown is ChampionshipSolo solo)
            _panelSolo.Init(mapInfo, solo);
        // Set again after having been switched off above, since only an event against other
        // players that needs tickets shows the icon.
        _iconTickets.SetActive(pvp is { TicketsNeeded: true });
        bool isSolo = shown is { Type: MapElementType.ChampionshipSolo };
        _panelSolo.SceneObject.SetActive(isSolo);
        _panelPvp.SceneObject.SetActive(!isSolo);
        if (_buttonToggleReward != null)
            _buttonToggleReward.SceneObject.SetActive(pvp is not null);
        // A solo championship requests no board, so a permission left from an earlier championship
        // is withdrawn.
        if (isSolo)
            AllowFillLeaderboard = false;
        else
            ShowBottomPanel(mapInfo, pvp);
    }

    /// <summary>
    /// Init can change which bottom panel is open, so the selection is refreshed after it.
    /// </summary>
    public void RefreshUI()
    {
        if (_mapInfo is { } shown && shown != null)
            Init(shown, _haveRightVehicleClasses);
        RefreshSelection();
    }

    public void UpdateComment(string text) => _textChampionshipComment.Text = text;

    public MapInfo? GetTargetMapInfo() => _mapInfo;

    // Bound to the buttons.

    public void ButtonInscriptionPressed()
    {
        // Only starts the registration. Success is reported through EventRegisteredSuccess, to
        // which ShowBottomPanel has subscribed.
        if (_mapInfo?.UsedEvent?.AsEventPvP() is { } pvp)
            EventHelpers.RegisterEventPvP(pvp, showRegisterDialog: true, loadEventBoard: false);
    }

    public void CantRegisterButtonContinuePressed() => global::Map.Map.Current?.CloseCurrentMenu();

    /// <summary>
    /// Also the listener of the reward toggle. The rewards and the bottom panel take turns:
    /// pressing shows the list and slides the panel out, releasing does the reverse.
    /// </summary>
    public void OnButtonShowRewardPressed(bool pressed)
    {
        if (pressed)
            ShowRewardList();
        else
            HideRewardList();
        EnableCurrentBottomPanelMode(!pressed);
        if (pressed)
            HidePlayerInfoPanel();
    }

    public void ShowRewardList()
    {
        if (PanelRewardList is not { } list || _mapInfo?.UsedEvent is not { } shown)
            return;
        list.SceneObject.SetActive(true);
        // The rank is -1 as long as the board hasn't been filled in.
        list.Init(shown, _playerRank);
        _panelBackground?.SceneObject.SetActive(true);
    }

    public void HideRewardList()
    {
        PanelRewardList?.SceneObject.SetActive(false);
        _panelBackground?.SceneObject.SetActive(false);
        // Keeps the toggle in step when the list is closed by code and not by the button.
        _buttonToggleReward?.ForceOff();
    }

    /// <summary>Slides the current bottom panel in, or out to make room for the rewards.</summary>
    public void EnableCurrentBottomPanelMode(bool enable)
    {
        RectTranslator? panel = BottomPanelCurrentMode switch
        {
            BottomPanelMode.LeaderBoard => BoardSlide,
            BottomPanelMode.CantRegister => _cantRegisterPanel,
            BottomPanelMode.Inscription => _inscriptionPanel,
            _ => null,
        };
        if (panel is null)
            return;
        // Play moves a panel out of view and PlayBack returns it.
        if (enable)
            panel.PlayBack();
        else
            panel.Play();
        // A panel that has slid out is still active, so its controls are switched off to keep
        // navigation from reaching them.
        UINavigationUtils.ActivateSelectablesInChildren(panel.SceneObject, enable, includeInactive: false);
    }

    public void HidePlayerInfoPanel()
    {
        if (Players is { IsPlayerInfoPanelDisplayed: true } players)
            players.HidePlayerInfoPanel();
        // The rows are unselected even if no info panel was open.
        UnselectRows();
    }

    /// <summary>
    /// Returns the button of the registration panel if that panel is open. Otherwise returns the last driven race, or the unlocked race with the
    /// fewest stars.
    /// </summary>
    public override SceneObject? GetFirstSelectable()
    {
        RectTranslator? asking = BottomPanelCurrentMode switch
        {
            BottomPanelMode.CantRegister => _cantRegisterPanel,
            BottomPanelMode.Inscription => _inscriptionPanel,
            _ => null,
        };
        // The mode alone isn't enough, as the panel can be hidden together with a parent. The
        // races are considered in that case.
        if (asking is { SceneObject.ActiveInHierarchy: true })
            return asking.GetComponentInChildren<Selectable>()?.SceneObject ?? base.GetFirstSelectable();
        if (_mapInfo is not { Childrens: { Count: > 0 } races })
            return base.GetFirstSelectable();
        // The last race counts only if the stored camera travel belongs to this championship and
        // the race's icon can be pressed.
        MapInfo? last =
            MapCamTravelAtInit.Enabled && MapCamTravelAtInit.EventId == _mapInfo.UniqueID
                ? races.Find(static race => race.UniqueID == MapCamTravelAtInit.TargetID && IsReady(race))
                : null;
        // Among unlocked races with 3, 1 and 2 stars the second is chosen, and on a tie the first
        // one found. If none is unlocked, the first race with a usable icon is taken, even a
        // locked one.
        MapInfo? chosen = last
            ?? races.Where(static race => !race.IsLocked && IsReady(race)).MinBy(static race => race.Stars)
            ?? races.Find(IsReady);
        return chosen?.DaridIcon!.SceneObject ?? base.GetFirstSelectable();

        // A race without an icon, or whose icon has no Selectable, counts as not ready, because
        // null is not equal to true.
        static bool IsReady(MapInfo race) => race.DaridIcon is { } icon && icon != null && icon.Selectable?.IsInteractable() == true;
    }

    public override void FadeIn()
    {
        base.FadeIn();
        GiveToggleGroup();
    }

    public override void FadeOut(bool destroyAfterFade)
    {
        base.FadeOut(destroyAfterFade);
        // A registration that succeeds after this point must not refresh a menu that is closing.
        // Unsubscribing has no effect if no registration was offered.
        EventHelpers.EventRegisteredSuccess -= OnEventRegisteredSuccess;
    }

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (!enable)
            EventHelpers.EventRegisteredSuccess -= OnEventRegisteredSuccess;
    }

    protected override void _OnGamepadConnected(InputDevice device)
    {
        // Only the topmost context arranges the navigation, so a menu beneath another one doesn't
        // take over the input.
        if (MenuContext is MenuContextChampionship context && context.IsLastContext())
            context.SetupGamepadNavigation();
        base._OnGamepadConnected(device);
    }

    protected override void _OnGamepadDisconnected(InputDevice device)
    {
        if (MenuContext is MenuContextChampionship context && context.IsLastContext())
            context.SetupTouchNavigation();
        base._OnGamepadDisconnected(device);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        StartBoard();
        _panelPvp.FirstInit();
        if (_panelRewardListTemplate != null && _panelRewardListPosition != null)
        {
            _panelRewardList = Clone(_panelRewardListTemplate, _panelRewardListPosition).GetComponent<UIPanelRewardList>();
            // Set up while still active, then hidden until ShowRewardList needs it.
            _panelRewardList!.FirstInit();
            _panelRewardList.SceneObject.SetActive(false);
        }
        _buttonToggleReward?.ValueChanged.AddListener(OnButtonShowRewardPressed);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventHelpers.EventRegisteredSuccess -= OnEventRegisteredSuccess;
        // Makes OnGetEventLeaderBoard ignore a response that arrives after the menu is gone, since
        // it no longer matches.
        _mapInfo = null;
        _panelRewardList = null;
        ReadOnlySpan<ChampionshipDiapoLoader> loaders = [_diapoBackgroundLoader, _diapoBlazonLoader, _diapoCarsLoader];
        foreach (ChampionshipDiapoLoader loader in loaders)
            loader.UnloadDiapoSprite();
    }

    /// <summary>
    /// The order of the tests matters. Registration comes first, so that a registered player sees
    /// the board even when the event is over. Next come the states in which nobody can join, and
    /// only then the question of a suitable car.
    /// </summary>
    private void ShowBottomPanel(MapInfo place, EventPvP? pvp)
    {
        _iconClock.SetActive(!place.IsFinished() && !place.IsNotEnoughStar);
        if (pvp is not null && EventHelpers.IsRegisteredToEvent(pvp))
        {
            BottomPanelCurrentMode = BottomPanelMode.LeaderBoard;
            // Must precede the request, because it clears the stored board and the repeat time.
            ShowBoard(true);
            AllowFillLeaderboard = true;
            LoadEventBoardAsync(place);
            return;
        }
        if (place.IsFinished() || place.IsNotStarted() || place.IsLocked)
            return;
        if (!_haveRightVehicleClasses)
        {
            BottomPanelCurrentMode = BottomPanelMode.CantRegister;
            _cantRegisterPanel.SceneObject.SetActive(true);
            // The classes are joined with commas to replace the placeholder in the localized text.
            // Without an event or classes the replacement is empty.
            string categories = place.UsedEvent is { } shown ? string.Join(", ", shown.VehicleClasses.Bytes ?? []) : "";
            _textCantRegister.Text = LocalizationTools.GetText("MENUCHAMPIONSHIPLEADERBOARD_NOCAR").Replace("%%carCategory%%", categories);
            return;
        }
        if (pvp is null)
            return;
        BottomPanelCurrentMode = BottomPanelMode.Inscription;
        // The panel slid out when the player registered for another event.
        if (!IsRewardListShown)
            _inscriptionPanel.ForceBeginPosition();
        // While the rewards are open the panel is activated where it stands, out of their way.
        // Closing them slides it in.
        _inscriptionPanel.SceneObject.SetActive(true);
        if (!_registerToPvp)
            return;
        // Taken back on the first success, and also when the menu is disabled, fades out or is
        // destroyed.
        EventHelpers.EventRegisteredSuccess += OnEventRegisteredSuccess;
        _textInscriptionCost.Text = FormatHelper.FormatPrice(
            PurchaseContextFactory.GenerateContextEvent(pvp),
            FormatHelper.ConsumablesSeparator.LargeSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: true
        );
    }

    private void OnEventRegisteredSuccess(EventPvP registered)
    {
        // Has to happen before RefreshUI, which can subscribe again through ShowBottomPanel. Done
        // afterwards, it would remove that new subscription.
        EventHelpers.EventRegisteredSuccess -= OnEventRegisteredSuccess;
        BottomPanelCurrentMode = BottomPanelMode.LeaderBoard;
        _inscriptionPanel.Play();
        // Init chooses the bottom panel afresh, now finds the player registered and requests the
        // leaderboard.
        RefreshUI();
    }

    private void LoadDiapo(Event? shown)
    {
        Load(
            _diapoBackgroundLoader,
            _imageDiapoBackground,
            shown is null ? "" : _championshipDiapoNames.GetBackgroundSpriteName(shown.DiapoBackground)
        );
        Load(_diapoBlazonLoader, _imageDiapoBlazon, shown is null ? "" : _championshipDiapoNames.GetBlazonSpriteName(shown.DiapoBlazon));
        Load(_diapoCarsLoader, _imageDiapoCars, shown is null ? "" : _championshipDiapoNames.GetCarSpriteName(shown.DiapoCars));

        static void Load(ChampionshipDiapoLoader loader, Image image, string name)
        {
            // The loaders outlive a single championship, so each lets go of its previous sprite
            // before it is given a new name.
            loader.UnloadDiapoSprite();
            loader.BeginLoadDiapoSprite(image, name);
        }
    }
}
