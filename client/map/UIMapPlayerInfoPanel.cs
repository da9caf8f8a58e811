using Map;
using Network;
using QuorProfile;
using Social;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Inputs;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>Tells about one player, over the row on which he was touched: what he has reached, and the car that he has raced there. It goes with its row.</summary>
public sealed class UIMapPlayerInfoPanel : IMenu
{
    [Authored] internal UiRect _waiterTransform = null!;
    [Authored] internal SceneObject _content = null!;
    [Authored(Optional = true)] internal PlayerInfo? _playerInfo;
    [Authored(Optional = true)] internal UIPlayerStats? _playerStats;
    [Authored(Optional = true)] internal CarStatsMenu? _carStats;

    /// <summary>Beside the line about him, when there is more to tell. It holds either the player or his car.</summary>
    [Authored(Optional = true)] internal SceneObject? _details, _playerPanel;
    [Authored(Optional = true)] internal SceneObject? _viewCarButton, _visitPerfshopButton, _challengeButton;

    /// <summary>Asks him to the race whose board this is.</summary>
    [Authored(Optional = true)] internal UIChallengeSetup? _challengeSetup;

    private readonly Vector3[] _corners = new Vector3[4];
    private Event? _currentEvent;
    private MapRace? _currentRace;
    private AsyncOperationWaiting? _waiter;
    private bool _canViewCar = true, _hideOnOverflow;
    private MapInfo? _challengeLocation;

    /// <summary>The panel goes when the first one has left the other.</summary>
    private UiRect? _followerRect, _containerRect;
    private Listeners<Action<bool>> _visitPerfshopEvent;

    /// <summary>Told whether the workshop is a friend's.</summary>
    public event Action<bool> VisitPerfshopEvent { add => _visitPerfshopEvent.Add(value); remove => _visitPerfshopEvent.Remove(value); }

    public UiRect WaiterTransform => _waiterTransform;
    public SceneObject? ViewCarButton => _viewCarButton;
    public QuorPlayerProfile? Player { get; private set; }

    private bool IsOwnProfile => Player?.AuthLogin == QuorPlayerProgressionHelper.FindProfile()?.AuthLogin;

    public void ShowContent(bool isShown) => _content.SetActive(isShown);

    public void Initialize(QuorPlayerProfile player, bool isFriend, Event? currentEvent, MapRace? currentRace, bool canViewCar, bool hideOnOverflow)
    {
        ShowContent(true);
        // It covers a long row to its end.
        _waiterTransform.SizeDelta = _waiterTransform.SizeDelta with { X = MathF.Max(_waiterTransform.SizeDelta.X, ((UiRect)Transform).Rect.Width) };
        (Player, _currentEvent, _currentRace, _hideOnOverflow) = (player, currentEvent, currentRace, hideOnOverflow);
        // A car belongs to a race.
        _canViewCar = canViewCar && currentEvent is not null && currentRace is not null && _carStats != null;
        if (_playerInfo != null) _playerInfo.Init(player);
        if (_playerStats != null) _playerStats.Init(player);
        _challengeLocation = _challengeSetup != null && !IsOwnProfile && currentEvent is ChampionshipSolo && currentRace is not null && global::Map.Map.Current is { } map
            ? MapUtils.GetMapInfoRaceById(map, currentRace.UniqueID) : null;
        Show(_details, _canViewCar || _challengeLocation is not null || (_playerStats != null && _playerStats.SceneObject.ActiveSelf));
        InitButtons();
        SwitchToPlayerInfo();
        InitBoundsParameters();
    }

    /// <summary>For whoever sees that the panel has no room.</summary>
    public void OnOverflow()
    {
        if (_hideOnOverflow) ClosePanel();
    }

    public void ClosePanel() => PlayerInfoManager.TryGetInstance?.HidePlayerInfoPanel();

    // Bound to the buttons.

    public void OnButtonViewCarClicked() => SwitchToCarStats();

