/*
 * Gives access to the one customization description that is loaded, and registers how its file is
 * handled. The catalog keeps the description in _data, and the properties that expose its
 * collections are null while there is none. The builder registers a binder for the
 * KivoCustomization category, whose callbacks read, set and remove the description of that same
 * catalog. Clear drops the description and marks the catalog as not loaded.
 */
using System.Diagnostics.CodeAnalysis;

namespace Zorvik.Kivo.Catalogs.Customization;

/// <summary>Customization options for players and their cars.</summary>
public sealed class KivoCustomizationCatalog
    : ICatalog<KivoCustomizationCatalog, KivoCustomizationCatalogData, KivoCustomizationCatalogBuilder>
{
    public KivoCustomizationDescription? Description
    {
        get => _data?.Description;
        set => _data.Description = value;
    }

    public Dictionary<int, MasterLiveryDescription>? MasterLiveriesDescs => Description?.MasterLiveriesDescs;
    public List<KivoCustomizationColorDescription>? MasterLiveryColorsDescs => Description?.MasterLiveryColorsDescs;
    public Dictionary<int, KivoStickerDescription>? StickerDescs => Description?.StickersDescs;

    public bool HasDescription() => Description is not null;

    public void SetDescription(KivoCustomizationDescription desc) => _data.Description = desc;

    /// <summary>Removes the description if it has this id. Returns whether it was removed.</summary>
    public bool RemoveDescription(int uniqueID)
    {
        // Without a description the left side is null, which differs from any id, so the result is
        // false. If description 7 is loaded, removing 8 leaves it in place.
        if (Description?.UniqueID != uniqueID)
            return false;
        _data.Description = null;
        return true;
    }

    /// <summary>Finds the first colour with this id. Returns false if there is none.</summary>
    public static bool TryGetColorDesc(
        int colorId,
        List<KivoCustomizationColorDescription> colorDescs,
        [NotNullWhen(true)] out KivoCustomizationColorDescription? colorDesc
    )
    {
        // If two colours share id 4, this returns the earlier one, whereas
        // KivoCustomizationDescription.TryGetColor returns the later one.
        colorDesc = colorDescs.Find(color => color.UniqueID == colorId);
        return colorDesc is not null;
    }

    public override void Clear()
    {
        _data.Description = null;
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.KivoCustomization];
}

/// <summary>Loads the catalog from its file.</summary>
public sealed class KivoCustomizationCatalogBuilder : ICatalogBuilder<KivoCustomizationCatalog, KivoCustomizationCatalogBuilder>
{
    protected override string OperationName => "Load KivoCustomization catalog";

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (KivoCustomizationCatalog)catalog;
        // The callbacks look up the description when they are called, so they see one that is set
        // after this registration. Add throws if the category already has a handler.
        handlers.Add(
            IFileCategory.KivoCustomization,
            new CatalogBuilderGenericFileBinder<KivoCustomizationCatalog, KivoCustomizationDescription>(
                () => [own.Description!],
                own.SetDescription,
                own.RemoveDescription
            )
        );
    }
}
