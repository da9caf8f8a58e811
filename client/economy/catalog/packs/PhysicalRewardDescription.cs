using Zorvik.Localization;
using Zorvik.Serialization;

namespace Purchase;

/// <summary>An object that is sent to winners.</summary>
public sealed class PhysicalRewardDescription() : CustomDescription(CustomPurchaseType.PhysicalReward)
{
    [DtdSerializeField]
    internal LocalizedString? _localizedName;

    public LocalizedString? LocalizedName => _localizedName;
}
