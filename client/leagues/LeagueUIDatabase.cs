/*
 * Holds the images and texts that the interface uses for the leagues of the career.
 * LeagueUIDatabase keeps one LeagueUIData for each level and one for players without a league, and
 * GetLeagueData chooses between them. The properties read and write the authored fields directly,
 * so a change through a property affects everyone who uses the same instance.
 */
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Images and texts for one league of the career.</summary>
[Storable]
public sealed class LeagueUIData
{
    [Authored]
    internal Sprite? _leagueSpriteBig;

    [Authored]
    internal Sprite? _leagueSpriteSmall;

    [Authored]
    internal Sprite? _leagueButtonSprite;

    [Authored]
    internal Sprite? _leagueButtonPressedSprite;

    [Authored]
    internal Sprite? _leagueBackgroundImage;

    [Authored]
    internal LocalizedString _leagueLocalizedString = new();

    [Authored]
    internal LocalizedString _leagueShortLocalizedString = new();

    /// <summary>Text style for the names of its players. Empty for none.</summary>
    [Authored]
    internal string _leagueTextStyle = "";

    public Sprite? LeagueSpriteBig
    {
        get => _leagueSpriteBig;
        set => _leagueSpriteBig = value;
    }

    public Sprite? LeagueSpriteSmall
    {
        get => _leagueSpriteSmall;
        set => _leagueSpriteSmall = value;
    }

    public Sprite? LeagueButtonSprite
    {
        get => _leagueButtonSprite;
        set => _leagueButtonSprite = value;
    }

    public Sprite? LeagueButtonPressedSprite
    {
        get => _leagueButtonPressedSprite;
        set => _leagueButtonPressedSprite = value;
    }

    public Sprite? LeagueBackgroundImage
    {
        get => _leagueBackgroundImage;
        set => _leagueBackgroundImage = value;
    }

    public LocalizedString LeagueLocalizedString
    {
        get => _leagueLocalizedString;
        set => _leagueLocalizedString = value;
    }

    public LocalizedString LeagueShortLocalizedString
    {
        get => _leagueShortLocalizedString;
        set => _leagueShortLocalizedString = value;
    }

    /// <summary>
    /// SetLeagueTextStyle puts this name into a style tag, so it must be a name that the text
    /// display knows.
    /// </summary>
    public string LeagueTextStyle
    {
        get => _leagueTextStyle;
        set => _leagueTextStyle = value;
    }
}

/// <summary>Images and texts of all leagues, and those for players who aren't in a league.</summary>
public sealed class LeagueUIDatabase : DataAsset
{
    [Authored]
    internal LeagueUIData _inactiveData = new();

    /// <summary>Indexed by level.</summary>
    [Authored]
    internal LeagueUIData?[] _leaguesData = new LeagueUIData?[(int)LeagueLevel.Count + 1];

    public LeagueUIData InactiveData => _inactiveData;
    /// <summary>
    /// Returns the array itself, not a copy. Entries may be null.
    /// </summary>
    public LeagueUIData?[] LeaguesData => _leaguesData;

    /// <summary>
    /// When active is false the level isn't looked at, so any value will do. Otherwise it is used
    /// directly as the index and must lie within the array, or this throws. The default array has
    /// one place more than LeagueLevel.Count, so Count itself is a valid index there. The result is
    /// null for a level whose entry is empty.
    /// </summary>
    public LeagueUIData? GetLeagueData(bool active, LeagueLevel leagueLevel) => active ? _leaguesData[(int)leagueLevel] : _inactiveData;

    /// <summary>
    /// Wraps the text in an opening and a closing style tag. The text comes back unchanged if the
    /// league has no data or its style is null or empty.
    /// </summary>
    public string SetLeagueTextStyle(string text, bool active, LeagueLevel leagueLevel) =>
        GetLeagueData(active, leagueLevel) is { LeagueTextStyle: { Length: > 0 } style } ? $"<style=\"{style}\">{text}</style>" : text;
}