    /// <summary>The way back leads to the league from which he was visited.</summary>
    public void OnButtonVisitPerfshopClicked()
    {
        if (Player is not { AuthLogin.Length: > 0 }) Logger.LogError(nameof(UIMapPlayerInfoPanel), "This shouldn't happens. Never.");
        else if (LeagueManager.TryGetInstance?.LeagueMenu is { } league)
        {
            MapCamTravelAtInit.MenuLeague = true;
            if (league.EventPanelActive) MapCamTravelAtInit.EventId = league.EventPanel!.EventId;
        }
    }

    public void OnButtonChallengeClicked()
    {
        if (_challengeLocation is not { } place || place == null || Player is not { } shown || _challengeSetup is not { } setup) return;
        Show(_playerPanel, false);
        setup.SceneObject.SetActive(true);
        setup.RequestChallenge(shown.AuthLogin, NicknameManager.Instance.RetrieveProfileName(shown), place, SocialType.Dunvik);
        SelectFirst();
    }

    public void SwitchToCarStats()
    {
        if (Player is not { } shown || _currentEvent is not { } contest || _currentRace is not { } race || _carStats is not { } car) return;
        Show(_playerPanel, false);
        car.ShowContent(false);
        car.ShowHeader(false);
        car.SceneObject.SetActive(true);
        SelectFirst();
        EndWaiting();
        _waiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter((UiRect)car.Transform, buttonsToDisable: null);
        if (QuorPlayerProgressionHelper.GetProfile() is { } player && QuorEventService.Current is { } service)
            service.PerformGetEventPlayerVehicle($"{contest.UniqueID}", $"{race.UniqueID}", shown.AuthLogin, player, OnVehicleProfileLoaded);
        else OnVehicleProfileLoaded(false, shown.AuthLogin, null);
    }

    public void SwitchToPlayerInfo()
    {
        EndWaiting();
        if (_carStats != null) _carStats.SceneObject.SetActive(false);
        if (_challengeSetup != null) _challengeSetup.SceneObject.SetActive(false);
        Show(_playerPanel, true);
        SelectFirst();
    }

    protected override void OnFrame()
    {
        if (_followerRect == null && _containerRect == null) InitBoundsParameters();
        CheckIfOutOfBounds();
    }

    protected override void OnDestroy()
    {
        EndWaiting();
        (Player, _currentEvent, _currentRace, _followerRect, _containerRect, _visitPerfshopEvent, _challengeLocation) = (null, null, null, null, null, default, null);
        base.OnDestroy();
    }

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part != null) part.SetActive(isShown);
    }

    /// <summary>With keys the player goes on in the card, if there is anything to press, and afterwards where he was.</summary>
    private void SelectFirst()
    {
        if (InputManager.UsesSelection && GetFirstSelectable() is { } first && UINavigationUtils.CanBeSelected(first.GetComponent<Selectable>())) EventSystem.Current?.Select(first);
    }

    /// <summary>Nobody visits himself.</summary>
    private void InitButtons()
    {
        if (IsOwnProfile) Show(_visitPerfshopButton, false);
        Show(_viewCarButton, _canViewCar);
        Show(_challengeButton, _challengeLocation is not null);
    }

    /// <summary>The player may have gone on to somebody else since.</summary>
    private void OnVehicleProfileLoaded(bool success, string targetLogin, QuorVehicleProfile? profile)
    {
        if (this == null || Player?.AuthLogin != targetLogin || _carStats == null || !_carStats.SceneObject.ActiveSelf) return;
        EndWaiting();
        _carStats.Init(success ? profile : null, Player, _currentRace?.GetRoadType() ?? RoadType.Normal);
        if (success && profile is not null) _carStats.ShowContent(true);
    }

    /// <summary>Who lies beside no row belongs to what holds him.</summary>
    private void InitBoundsParameters() => (_followerRect, _containerRect) = GetComponentInParent<UIFollower>(includeInactive: true) is { } follower
        ? (follower.Transform as UiRect, follower.BoundsTransform)
        : (Transform.Parent as UiRect, Transform.Parent?.Parent as UiRect);

    private void CheckIfOutOfBounds()
    {
        if (IsEnabled() && _followerRect != null && _containerRect != null && !_containerRect.Overlaps(_followerRect, _corners)) ClosePanel();
    }

    private void EndWaiting()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_waiter);
        _waiter = null;
    }
}
