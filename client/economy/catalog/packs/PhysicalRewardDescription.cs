using Zorvik.Localization;
using Zorvik.Serialization;

namespace Purchase;

/// <summary>Something that winners get sent home.</summary>
public sealed class PhysicalRewardDescription() : CustomDescription(CustomPurchaseType.PhysicalReward)
{
    [DtdSerializeField] internal LocalizedString? _localizedName;

    public LocalizedString? LocalizedName => _localizedName;
}
