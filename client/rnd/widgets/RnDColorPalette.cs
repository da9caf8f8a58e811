namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Colours of everything related to parts.</summary>
public sealed class RnDColorPalette : DataAsset
{
    [Authored]
    internal Color _darkGrey = Color.White;

    [Authored]
    internal Color _mediumGrey = Color.White;

    [Authored]
    internal Color _lightGrey = Color.White;

    [Authored]
    internal Color _white = Color.White;

    [Authored]
    internal Color _accent = Color.White;

    [Authored]
    internal Color _regularRarity = Color.White;

    [Authored]
    internal Color _rareRarity = Color.White;

    [Authored]
    internal Color _epicRarity = Color.White;

    [Authored]
    internal Color _legendaryRarity = Color.White;

    [Authored]
    internal Color _chip = Color.White;

    [Authored]
    internal Color _good = Color.White;

    [Authored]
    internal Color _bad = Color.White;

    [Authored]
    internal Color _lightBad = Color.White;

    [Authored]
    internal Color _researchPoints = Color.Yellow;

    [Authored]
    internal Color _promoColor = Color.Yellow;

    [Authored]
    internal Color _vipColor = Color.Yellow;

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

    public Color GetRarityColor(PartRarity rarity) =>
        rarity switch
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
    [Authored]
    internal RnDColorPalette? _palette;

    public RnDColorPalette? Palette => _palette;
}
