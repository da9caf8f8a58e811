/*
 * Builds the reward rows of an event and keeps the player's row highlighted. Init stores the
 * event, the rank and the two reward pools, and can then request the event's board and create the
 * rows. LoadItems turns the pools into rules and rank ranges and clones the template for each
 * range, while a separate authored row takes the remaining ranks. The board's reply may come
 * before or after the rows exist: the rank is stored in either case, and ItemsLoaded decides
 * whether existing rows are updated at once. Init must come before LoadItems, which creates
 * nothing without an event and both pools.
 */
using Network;
using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>The rewards of an event. Each row shows a range of ranks. The player's row is highlighted.</summary>
public class UIEventRewardListPanel : Component
{
    private const int None = -1;

    /// <summary>Images of the items, by id.</summary>
    [Authored]
    internal SpriteDictionaryData? _rewardItemsSpriteDictionary;

    /// <summary>
    /// Cloned for each range. Its own size along the axis is the size of a row with a single rank.
    /// </summary>
    [Authored]
    internal UIEventRewardListItem? _itemTemplate;

    /// <summary>The row for all remaining ranks.</summary>
    [Authored]
    internal UIEventRewardListItem? _catchAllItem;

    /// <summary>Parent of the rows. By default it's this panel.</summary>
    [Authored]
    internal UiRect? _itemsParent;

    [Authored]
    internal UiAxis _axis = UiAxis.Vertical;

    /// <summary>Whether the size of a row is proportional to its number of ranks.</summary>
    [Authored]
    internal bool _setItemSizeToTier = true;

    /// <summary>Whether to start with the last ranks.</summary>
    [Authored]
    internal bool _inverseDirection;

    /// <summary>
    /// Holds just the cloned rows, which this panel creates and destroys. The row for all remaining
    /// ranks isn't in it.
    /// </summary>
    private readonly List<UIEventRewardListItem> _items = [];
    private EventPvP? _event;
    private RewardPool? _finalRewardsPool;
    private RewardPool? _dailyRewardsPool;
    private EventBoard? _currentEventBoard;
    /// <summary>
    /// Passed to each row when it is filled, so it may be set before the rows exist.
    /// </summary>
    private int _playerRank = None;

    /// <summary>Rank of the player. Below 1 if it's unknown.</summary>
    public int PlayerRank => _playerRank;
    public SpriteDictionary? RewardItemsSpriteDictionary => _rewardItemsSpriteDictionary.Alive?.SpriteDictionary;
    public bool ItemsLoaded { get; private set; }

    /// <param name="loadPlayerRank">Whether to load the rank from the event's board.</param>
    /// <param name="loadItems">If false, call <see cref="LoadItems"/> later.</param>
    public void Init(EventPvP? newEvent, int playerRank, bool loadPlayerRank, bool loadItems)
    {
        // A null event changes nothing: the earlier event, rank and rows stay.
        if (newEvent is null)
            return;
        // Must be set before the board is requested, because the reply is compared with this
        // event's id.
        _event = newEvent;
        _playerRank = playerRank;
        (_finalRewardsPool, _dailyRewardsPool) = RewardPool.MakeComparable(newEvent.FinalRewards, newEvent.DailyRewards);
        if (loadPlayerRank)
            LoadEventBoard(newEvent);
        if (loadItems)
            LoadItems();
    }

    /// <summary>
    /// The id travels with the request as its context. A reply for an event other than the one
    /// given to Init is dropped, so call this for the current event. Without a leaderboard manager
    /// no request is made and the rank stays as it is.
    /// </summary>
    public void LoadEventBoard(EventPvP shown)
    {
        _currentEventBoard = null;
        LeaderBoardManager.TryGetInstance?.GetEventBoardAsync(
            shown.UniqueID,
            nameof(GameManager.DunvikGameModes.TimeAttack),
            new IBoardAsyncCallback(OnEventBoardReceived, null, shown.UniqueID),
            LeaderBoardManager.GetEventBoardTypeFromEvent(shown.UniqueID)
        );
    }

    /// <summary>Creates the rows. Bound to <see cref="EventLeaguePanel._onShowRewardPanel"/>.</summary>
    public void LoadItems()
    {
        // Comes before the checks, so a repeated call doesn't double the rows, and a call that
        // returns early leaves the panel empty with ItemsLoaded false.
        ResetItems();
        if (
            _event is not { } shown
            || _finalRewardsPool is not { } final
            || _dailyRewardsPool is not { } daily
            || _itemTemplate is not { } template
            || template == null
        )
            return;
        int maxRank = LeaderBoardManager.GetMaxPlayerCountFromEvent(shown.UniqueID);
        float input = FindCurveInput(shown);
        List<RewardRule> finalRules = [];
        List<RewardRule> dailyRules = [];
        List<(int First, int Last)> ranges = [];
        RewardRule finalForAll = new();
        RewardRule dailyForAll = new();
        // Only the final pool supplies the ranges. The daily rules are matched to them by index,
        // so both pools must divide the ranks in the same way.
        final.GetAllRewards(finalRules, ranges, maxRank, fillRules: true, input, finalForAll);
        daily.GetAllRewards(dailyRules, null, maxRank, fillRules: false, input, dailyForAll);
        // With the list empty, the lookup by index below gives null for each cloned row, which
        // therefore keeps the daily texts of the template.
        if (IsOneDayEvent(shown))
            dailyRules.Clear();
        for (int i = 0; i < ranges.Count; i++)
        {
            // The direction changes the order of creation, not the index that a row receives. With
            // three inverted ranges, the first row created gets index 2 and shows tier 3.
            int index = _inverseDirection ? ranges.Count - 1 - i : i;
            (int first, int last) = ranges[index];
            UIEventRewardListItem item = Clone(template, _itemsParent.Alive ?? Transform);
            item.SceneObject.SetActive(true);
            // The range is inclusive, hence the + 1: ranks 4 to 10 are 7 ranks, so a template size
            // of 20 gives 140. The size is taken from the template, not from the clone.
            item.SetSize(_axis, template.GetSize(_axis) * (_setItemSizeToTier ? last - first + 1 : 1));
            InitItem(item, index, ranges[index], finalRules[index], dailyRules.ElementAtOrDefault(index));
            _items.Add(item);
        }
        // This row is shown only if at least one of the two pools gave it a reward. Otherwise it
        // stays hidden, as ResetItems left it.
        if (_catchAllItem != null && finalForAll.Rewards.Count + dailyForAll.Rewards.Count > 0)
        {
            _catchAllItem.SceneObject.SetActive(true);
            // Continues the numbering of the other rows: after three ranges it has index 3 and
            // tier 4. If the last range ends at 10, the row shows "10+".
            InitItem(_catchAllItem, ranges.Count, (ranges.Count == 0 ? 0 : ranges[^1].Last, int.MinValue), finalForAll, dailyForAll);
        }
        // Set last, and also when there were no ranges. From now on, a reply from the board
        // updates the rows directly.
        ItemsLoaded = true;
    }

