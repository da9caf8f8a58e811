using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Shows the players of one reward tier of a grand prix, or the players ranked around the local player.</summary>
public sealed class KivoUIGPEventLeaderboard : IKivoUIGPLeaderboard
{
    /// <summary>-1 for the players ranked around the player.</summary>
    [Authored]
    internal int _tier = -1;

    // Labels that mark the player's own tier.
    [Authored]
    internal Component? _goldTierLabel;

    [Authored]
    internal Component? _silverTierLabel;

    [Authored]
    internal Component? _bronzeTierLabel;

    public int Tier => _tier;

    protected override bool CanBeRanked => CanBeRankedOnEvent(ContentUID);

    protected override void LoadLeaderboard()
    {
        base.LoadLeaderboard();
        ShowTier(RewardQuality.NONE);
    }

    protected override void InitializeItems()
    {
        base.InitializeItems();
        int tier = GPEventManager.TryGetInstance?.ComputeTierFromRank(ContentUID, CurrentLeaderboard!.PlayerRank) ?? -1;
        ShowTier((ContentDescription as GPEventDescription)?.GetRewardQualityByTier(tier) ?? RewardQuality.NONE);
    }

    protected override bool InitializeLeaderboardItem(IKivoRankFieldGP rankField, int rank, int itemIndex)
    {
        AddRow(rankField, rank, itemIndex, _tier);
        return base.InitializeLeaderboardItem(rankField, rank, itemIndex);
    }

    private void ShowTier(RewardQuality quality)
    {
        (Component? Label, RewardQuality Own)[] labels =
        [
            (_goldTierLabel, RewardQuality.GOLD),
            (_silverTierLabel, RewardQuality.SILVER),
            (_bronzeTierLabel, RewardQuality.BRONZE),
        ];
        foreach ((Component? label, RewardQuality own) in labels)
            if (label != null)
                label.SceneObject.SetActive(own == quality);
    }
}
