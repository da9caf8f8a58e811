using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>A player's name, in the style of his league if there is one.</summary>
public class PlayerNameText : Component
{
    [Authored(Optional = true)] internal LeagueUIDatabase? _leagueDatabase;

    private Label? _richText;

    public string Text => FindText() is { } label ? label.Text : "";

    private Label? FindText() => _richText != null ? _richText : _richText = GetComponent<Label>();

    public void SetPlayerName(string playerName, bool useLeagueStyle, bool active, LeagueLevel leagueLevel)
    {
        if (FindText() is { } label) label.Text = StylizePlayerName(Label.WithoutTags(playerName), useLeagueStyle, active, leagueLevel);
    }

    /// <param name="leagueLevel">"Count" for that of who plays here, which only players of the earlier game have.</param>
    protected virtual string StylizePlayerName(string playerName, bool useLeagueStyle, bool active, LeagueLevel leagueLevel)
    {
        if (!useLeagueStyle) return playerName;
        if (leagueLevel == LeagueLevel.Count)
        {
            if (GameManager.TryGetInstance?.PlayerProfile is QuorPlayerProfile player) leagueLevel = player.MapProfile.LeagueProfile.LeagueLevel;
            else Logger.LogError(GetType().Name, "Player profile cast failed");
        }
        return _leagueDatabase != null ? _leagueDatabase!.SetLeagueTextStyle(playerName, active, leagueLevel) : playerName;
    }
}
