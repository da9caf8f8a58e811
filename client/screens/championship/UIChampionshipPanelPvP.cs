/*
 * Shows either a notice that the zone must be unlocked or a grid that pairs final with daily
 * rewards. FirstInit attaches the cell callback, Init resets the panel for an event, and
 * FillPvPRewardsUI builds the rows from a leaderboard. These methods meet in _rewardLists, which
 * OnCellInit reads by cell index, so the list has to be up to date before Refresh rebuilds the
 * grid.
 */
using Map;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>Shows the rewards for the player's rank in an event against other players. Without a rank, shows the best rewards.</summary>
public sealed class UIChampionshipPanelPvP : Component
{
    /// <summary>
    /// Compared with TimeSpan.Days, which drops the remainder: an event of 1 day and 23 hours
    /// counts as 1 and gets no daily rewards.
    /// </summary>
    private const int FirstLongDays = 2;

    [Authored]
    internal SceneObject _panelMain = null!;

    [Authored]
    internal SceneObject _textMustUnlockZone = null!;

    [Authored]
    internal Label _textLocBestRewards = null!;

    [Authored]
    internal Label _textLocMyRewards = null!;

    [Authored]
    internal GridLayoutGroupDynamic _rewardsContent = null!;

    [Authored]
    internal ScrollRectSnap _rewardscroll = null!;

    private readonly List<List<Reward>> _rewardLists = [];

    /// <summary>Prepares the list of rewards. Called once.</summary>
    public void FirstInit()
    {
        _rewardsContent.InitCell += OnCellInit;
        _rewardsContent.NbVirtualChildren = 0;
    }

    public void Init(MapInfo mapInfo, EventPvP eventPvp)
    {
        _panelMain.SetActive(!mapInfo.IsNotEnoughStar);
        _textMustUnlockZone.SetActive(mapInfo.IsNotEnoughStar);
        _textLocBestRewards.SceneObject.SetActive(false);
        _textLocMyRewards.SceneObject.SetActive(false);
        _rewardLists.Clear();
        Refresh();
    }

    public void FillPvPRewardsUI(LeaderBoard leaderboard, MapInfo? mapInfo)
    {
        int rank = leaderboard.PlayerRank;
        _textLocBestRewards.SceneObject.SetActive(rank < 1);
        _textLocMyRewards.SceneObject.SetActive(rank >= 1);
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player)
        {
            Logger.LogError(nameof(UIChampionshipPanelPvP), "Player profile cast failed");
            return;
        }
        if (mapInfo?.UsedEvent?.AsEventPvP() is not { } pvp)
            return;
        float modifier =
            pvp is EventRanked
                ? (float)player.MapProfile.LeagueProfile.LeagueLevel
                : player.MapProfile.GetParentStarFromEvent(pvp.UniqueID);
        // A rank below 1 means that the player has none, so rank 1 is looked up instead, which
        // matches the label for the best rewards.
        List<Reward> final = pvp.GetFinalRewardsForRank(Math.Max(rank, 1), modifier);
        List<Reward> daily =
            (mapInfo.DateEnd - mapInfo.DateBegin).Days >= FirstLongDays ? pvp.GetDailyRewardsForRank(Math.Max(rank, 1), modifier) : [];
        _rewardLists.Clear();
        // Pads the shorter list so that the columns stay aligned: with 3 final and 1 daily
        // rewards, the second and third rows get an empty Reward in the daily place. A list with
        // no entries adds no column at all.
        for (int i = 0; i < Math.Max(final.Count, daily.Count); i++)
        {
            List<Reward> row = [];
            if (final.Count > 0)
                row.Add(i < final.Count ? final[i] : new Reward());
            if (daily.Count > 0)
                row.Add(i < daily.Count ? daily[i] : new Reward());
            // Rows without a positive value are dropped, so a row's index in _rewardLists can be
            // lower than i.
            if (row.Exists(static reward => reward.Value > 0))
                _rewardLists.Add(row);
        }
        Refresh();
    }

    protected override void OnDestroy()
    {
        if (_rewardsContent != null)
            _rewardsContent.InitCell -= OnCellInit;
        _rewardLists.Clear();
    }

    private void Refresh()
    {
        _rewardsContent.NbVirtualChildren = _rewardLists.Count;
        _rewardsContent.Reinit(keepPosition: false);
        // The scroll gets at least one element even when there are no rows.
        _rewardscroll.NbElement = Math.Max(_rewardLists.Count, 1);
        _rewardscroll.Reinit();
    }

    private void OnCellInit(UiRect cell, int id)
    {
        if (id < _rewardLists.Count)
            cell.GetComponent<UIRewardItem>()?.SetRewardList(_rewardLists[id]);
    }
}
