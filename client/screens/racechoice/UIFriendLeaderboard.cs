using Analytics;
using Network;
using Social;
using SocialGameplay;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>Compares the player's time in a race with their friends' times, or offers to connect an account.</summary>
public sealed class UIFriendLeaderboard : Component
{
    private static readonly SocialType[] _networks = [SocialType.Facebook, SocialType.GameCenter, SocialType.GooglePlay];

    [Authored]
    internal UiRect _connectedPanel = null!;

    [Authored]
    internal UiRect _notConnectedPanel = null!;

    /// <summary>Waiting indicators are shown in front of it.</summary>
    [Authored]
    internal Image _background = null!;

    /// <summary>Its cells have a <see cref="FriendLeaderboardCard"/>.</summary>
    [Authored]
    internal GridLayoutGroupDynamic _grid = null!;

    /// <summary>Text with the placeholder "%%socialNetwork%%".</summary>
    [Authored]
    internal LocalizedRichText? _socialInviteText;

    [Authored]
    internal Button? _facebookConnectionButton;

    [Authored]
    internal Button? _gameCenterConnectionButton;

    [Authored]
    internal Button? _googlePlayConnectionButton;

    [Authored]
    internal Label? _facebookConnectionText;

    [Authored]
    internal Label? _gameCenterConnectionText;

    [Authored]
    internal Label? _googlePlayConnectionText;

    /// <summary>Highlights the selected card and positions the player panel.</summary>
    [Authored]
    internal UIFollower? _selectedCell;

    [Authored]
    internal ToggleGroup? _toggleGroup;

    private readonly List<FriendLeaderboardContainer> _currentFriends = [];
    private LeaderBoardRace? _currentRaceLeaderboard;
    private EventBoardFriends? _currentFriendsBoard;
    private UiRect? _playerInfoPanelAnchor;
    private SceneObject? _carPanel;
    private bool _scrollInitialized;
    private bool _mustRefreshContent;
    private bool _mustSetSelectable;
    private bool _ongoingConnection;
    private AsyncOperationWaiting? _leaderboardWaiter;
    private AsyncOperationWaiting? _autoConnectWaiter;

    public UIFollower? SelectedCell
    {
        get => _selectedCell.Alive;
        set => _selectedCell = value;
    }

    public Event? CurrentEvent { get; private set; }
    public MapRace? CurrentRace { get; private set; }

    /// <summary>Whether this device supports a social network.</summary>
    public static bool CanShow => Networks is { } networks && Array.Exists(_networks, networks.IsSocialNetworkInUse);

    private static SocialGameplayManager? Networks => SocialGameplayManager.TryGetInstance;
    private static AsyncOperationWaitingManager? Waiting => AsyncOperationWaitingManager.TryGetInstance;
    private static bool IsConnected => Networks is { } networks && Array.Exists(_networks, networks.IsConnected);

    /// <summary>A row of the leaderboard.</summary>
    /// <param name="friend">null for the local player.</param>
    /// <param name="isConnected">Whether the friend plays this game.</param>
    public sealed class FriendLeaderboardContainer(RankField rankField, Friend? friend, int rank = -1, bool isConnected = false)
    {
        public RankField RankField { get; } = rankField;
        public Friend? Friend { get; } = friend;
        public int Rank { get; } = rank;
        public bool IsConnected { get; set; } = isConnected;
    }

    public void InitializeFriendLeaderboard(Event currentEvent, MapRace currentRace, UiRect? playerInfoPanelAnchor, SceneObject? carPanel)
    {
        CurrentEvent = currentEvent;
        CurrentRace = currentRace;
        _playerInfoPanelAnchor = playerInfoPanelAnchor;
        _carPanel = carPanel;
        _connectedPanel.SceneObject.SetActive(false);
        _notConnectedPanel.SceneObject.SetActive(false);
        RemoveWaiters();
        if (Networks is not { } networks)
            return;
        _autoConnectWaiter = Waiting?.CreateNewWaiter(_background.UiRect, buttonsToDisable: null);
        networks.AddAutoConnectListener(SetupLeaderboard);
    }

    // Bound to the buttons.

