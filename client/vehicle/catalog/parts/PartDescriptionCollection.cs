namespace Vehicle;

/// <summary>The parts of one type for a car, or for one slot of another part.</summary>
public sealed class PartDescriptionCollection : LeveledCollection<PartDescription>
{
    // The car and the type of the parts. Set once the catalog is loaded.

    public Description VehicleDescription { get; set; } = null!;
    public PartType PartType { get; set; } = null!;

    /// <summary>Influence of the parts on the car. Null if there is none.</summary>
    public PartTypeClassInfluences? PartTypeInfluences { get; set; }

    // The parent part and its slot. Null for parts of the car itself.

    public PartDescription? ParentPart { get; set; }
    public PartTypeSubPartSlot? PartTypeSubPartSlot { get; set; }

    public PartDescription? GetPartByLevel(int level) => FindByLevel(level);

    public void _CatalogLoaded(Catalog catalog, Description vehicleDescription, PartType partType)
    {
        VehicleDescription = vehicleDescription;
        PartType = partType;
        PartTypeInfluences = partType.GetDynamicInfluences(vehicleDescription.GameplayDescription.Class);
        SortByLevel();
        foreach (PartDescription part in Values)
            part._CatalogLoaded(catalog, this);
    }

    public void _CatalogLoaded(
        Catalog catalog,
        Description vehicleDescription,
        PartType partType,
        PartDescription parentPart,
        PartTypeSubPartSlot partTypeSubPartSlot
    )
    {
        ParentPart = parentPart;
        PartTypeSubPartSlot = partTypeSubPartSlot;
        _CatalogLoaded(catalog, vehicleDescription, partType);
    }
}
