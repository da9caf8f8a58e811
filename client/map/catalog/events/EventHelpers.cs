using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Questions about events of the world map.</summary>
public static class EventHelpers
{
    private const int None = -1;

    /// <summary>The performance index that a car should have: the race's own, or its championship's.</summary>
    public static int GetSuggestedIP(MapRace race)
    {
        if (race.SuggestedIPOverride != None) return race.SuggestedIPOverride;
        if (MapElementCatalog.Current?.FindEventFromRace(race.UniqueID) is ChampionshipSolo championship) return championship.SuggestedIP;
        Logger.LogError(nameof(EventHelpers), "The given race is not in a solo championship.");
        return 0;
    }
}