    public void OnFacebookConnectionButtonPressed() => Connect(SocialType.Facebook);

    public void OnGameCenterConnectionButtonPressed() => Connect(SocialType.GameCenter);

    public void OnGooglePlayConnectionButtonPressed() => Connect(SocialType.GooglePlay);

    protected override void OnFirstFrame()
    {
        if (_socialInviteText != null)
            _socialInviteText.AddReplacementString("%%socialNetwork%%", Networks?.GetSocialTypeIcon(SocialType.Facebook) ?? "");
    }

    protected override void OnFrame()
    {
        if (_mustRefreshContent)
        {
            _grid.Reinit(keepPosition: false);
            _mustRefreshContent = false;
            _mustSetSelectable = _currentFriends.Count > 0;
        }
        if (!_mustSetSelectable || _grid.GetActiveChildById(0) is not { } first)
            return;
        _mustSetSelectable = false;
        // Keep the selection if the player has changed it already.
        if (EventSystem.Current?.Selected is not { ActiveInHierarchy: true })
            GetComponentInParent<BaseUIHandler>()?.SetCurrentSelectable(first.SceneObject);
    }

    protected override void OnDestroy()
    {
        if (Networks is { } networks)
        {
            networks.SocialNetworkConnected -= OnSocialNetworkConnected;
            networks.RemoveAutoConnectListener(SetupLeaderboard);
        }
        _currentRaceLeaderboard = null;
        _currentFriendsBoard = null;
        _playerInfoPanelAnchor = null;
        _carPanel = null;
        CurrentEvent = null;
        CurrentRace = null;
        RemoveWaiters();
        if (_grid != null)
            _grid.InitCell -= OnCellInit;
        _currentFriends.Clear();
    }

    /// <summary>Shows the leaderboard, or offers to connect an account. Called after the networks have tried to connect automatically.</summary>
    private void SetupLeaderboard()
    {
        if (this == null || CurrentEvent is not { } shown || Networks is not { } networks)
            return;
        RemoveWaiters();
        bool isConnected = IsConnected;
        _connectedPanel.SceneObject.SetActive(isConnected);
        _notConnectedPanel.SceneObject.SetActive(!isConnected);
        if (isConnected)
        {
            // Don't show the times of another race.
            _currentFriends.Clear();
            if (_scrollInitialized)
                DisplayLeaderboard();
            _leaderboardWaiter = Waiting?.CreateNewWaiter(_background.UiRect, buttonsToDisable: null);
            CareerConnection.WithCareer(_ => RequestBoard(shown));
            return;
        }
        networks.SocialNetworkConnected -= OnSocialNetworkConnected;
        networks.SocialNetworkConnected += OnSocialNetworkConnected;
        OfferConnection(_facebookConnectionButton, _facebookConnectionText, SocialType.Facebook);
        OfferConnection(_gameCenterConnectionButton, _gameCenterConnectionText, SocialType.GameCenter);
        OfferConnection(_googlePlayConnectionButton, _googlePlayConnectionText, SocialType.GooglePlay);
    }

    private static void OfferConnection(Button? button, Label? text, SocialType network)
    {
        if (button != null)
            button.SceneObject.SetActive(Networks?.IsSocialNetworkInUse(network) == true);
        if (text != null)
            text.Text = SocialRewardsManager.TryGetInstance?.GetSocialButtonString(network, SocialActionType.Connection) ?? "";
    }

    private void RequestBoard(Event shown)
    {
        if (this == null || !ReferenceEquals(shown, CurrentEvent))
            return;
        if (LeaderBoardManager.TryGetInstance is { } boards)
        {
            boards.GetEventBoardAsync(
                shown.UniqueID,
                nameof(GameManager.DunvikGameModes.TimeAttack),
                new IBoardAsyncCallback(OnFriendsBoardReceived, null, shown),
                IBoard.BoardType.EventFriends,
                [.. SocialManager.FriendsManager.Friends]
            );
        }
        else
        {
            RemoveWaiters();
        }
    }

