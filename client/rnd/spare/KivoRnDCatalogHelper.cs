namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Lists of the parts by category and rarity. They are cached until the game ends, even if the catalog changes.</summary>
public static class KivoRnDCatalogHelper
{
    private static readonly Dictionary<PartCategory, IReadOnlyList<PerformancePartDescription>> _categoryFilteredPartDescs = [];
    private static readonly Dictionary<PartRarity, IReadOnlyList<PerformancePartDescription>> _rarityFilteredPartDescs = [];

    static KivoRnDCatalogHelper() =>
        GameLoop.Ended += static () =>
        {
            _categoryFilteredPartDescs.Clear();
            _rarityFilteredPartDescs.Clear();
        };

    public static KivoRnDCatalog? Catalog => RnDHelpers.Catalog;

    public static IReadOnlyList<PerformancePartDescription> GetAllPartsForCategory(PartCategory category) =>
        Find(_categoryFilteredPartDescs, category, part => part.Category == category);

    public static IReadOnlyList<PerformancePartDescription> GetAllPartsForRarity(PartRarity rarity) =>
        Find(_rarityFilteredPartDescs, rarity, part => part.Rarity == rarity);

    /// <summary>Returns the matching parts and caches them. Caches nothing before the catalog is loaded.</summary>
    private static IReadOnlyList<PerformancePartDescription> Find<T>(
        Dictionary<T, IReadOnlyList<PerformancePartDescription>> lists,
        T key,
        Func<PerformancePartDescription, bool> isWanted
    )
        where T : notnull
    {
        if (lists.TryGetValue(key, out IReadOnlyList<PerformancePartDescription>? cached))
            return cached;
        if (Catalog?.Description is not { } description)
            return [];
        IReadOnlyList<PerformancePartDescription> found = [.. description.PerformancePartDescs.Values.Where(isWanted)];
        lists[key] = found;
        return found;
    }
}
