using Database;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Customization;

public sealed class KivoCustomizationCatalogData : IDatabaseData
{
    [DtdSerializeField] internal KivoCustomizationDescription? _description;

    public KivoCustomizationDescription? Description { get => _description; set => _description = value; }

    public Type GetCatalogType() => typeof(KivoCustomizationCatalog);

    public void OnPreSerialize(ICatalog catalog)
    {
    }

    public void OnPostDeserialize(ICatalog catalog)
    {
    }
}

/// <summary>What players may choose for themselves and their cars.</summary>
public sealed class KivoCustomizationCatalog : ICatalog<KivoCustomizationCatalog, KivoCustomizationCatalogData, KivoCustomizationCatalogBuilder>
{
    public KivoCustomizationDescription? Description => _data.Description;

    public void SetDescription(KivoCustomizationDescription desc) => _data.Description = desc;

    /// <summary>Drops the records if they are those with this number.</summary>
    public bool RemoveDescription(int uniqueID)
    {
        if (Description?.UniqueID != uniqueID) return false;
        _data.Description = null;
        return true;
    }

    public override void Clear()
    {
        _data.Description = null;
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.KivoCustomization];
}

/// <summary>Reads the records from their file.</summary>
public sealed class KivoCustomizationCatalogBuilder : ICatalogBuilder<KivoCustomizationCatalog, KivoCustomizationCatalogBuilder>
{
    protected override string OperationName => "Load KivoCustomization catalog";

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (KivoCustomizationCatalog)catalog;
        handlers.Add(IFileCategory.KivoCustomization, new CatalogBuilderGenericFileBinder<KivoCustomizationCatalog, KivoCustomizationDescription>(
            () => [own.Description!], own.SetDescription, own.RemoveDescription));
    }
}
