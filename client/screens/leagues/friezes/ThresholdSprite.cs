using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>The picture for amounts below a threshold.</summary>
[Storable]
public sealed class ThresholdSprite
{
    [Authored]
    internal int _threshold;

    [Authored]
    internal Sprite? _sprite;

    public static int comparison(ThresholdSprite opt1, ThresholdSprite opt2) => opt1._threshold.CompareTo(opt2._threshold);
}
