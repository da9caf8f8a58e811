namespace Vehicle;

/// <summary>Reads cars and kinds of parts from their files.</summary>
public sealed class CatalogBuilder : ICatalogBuilder<Catalog, CatalogBuilder>
{
    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (Catalog)catalog;
        handlers.Add(IFileCategory.CarPartType,
            new CatalogBuilderGenericFileBinder<Catalog, PartType>(() => own.PartTypes, Replace, own.RemovePartType));
        handlers.Add(IFileCategory.CarDesc,
            new CatalogBuilderGenericFileBinder<Catalog, Description>(() => own.Descriptions, ReplaceCar, own.RemoveDescription));

        void Replace(PartType partType)
        {
            own.RemovePartType(partType.UniqueID);
            own.AddPartType(partType);
        }

        void ReplaceCar(Description description)
        {
            own.RemoveDescription(description.UniqueID);
            own.AddDescription(description);
        }
    }
}
