namespace Zorvik.UI;

/// <summary>Whether a season of the league has led the player up or down.</summary>
public sealed class LeagueSeasonEndMenu : BaseUIHandler;
