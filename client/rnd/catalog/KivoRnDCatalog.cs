/*
 * Holds the single description that contains all research data, and gives access to its parts and
 * levels. The data class stores the description and edits its parts, while the catalog reads,
 * replaces and removes it through that data. Until SetDescription has run there is no description,
 * so callers should check HasDescription before they use the part and level lists.
 */
using Database;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

public sealed class KivoRnDCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal KivoRnDDescription? _description;

    public KivoRnDDescription? Description
    {
        get => _description;
        set => _description = value;
    }

    public Type GetCatalogType() => typeof(KivoRnDCatalog);

    /// <summary>Adds a part. Throws if the part exists.</summary>
    public void AddPerformancePartDesc(int uniqueID) =>
        _description!._performancePartDescs.Add(uniqueID, new PerformancePartDescription(uniqueID));

    /// <summary>
    /// Does nothing if the ID is unknown, but throws if there is no description.
    /// </summary>
    public void RemovePerformancePartDesc(int uniqueID) => _description!._performancePartDescs.Remove(uniqueID);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}

/// <summary>The parts that players can research, and their effects on cars.</summary>
public sealed class KivoRnDCatalog : ICatalog<KivoRnDCatalog, KivoRnDCatalogData, KivoRnDCatalogBuilder>
{
    public KivoRnDDescription? Description => _data.Description;

    // These throw if the catalog has no description.
    public IReadOnlyDictionary<int, PerformancePartDescription> PerformancePartDescs => Description!.PerformancePartDescs;
    public IReadOnlyList<PerformancePartUpgradeLevel> UpgradeLevels => Description!.UpgradeLevels;
    public IReadOnlyList<PerformancePartManufactureLevel> ManufactureLevels => Description!.ManufactureLevels;

    public bool HasDescription() => Description is not null;

    public void SetDescription(KivoRnDDescription desc) => _data.Description = desc;

    public bool RemoveDescription(KivoRnDDescription desc) => RemoveDescription(desc.UniqueID);

    /// <summary>Removes the description if it has this ID.</summary>
    public bool RemoveDescription(int uniqueID)
    {
        // Without a description the left side is null, which differs from any ID, so this also
        // returns false.
        if (Description?.UniqueID != uniqueID)
            return false;
        _data.Description = null;
        return true;
    }

    /// <summary>
    /// Returns null and logs an error if the ID is unknown or there is no description, so unlike
    /// the lists above it can be called before loading.
    /// </summary>
    public PerformancePartDescription? FindPerformancePartDesc(int uniqueID)
    {
        if (Description?.PerformancePartDescs.GetValueOrDefault(uniqueID) is { } found)
            return found;
        Logger.LogError(nameof(KivoRnDCatalog), $"Performance part for UID : {uniqueID} could not be found in the catalog.");
        return null;
    }

    public override void Clear()
    {
        _data.Description = null;
        // Reset together with the data, so that an emptied catalog doesn't count as loaded.
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.KivoResearchAndDevelopment];
}
