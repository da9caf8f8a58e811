using Database;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

public sealed class KivoRnDCatalogData : IDatabaseData
{
    [DtdSerializeField] internal KivoRnDDescription? _description;

    public KivoRnDDescription? Description { get => _description; set => _description = value; }

    public Type GetCatalogType() => typeof(KivoRnDCatalog);

    public void OnPreSerialize(ICatalog catalog)
    {
    }

    public void OnPostDeserialize(ICatalog catalog)
    {
    }
}

/// <summary>Every performance part that there is.</summary>
public sealed class KivoRnDCatalog : ICatalog<KivoRnDCatalog, KivoRnDCatalogData, KivoRnDCatalogBuilder>
{
    public KivoRnDDescription? Description => _data.Description;

    public void SetDescription(KivoRnDDescription desc) => _data.Description = desc;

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

    public override IFileCategory[] GetFileCategories() => [IFileCategory.KivoResearchAndDevelopment];
}

/// <summary>Reads the records from their file.</summary>
public sealed class KivoRnDCatalogBuilder : ICatalogBuilder<KivoRnDCatalog, KivoRnDCatalogBuilder>
{
    protected override string OperationName => "Load KivoRD catalog";

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (KivoRnDCatalog)catalog;
        handlers.Add(IFileCategory.KivoResearchAndDevelopment, new CatalogBuilderGenericFileBinder<KivoRnDCatalog, KivoRnDDescription>(
            () => [own.Description!], own.SetDescription, own.RemoveDescription));
    }
}
