/*
 * Displays what a player can win in a race on the world map, while subclasses can add details
 * through the virtual methods. FirstInit connects the scrolling list to OnCellInit, so it has to
 * run before that list is filled. InitAtMenuShow gets the rewards from GetRaceRewards and passes
 * them to ShowRewards, which keeps them in a field and hands them to RewardSlots. OnCellInit fills
 * the cells from that same field, so the field and the list have to change together.
 */
using Analytics;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;
using MapRace = Zorvik.Brenik.Catalogs.Race;

/// <summary>Shows the rewards of a race on the world map. More than two rewards are shown in a scrolling list.</summary>
public class UIRaceSubPanel : Component
{
    [Authored]
    internal ScrollRectSnap? _rewardscroll;

    [Authored]
    internal GridLayoutGroupDynamic? _rewardsContent;

    [Authored]
    internal Label? _textRewards;

    [Authored]
    internal UIRewardItem _rewardItem1 = null!;

    [Authored]
    internal UIRewardItem _rewardItem2 = null!;

    private List<Reward> _rewards = [];
    private bool _firstInitDone;

    public void Show() => SceneObject.EnableChildren(true);

    public void Hide() => SceneObject.EnableChildren(false);

    public virtual void Init(Event? currentEvent, MapRace race, LeaderBoard? leaderboard) { }

    /// <summary>
    /// Updates the rewards, which depend on the player's progress. For a completed daily event, the heading says that they have been won.
    /// </summary>
    public virtual void InitAtMenuShow(Event? currentEvent, MapRace? race)
    {
        _textRewards
            ?.GetComponent<LocalizedRichText>()
            ?.SetUniqueId(currentEvent is DailyEvent { Complete: true } ? "REWARD_WON" : "MAP_RACE_REWARDS");
        // Clears the previous race first, so that a missing race, a missing event or an
        // EventRanked leaves the heading hidden and no old rewards behind.
        ShowRewards([]);
        if (currentEvent is not (null or EventRanked) && race is not null)
            ShowRewards(GetRaceRewards(race, currentEvent));
    }

    /// <summary>Prepares the panel. Called once.</summary>
    public virtual void FirstInit()
    {
        // A second run would subscribe OnCellInit twice, and the single removal in OnDestroy would
        // leave one subscription in place.
        if (_firstInitDone)
        {
            Logger.LogError(nameof(UIRaceSubPanel), "Panel FirstInit already done");
            return;
        }
        _firstInitDone = true;
        if (_rewardsContent is not { } rewards)
            return;
        rewards.InitCell += OnCellInit;
        rewards.NbVirtualChildren = 0;
    }

    public virtual void OnLeaderboardUpdated(LeaderBoard leaderboard) { }

    /// <summary>
    /// Returns the rewards for first place, or for all stars in a solo championship. They are copies, because <see cref="Scale"/> changes their
    /// values.
    /// </summary>
    public virtual List<Reward> GetRaceRewards(MapRace race, Event currentEvent)
    {
        if (currentEvent is DailyEvent daily)
            return Scale(Reward.CloneList(daily.Rewards, includeZeroRewards: true));
        // The kind of reward has to fit the type of event: stars count only in a solo
        // championship, a pool only outside it. Any other pair, such as a pool in a solo
        // championship, gives an empty list.
        return Scale(
            (race.GetInstantReward(), currentEvent.Type) switch
            {
                (RewardStar stars, MapElementType.ChampionshipSolo) => stars.GetRewardsForFullStars(
                    QuorPlayerProgressionHelper.GetRaceStars(currentEvent.UniqueID, race.UniqueID)
                ),
                (RewardPool pool, not MapElementType.ChampionshipSolo) => Reward.CloneList(
                    pool.GetFirstRankRewards(FindModifierInput(currentEvent)),
                    includeZeroRewards: false
                ),
                _ => [],
            }
        );
    }

    protected override void OnDestroy()
    {
        if (_rewardsContent is { } rewards && rewards != null)
            rewards.InitCell -= OnCellInit;
        _rewards = [];
    }

    /// <summary>
    /// Changes the passed rewards in place, so callers must hand over copies. Only resource points
    /// are scaled, and the cast drops the fraction: 25 points at a ratio of 1.5 become 37.
    /// </summary>
    private static List<Reward> Scale(List<Reward> rewards)
    {
        float ratio = ABTestingManager.GetRatio(ABTestContext.ChampionshipSoloRewardsDollar);
        foreach (Reward reward in rewards)
            if (reward.Type == Consumable.ResourcePoint)
                reward.Value = (int)(reward.Value * ratio);
        return rewards;
    }

    /// <summary>
    /// Falls back to 1 in a tutorial and when there is no profile to read the star from.
    /// </summary>
    private static float FindModifierInput(Event currentEvent) =>
        currentEvent.IsTutorial
            ? 1f
            : QuorPlayerProgressionHelper.GetProfile()?.MapProfile.GetParentStarFromEvent(currentEvent.UniqueID) ?? 1f;

    private void ShowRewards(List<Reward> rewards)
    {
        // Set before the slots are filled, because OnCellInit looks up its reward here by index.
        _rewards = rewards;
        _textRewards?.SceneObject.SetActive(rewards.Count > 0);
        RewardSlots.Show(rewards, _rewardItem1, _rewardItem2, _rewardscroll, _rewardsContent);
    }

    private void OnCellInit(UiRect cell, int id)
    {
        if (id < _rewards.Count)
            cell.GetComponent<UIRewardItem>()?.SetReward(_rewards[id]);
    }
}
