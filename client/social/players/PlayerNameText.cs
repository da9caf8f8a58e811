using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>Displays a player's name, in the style of the league if there is one.</summary>
public class PlayerNameText : Component
{
    [Authored]
    internal LeagueUIDatabase? _leagueDatabase;

    private Label? _richText;

    public string Text => FindText() is { } label ? label.Text : "";

    private Label? FindText()
    {
        if (_richText == null)
            _richText = GetComponent<Label>();
        return _richText;
    }

    public void SetPlayerName(string playerName, bool useLeagueStyle, bool active, LeagueLevel leagueLevel)
    {
        if (FindText() is { } label)
            label.Text = StylizePlayerName(Label.WithoutTags(playerName), useLeagueStyle, active, leagueLevel);
    }

    /// <summary>Returns the player's name in the style of a league.</summary>
    /// <param name="leagueLevel">
    /// <see cref="LeagueLevel.Count"/> stands for the local player's league on the world map, which is only known after the map has been opened.
    /// </param>
    protected virtual string StylizePlayerName(string playerName, bool useLeagueStyle, bool active, LeagueLevel leagueLevel)
    {
        if (!useLeagueStyle)
            return playerName;
        if (leagueLevel == LeagueLevel.Count && QuorPlayerProgressionHelper.FindProfile() is { } player)
            leagueLevel = player.MapProfile.LeagueProfile.LeagueLevel;
        return _leagueDatabase != null ? _leagueDatabase.SetLeagueTextStyle(playerName, active, leagueLevel) : playerName;
    }
}
