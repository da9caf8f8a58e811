/*
 * Finds, adds and removes the parts, paints, decals and models of a car. The stored lists hold the
 * items, while the dictionaries here are lookups derived from them when the catalog is loaded.
 * Adding changes the list alone, so a new part, paint or decal shows up in its group after the
 * next grouping. Removing one of these updates both the list and its group. Models have no groups,
 * but need a loading step of their own.
 */
namespace Vehicle;

// Items that the car can have. The collections by type and target are empty until the catalog is loaded.
public sealed partial class Description
{
    /// <summary>
    /// Parts and sub-parts by id, filled by PopulateAllParts. It can't be readonly, because it is
    /// passed by ref while sub-parts are collected.
    /// </summary>
    private Dictionary<int, PartDescription> _allPartDescriptions = [];

    public Dictionary<int, PartDescriptionCollection> PartDescriptionsByType { get; } = [];
    public Dictionary<PaintTarget, PaintDescriptionCollection> PaintDescriptionsByTarget { get; } = [];
    public Dictionary<DecalTarget, DecalDescriptionCollection> DecalDescriptionsByTarget { get; } = [];

    /// <summary>
    /// Builds a new array on each read, so a caller can remove items while looping over it, and
    /// changes to the array don't reach the car. Keep the result instead of reading the property
    /// repeatedly. The items themselves are shared with the car.
    /// </summary>
    public PartDescription[] PartDescriptions => [.. _partDescriptions];
    public PaintDescription[] PaintDescriptions => [.. _paintDescriptions];
    public DecalDescription[] DecalDescriptions => [.. _decalDescriptions];
    public ModelDescription[] ModelDescriptions => [.. _modelDescriptions];
    /// <summary>
    /// Null if the car has no models.
    /// </summary>
    public ModelDescription? FirstModelDescription => _modelDescriptions.FirstOrDefault();

    /// <param name="includeSubParts">Whether to search the sub-parts, too. Only works after the catalog is loaded.</param>
    public PartDescription? FindPartDescription(int partDescriptionUniqueID, bool includeSubParts) =>
        includeSubParts
            ? _allPartDescriptions.GetValueOrDefault(partDescriptionUniqueID)
            : _partDescriptions.FindByID(partDescriptionUniqueID);

    public bool ContainsPartDescription(int partDescriptionUniqueID, bool includeSubParts) =>
        FindPartDescription(partDescriptionUniqueID, includeSubParts) is not null;

    /// <summary>
    /// Compares by the equality of the part, not by id alone. With sub-parts it scans the
    /// dictionary's values, so the overload with an id is cheaper.
    /// </summary>
    public bool ContainsPartDescription(PartDescription description, bool includeSubParts) =>
        includeSubParts ? _allPartDescriptions.ContainsValue(description) : _partDescriptions.Contains(description);

    public void AddPartDescription(PartDescription description) => _partDescriptions.AddOrReplace(description);

    /// <summary>
    /// Unlike AddPartDescription, this also writes the car's id into the part that the caller
    /// passed.
    /// </summary>
    public void SetPartDescription(PartDescription partDescription)
    {
        AddPartDescription(partDescription);
        partDescription.VehicleUniqueID = _uniqueID;
    }

    /// <summary>
    /// An unknown id changes nothing. The part is looked up first because its type is the key of
    /// the group that it must leave.
    /// </summary>
    public void RemovePartDescription(int partDescriptionUniqueID)
    {
        if (_partDescriptions.FindByID(partDescriptionUniqueID) is { } part)
            Remove(part, _partDescriptions, part.PartTypeUID, PartDescriptionsByType);
    }

    /// <param name="includeSubParts">Has no effect, because sub-parts have no paints.</param>
    public PaintDescription? FindPaintDescription(int paintDescriptionUniqueID, bool includeSubParts = false) =>
        _paintDescriptions.FindByID(paintDescriptionUniqueID);

