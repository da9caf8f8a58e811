using Purchase;
using Vehicle;
using Zorvik.Serialization;

/// <summary>The description of repairs for the cars of one sub-class.</summary>
public sealed class RepairDescription(int uniqueId, SubClass vehicleSubClass) : PurchasedRecord(ConsumableState.Consumable), IUnique
{
    [DtdSerializeField]
    private int _uniqueId = uniqueId;

    [DtdSerializeField]
    private SubClass _subClass = vehicleSubClass;

    [DtdSerializeField]
    private float _secondsPerPercentRepairedAtMinUpgradeValue = 18f; // Stored; nothing reads it.

    [DtdSerializeField]
    private float _secondsPerPercentRepairedAtMaxUpgradeValue = 18f; // Stored; nothing reads it.

    [DtdSerializeField]
    private int _percentRepairedPerAd = 5; // Stored; nothing reads it.

    public RepairDescription()
        : this(0, SubClass.A1) { }

    public int UniqueID => _uniqueId;
    public SubClass SubClass => _subClass;
    public float SecondsPerPercentRepairedAtMinUpgradeValue => _secondsPerPercentRepairedAtMinUpgradeValue;
    public float SecondsPerPercentRepairedAtMaxUpgradeValue => _secondsPerPercentRepairedAtMaxUpgradeValue;
    public int PercentRepairedPerAd => _percentRepairedPerAd;

    public override string GetItemId() => $"{_uniqueId}";

    public override string GetName() => $"{GetPurchasableType()}.{_subClass}.{_uniqueId}";

    public override PurchaseType GetPurchasableType() => PurchaseType.Repair;

    /// <summary>Returns the reward of this type that the player gets for buying a repair, or null if there is none.</summary>
    public Reward? GetReward(Consumable type) => FindPurchases()?.GetReward(GetItemId(), type, input: 0f);
}
