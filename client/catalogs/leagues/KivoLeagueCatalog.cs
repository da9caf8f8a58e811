/*
 * Holds the league list and the league settings, and turns a number of cups into a league.
 * KivoLeagueCatalogData keeps the two records, and the catalog reads and replaces them through
 * _data, so both properties are null until they are set. GetLeagueByCupsPoints searches the
 * leagues, compares the found index with EliteLeagueIndex in the configuration, and for the elite
 * league searches its tiers too.
 */
using Database;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.League;

public sealed class KivoLeagueCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal KivoLeagueDescription? _description;

    [DtdSerializeField]
    internal KivoLeagueConfiguration? _configuration;

    public KivoLeagueDescription? Description
    {
        get => _description;
        set => _description = value;
    }

    public KivoLeagueConfiguration? Configuration
    {
        get => _configuration;
        set => _configuration = value;
    }

    public Type GetCatalogType() => typeof(KivoLeagueCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}

/// <summary>The leagues, in which players rise by winning duels.</summary>
public sealed partial class KivoLeagueCatalog : ICatalog<KivoLeagueCatalog, KivoLeagueCatalogData, KivoLeagueCatalogBuilder>
{
    /// <summary>
    /// Must stay -1, because FindStep passes on the -1 that List.FindIndex returns for no match,
    /// and GetLeagueByCupsPoints compares it with this constant.
    /// </summary>
    private const int None = -1;

    public KivoLeagueDescription? Description => _data.Description;
    public KivoLeagueConfiguration? Configuration => _data.Configuration;

    public bool HasDescription() => Description is not null;

    public bool HasConfiguration() => Configuration is not null;

    public void SetDescription(KivoLeagueDescription desc) => _data.Description = desc;

    public void SetConfiguration(KivoLeagueConfiguration conf) => _data.Configuration = conf;

    public bool RemoveDescription(KivoLeagueDescription desc) => RemoveDescription(desc.UniqueID);

    public bool RemoveConfiguration(KivoLeagueConfiguration conf) => RemoveConfiguration(conf.UniqueID);

    /// <summary>Removes the description of all leagues if it has this ID.</summary>
    public bool RemoveDescription(int uniqueID)
    {
        // Without a description the left side is null, which differs from any int, so the method
        // returns false.
        if (Description?.UniqueID != uniqueID)
            return false;
        _data.Description = null;
        return true;
    }

    public bool RemoveConfiguration(int uniqueID)
    {
        if (Configuration?.UniqueID != uniqueID)
            return false;
        _data.Configuration = null;
        return true;
    }

    /// <summary>Removes the leagues, but not the tiers of the elite league or the configuration.</summary>
    public override void Clear()
    {
        Description?.Clear();
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.KivoLeague, IFileCategory.KivoLeagueConfiguration];

    /// <summary>
    /// Returns the league for a number of cups, or the tier within the elite league. `leagueTier` and `eliteLeagueTier` are the indices of both, or
    /// -1 if there is none.
    /// </summary>
    public ILeagueElement? GetLeagueByCupsPoints(int cupsPoints, out int leagueTier, out int eliteLeagueTier)
    {
        leagueTier = FindStep(Description?._leagues, cupsPoints);
        eliteLeagueTier = None;
        // An index other than None can only come from a list that exists, which is why the null
        // warnings are suppressed here.
        ILeagueElement? found = leagueTier == None ? null : Description!._leagues![leagueTier];
        bool isElite = leagueTier == (Configuration?.EliteLeagueIndex ?? None);
        if (isElite)
        {
            eliteLeagueTier = FindStep(Description?._eliteLeagues, cupsPoints);
            // If no tier matches, the result of the league search stays in place, and the caller
            // sees -1 in eliteLeagueTier.
            if (eliteLeagueTier != None)
                found = Description!._eliteLeagues![eliteLeagueTier];
        }
        if (leagueTier == None)
            Logger.LogError(nameof(KivoLeagueCatalog), $"No league matching cups points ({cupsPoints}) was found.");
        else if (isElite && eliteLeagueTier == None)
            Logger.LogError(nameof(KivoLeagueCatalog), $"No elite league matching cups points ({cupsPoints}) was found.");
        return found;
    }

    private static int FindStep<T>(List<T>? steps, int cupsPoints)
        where T : ILeagueElement
    {
        // Takes the first entry whose minimum is reached, so the list must run from the highest
        // minimum to the lowest. With minimums of 300, 100 and 0, 150 cups give index 1; in the
        // opposite order they would give 0.
        return steps?.FindIndex(step => step.MinCupsPoints <= cupsPoints) ?? None;
    }
}
