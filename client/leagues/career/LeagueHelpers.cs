using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

/// <summary>Provides the levels of the league on the world map, and the number of stars that unlock the league.</summary>
public static class LeagueHelpers
{
    private static IEnumerable<LeagueLevel>? Levels =>
        MapElementCatalog.Current?.ConstructLeaguesArray().Where(static league => league.Active).Select(static league => league.Level);

    /// <summary>Whether any level of the league is active. If not, the map doesn't show the league.</summary>
    public static bool HasLeagues => Levels?.Any() == true;

    /// <summary>Returns the number of stars that unlock the league, or <see cref="int.MaxValue"/> if there is no league.</summary>
    public static int GetLeagueNeededStars() => MapElementCatalog.Current?.LeagueConfiguration?.StarsNeeded ?? int.MaxValue;

    public static bool IsLeagueUnlocked() =>
        QuorPlayerProgressionHelper.GetProfile() is { } player && player.GetTotalStars() >= GetLeagueNeededStars();

    public static LeagueLevel GetMinLeagueLevel() => Levels?.DefaultIfEmpty().Min() ?? LeagueLevel.Starter;

    public static LeagueLevel GetMaxLeagueLevel() => Levels?.DefaultIfEmpty().Max() ?? LeagueLevel.Legend;

    public static LeagueLevel GetCurrentLeagueLevel() =>
        QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile.LeagueLevel ?? LeagueLevel.Starter;
}
