using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A box with the name of a reward tier and a number of points. Its colours depend on the quality of the tier's rewards.</summary>
public sealed class GPEventTierInfos : Component
{
    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Label _title = null!;

    [Authored]
    internal Label _tier = null!;

    /// <summary>Contains "%%points%%".</summary>
    [Authored]
    internal LocalizedRichText _nbPoints = null!;

    [Authored]
    internal List<ColorByRewardQuality> _backgroundColorByRewardQualities = [];

    [Authored]
    internal List<ColorByRewardQuality> _textColorByRewardQualities = [];

    [Storable]
    public sealed class ColorByRewardQuality
    {
        [Authored]
        internal RewardQuality _rewardQuality = RewardQuality.NONE;

        [Authored]
        internal Color _color = Color.Magenta;

        public RewardQuality RewardQuality => _rewardQuality;
        public Color Color => _color;
    }

    /// <summary>Shows a tier with points. Hidden if there is no tier.</summary>
    public void Initialize(GPEventRewardsWithCondition? gpEventRewardsWithCondition, int nbPoints)
    {
        SceneObject.SetActive(gpEventRewardsWithCondition is not null);
        if (gpEventRewardsWithCondition is not { } reward)
            return;
        _background.Color = GetColorByRewardQuality(reward.RewardQuality, _backgroundColorByRewardQualities);
        _tier.Text = reward.ComputeLocalizedRewardQuality();
        _nbPoints.AddReplacementNumber("%%points%%", nbPoints);
        Color color = GetColorByRewardQuality(reward.RewardQuality, _textColorByRewardQualities);
        _tier.Color = color;
        _title.Color = color;
        if (_nbPoints.Label is { } points)
            points.Color = color;
    }

    /// <summary>Shows the tier of the player's rank, and its neighbours with the points at which they begin. The best tier is 0.</summary>
    public static void ShowAround(
        GPEventSeasonDescription season,
        KivoLeaderBoardGPSeason board,
        GPEventTierInfos? previous,
        GPEventTierInfos? current,
        GPEventTierInfos? next
    )
    {
        if (GPEventManager.TryGetInstance is not { } events)
            return;
        // For players who haven't reached any tier yet, the last tier is the next one.
        int own = events.GetSeasonTierDescByRank(board.PlayerRank)?.Tier ?? season.GPEventRewardsWithCondition.Count;
        Show(current, own, board.GetPlayerPoints());
        Show(previous, own - 1, events.GetSeasonTierDescByTier(own - 1)?.BottomPoints ?? 0);
        Show(next, own + 1, events.GetSeasonTierDescByTier(own + 1)?.BottomPoints ?? 0);

        void Show(GPEventTierInfos? box, int tier, int points)
        {
            if (box != null)
                box.Initialize(season.GetRewardByTier(tier), points);
        }
    }

    public static void HideAll(params ReadOnlySpan<GPEventTierInfos?> boxes)
    {
        foreach (GPEventTierInfos? box in boxes)
            if (box != null)
                box.SceneObject.SetActive(false);
    }

    public static Color GetColorByRewardQuality(RewardQuality quality, List<ColorByRewardQuality> list) =>
        list.Find(entry => entry.RewardQuality == quality)?.Color ?? Color.White;
}