    private void OnFriendsBoardReceived(bool isSuccess, IBoard? board, IBoardAsyncCallback? callback, object? customData)
    {
        if (!ReferenceEquals(customData, CurrentEvent))
            return;
        RemoveWaiters();
        if (!isSuccess)
            return;
        _currentFriendsBoard = board as EventBoardFriends;
        _currentFriends.Clear();
        _currentRaceLeaderboard = _currentFriendsBoard?.GetRaceLeaderBoard(CurrentRace!.UniqueID);
        if (_currentRaceLeaderboard is not { RankFields: { } rows })
        {
            Logger.LogWarning(
                nameof(UIFriendLeaderboard),
                $"[UIFriendLeaderboard] Couldn't find a race leaderboard for Race #{CurrentRace!.UniqueID}"
            );
            return;
        }
        for (int i = 0; i < rows.Count; i++)
            _currentFriends.Add(new FriendLeaderboardContainer(rows[i], FindFriend(rows[i]), i + 1));
        DisplayLeaderboard();
        if (CareerConnection.Signed is { } career && CareerConnection.Find<QuorPlayerProfileService>() is { } service)
            service.PerformGetConnectedFriends(career, [.. SocialManager.FriendsManager.Friends], OnConnectedFriendsReceived);
        else
            Logger.LogError(nameof(UIFriendLeaderboard), "Player profile cast failed");
    }

    /// <summary>Returns the friend whose time a row contains, or null for the player's own row.</summary>
    private static Friend? FindFriend(RankField row) =>
        row.SocialID.Length > 0
            ? SocialManager.FriendsManager.GetFriendByTypeAndID(row.SocialType, row.SocialID)
            : SocialManager.FriendsManager.GetFriendByUserID(row.Login);

    private void DisplayLeaderboard()
    {
        _grid.NbVirtualChildren = _currentFriends.Count;
        if (!_scrollInitialized)
            _grid.InitCell += OnCellInit;
        _scrollInitialized = true;
        _mustRefreshContent = true;
    }

    private void OnCellInit(UiRect cell, int position) =>
        cell.GetComponent<FriendLeaderboardCard>()?.Init(_currentFriends.ElementAtOrDefault(position), _toggleGroup, this);

    /// <summary>Marks the friends who play this game, also on cards that are already visible.</summary>
    private void OnConnectedFriendsReceived(bool isSuccess, Friend[]? connected, Friend[]? others)
    {
        if (!isSuccess || this == null)
            return;
        HashSet<(SocialType, string)> playing = [.. (connected ?? []).Select(static friend => friend.Key)];
        foreach (FriendLeaderboardContainer line in _currentFriends)
            if (line.Friend is { } friend && playing.Contains(friend.Key))
                line.IsConnected = true;
        foreach (FriendLeaderboardCard card in _grid.GetComponentsInChildren<FriendLeaderboardCard>())
            if (card.Container is { Friend: not null } line)
                card.SetConnectionIcon(line.IsConnected);
    }

    private void Connect(SocialType network)
    {
        if (_ongoingConnection || Networks is not { } networks)
            return;
        _ongoingConnection = true;
        networks.Connect(network, OnConnected);
    }

    private void OnConnected(SocialType network, Result result)
    {
        _ongoingConnection = false;
        if (result == Result.Failed)
            GSSocialTools.ShowConnectionError(network);
        else if (result == Result.Success)
        {
            Networks?.SendConnectionAnalytics(network, SocialConnectionContext.FriendLeaderboard);
            // Load the friends from the connected account, then show their times.
            Networks?.FetchFriends(network, (_, _) => Restart());
        }
    }

    private void OnSocialNetworkConnected(SocialType network, Result result)
    {
        if (network == SocialType.Facebook && result == Result.Success && !_ongoingConnection)
            Restart();
    }

    private void Restart()
    {
        if (this != null && CurrentEvent is { } shown && CurrentRace is { } race)
            InitializeFriendLeaderboard(shown, race, _playerInfoPanelAnchor, _carPanel);
    }

    private void RemoveWaiters()
    {
        Waiting?.RemoveWaiter(_leaderboardWaiter);
        Waiting?.RemoveWaiter(_autoConnectWaiter);
        _leaderboardWaiter = null;
        _autoConnectWaiter = null;
    }
}
