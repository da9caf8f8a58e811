using Database;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>The data that the car catalog reads from its files.</summary>
public sealed class VehicleCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal Dictionary<int, Description> _descriptions = [];

    [DtdSerializeField]
    internal Dictionary<int, PartType> _partTypes = [];

    [DtdSerializeField]
    internal Dictionary<int, CraftingModuleType> _craftingModuleTypes = [];

    [DtdSerializeField]
    internal Dictionary<SubClass, RepairDescription> _subClassRepair = [];

    [DtdSerializeField]
    internal TemplatePaintsDescription? _templatePaintsDescription;

    public Dictionary<int, Description> Descriptions
    {
        get => _descriptions;
        set => _descriptions = value;
    }

    public Dictionary<int, PartType> PartTypes
    {
        get => _partTypes;
        set => _partTypes = value;
    }

    public Dictionary<int, CraftingModuleType> CraftingModuleTypes
    {
        get => _craftingModuleTypes;
        set => _craftingModuleTypes = value;
    }

    public Dictionary<SubClass, RepairDescription> SubClassRepair
    {
        get => _subClassRepair;
        set => _subClassRepair = value;
    }

    public TemplatePaintsDescription? TemplatePaintsDescription
    {
        get => _templatePaintsDescription;
        set => _templatePaintsDescription = value;
    }

    public Type GetCatalogType() => typeof(Catalog);

    public void OnPreSerialize(ICatalog catalog)
    {
        foreach (Description description in _descriptions.Values)
            if (description.PhysicsDescription is not null)
                description.OnPreSerialize(catalog);
    }

    public void OnPostDeserialize(ICatalog catalog)
    {
        foreach (Description description in _descriptions.Values)
            if (description.PhysicsDescription is not null)
                description.OnPostDeserialize(catalog);
    }
}
