/*
 * Gives the header background the metal sprite for a tier's quality, or turns the background off
 * if the quality has none.
 */
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Header of a tier's rewards, in the tier's colour.</summary>
public sealed class GPEventDetailRewardHeader : RewardUIHeader
{
    [Authored]
    internal Sprite _goldBackgroundSprite = null!;

    [Authored]
    internal Sprite _silverBackgroundSprite = null!;

    [Authored]
    internal Sprite _bronzeBackgroundSprite = null!;

    public void SetQuality(RewardQuality quality)
    {
        if (BackgroundImage is not { } background)
            return;
        Sprite? metal = quality switch
        {
            RewardQuality.GOLD => _goldBackgroundSprite,
            RewardQuality.SILVER => _silverBackgroundSprite,
            RewardQuality.BRONZE => _bronzeBackgroundSprite,
            _ => null,
        };
        // A quality other than gold, silver or bronze gives null, so the image is disabled instead
        // of drawn without a sprite.
        background.Enabled = metal is not null;
        background.Sprite = metal;
        background.Color = Color.White;
    }
}
