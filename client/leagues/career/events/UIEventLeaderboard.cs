using Network;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.UI;

/// <summary>The ranking of an event on the world map. Only shown to registered players.</summary>
public class UIEventLeaderboard : UILeaderboard
{
    private protected const int None = -1;

    // The list, and its replacement for players who aren't registered.
    [Authored]
    internal SceneObject? _activeGroup;

    [Authored]
    internal SceneObject? _inactiveGroup;

    private int _eventId = None;
    private EventBoard? _currentEventBoard;
    private QuorEventProfile? _eventProfile;

    /// <summary>The board of the event, or null until the services have responded.</summary>
    public EventBoard? CurrentEventBoard => _currentEventBoard;
    public int EventId => _eventId;
    public QuorEventProfile? EventProfile => _eventProfile;

    // Differs for each event and screen.
    private string ContainerKey => $"{Name}{_eventId}";

    public void InitializeLeaderboard(QuorEventProfile? eventProfile)
    {
        _eventProfile = eventProfile;
        if (eventProfile is null)
            ShowGroup(isRegistered: false);
        else
            InitializeLeaderboard(eventProfile.UniqueID);
    }

    public void InitializeLeaderboard(int eventId)
    {
        bool isRegistered = EventHelpers.IsRegisteredToEvent(eventId);
        ShowGroup(isRegistered);
        if (!isRegistered)
            return;
        // A request for another event may still be running. The reset allows a new request.
        if (eventId != _eventId)
            ResetLeaderboard();
        _eventId = eventId;
        InitializeLeaderboard();
    }

    public LeaderBoard? GetLeaderboard() => _currentEventBoard?.EventLeaderBoard;

    /// <summary>Returns a player's time in seconds. Returns 0 if the player has no time, or if the event has several races.</summary>
    public float FindTime(string login) =>
        _currentEventBoard is { LeaderBoards: [var race] } ? race.RankFields.Find(row => row.Login == login)?.Value ?? 0f : 0f;

    protected override void LoadLeaderboard()
    {
        _currentEventBoard = null;
        if (MapElementCatalog.Current is { } map && !map.ContainsEvent(_eventId))
        {
            Logger.LogError(GetType().FullName, $"Could not find event in catalog : {_eventId}");
            OnLeaderboardReceived(isSuccess: false);
        }
        else if (MapElementCatalog.Current is null || LeaderBoardManager.TryGetInstance is not { } boards)
        {
            OnLeaderboardReceived(isSuccess: false);
        }
        else
        {
            boards.GetEventBoardAsync(
                _eventId,
                nameof(GameManager.DunvikGameModes.TimeAttack),
                new IBoardAsyncCallback(OnEventBoardReceived, null, _eventId),
                LeaderBoardManager.GetEventBoardTypeFromEvent(_eventId)
            );
        }
    }

    /// <summary>Stores a copy of the current board, because the original will change.</summary>
    protected override void AddLeaderboardToContainer()
    {
        if (GetLeaderboard() is { } shown)
            LeaderboardContainer.Instance.AddEventBoard(shown.Clone(), ContainerKey);
    }

    protected override object? GetLeaderboardFromContainer() =>
        LeaderboardContainer.Instance.EventBoardDictionary?.GetValueOrDefault(ContainerKey);

    protected override bool IsLeaderboardEmpty() => GetLeaderboard() is not { Count: > 0 };

    protected override void InitializeItems() => AddRows(showPoints: EventHelpers.IsMultiRace(_eventId));

    /// <summary>Adds a row for each player. Returns whether the board contains the local player.</summary>
    private protected bool AddRows(bool showPoints)
    {
        if (GetLeaderboard() is not { } board)
            return false;
        LeaderBoard? before = ShowDeltaRanks ? GetLeaderboardFromContainer() as LeaderBoard : null;
        RewardPool? rewards = (MapElementCatalog.Current?.FindMapElementEvent(_eventId) as EventPvP)?.FinalRewards;
        bool isPlayerThere = false;
        for (int i = 0; i < board.Count; i++)
        {
            RankField row = board.RankFields[i];
            int rank = row.HasRank ? i + 1 : None;
            int last = rank < 0 || before is null ? None : before.RankFields.FindIndex(other => other.Login == row.Login);
            isPlayerThere |= InitializeLeaderboardItem(
                row,
                rank,
                i,
                showRankDelta: before is not null,
                isNew: last < 0,
                last < 0 ? 0 : last + 1 - rank,
                showPoints,
                rank < 0 ? None : rewards?.GetRewardRuleIndexForRank(rank) ?? None
            );
        }
        return isPlayerThere;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _currentEventBoard = null;
        _eventProfile = null;
    }

    private void OnEventBoardReceived(bool isSuccess, IBoard? board, IBoardAsyncCallback? callback, object? context)
    {
        if (!IsLoadingLeaderboard || context is not int eventId || eventId != _eventId)
            return;
        _currentEventBoard = board as EventBoard;
        OnLeaderboardReceived(isSuccess);
    }

    private void ShowGroup(bool isRegistered)
    {
        if (_activeGroup != null)
            _activeGroup.SetActive(isRegistered);
        if (_inactiveGroup != null)
            _inactiveGroup.SetActive(!isRegistered);
    }
}

/// <summary>The ranking of an e-sports event. The local player is added at the end if they aren't listed.</summary>
public sealed class UIESportsEventLeaderboard : UIEventLeaderboard
{
    [Authored]
    internal bool _showPlayer = true;

    /// <summary>Shown between the listed players and the local player who is added at the end.</summary>
    [Authored]
    internal UILeaderboardItem? _listGapTemplate;

    protected override void InitializeItems()
    {
        if (AddRows(showPoints: true) || !_showPlayer || GetLeaderboard() is not { Count: var count })
            return;
        AddRow(
            new UILeaderboardItem.LeaderboardInitParameters(
                count,
                "Gap",
                _listGapTemplate.Alive?.UiRect,
                itemClickedEvent: null,
                rankField: null
            )
        );
        if ((CurrentEventBoard as EventBoardESports)?.GetPlayerEventRankField() is { } own)
            InitializeLeaderboardItem(own, None, count + 1, showRankDelta: false, isNew: true, rankDelta: 0, showPoints: true, tier: None);
    }
}
