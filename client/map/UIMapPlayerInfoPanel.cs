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

/// <summary>
/// Shows a player's name and league in place of the clicked row, and their progress and car in a box above it. Closes when the row disappears.
/// </summary>
public sealed class UIMapPlayerInfoPanel : IMenu
{
    [Authored]
    internal UiRect _waiterTransform = null!;

    [Authored]
    internal SceneObject _content = null!;

    [Authored]
    internal PlayerInfo? _playerInfo;

    [Authored]
    internal UIPlayerStats? _playerStats;

    [Authored]
    internal CarStatsMenu? _carStats;

    // The box above the player's row, and the panel in it with the player's statistics. The car or the challenge can replace this panel.
    [Authored]
    internal SceneObject? _details;

    [Authored]
    internal SceneObject? _playerPanel;

    [Authored]
    internal SceneObject? _viewCarButton;

    [Authored]
    internal SceneObject? _visitPerfshopButton;

    [Authored]
    internal SceneObject? _challengeButton;

    /// <summary>Challenges the player to the race that the leaderboard belongs to.</summary>
    [Authored]
    internal UIChallengeSetup? _challengeSetup;

    private readonly Vector3[] _corners = new Vector3[4];
    private Event? _currentEvent;
    private MapRace? _currentRace;
    private AsyncOperationWaiting? _waiter;
    private bool _canViewCar = true;
    private bool _hideOnOverflow;
    private MapInfo? _challengeLocation;

    // The panel closes when the first rectangle has left the second.
    private UiRect? _followerRect;
    private UiRect? _containerRect;

    private Listeners<Action<bool>> _visitPerfshopEvent;

    /// <summary>Never raised, because this game has no performance shop to visit.</summary>
    public event Action<bool> VisitPerfshopEvent
    {
        add => _visitPerfshopEvent.Add(value);
        remove => _visitPerfshopEvent.Remove(value);
    }

    public UiRect WaiterTransform => _waiterTransform;
    public SceneObject? ViewCarButton => _viewCarButton;
    public QuorPlayerProfile? Player { get; private set; }

    private bool IsOwnProfile => Player?.AuthLogin == QuorPlayerProgressionHelper.FindProfile()?.AuthLogin;

    public void ShowContent(bool isShown) => _content.SetActive(isShown);

    public void Initialize(
        QuorPlayerProfile player,
        bool isFriend,
        Event? currentEvent,
        MapRace? currentRace,
        bool canViewCar,
        bool hideOnOverflow
    )
    {
        ShowContent(true);
        // Make the panel at least as wide as the row that it covers.
        _waiterTransform.SizeDelta = _waiterTransform.SizeDelta with
        {
            X = MathF.Max(_waiterTransform.SizeDelta.X, ((UiRect)Transform).Rect.Width),
        };
        Player = player;
        _currentEvent = currentEvent;
        _currentRace = currentRace;
        _hideOnOverflow = hideOnOverflow;
        // Cars are only known for races.
        _canViewCar = canViewCar && currentEvent is not null && currentRace is not null && _carStats != null;
        if (_playerInfo != null)
            _playerInfo.Init(player);
        if (_playerStats != null)
            _playerStats.Init(player);
        bool canChallenge = _challengeSetup != null && !IsOwnProfile && currentEvent is ChampionshipSolo;
        _challengeLocation =
            canChallenge && currentRace is not null && global::Map.Map.Current is { } map
                ? MapUtils.GetMapInfoRaceById(map, currentRace.UniqueID)
                : null;
        bool hasStats = _playerStats != null && _playerStats.SceneObject.ActiveSelf;
        Show(_details, hasStats || _canViewCar || _challengeLocation is not null);
        InitButtons();
        SwitchToPlayerInfo();
        InitBoundsParameters();
    }

    /// <summary>Closes the panel when there is no room for it. Nothing calls this method.</summary>
    public void OnOverflow()
    {
        if (_hideOnOverflow)
            ClosePanel();
    }

    public void ClosePanel() => PlayerInfoManager.TryGetInstance?.HidePlayerInfoPanel();

    // Bound to the buttons.

    public void OnButtonViewCarClicked() => SwitchToCarStats();

