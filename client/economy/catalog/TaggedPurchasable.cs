using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Purchase;

/// <summary>One entry of the purchase catalog.</summary>
public abstract class TaggedPurchasable : StoredRecord, IPurchasable
{
    [DtdSerializeField] internal string _name = "No-name";
    [DtdSerializeField] internal string _uniqueID = "";
    [DtdSerializeField] internal PurchaseType _type;
    [DtdSerializeField] internal ConsumableState _consumableState;
    [DtdSerializeField] internal bool _instantRewards;
    [DtdSerializeField] internal bool _placeInInventory = true;
    [DtdSerializeField] internal List<ServerTag> _serverTags = [];

    public string UniqueID => _uniqueID;
    public string Name => _name;
    public PurchaseType Type => _type;

    public bool HasTag(ServerTag tag) => _serverTags.Contains(tag);

    public string GetItemId() => _uniqueID;
    public string GetName() => _name;
    public PurchaseType GetPurchasableType() => _type;
    public bool IsInstantRewards() => _instantRewards;
    public ConsumableState GetConsumableState() => _consumableState;
    public bool PlaceInInventory() => _placeInInventory;
}

/// <summary>Something with a price.</summary>
public class ItemDescription : TaggedPurchasable
{
    private const int OtherDevices = 11, AppleDevices = 8;

    [DtdSerializeField] internal Dictionary<int, PriceRule> _priceRules = new() { [OtherDevices] = new(), [AppleDevices] = new() };
    [DtdSerializeField] internal List<Reward> _rewards = [];
    [DtdSerializeField] internal List<string> _imagesPath = [];

    /// <summary>What buying it gives, once for each currency.</summary>
    public List<Reward> Rewards => _rewards;

    /// <summary>Pictures among the game's resources.</summary>
    public List<string> ImagePaths => _imagesPath;

    /// <summary>On this device.</summary>
    public Dictionary<Consumable, float> Prices =>
        _priceRules[Device.Platform is Engine.Platform.IPhonePlayer or Engine.Platform.tvOS ? AppleDevices : OtherDevices]._prices;
}

/// <summary>What something costs, in each currency that pays for it.</summary>
public sealed class PriceRule : StoredRecord
{
    [DtdSerializeField] internal Dictionary<Consumable, float> _prices = [];
}

/// <summary>Several entries for one price.</summary>
public sealed class BundleDescription : ItemDescription
{
    [DtdSerializeField] internal List<string> _items = [];

    public BundleDescription() => _type = PurchaseType.Bundle;

    public List<string> Items => _items;
}

/// <summary>An amount of one of the game's currencies.</summary>
public sealed class ConsumableDescription : ItemDescription
{
    public ConsumableDescription() => _type = PurchaseType.Consumable;
}

/// <summary>An offer of the store, paid with money.</summary>
public sealed class StoreDescription : TaggedPurchasable
{
    [DtdSerializeField] internal List<string> _items = [];
    [DtdSerializeField] internal string _promotedIAP = "";
    [DtdSerializeField] internal float _price;

    public List<string> Items => _items;

    /// <summary>The same offer at its usual price; empty for an offer that stands for itself.</summary>
    public string PromotedIAP => _promotedIAP;

    /// <summary>US dollars, to compare with. Stores ask their own.</summary>
    public float Price => _price;
}

/// <summary>What is neither a thing of another catalog nor a currency.</summary>
public abstract class CustomDescription : ItemDescription
{
    protected CustomDescription() => _type = PurchaseType.Custom;
}

/// <summary>Lets the player take one race back in time once.</summary>
public sealed class RewindUnitDescription : CustomDescription;

/// <summary>A minute less to wait for a timed job.</summary>
public sealed class TimeUnitDescription : CustomDescription
{
    [DtdSerializeField] internal TimeUnitType _unitTypes = TimeUnitType.Default;

    /// <summary>The kinds of jobs that it shortens.</summary>
    [Flags]
    public enum TimeUnitType
    {
        Default = 1,
        Repair = 2,
    }

    public bool MatchSegregation(TimeUnitType type) => (_unitTypes & type) != 0;
}
