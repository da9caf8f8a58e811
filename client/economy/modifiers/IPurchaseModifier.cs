using Zorvik.Network;

namespace Purchase;

public enum PurchaseModifierType : byte
{
    Bezier = 0,
    Pivot = 1,
    Seasonal = 2,
}

/// <summary>Modifies the price and the other terms of a catalog entry, for example depending on the quantity.</summary>
public interface IPurchaseModifier
{
    PurchaseModifierType Type { get; }

    /// <summary>What the terms depend on, for example the quantity. The methods receive its value as t.</summary>
    ModifierInputType InputType { get; }

    JSONNode ToJSONString();

    /// <summary>Returns the new price, which replaces all prices of the entry. Negative if the entry has no price.</summary>
    PriceField ModifyPrice(List<PriceField> baseValues, float t);

    float ModifyReward(float baseValue, float t);
    float ModifyNeededLevel(float baseValue, float t);
    float ModifyBuildDelay(float baseValue, float t);

    /// <summary>Returns the modifier as plain numbers, in the format that the game's services also use.</summary>
    PriceModifier ToRules();
}

internal static class PurchaseModifiers
{
    public static PriceField Modify(this IPurchaseModifier modifier, List<PriceField> baseValues, float t, out PriceFault fault)
    {
        Price price = modifier
            .ToRules()
            .Modify([.. baseValues.Select(static value => new Price((int)value.Currency, value.Value))], t, out fault);
        return new PriceField(price.Value, (Consumable)price.Currency);
    }

    /// <summary>Modifies the price. Logs an error if there isn't exactly one.</summary>
    public static PriceField ModifyOnly(this IPurchaseModifier modifier, List<PriceField> baseValues, float t, string name)
    {
        PriceField price = modifier.Modify(baseValues, t, out PriceFault fault);
        if (fault != PriceFault.None)
        {
            Logger.LogError(
                modifier.GetType().Name,
                $"A purchase {name} modifier can only work with one input price! Check your item, it may have "
                    + (fault == PriceFault.NoPrice ? "no price at all." : "several currencies as prices.")
            );
        }
        return price;
    }
}
