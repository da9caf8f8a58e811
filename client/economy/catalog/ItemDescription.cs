/*
 * Holds what a catalog entry costs, gives and requires, and writes it as JSON with the server's
 * keys. Prices sit in one tree of rules per device group: price queries use the tree for the
 * running platform, whereas setting a default price and checking coherency cover both trees.
 * Rewards and bonus rewards are separate lists, so a change to one leaves the other alone.
 * Subclasses extend the JSON by overriding the parameterless method, on which the overload with a
 * flag builds.
 */
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>A catalog entry with a price.</summary>
public class ItemDescription : TaggedPurchasable
{
    private const int OtherDevices = 11;
    private const int AppleDevices = 8;

    /// <summary>
    /// Both keys must be present, since the lookups in this class index the dictionary directly and
    /// throw if one is missing.
    /// </summary>
    [DtdSerializeField]
    internal Dictionary<int, PriceRule> _priceRules = new() { [OtherDevices] = new(), [AppleDevices] = new() };

    [DtdSerializeField]
    internal List<Reward> _rewards = [];

    [DtdSerializeField]
    internal List<string> _imagesPath = [];

    [DtdSerializeField]
    internal uint _levelNeeded;

    [DtdSerializeField]
    internal uint _neededVIPLevel;

    [DtdSerializeField]
    internal float _buildDelay;

    [DtdSerializeField]
    internal bool _showInCashShop;

    [DtdSerializeField]
    internal bool _isRewardOnly;

    [DtdSerializeField]
    internal List<IPurchaseAction>? _purchaseActions;

    [DtdSerializeField]
    internal Color _backgroundColor = Color.White;

    [DtdSerializeField]
    internal List<Reward> _bonusRewards = [];

    /// <summary>The rewards for buying this item, at most one per currency.</summary>
    public IReadOnlyList<Reward> Rewards => _rewards;

    /// <summary>The part of the rewards that the shop presents as a bonus.</summary>
    public IReadOnlyList<Reward> BonusRewards => _bonusRewards;

    /// <summary>Paths of images among the game's resources.</summary>
    public string[] ImagePaths => [.. _imagesPath];

    public Color BackgroundColor => _backgroundColor;

    /// <summary>The rules for prices, indexed by device.</summary>
    public Dictionary<int, PriceRule> PriceRules => _priceRules;

    /// <summary>The actions of the game after the purchase; null if there are none.</summary>
    public List<IPurchaseAction>? PurchaseActions => _purchaseActions;
    public bool IsRewardOnly => _isRewardOnly;
    public bool ShowInCashShop
    {
        get => _showInCashShop;
        set => _showInCashShop = value;
    }

    /// <summary>
    /// The setter raises 0 to 1, but an entry whose level was never set still reports the field's
    /// initial 0.
    /// </summary>
    public uint LevelNeeded
    {
        get => _levelNeeded;
        set => _levelNeeded = Math.Max(1u, value);
    }

    public uint NeededVIPLevel
    {
        get => _neededVIPLevel;
        set => _neededVIPLevel = value;
    }

    /// <summary>
    /// Negative delays are stored as 0.
    /// </summary>
    public float BuildDelay
    {
        get => _buildDelay;
        set => _buildDelay = Math.Max(0f, value);
    }

    /// <summary>
    /// Extends the inherited names instead of replacing them, so the base class's exclusions stay
    /// in force.
    /// </summary>
    private protected override string[] UncomparedFields => [.. base.UncomparedFields, nameof(_backgroundColor)];

    /// <summary>
    /// iPhone and tvOS share one rule, and every other platform gets the other one. Callers that
    /// ask for prices receive the rule's own dictionary, so changing it changes the catalog entry.
    /// </summary>
    private PriceRule PriceRule =>
        _priceRules[Device.Platform is Engine.Platform.IPhonePlayer or Engine.Platform.tvOS ? AppleDevices : OtherDevices];

    public uint GetNeededLevel() => _levelNeeded;

    public float GetBuildDelay() => _buildDelay;

