/*
 * Turns the stored lists of a car into its lookups once the catalog is available. _CatalogLoaded
 * runs the steps: each kind of item is first cleaned by RemoveInvalid, then parts, paints and
 * decals are sorted into collections by Group, and these collections get their own loading call.
 * The lookups are cleared before they are filled, so loading can be repeated. Cleaning changes the
 * stored lists themselves.
 */
namespace Vehicle;

// Groups the car's items by type and target whenever the catalog is loaded. Invalid items are removed and logged.
public sealed partial class Description
{
    public void _CatalogLoaded(Catalog catalog)
    {
        CreatePartDescriptionByType(catalog);
        CreatePaintDescriptionByTarget(catalog);
        CreateDecalDescriptionByTarget(catalog);
        RemoveInvalid(_modelDescriptions);
        foreach (ModelDescription model in _modelDescriptions)
            model._CatalogLoaded(catalog, this);
        // Has to follow the cleaning of the parts, or rejected parts and their sub-parts would be
        // indexed, too.
        PopulateAllParts(catalog);
    }

    public void CreatePartDescriptionByType(Catalog catalog)
    {
        // Checked before grouping, so that each key in the loop below is a type that the catalog
        // contains.
        RemoveInvalid(_partDescriptions, part =>
            catalog.ContainsPartType(part.PartTypeUID) ? null : $"has the unknown type {part.PartTypeUID}"
        );
        Group(_partDescriptions, static part => part.PartTypeUID, PartDescriptionsByType);
        foreach ((int type, PartDescriptionCollection parts) in PartDescriptionsByType)
            parts._CatalogLoaded(catalog, this, catalog.FindPartType(type));
    }

    public void CreatePaintDescriptionByTarget(Catalog catalog)
    {
        RemoveInvalid(_paintDescriptions, static paint => paint._paintSettings is null ? "has no settings" : null);
        Group(_paintDescriptions, static paint => paint.Target, PaintDescriptionsByTarget);
        foreach (PaintDescriptionCollection paints in PaintDescriptionsByTarget.Values)
            paints._CatalogLoaded(catalog);
    }

    public void CreateDecalDescriptionByTarget(Catalog catalog)
    {
        RemoveInvalid(_decalDescriptions);
        Group(_decalDescriptions, static decal => decal.Target, DecalDescriptionsByTarget);
        foreach (DecalDescriptionCollection decals in DecalDescriptionsByTarget.Values)
            decals._CatalogLoaded(catalog);
    }

    public void PopulateAllParts(Catalog catalog)
    {
        _allPartDescriptions.Clear();
        foreach (PartDescription part in _partDescriptions)
        {
            // Ids in the list are unique by now, but a sub-part of an earlier part may already
            // hold this one. TryAdd then keeps the earlier entry, where Add would throw.
            _allPartDescriptions.TryAdd(part.UniqueID, part);
            part.PopulateWithSubParts(ref _allPartDescriptions);
        }
    }

    private static void Group<TItem, TKey, TCollection>(
        List<TItem> items,
        Func<TItem, TKey> keyOf,
        Dictionary<TKey, TCollection> collections
    )
        where TItem : class, IVehicleInstallableDescription
        where TKey : notnull
        where TCollection : LeveledCollection<TItem>, new()
    {
        // The dictionary is reused but its collections are made anew, so a collection kept from
        // before a reload is out of date.
        collections.Clear();
        foreach (TItem item in items)
        {
            if (!collections.TryGetValue(keyOf(item), out TCollection? collection))
            {
                collection = new TCollection();
                collections.Add(keyOf(item), collection);
            }
            collection.Add(item);
        }
    }

    /// <summary>Removes invalid records. Of several with the same id, the first stays.</summary>
    private void RemoveInvalid<T>(List<T> items, Func<T, string?>? findFault = null)
        where T : class, INumbered
    {
        // Ids seen so far in this list. With the ids 5, 7, 5 the third item is removed.
        var numbers = new HashSet<int>();
        items.RemoveAll(item =>
        {
            string? fault = findFault?.Invoke(item);
            // An item with another fault doesn't claim its id: if the first 5 has an unknown type,
            // a valid second 5 stays.
            if (fault is null && !numbers.Add(item.UniqueID))
                fault = "has an ID that is already in use";
            if (fault is null)
                return false;
            // Name comes from the gameplay description, so that must be set before a fault can be
            // logged.
            Logger.LogError(nameof(Description), $"{Name} : {typeof(T).Name} {item.UniqueID} {fault}");
            return true;
        });
    }
}
