/*
 * Describes what local multiplayer offers: single races, championships and a combined list of race
 * IDs. The entries store IDs instead of races, so ArcadeConfiguration looks its race up in
 * MapElementCatalog.Current whenever the name or road type is asked for, and falls back to
 * defaults if the map or the race is missing. ChampionshipConfiguration needs no lookup for its
 * name, as it stores one.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>The races and championships that are available in local multiplayer.</summary>
public sealed class LocalMultiplayerConfiguration : Element
{
    [DtdSerializeField]
    internal List<int> _localMultiplayerRaces = [];

    [DtdSerializeField]
    internal List<ArcadeConfiguration> _arcadeConfigurations = [];

    [DtdSerializeField]
    internal List<ChampionshipConfiguration> _championshipConfigurations = [];

    public LocalMultiplayerConfiguration() => _type = MapElementType.LocalMultiplayerConfiguration;

    /// <summary>All races that the arcade and championship configurations use.</summary>
    public List<int> LocalMultiplayerRaces => _localMultiplayerRaces;
    public List<ArcadeConfiguration> ArcadeConfigurations => _arcadeConfigurations;
    public List<ChampionshipConfiguration> ChampionshipConfigurations => _championshipConfigurations;

    /// <summary>
    /// Searches the stored list alone, so a race that is added to an arcade or championship
    /// configuration must be added to this list too.
    /// </summary>
    public bool ContainsRace(int raceId) => _localMultiplayerRaces.Contains(raceId);
}

/// <summary>A race that can be chosen in local multiplayer, and its reverse version if there is one.</summary>
public sealed class ArcadeConfiguration : StoredRecord, MultiplayerCategoryConfiguration
{
    private const string NoName = "No Name Set";

    [DtdSerializeField]
    internal int _regularRaceUID = Element.NoId;

    /// <summary>
    /// NoId means that there is no reverse version.
    /// </summary>
    [DtdSerializeField]
    internal int _reverseRaceUID = Element.NoId;

    [DtdSerializeField]
    internal string _thumbnailSpriteIdentifier = "";

    public int RegularRaceUID => _regularRaceUID;
    public int ReverseRaceUID => _reverseRaceUID;
    public string ThumbnailSpriteIdentifier => _thumbnailSpriteIdentifier;

    /// <summary>Returns the name of the race's track.</summary>
    public string GetName()
    {
        if (MapElementCatalog.Current is not { } map)
            return "";
        // GetTrackName returns an empty string if the track is missing, so both a missing race and
        // a missing track give NoName.
        return FindRace() is not null && map.GetTrackName(_regularRaceUID) is { Length: > 0 } name ? name : NoName;
    }

    public RoadType GetRoadType() => FindRace()?.GetRoadType() ?? RoadType.Normal;

    /// <summary>
    /// Checks ContainsRace first, so an unknown ID gives null without a call to FindMapElementRace.
    /// </summary>
    private Race? FindRace() =>
        MapElementCatalog.Current is { } map && map.ContainsRace(_regularRaceUID) ? map.FindMapElementRace(_regularRaceUID) : null;
}

/// <summary>Several races whose points are added up.</summary>
public sealed class ChampionshipConfiguration : StoredRecord, MultiplayerCategoryConfiguration
{
    [DtdSerializeField]
    internal string _name = "No Name Set";

    [DtdSerializeField]
    internal List<int> _races = [];

    [DtdSerializeField]
    internal string _thumbnailSpriteIdentifier = "";

    public string Name => _name;
    public List<int> Races => _races;
    public string ThumbnailSpriteIdentifier => _thumbnailSpriteIdentifier;

    public string GetName() => _name;
}