    /// <summary>Returns the catalog's prices for this device, or null for an unknown area.</summary>
    public Dictionary<Consumable, float>? _GetPrices(PurchaseArea area) => PriceRule.GetPrices(area);

    /// <summary>
    /// Writes to the top rule of both device groups. Rules for smaller areas below it keep their
    /// prices, so a new currency set here makes CheckPricesCoherency fail if those rules lack it.
    /// </summary>
    public void SetDefaultPrice(Consumable currency, float value)
    {
        ReadOnlySpan<int> devices = [OtherDevices, AppleDevices];
        foreach (int device in devices)
            _priceRules[device].SetPrice(currency, value);
    }

    /// <summary>
    /// Asks only the current device's rule, and is true only if each area below it has a price in
    /// this currency too.
    /// </summary>
    public bool HandleCurrency(Consumable currency) => PriceRule.HandleCurrency(currency);

    public bool CheckPricesCoherency() => _priceRules[AppleDevices].CheckCoherency() && _priceRules[OtherDevices].CheckCoherency();

    public bool ContainsReward(Consumable type) => _rewards.Find(type) is not null;

    public void ClearRewards() => _rewards.Clear();

    public void AddReward(Consumable type, int value) => _rewards.Set(type, value);

    public void AddReward(Reward reward) => _rewards.AddNew(reward, GetType().Name);

    public void RemoveReward(Consumable type) => _rewards.Remove(type);

    public bool ContainsBonusReward(Consumable type) => _bonusRewards.Find(type) is not null;

    public Reward? GetBonusRewardByType(Consumable type) => _bonusRewards.Find(type);

    public void ClearBonusRewards() => _bonusRewards.Clear();

    public void AddBonusReward(Consumable type, int value) => _bonusRewards.Set(type, value);

    public void AddBonusReward(Reward reward) => _bonusRewards.AddNew(reward, GetType().Name);

    public void RemoveBonusReward(Consumable type) => _bonusRewards.Remove(type);

    /// <summary>
    /// The price rules are flattened into one array: a device with a top rule and two areas below
    /// it gives three entries, each marked with its platform and area. Children are left out of
    /// each entry because Linearize already lists them, and would otherwise appear twice.
    /// </summary>
    public virtual JSONClass ToJSONString()
    {
        var json = new JSONClass
        {
            [Keys.UID.Value] = _uniqueID,
            [Keys.Type.Value] = _type.ToString(),
            [Keys.NeededLevel.Value] = JSONNode.Text(_levelNeeded),
            [Keys.NeededVIPLevel.Value] = JSONNode.Text(_neededVIPLevel),
            [Keys.BuildDelay.Value] = JSONNode.Text(_buildDelay),
            [Keys.Consumable.Value] = _consumableState.ToString(),
            [Keys.InstantRewards.Value] = JSONNode.Text(_instantRewards),
            [Keys.Name.Value] = _name,
            [Keys.Rewards.Value] = Reward.ListToJSONArray(GivenRewards, ignoreEmpty: true),
            [Keys.PriceRules.Value] = new JSONArray(
                from device in _priceRules
                from rule in PriceRule.Linearize(device.Value)
                select rule.ToJSONString(device.Key, includeChildren: false)
            ),
        };
        // The pattern rejects both null and an empty list, so the key is missing from the JSON
        // when there are no actions.
        if (_purchaseActions is { Count: > 0 } actions)
            json[Keys.Actions.Value] = new JSONArray(actions.Select(static action => action.ToJSONString()));
        return json;
    }

    public JSONClass ToJSONString(bool ignoreEmptyRewards)
    {
        // Calls the virtual method, so fields added by subclasses, such as a bundle's item ids,
        // are kept. Only the rewards, which it wrote without empty ones, are then replaced
        // according to the flag.
        JSONClass json = ToJSONString();
        json[Keys.Rewards.Value] = Reward.ListToJSONArray(GivenRewards, ignoreEmptyRewards);
        return json;
    }

    /// <summary>The rewards that are written to the JSON. Overridden by packs that don't store their rewards in `_rewards`.</summary>
    private protected virtual IReadOnlyList<Reward> GivenRewards => _rewards;
}
