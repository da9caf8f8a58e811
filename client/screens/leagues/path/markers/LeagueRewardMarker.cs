/*
 * Gives each kind of reward that a league has its own slot, in the order elite tier, tracks,
 * simple reward, parts. SetRewards numbers the slots, and the Add method of each kind passes a
 * template and a fill step to the private Add, which clones, fills and activates the item.
 * SetRewards then shows the slots that were counted. SetReached works separately and removes the
 * lock.
 */
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows what a league unlocks, across the league's section of the path.</summary>
public sealed class LeagueRewardMarker : RewardStepMarker
{
    [Authored]
    internal LeagueRewardContent _rewardContent = null!;

    /// <summary>Shown until the league is reached.</summary>
    [Authored]
    internal Image? _lockedImage;

    [Authored]
    internal LeagueRewardItemTrackList _unlockedTrackRewardUIModel = null!;

    [Authored]
    internal LeagueRewardItemTextImage _simpleRewardUIModel = null!;

    [Authored]
    internal LeagueRewardItemPerfParts _unlockedPartsRewardUIModel = null!;

    [Authored]
    internal LeagueRewardItemElite _eliteRewardUIModel = null!;

    /// <summary>
    /// Null without a database or catalog. AddTracksReward then treats its first track as not
    /// found.
    /// </summary>
    private static KivoRacesCatalog? Races => DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>();

    /// <summary>Sets the width of the marker to that of the league's section.</summary>
    public void SetWidth(float width) => ((UiRect)Transform).SetSize(UiAxis.Horizontal, width);

    public override void SetReached(bool reached)
    {
        base.SetReached(reached);
        // Nothing has to be collected here, so reaching the league already counts as consumed. An
        // inactive marker skips this step, but its lock is still updated.
        if (reached && SceneObject.ActiveInHierarchy)
            SetConsumedState(true);
        if (_lockedImage != null)
            _lockedImage.SceneObject.SetActive(!reached);
    }

    public void SetRewards(int leagueId, bool isElite, LeagueRewardData? rewards, LeaguePathAssetLoader assetLoader)
    {
        if (rewards is null)
        {
            Logger.LogWarning(nameof(LeagueRewardMarker), $"[{Name}] Reward is null, can't initialize reward Marker");
            return;
        }
        // Only kinds that are defined take a number, so the slots have no gaps. A league with just
        // tracks and parts uses slots 0 and 1.
        int place = 0;
        if (isElite)
            AddEliteReward(place++, leagueId, assetLoader);
        if (rewards.IsTrackRewardDefined)
            AddTracksReward(place++, rewards.UnlockableTrackUIDs, assetLoader);
        if (rewards.IsSimpleRewardDefined)
            AddSimpleRewards(place++, leagueId, rewards.SimpleRewards, assetLoader);
        if (rewards.IsPartsRewardDefined)
            AddPartsRewards(place++, rewards.UnlockablePartsPaths, assetLoader);
        _rewardContent.SetRewardLayout(place);
    }

    public void AddEliteReward(int rewardIndex, int leagueIndex, LeaguePathAssetLoader assetLoader) =>
        Add(_eliteRewardUIModel, rewardIndex, assetLoader, item => item.SetLeague(leagueIndex));

    public void AddTracksReward(int rewardIndex, List<int> unlockableTrackUIDs, LeaguePathAssetLoader assetLoader) =>
        Add(_unlockedTrackRewardUIModel, rewardIndex, assetLoader, item =>
        {
            foreach (int uid in unlockableTrackUIDs)
            {
                if (Races?.FindTrack(uid) is not { } track)
                {
                    Logger.LogError(nameof(LeagueRewardMarker), $"Track {uid} not found, unable to load preview");
                    // Ends the whole fill step: the tracks after this one are left out, and the
                    // item is shown with those before it.
                    return;
                }
                item.AddTrack(uid, track.Name);
            }
        });

    /// <summary>Shows only the last of the rewards.</summary>
    public void AddSimpleRewards(int rewardIndex, int leagueId, List<SimpleRewardData> simpleRewards, LeaguePathAssetLoader assetLoader) =>
        Add(_simpleRewardUIModel, rewardIndex, assetLoader, item =>
        {
            item.Name = $"LeagueReward_SimpleReward_{CupPoints}";
            // The list must not be empty, or [^1] throws.
            SimpleRewardData reward = simpleRewards[^1];
            item.Setup(reward.Title, reward.Text, reward.ImagePath, leagueId, reward.MoreInfoPopupId);
        });

    public void AddPartsRewards(int rewardIndex, List<string> partsRewards, LeaguePathAssetLoader assetLoader) =>
        Add(_unlockedPartsRewardUIModel, rewardIndex, assetLoader, item => partsRewards.ForEach(item.AddPerfPart));

    /// <summary>Adds an item to a slot, and activates it after it has been filled.</summary>
    private void Add<T>(T model, int place, LeaguePathAssetLoader assetLoader, Action<T> fill)
        where T : LeagueRewardItem
    {
        if (_rewardContent.GetRewardContainer(place) is not { } container)
            return;
        T item = EngineObject.Clone(model, container);
        // Has to come before the fill step, which can request pictures through the loader.
        item.Initialize(assetLoader);
        fill(item);
        // Comes last because items read their contents in OnEnable. LeagueRewardItemPerfParts, for
        // example, counts its parts there to set its title and decide whether to scroll.
        item.SceneObject.SetActive(true);
    }
}
