using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>What one of the world map's leagues looks like.</summary>
[Storable]
public sealed class LeagueUIData
{
    [Authored(Optional = true)] internal Sprite? _leagueSpriteBig, _leagueSpriteSmall, _leagueButtonSprite, _leagueButtonPressedSprite, _leagueBackgroundImage;
    [Authored] internal LocalizedString _leagueLocalizedString = new(), _leagueShortLocalizedString = new();

    /// <summary>The style of texts in which names of its players stand. Empty for none.</summary>
    [Authored] internal string _leagueTextStyle = "";

    public Sprite? LeagueSpriteBig { get => _leagueSpriteBig; set => _leagueSpriteBig = value; }
    public Sprite? LeagueSpriteSmall { get => _leagueSpriteSmall; set => _leagueSpriteSmall = value; }
    public Sprite? LeagueButtonSprite { get => _leagueButtonSprite; set => _leagueButtonSprite = value; }
    public Sprite? LeagueButtonPressedSprite { get => _leagueButtonPressedSprite; set => _leagueButtonPressedSprite = value; }
    public Sprite? LeagueBackgroundImage { get => _leagueBackgroundImage; set => _leagueBackgroundImage = value; }
    public LocalizedString LeagueLocalizedString { get => _leagueLocalizedString; set => _leagueLocalizedString = value; }
    public LocalizedString LeagueShortLocalizedString { get => _leagueShortLocalizedString; set => _leagueShortLocalizedString = value; }
    public string LeagueTextStyle { get => _leagueTextStyle; set => _leagueTextStyle = value; }
}

/// <summary>The looks of all leagues, and that of a player who takes part in none.</summary>
public sealed class LeagueUIDatabase : DataAsset
{
    [Authored] internal LeagueUIData _inactiveData = new();

    /// <summary>Looks of the leagues, by level.</summary>
    [Authored] internal LeagueUIData?[] _leaguesData = new LeagueUIData?[(int)LeagueLevel.Count + 1];

    public LeagueUIData InactiveData => _inactiveData;
    public LeagueUIData?[] LeaguesData => _leaguesData;

    public LeagueUIData? GetLeagueData(bool active, LeagueLevel leagueLevel) => active ? _leaguesData[(int)leagueLevel] : _inactiveData;

    public string SetLeagueTextStyle(string text, bool active, LeagueLevel leagueLevel) =>
        GetLeagueData(active, leagueLevel) is { LeagueTextStyle: { Length: > 0 } style } ? $"<style=\"{style}\">{text}</style>" : text;
}