    public bool ContainsPaintDescription(int paintDescriptionUniqueID) => FindPaintDescription(paintDescriptionUniqueID) is not null;

    public bool ContainsPaintDescription(PaintDescription description) => _paintDescriptions.Contains(description);

    public void AddPaintDescription(PaintDescription description) => _paintDescriptions.AddOrReplace(description);

    public void SetPaintDescription(PaintDescription description)
    {
        AddPaintDescription(description);
        description.VehicleUniqueID = _uniqueID;
    }

    public void RemovePaintDescription(int paintDescriptionUniqueID)
    {
        if (FindPaintDescription(paintDescriptionUniqueID) is { } paint)
            Remove(paint, _paintDescriptions, paint.Target, PaintDescriptionsByTarget);
    }

    public DecalDescription? FindDecalDescription(int decalDescriptionUniqueID) => _decalDescriptions.FindByID(decalDescriptionUniqueID);

    public bool ContainsDecalDescription(int decalDescriptionUniqueID) => FindDecalDescription(decalDescriptionUniqueID) is not null;

    /// <summary>
    /// Asks for an equal decal, whereas the overload with an id accepts whatever decal has that
    /// number.
    /// </summary>
    public bool ContainsDecalDescription(DecalDescription description) => _decalDescriptions.Contains(description);

    public void AddDecalDescription(DecalDescription description) => _decalDescriptions.AddOrReplace(description);

    public void SetDecalDescription(DecalDescription description)
    {
        AddDecalDescription(description);
        description.VehicleUniqueID = _uniqueID;
    }

    public void RemoveDecalDescription(int decalDescriptionUniqueID)
    {
        if (FindDecalDescription(decalDescriptionUniqueID) is { } decal)
            Remove(decal, _decalDescriptions, decal.Target, DecalDescriptionsByTarget);
    }

    public ModelDescription? FindModelDescription(int modelDescriptionUniqueID) => _modelDescriptions.FindByID(modelDescriptionUniqueID);

    public bool ContainsModelDescription(int modelDescriptionUniqueID) => FindModelDescription(modelDescriptionUniqueID) is not null;

    public bool ContainsModelDescription(ModelDescription description) => _modelDescriptions.Contains(description);

    /// <summary>Adds a model, which can be used immediately.</summary>
    public void AddModelDescription(ModelDescription description)
    {
        _modelDescriptions.AddOrReplace(description);
        // A model added after loading has missed the step that _CatalogLoaded runs for the car's
        // models, so it is run here. Without a database or catalog it is skipped, and the model
        // gets it when the catalog is loaded.
        if (DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is { } catalog)
            description._CatalogLoaded(catalog, this);
    }

    /// <summary>
    /// Does the same as adding: unlike parts, paints and decals, a model isn't given the car's id
    /// here.
    /// </summary>
    public void SetModelDescription(ModelDescription description) => AddModelDescription(description);

    public void RemoveModelDescription(int modelDescriptionUniqueID) => _modelDescriptions.RemoveByID(modelDescriptionUniqueID);

    /// <summary>
    /// Takes an item out of its list and then out of its group. The caller passes the key, since it
    /// differs by kind: the type for parts, the target for paints and decals.
    /// </summary>
    private static void Remove<TItem, TKey, TCollection>(TItem item, List<TItem> items, TKey key, Dictionary<TKey, TCollection> collections)
        where TItem : class, IVehicleInstallableDescription
        where TKey : notnull
        where TCollection : LeveledCollection<TItem>
    {
        // Comes before the early return below, so that the item leaves the list even if it has no
        // group yet, as before loading.
        items.RemoveByID(item.UniqueID);
        if (!collections.TryGetValue(key, out TCollection? collection))
            return;
        collection.Remove(item.UniqueID);
        // Drops an emptied group, so that a key means at least one item. With two spoilers under
        // type 455, the first removal leaves a count of 1 and keeps the key; the second leaves 0
        // and drops it.
        if (collection.Count == 0)
            collections.RemoveInOrder(key);
    }
}