    /// <summary>
    /// Makes the map return to the league after a visit to the performance shop. Nothing calls this, because the game has no such shop.
    /// </summary>
    public void OnButtonVisitPerfshopClicked()
    {
        if (Player is not { AuthLogin.Length: > 0 })
            Logger.LogError(nameof(UIMapPlayerInfoPanel), "This shouldn't happens. Never.");
        else if (LeagueManager.TryGetInstance?.LeagueMenu is { } league)
        {
            MapCamTravelAtInit.MenuLeague = true;
            if (league.EventPanelActive)
                MapCamTravelAtInit.EventId = league.EventPanel!.EventId;
        }
    }

    public void OnButtonChallengeClicked()
    {
        if (_challengeLocation is not { } place || place == null || Player is not { } shown || _challengeSetup is not { } setup)
            return;
        Show(_playerPanel, false);
        setup.SceneObject.SetActive(true);
        setup.RequestChallenge(shown.AuthLogin, NicknameManager.Instance.RetrieveProfileName(shown), place, SocialType.Dunvik);
        SelectFirst();
    }

    public void SwitchToCarStats()
    {
        if (Player is not { } shown || _currentEvent is not { } contest || _currentRace is not { } race || _carStats is not { } car)
            return;
        Show(_playerPanel, false);
        car.ShowContent(false);
        car.ShowHeader(false);
        car.SceneObject.SetActive(true);
        SelectFirst();
        EndWaiting();
        _waiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter((UiRect)car.Transform, buttonsToDisable: null);
        if (QuorPlayerProgressionHelper.GetProfile() is { } player && QuorEventService.Current is { } service)
        {
            service.PerformGetEventPlayerVehicle(
                $"{contest.UniqueID}",
                $"{race.UniqueID}",
                shown.AuthLogin,
                player,
                OnVehicleProfileLoaded
            );
        }
        else
        {
            OnVehicleProfileLoaded(false, shown.AuthLogin, null);
        }
    }

    public void SwitchToPlayerInfo()
    {
        EndWaiting();
        if (_carStats != null)
            _carStats.SceneObject.SetActive(false);
        if (_challengeSetup != null)
            _challengeSetup.SceneObject.SetActive(false);
        Show(_playerPanel, true);
        SelectFirst();
    }

    protected override void OnFrame()
    {
        if (_followerRect == null && _containerRect == null)
            InitBoundsParameters();
        CheckIfOutOfBounds();
    }

    protected override void OnDestroy()
    {
        EndWaiting();
        Player = null;
        _currentEvent = null;
        _currentRace = null;
        _followerRect = null;
        _containerRect = null;
        _visitPerfshopEvent = default;
        _challengeLocation = null;
        base.OnDestroy();
    }

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part != null)
            part.SetActive(isShown);
    }

    /// <summary>With keys or a gamepad, selects the panel's first button if there is one.</summary>
    private void SelectFirst()
    {
        if (
            InputManager.UsesSelection
            && GetFirstSelectable() is { } first
            && UINavigationUtils.CanBeSelected(first.GetComponent<Selectable>())
        )
            EventSystem.Current?.Select(first);
    }

    private void InitButtons()
    {
        if (IsOwnProfile)
            Show(_visitPerfshopButton, false);
        Show(_viewCarButton, _canViewCar);
        Show(_challengeButton, _challengeLocation is not null);
    }

    /// <summary>Shows the car, unless the panel shows another player by now.</summary>
    private void OnVehicleProfileLoaded(bool success, string targetLogin, QuorVehicleProfile? profile)
    {
        if (this == null || Player?.AuthLogin != targetLogin || _carStats == null || !_carStats.SceneObject.ActiveSelf)
            return;
        EndWaiting();
        _carStats.Init(success ? profile : null, Player, _currentRace?.GetRoadType() ?? RoadType.Normal);
        if (success && profile is not null)
            _carStats.ShowContent(true);
    }

    /// <summary>Finds the rectangles that determine when the panel closes.</summary>
    private void InitBoundsParameters()
    {
        if (GetComponentInParent<UIFollower>(includeInactive: true) is { } follower)
        {
            _followerRect = follower.Transform as UiRect;
            _containerRect = follower.BoundsTransform;
        }
        else
        {
            _followerRect = Transform.Parent as UiRect;
            _containerRect = Transform.Parent?.Parent as UiRect;
        }
    }

    private void CheckIfOutOfBounds()
    {
        if (IsEnabled() && _followerRect != null && _containerRect != null && !_containerRect.Overlaps(_followerRect, _corners))
            ClosePanel();
    }

    private void EndWaiting()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_waiter);
        _waiter = null;
    }
}
