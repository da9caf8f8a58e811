using Purchase;

// The terms on which entries are sold. Some terms depend on an "input", for example the number of items.
public sealed partial class PurchaseDescription
{
    /// <summary>
    /// Returns the prices of an item; null for an unknown area. For an unknown entry or an offer of the cash shop, returns an infinite price in
    /// tickets. The real prices of offers are in <see cref="StoreDescription.StorePrices"/>.
    /// </summary>
    /// <param name="dontModify">Whether to ignore the item's price modifier.</param>
    public IReadOnlyDictionary<Consumable, float>? GetPrices(string itemId, float input, PurchaseArea area, bool dontModify = false)
    {
        if (GetTaggedPurchasable(itemId) is not ItemDescription item)
            return new Dictionary<Consumable, float> { [Consumable.KivoTicket] = float.PositiveInfinity };
        Dictionary<Consumable, float>? prices = item._GetPrices(area);
        return prices is null || dontModify || FindModifier(item) is not { } modifier ? prices : ModifyPrices(prices, modifier, input);
    }

    /// <summary>
    /// Returns an item's price in a currency; -1 if it has none. For an unknown entry or an offer of the cash shop, the price in tickets is infinite.
    /// </summary>
    public float GetPrice(string itemId, Consumable consumable, float input, PurchaseArea area) =>
        GetPrices(itemId, input, area)?.GetValueOrDefault(consumable, -1f) ?? -1f;

    public static Dictionary<Consumable, float> ModifyPrices(
        IReadOnlyDictionary<Consumable, float> prices,
        IPurchaseModifier purchaseModifier,
        float input
    )
    {
        PriceField price = purchaseModifier.ModifyPrice([.. prices.Select(static each => new PriceField(each.Value, each.Key))], input);
        return new Dictionary<Consumable, float> { [price.Currency] = price.Value };
    }

    /// <summary>Returns the rewards for buying an entry; null for an unknown entry.</summary>
    public IReadOnlyList<Reward>? GetRewards(string itemId, float input)
    {
        if (GetTaggedPurchasable(itemId) is not { } entry)
            return null;
        IReadOnlyList<Reward> rewards = entry is StoreDescription offer ? offer.Rewards : ((ItemDescription)entry).Rewards;
        return FindModifier(entry) is not { } modifier
            ? rewards
            : [.. rewards.Select(reward => new Reward(reward.Type, (int)modifier.ModifyReward(reward.Value, input)))];
    }

    public Reward? GetReward(string itemId, Consumable type, float input) =>
        GetRewards(itemId, input)?.FirstOrDefault(reward => reward.Type == type);

    public uint GetLevelNeeded(string itemId, float input)
    {
        if (GetTaggedPurchasable(itemId) is not { } entry)
            return 0;
        uint level = GetRequiredLevel(entry);
        return level == 0 || FindModifier(entry) is not { } modifier
            ? level
            : (uint)MathF.Max(0f, modifier.ModifyNeededLevel(level, input));
    }

    public float GetBuildDelay(string itemId, float input)
    {
        float delay = (GetTaggedPurchasable(itemId) as ItemDescription)?.GetBuildDelay() ?? 0f;
        return delay <= 0f || FindModifier(Find(itemId)!) is not { } modifier ? delay : modifier.ModifyBuildDelay(delay, input);
    }

    /// <summary>Returns the type of input on which the entry's terms depend. If they don't depend on an input, returns `ItemCount`.</summary>
    public ModifierInputType GetModifierInput(string itemId) =>
        GetTaggedPurchasable(itemId) is { } entry && FindModifier(entry) is { } modifier ? modifier.InputType : ModifierInputType.ItemCount;

    /// <summary>
    /// Returns the first input for which the player's level is too low. Returns infinity if the entry's required level doesn't depend on an input.
    /// </summary>
    /// <param name="inputMaxLimit">The search ends with the first input above this limit.</param>
    /// <param name="precision">The step from one input to the next. Must be positive.</param>
    public float GetMaxInputForGivenLevel(string itemId, int playerLevel, float inputMaxLimit, float precision)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(precision);
        if (GetTaggedPurchasable(itemId) is not { } entry || GetRequiredLevel(entry) is 0 || FindModifier(entry) is not { } modifier)
            return float.PositiveInfinity;
        uint level = GetRequiredLevel(entry);
        float input = 0f;
        while (input <= inputMaxLimit && modifier.ModifyNeededLevel(level, input) <= playerLevel)
            input += precision;
        return input;
    }

    // Called by records in other catalogs, for example races. This catalog defines how they are sold.

    public bool IsInstantRewards(string itemId) => FindItem(itemId)?.IsInstantRewards() ?? false;

    public ConsumableState GetConsumableState(string itemId) => FindItem(itemId)?.GetConsumableState() ?? ConsumableState.PaidOnce;

    public bool PlaceInInventory(string itemId) => FindItem(itemId)?.PlaceInInventory() ?? false;

    private static uint GetRequiredLevel(TaggedPurchasable entry) =>
        entry is StoreDescription offer ? offer.GetNeededLevel() : ((ItemDescription)entry).GetNeededLevel();

    private TaggedPurchasable? FindItem(string itemId) => Find(itemId, "an item");

    private IPurchaseModifier? FindModifier(TaggedPurchasable entry) =>
        _purchaseModifiersDescription.IsModified(entry) ? _purchaseModifiersDescription.GetModifier(entry) : null;
}
