/*
 * Maps a part's rarity to a colour set on a data asset, which UI components can refer to.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>The colours of parts by their rarity.</summary>
public sealed class RnDColorPalette : DataAsset
{
    [Authored] internal Color _regularRarity = Color.White, _rareRarity = Color.White, _epicRarity = Color.White, _legendaryRarity = Color.White;

    /// <summary>
    /// PartRarity.None has no colour and throws, so callers must rule out an empty slot first.
    /// </summary>
    public Color GetRarityColor(PartRarity rarity) => rarity switch
    {
        PartRarity.Regular => _regularRarity,
        PartRarity.Rare => _rareRarity,
        PartRarity.Epic => _epicRarity,
        PartRarity.Legendary => _legendaryRarity,
        _ => throw new NotImplementedException($"No colour for {rarity}"),
    };
}

/// <summary>Shows something about parts, in their colours.</summary>
public abstract class RnDUIComponent : Component
{
    /// <summary>
    /// Can be null, so subclasses must check it.
    /// </summary>
    [Authored(Optional = true)] internal RnDColorPalette? _palette;
}