    public void ResetItems()
    {
        foreach (UIEventRewardListItem item in _items)
        {
            // A row can be destroyed before this panel resets, and it must not be used then.
            if (item == null)
                continue;
            item.ResetItem();
            Destroy(item.SceneObject);
        }
        _items.Clear();
        if (_catchAllItem != null)
        {
            // This row is authored and not cloned, so it is emptied and hidden for reuse instead
            // of destroyed.
            _catchAllItem.ResetItem();
            _catchAllItem.SceneObject.SetActive(false);
        }
        ItemsLoaded = false;
    }

    /// <summary>
    /// Passes the stored rank to the cloned rows. The row for the remaining ranks is left out,
    /// since its open range can't match a rank.
    /// </summary>
    public void SetPlayerRank()
    {
        foreach (UIEventRewardListItem item in _items)
            item.SetPlayer(_playerRank);
    }

    /// <summary>
    /// Returns 0 without an event. LoadItems takes its limit from LeaderBoardManager, so an
    /// override here doesn't change the rows.
    /// </summary>
    public virtual int GetMaxRank() => _event?.BubblePlayerCount ?? 0;

    /// <summary>Returns whether the event is a league event that lasts at most one day. Such events have no daily rewards.</summary>
    public static bool IsOneDayEvent(Event shown) => UIPanelRewardList.IsEventRankedAndHaveOneDayDuration(shown);

    /// <param name="dailyRewardRule">If null, the row's daily rewards stay unchanged.</param>
    protected virtual void InitItem(
        UIEventRewardListItem item,
        int index,
        (int First, int Last) rewardRange,
        RewardRule finalRewardRule,
        RewardRule? dailyRewardRule
    ) =>
        item.Init(
            new UIEventRewardListItem.ItemParameters(
                index,
                rewardRange,
                finalRewardRule,
                dailyRewardRule,
                _playerRank,
                RewardItemsSpriteDictionary
            )
        );

    protected override void OnDestroy()
    {
        ResetItems();
        _currentEventBoard = null;
        _finalRewardsPool = null;
        _dailyRewardsPool = null;
        // Without an event, a reply that arrives after destruction fails the id check in
        // OnEventBoardReceived and is ignored.
        _event = null;
    }

    /// <summary>
    /// Gives the input for the reward calculation of both pools. Without a player profile it logs
    /// an error and returns 0, and the rows are still created with that input.
    /// </summary>
    private static float FindCurveInput(EventPvP shown)
    {
        if (QuorPlayerProgressionHelper.FindProfile() is not null)
            return UIPanelRewardList.FindModifierInput(shown);
        Logger.LogError(nameof(UIEventRewardListPanel), "Player profile cast failed");
        return 0f;
    }

    private void OnEventBoardReceived(bool isSuccess, IBoard? board, IBoardAsyncCallback? callback, object? context)
    {
        // Drops late replies. If event 12 was requested and Init has since switched to event 15,
        // the reply for 12 must not set the rank.
        if (context is not int eventId || eventId != _event?.UniqueID)
            return;
        _currentEventBoard = board as EventBoard;
        // After a failed request the rank given to Init stays in use.
        if (!isSuccess || _currentEventBoard is not { } received)
            return;
        _playerRank = received.EventLeaderBoard.PlayerRank;
        // If the rows don't exist yet, storing the rank is enough, because LoadItems passes it to
        // each new row.
        if (ItemsLoaded)
            SetPlayerRank();
    }
}

/// <summary>Rewards of an e-sports event.</summary>
public sealed class UIESportsEventRewardListPanel : UIEventRewardListPanel
{
    public void Init(ESportsEventAgent agent, EventPvP? newEvent, int playerRank, bool loadPlayerRank, bool loadItems) =>
        Init(newEvent, playerRank, loadPlayerRank, loadItems);

    /// <summary>
    /// Passes the e-sports parameter type to the row's virtual Init. The team names are hidden only
    /// if the template is a UIESportsEventRewardListItem, which overrides that method.
    /// </summary>
    protected override void InitItem(
        UIEventRewardListItem item,
        int index,
        (int First, int Last) rewardRange,
        RewardRule finalRewardRule,
        RewardRule? dailyRewardRule
    ) =>
        item.Init(
            new UIESportsEventRewardListItem.ESportsItemParameters(
                index,
                rewardRange,
                finalRewardRule,
                dailyRewardRule,
                PlayerRank,
                RewardItemsSpriteDictionary
            )
        );
}
