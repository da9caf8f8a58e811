using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

/// <summary>The league on the world map: when it opens, and between which levels it runs.</summary>
public static class LeagueHelpers
{
    private static IEnumerable<LeagueLevel>? Levels => MapElementCatalog.Current?.ConstructLeaguesArray()
        .Where(static league => league.Active).Select(static league => league.Level);

    /// <summary>Without them nothing of it stands on the map.</summary>
    public static bool HasLeagues => Levels?.Any() == true;

    /// <summary>Nobody has enough where there is no league.</summary>
    public static int GetLeagueNeededStars() => MapElementCatalog.Current?.LeagueConfiguration?.StarsNeeded ?? int.MaxValue;

    public static bool IsLeagueUnlocked() => QuorPlayerProgressionHelper.GetProfile() is { } player && player.GetTotalStars() >= GetLeagueNeededStars();
    public static LeagueLevel GetMinLeagueLevel() => Levels?.DefaultIfEmpty().Min() ?? LeagueLevel.Starter;
    public static LeagueLevel GetMaxLeagueLevel() => Levels?.DefaultIfEmpty().Max() ?? LeagueLevel.Legend;
    public static LeagueLevel GetCurrentLeagueLevel() => QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile.LeagueLevel ?? LeagueLevel.Starter;
}
