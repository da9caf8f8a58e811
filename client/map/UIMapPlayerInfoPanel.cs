using Network;
using QuorProfile;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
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
    [Authored(Optional = true)] internal SceneObject? _viewCarButton;

    private readonly Vector3[] _corners = new Vector3[4];
    private Event? _currentEvent;
    private MapRace? _currentRace;
    private AsyncOperationWaiting? _waiter;
    private UiRect? _followerRect, _containerRect;
    private Listeners<Action<bool>> _visitPerfshopEvent;

    /// <summary>Told whether the workshop is a friend's.</summary>
    public event Action<bool> VisitPerfshopEvent { add => _visitPerfshopEvent.Add(value); remove => _visitPerfshopEvent.Remove(value); }

    public UiRect WaiterTransform => _waiterTransform;
    public QuorPlayerProfile? Player { get; private set; }

    public void ShowContent(bool isShown) => _content.SetActive(isShown);

    public void Initialize(QuorPlayerProfile player, bool isFriend, Event? currentEvent, MapRace? currentRace, bool canViewCar, bool hideOnOverflow)
    {
        ShowContent(true);
        (Player, _currentEvent, _currentRace) = (player, currentEvent, currentRace);
        if (_playerInfo != null) _playerInfo!.Init(player);
        if (_playerStats != null) _playerStats!.Init(player);
        // A car belongs to a race.
        bool hasCar = canViewCar && currentEvent is not null && currentRace is not null && _carStats != null;
        Show(_viewCarButton, hasCar);
        Show(_details, hasCar || (_playerStats != null && _playerStats!.SceneObject.ActiveSelf));
        SwitchToPlayerInfo();
        FindBounds();
    }

    public void ClosePanel() => PlayerInfoManager.TryGetInstance?.HidePlayerInfoPanel();

    // Bound to the buttons.

    public void VisitPerfshop(bool isFriend) => _visitPerfshopEvent.Alive?.Invoke(isFriend);

    public void OnButtonViewCarClicked()
    {
        if (Player is not { } shown || _currentEvent is not { } contest || _currentRace is not { } race || _carStats is not { } car) return;
        Show(_playerPanel, false);
        car.ShowContent(false);
        car.ShowHeader(false);
        car.SceneObject.SetActive(true);
        EndWaiting();
        _waiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter((UiRect)car.Transform, buttonsToDisable: null);
        if (QuorPlayerProgressionHelper.GetProfile() is { } player && QuorEventService.Current is { } service)
            service.PerformGetEventPlayerVehicle($"{contest.UniqueID}", $"{race.UniqueID}", shown.AuthLogin, player, OnVehicleProfileLoaded);
        else OnVehicleProfileLoaded(false, shown.AuthLogin, null);
    }

    public void SwitchToPlayerInfo()
    {
        EndWaiting();
        if (_carStats != null) _carStats!.SceneObject.SetActive(false);
        Show(_playerPanel, true);
    }

    protected override void OnFrame()
    {
        if (IsEnabled() && _followerRect != null && _containerRect != null && !_containerRect!.Overlaps(_followerRect!, _corners)) ClosePanel();
    }

    protected override void OnDestroy()
    {
        EndWaiting();
        (Player, _currentEvent, _currentRace, _followerRect, _containerRect, _visitPerfshopEvent) = (null, null, null, null, null, default);
        base.OnDestroy();
    }

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part != null) part!.SetActive(isShown);
    }

    /// <summary>The player may have gone on to somebody else since.</summary>
    private void OnVehicleProfileLoaded(bool success, string targetLogin, QuorVehicleProfile? profile)
    {
        if (this == null || Player?.AuthLogin != targetLogin || _carStats == null || !_carStats!.SceneObject.ActiveSelf) return;
        EndWaiting();
        _carStats.Init(success ? profile : null, Player, _currentRace?.GetRoadType() ?? RoadType.Normal);
        if (success && profile is not null) _carStats.ShowContent(true);
    }

    private void FindBounds()
    {
        UIFollower? follower = GetComponentInParent<UIFollower>(includeInactive: true);
        (_followerRect, _containerRect) = (follower?.Transform as UiRect, follower?.BoundsTransform);
    }

    private void EndWaiting()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_waiter);
        _waiter = null;
    }
}
