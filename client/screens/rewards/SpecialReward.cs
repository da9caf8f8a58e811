using Zorvik.Localization;

namespace Zorvik.Kivo.UI;

public enum SpecialRewardType
{
    RnDPoints = 0,
    Custom = 1,
    Count = 2,
}

/// <summary>Title and icon of a type of special reward.</summary>
[Storable]
public sealed class SpecialReward
{
    [Authored]
    internal LocalizedString _title = new();

    [Authored]
    internal Sprite? _icon;

    [Authored]
    internal SpecialRewardType _type;

    public LocalizedString Title => _title;
    public Sprite? Icon => _icon;
    public SpecialRewardType Type => _type;
}
