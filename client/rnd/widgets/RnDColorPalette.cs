namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Colours of everything related to parts.</summary>
public sealed class RnDColorPalette : DataAsset
{
    [Authored] internal Color _darkGrey = Color.White, _mediumGrey = Color.White, _lightGrey = Color.White, _white = Color.White, _accent = Color.White;
    [Authored] internal Color _regularRarity = Color.White, _rareRarity = Color.White, _epicRarity = Color.White, _legendaryRarity = Color.White;
    [Authored] internal Color _chip = Color.White, _good = Color.White, _bad = Color.White, _lightBad = Color.White;
    [Authored] internal Color _researchPoints = Color.Yellow, _promoColor = Color.Yellow, _vipColor = Color.Yellow;

    public Color DarkGrey => _darkGrey;
    public Color MediumGrey => _mediumGrey;
    public Color LightGrey => _lightGrey;
    public Color White => _white;
    public Color Accent => _accent;
    public Color RegularRarity => _regularRarity;
    public Color RareRarity => _rareRarity;
    public Color EpicRarity => _epicRarity;
    public Color LegendaryRarity => _legendaryRarity;
    public Color Chip => _chip;
    public Color Good => _good;
    public Color Bad => _bad;
    public Color LightBad => _lightBad;
    public Color ResearchPoints => _researchPoints;
    public Color PromoColor => _promoColor;
    public Color VIPColor => _vipColor;

    public Color GetRarityColor(PartRarity rarity) => rarity switch
    {
        PartRarity.Regular => _regularRarity,
        PartRarity.Rare => _rareRarity,
        PartRarity.Epic => _epicRarity,
        PartRarity.Legendary => _legendaryRarity,
        _ => throw new NotImplementedException($"No colour for {rarity}"),
    };
}

/// <summary>Base class of widgets that use the parts' colours.</summary>
public abstract class RnDUIComponent : Component
{
    [Authored(Optional = true)] internal RnDColorPalette? _palette;

    public RnDColorPalette? Palette => _palette;
}
