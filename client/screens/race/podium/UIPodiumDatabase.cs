using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>The scenery and background of a podium.</summary>
[Storable]
public sealed class UIPodiumDatabaseEntry
{
    /// <summary>This entry is used for competitions whose background has this text in its name.</summary>
    [Authored]
    internal string _eventBackgroundTag = "Generic_";

    // Paths in bundles, or empty.
    [Authored]
    internal string _setBundlePath = "";

    [Authored]
    internal string _backgroundBundlePath = "";

    public string EventBackgroundTag => _eventBackgroundTag;
    public string SetBundlePath => _setBundlePath;
    public string BackgroundBundlePath => _backgroundBundlePath;
}

/// <summary>Selects the podium for a competition.</summary>
public sealed class UIPodiumDatabase : DataAsset
{
    [Authored]
    internal ChampionshipDiapoNames? _diapoNamesDataAsset;

    /// <summary>The first entry that matches the competition is used. The last entry is the fallback.</summary>
    [Authored]
    internal List<UIPodiumDatabaseEntry> _entries = [];

    public ChampionshipDiapoNames? DiapoNamesDataAsset => _diapoNamesDataAsset;
    public List<UIPodiumDatabaseEntry> Entries => _entries;

    public UIPodiumDatabaseEntry FindBestPodiumEntry(Event? endingCompetition)
    {
        string background =
            endingCompetition is null || _diapoNamesDataAsset == null
                ? ""
                : _diapoNamesDataAsset.GetBackgroundSpriteName(endingCompetition.DiapoBackground);
        return _entries.Find(entry => background.Contains(entry._eventBackgroundTag, StringComparison.Ordinal)) ?? _entries[^1];
    }
}
