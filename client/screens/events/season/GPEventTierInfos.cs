/*
 * Shows one reward tier with its name, its points and the colours of its quality. Initialize hides
 * the whole object when there is no tier, and otherwise looks up background and text colour in two
 * authored lists. The lookup is static and public, so other widgets can use it with lists of their
 * own.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A tier of rewards in its colours, with points beside it.</summary>
public sealed class GPEventTierInfos : Component
{
    [Authored] internal Image _background = null!;
    [Authored] internal Label _title = null!, _tier = null!;

    /// <summary>With "%%points%%".</summary>
    [Authored] internal LocalizedRichText _nbPoints = null!;
    [Authored] internal List<ColorByRewardQuality> _backgroundColorByRewardQualities = [], _textColorByRewardQualities = [];

    [Storable]
    public sealed class ColorByRewardQuality
    {
        [Authored] internal RewardQuality _rewardQuality = RewardQuality.NONE;
        /// <summary>
        /// Stays magenta if an entry is added without choosing a colour, which tells it apart from
        /// the white of a missing entry.
        /// </summary>
        [Authored] internal Color _color = Color.Magenta;

        public RewardQuality RewardQuality => _rewardQuality;
        public Color Color => _color;
    }

    /// <summary>Without a tier there is nothing to see.</summary>
    public void Initialize(GPEventRewardsWithCondition? gpEventRewardsWithCondition, int nbPoints)
    {
        SceneObject.SetActive(gpEventRewardsWithCondition is not null);
        if (gpEventRewardsWithCondition is not { } reward) return;
        _background.Color = GetColorByRewardQuality(reward.RewardQuality, _backgroundColorByRewardQualities);
        _tier.Text = reward.ComputeLocalizedRewardQuality();
        _nbPoints.AddReplacementString("%%points%%", StringFormattingTools.DotThousandSeparator(nbPoints));
        Color color = GetColorByRewardQuality(reward.RewardQuality, _textColorByRewardQualities);
        _title.Color = _tier.Color = color;
        // The points text takes the tier's colour only if it has a label.
        if (_nbPoints.Label is { } points) points.Color = color;
    }

    /// <summary>
    /// The first entry with the quality wins, so a later duplicate has no effect; a quality without
    /// an entry gives white.
    /// </summary>
    public static Color GetColorByRewardQuality(RewardQuality quality, List<ColorByRewardQuality> list) =>
        list.Find(entry => entry.RewardQuality == quality)?.Color ?? Color.White;
}
