/*
 * Maps reward qualities to a sprite, a colour and a name in RewardQualityInfo entries, one of
 * which GPEventRewardTypeSprite looks up in its list to dress its image.
 */
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Sprite, colour and name of one reward quality.</summary>
[Storable]
public sealed class RewardQualityInfo
{
    [Authored]
    internal RewardQuality _rewardQuality = RewardQuality.NONE;

    [Authored]
    internal Sprite? _sprite;

    [Authored]
    internal Color _color = Color.Black;

    [Authored]
    internal LocalizedString _localizedString = new();

    public RewardQuality RewardQuality => _rewardQuality;
    public Sprite? Sprite => _sprite;
    public Color Color => _color;
    public LocalizedString LocalizedString => _localizedString;
}

/// <summary>Shows the sprite and colour of a reward quality. Hidden for unknown qualities.</summary>
public sealed class GPEventRewardTypeSprite : Component
{
    [Authored]
    internal Image _image = null!;

    [Authored]
    internal List<RewardQualityInfo> _rewardQualityInfos = [];

    public void Show(RewardQuality quality)
    {
        // The first matching entry wins if a quality is listed twice. Without a match Find returns
        // null, which hides the image and leaves its old sprite and colour in place.
        RewardQualityInfo? info = _rewardQualityInfos.Find(info => info.RewardQuality == quality);
        _image.SceneObject.SetActive(info is not null);
        if (info is not null)
        {
            _image.Sprite = info.Sprite;
            _image.Color = info.Color;
        }
    }
}
