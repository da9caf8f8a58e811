using Zorvik.Serialization;

namespace Vehicle;

/// <summary>A car of the catalog, with all that it can have.</summary>
public sealed class Description : IUnique
{
    [DtdSerializeField] internal int _uniqueID;
    [DtdSerializeField] internal string _hierarchyBundlePath = "";
    [DtdSerializeField] internal List<PartDescription> _partDescriptions = [];
    [DtdSerializeField] internal GameplayDescription _gameplayDescription = new();
    [DtdSerializeField] internal List<PaintDescription> _paintDescriptions = [];
    [DtdSerializeField] internal List<ModelDescription> _modelDescriptions = [];

    public int UniqueID => _uniqueID;
    public string Name => _gameplayDescription.Name;

    /// <summary>Where the car's model is.</summary>
    public string HierarchyBundlePath => _hierarchyBundlePath;
    public GameplayDescription GameplayDescription => _gameplayDescription;

    /// <summary>Known once the catalog is loaded.</summary>
    public Dictionary<int, PartDescriptionCollection> PartDescriptionsByType { get; } = [];
    public PaintDescription[] PaintDescriptions => [.. _paintDescriptions];
    public ModelDescription[] ModelDescriptions => [.. _modelDescriptions];

    public PaintDescription? FindPaintDescription(int paintDescriptionUniqueID) =>
        _paintDescriptions.Find(paint => paint.UniqueID == paintDescriptionUniqueID);

    public bool ContainsModelDescription(int modelDescriptionUniqueID) => FindModelDescription(modelDescriptionUniqueID) is not null;

    public ModelDescription? FindModelDescription(int modelDescriptionUniqueID) =>
        _modelDescriptions.Find(model => model.UniqueID == modelDescriptionUniqueID);

    /// <summary>A part of a type that the catalog lacks is left out.</summary>
    public void _CatalogLoaded(Catalog catalog)
    {
        PartDescriptionsByType.Clear();
        foreach (IGrouping<int, PartDescription> parts in _partDescriptions.GroupBy(static part => part.PartTypeUID))
        {
            if (!catalog.ContainsPartType(parts.Key))
            {
                Logger.LogError(nameof(Description), $"{Name} has parts of the unknown type {parts.Key}");
                continue;
            }
            var collection = new PartDescriptionCollection(catalog.FindPartType(parts.Key), parts);
            foreach (PartDescription part in collection.Parts) part.PartCollection = collection;
            PartDescriptionsByType.Add(parts.Key, collection);
        }
        foreach (ModelDescription model in _modelDescriptions) model.VehicleDescription = this;
    }
}
