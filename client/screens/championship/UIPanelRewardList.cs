/*
 * Lists an event's final and daily rewards in a grid with one row per range of ranks, and
 * highlights the player's row. Init rebuilds the reward lists and rank ranges, derives the panel's
 * width and the row heights from them, and only then reinitialises the grid, whose callback
 * OnCellInit reads them by index. FirstInit must come before Init, because it attaches that
 * callback. The static helpers hold the rules for event duration, row lookup and reward modifier.
 */
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>The rewards of an event against other players, by rank.</summary>
public sealed class UIPanelRewardList : Component
{
    /// <summary>
    /// Equals no row index, so OnCellInit selects nothing.
    /// </summary>
    private const int None = -1;
    private const int HoursOfADay = 24;

    [Authored]
    internal UiRect _mainRectTransform = null!;

    /// <summary>Its rows have a <see cref="UIChampionshipRewardItem"/>.</summary>
    [Authored]
    internal GridLayoutGroupDynamicAdvanced _content = null!;

    [Authored]
    internal SceneObject? _panelTitleMarginTop;

    [Authored]
    internal SceneObject? _panelSubTitle;

    // Widths with and without daily rewards.
    [Authored]
    internal float _widthNormal = 1855f;

    [Authored]
    internal float _widthOnlyFinal = 1000f;

    private readonly List<List<Reward>> _finalRewardLists = [];
    private readonly List<List<Reward>> _dailyRewardLists = [];
    /// <summary>
    /// First and last rank of each row. OnCellInit treats an index beyond this list as an error.
    /// </summary>
    private readonly List<(int First, int Last)> _ruleValueList = [];
    private int _playerCell = None;
    private bool _onlyFinal;

    /// <summary>Prepares the list of rewards. Called once, before the first event.</summary>
    public void FirstInit()
    {
        _content.InitCell += OnCellInit;
        _content.NbVirtualChildren = 0;
    }

    /// <param name="playerRank">Negative if the player has no rank.</param>
    public void Init(Event shown, int playerRank)
    {
        _finalRewardLists.Clear();
        _dailyRewardLists.Clear();
        _ruleValueList.Clear();
        if (shown.AsEventPvP() is not { } pvp)
            return;
        (RewardPool final, RewardPool daily) = RewardPool.MakeComparable(pvp.FinalRewards, pvp.DailyRewards);
        float input = FindModifierInput(pvp);
        // Only the final pool fills the rank ranges; the daily call passes null for them. The same
        // index must therefore stand for the same ranks in both lists, which is why both pools
        // come from MakeComparable.
        final.GetAllRewards(_finalRewardLists, _ruleValueList, pvp.BubblePlayerCount, fillRules: true, input);
        daily.GetAllRewards(_dailyRewardLists, null, pvp.BubblePlayerCount, fillRules: false, input);
        // Daily lists can exist and yet all be empty, so their contents are checked, not their
        // number. A league event of at most one day hides the daily column even if its pool has
        // entries.
        _onlyFinal = !_dailyRewardLists.Exists(static rewards => rewards.Count > 0) || IsEventRankedAndHaveOneDayDuration(pvp);
        _panelTitleMarginTop?.SetActive(_onlyFinal);
        _panelSubTitle?.SetActive(!_onlyFinal);
        _mainRectTransform.SizeDelta = new Vector2(_onlyFinal ? _widthOnlyFinal : _widthNormal, _mainRectTransform.SizeDelta.Y);
        _playerCell = playerRank < 0 ? None : GetPlayerCell(final, playerRank);
        _content.NbVirtualChildren = _finalRewardLists.Count;
        // The heights are set before Reinit, so that the grid is laid out with the sizes of this
        // event.
        _content.SetCustomSizes(GetCellHeights());
        _content.Reinit(keepPosition: false);
    }

    /// <summary>Returns whether the event is a league event that lasts at most one day. Such events have no daily rewards.</summary>
    public static bool IsEventRankedAndHaveOneDayDuration(Event shown)
    {
        if (shown is not EventRanked)
            return false;
        QuorPlayerProgressionHelper.GetEventDates(shown.UniqueID, out DateTime start, out DateTime end);
        // TotalHours keeps fractions: exactly 24 hours passes, 24.5 hours doesn't.
        return (end - start).TotalHours <= HoursOfADay;
    }

    /// <summary>Returns the row for the player's rank. Ranks without a reward rule share the last row.</summary>
    public static int GetPlayerCell(RewardPool pool, int playerRank)
    {
        if (pool.RewardRules.Count == 0)
            return None;
        int rule = pool.GetRewardRuleIndexForRank(playerRank);
        // With 5 rules, a rank covered by a rule gives 0 to 4, and any other gives 5, the row
        // after the last rule. An empty pool has already returned None.
        return rule < 0 ? pool.RewardRules.Count : rule;
    }

    protected override void OnDestroy()
    {
        if (_content != null)
            _content.InitCell -= OnCellInit;
    }

    /// <summary>Returns the player's league level or stars, which determine the size of the rewards.</summary>
    internal static float FindModifierInput(EventPvP shown)
    {
        // Without a profile the error is logged and 0 is returned, so Init still builds the list,
        // with 0 as the modifier input.
        if (QuorPlayerProgressionHelper.GetProfile()?.MapProfile is not { } map)
        {
            Logger.LogError(nameof(UIPanelRewardList), "Player profile cast failed");
            return 0f;
        }
        return shown is EventRanked ? (float)map.LeagueProfile.LeagueLevel : map.GetParentStarFromEvent(shown.UniqueID);
    }

    private List<float> GetCellHeights()
    {
        // Heights are computed on the template's component, so its authored sizes apply to every
        // row. With the default values, 1 reward needs 50 + 50 = 100 and is raised to the minimum
        // of 140, while 3 rewards give 50 + 150 = 200.
        var row = _content.ItemTemplate!.GetComponent<UIChampionshipRewardItem>()!;
        int rows = Math.Max(_finalRewardLists.Count, _dailyRewardLists.Count);
        var heights = new List<float>(rows);
        for (int i = 0; i < rows; i++)
        {
            // The lists can differ in length, and a missing entry counts as no rewards.
            int finalRewards = _finalRewardLists.ElementAtOrDefault(i)?.Count ?? 0;
            int dailyRewards = _dailyRewardLists.ElementAtOrDefault(i)?.Count ?? 0;
            heights.Add(row.GetPanelHeight(Math.Max(finalRewards, dailyRewards)));
        }
        return heights;
    }

    private void OnCellInit(UiRect cell, int id)
    {
        if (cell.GetComponent<UIChampionshipRewardItem>() is not { } row)
            return;
        if (id >= _ruleValueList.Count)
        {
            Logger.LogError(nameof(UIPanelRewardList), $"id {id} error");
            // Empties the cell, so that a reused one doesn't show the rewards of another rank.
            row.Clear();
            return;
        }
        (int first, int last) = _ruleValueList[id];
        row.SetRewards(first, last, _finalRewardLists.ElementAtOrDefault(id), _dailyRewardLists.ElementAtOrDefault(id), _onlyFinal);
        row.SetSelected(id == _playerCell);
    }
}
