/*
 * Blends the influences of parts, crafting and the premium model into one value from 0 to 1.
 * CraftingSettings picks the repartition of the characteristic, or the default if there is no
 * override, and leaves the arithmetic to InfluenceRepartitionSettings. The setters clamp the
 * weights, because the blend relies on their range.
 */
namespace Vehicle;

/// <summary>Determines how much parts, crafting and the premium model contribute to a characteristic. All values are from 0 to 1.</summary>
[Storable]
public sealed class InfluenceRepartitionSettings
{
    [Authored]
    internal float _craftingRepartition = 0.2f;

    [Authored]
    internal float _premiumReservation = 0.1f;

    public float CraftingRepartition
    {
        get => _craftingRepartition;
        set => _craftingRepartition = Maths.Clamp01(value);
    }

    public float PremiumReservation
    {
        get => _premiumReservation;
        set => _premiumReservation = Maths.Clamp01(value);
    }

    public float ComputeInfluence(float partInfluence, float craftingInfluence, float premiumInfluence)
    {
        float crafting = Maths.Clamp01(craftingInfluence);
        // Crafting scales the effect of the parts: with a repartition of 0.2, parts at 0.5 and
        // crafting at 0.5 give 0.5 * (0.8 + 0.1) = 0.45. At 1, the formula would still multiply by
        // the parts, so this case lets crafting count alone.
        float share =
            _craftingRepartition == 1f
                ? crafting
                : Maths.Clamp01(partInfluence) * (1f - _craftingRepartition + _craftingRepartition * crafting);
        // With a reservation of 0.1, a share of 0.45 gives 0.405 without premium influence and
        // 0.505 with a premium influence of 1. The outer clamp is needed because premiumInfluence
        // comes in unclamped.
        return Maths.Clamp01((1f - _premiumReservation) * share + _premiumReservation * premiumInfluence);
    }
}

[Storable]
public sealed class CraftingRepartitionCollection : SerializableDictionary<DynamicCharacteristic, InfluenceRepartitionSettings>;

/// <summary>The default <see cref="InfluenceRepartitionSettings"/>, and those of characteristics that differ from it.</summary>
public sealed class CraftingSettings : DataAsset
{
    [Authored]
    internal InfluenceRepartitionSettings _defaultRepartition = new();

    [Authored]
    internal CraftingRepartitionCollection _overrideCraftingRepartitions = new();

    public InfluenceRepartitionSettings DefaultCraftingRepartition => _defaultRepartition;
    public CraftingRepartitionCollection _OverrideCraftingRepartitions => _overrideCraftingRepartitions;

    public float ComputeInfluence(
        DynamicCharacteristic characteristic,
        float partInfluence,
        float craftingInfluence,
        float premiumInfluence
    )
    {
        if (!_overrideCraftingRepartitions.TryGetValue(characteristic, out InfluenceRepartitionSettings? repartition))
            repartition = _defaultRepartition;
        return repartition.ComputeInfluence(partInfluence, craftingInfluence, premiumInfluence);
    }
}
