using Database;
using Zorvik.Serialization;

namespace Vehicle;

public sealed class VehicleCatalogData : IDatabaseData
{
    [DtdSerializeField] internal Dictionary<int, Description> _descriptions = [];
    [DtdSerializeField] internal Dictionary<int, PartType> _partTypes = [];

    public Dictionary<int, Description> Descriptions => _descriptions;
    public Dictionary<int, PartType> PartTypes => _partTypes;

    public Type GetCatalogType() => typeof(Catalog);

    public void OnPreSerialize(ICatalog catalog)
    {
    }

    public void OnPostDeserialize(ICatalog catalog)
    {
    }
}

/// <summary>All that cars are made of.</summary>
public sealed class Catalog : ICatalog<Catalog, VehicleCatalogData, CatalogBuilder>
{
    public static readonly Dictionary<Class, SubClass[]> ClassSubClasses = new()
    {
        [Class.A] = [SubClass.A1, SubClass.A2, SubClass.A3],
        [Class.B] = [SubClass.B1, SubClass.B2, SubClass.B3],
        [Class.C] = [SubClass.C1, SubClass.C2, SubClass.C3],
        [Class.D] = [SubClass.D1, SubClass.D2, SubClass.D3],
    };

    public static readonly Dictionary<SubClass, Class> ClassesBySubClass =
        ClassSubClasses.SelectMany(static pair => pair.Value.Select(subClass => (subClass, pair.Key))).ToDictionary();

    [Authored] internal List<ConstructorDescription> _constructorDescriptions = [];

    public Description[] Descriptions => [.. _data.Descriptions.Values];
    public PartType[] PartTypes => [.. _data.PartTypes.Values];

    /// <summary>Each model of each car, in order.</summary>
    public IEnumerable<ModelDescription> Models => _data.Descriptions.Values.SelectMany(static car => car.ModelDescriptions);

    public void AddDescription(Description description) => _data.Descriptions.Add(description.UniqueID, description);
    public bool RemoveDescription(int uniqueID) => _data.Descriptions.RemoveInOrder(uniqueID);
    public bool ContainsDescriptionId(int uniqueID) => _data.Descriptions.ContainsKey(uniqueID);

    /// <summary>None, with a line in the log, for a car that isn't there.</summary>
    public Description? FindDescription(int uniqueID)
    {
        if (_data.Descriptions.TryGetValue(uniqueID, out Description? description)) return description;
        Logger.LogError(nameof(Catalog), $"Vehicle description ({uniqueID}) not present in this catalog");
        return null;
    }

    public void AddPartType(PartType partType) => _data.PartTypes.Add(partType.UniqueID, partType);
    public bool RemovePartType(int uniqueID) => _data.PartTypes.RemoveInOrder(uniqueID);
    public bool ContainsPartType(int uniqueID) => _data.PartTypes.ContainsKey(uniqueID);
    public PartType FindPartType(int uniqueID) => _data.PartTypes[uniqueID];

    public bool ContainsModelDescriptionId(int uniqueID) => FindModelDescription(uniqueID) is not null;
    public ModelDescription? FindModelDescription(int uniqueID) => Models.FirstOrDefault(model => model.UniqueID == uniqueID);
    public Description? FindDescriptionFromModelId(int modelUniqueID) => FindModelDescription(modelUniqueID)?.VehicleDescription;

    public List<ModelDescription> FindAllModelDescriptionsForGivenClass(Class vehicleClass) =>
        [.. Models.Where(model => model.GameplayDescription.Class == vehicleClass)];

    public bool ContainsConstructorDescription(int uniqueID) => FindConstructorDescription(uniqueID) is not null;
    public ConstructorDescription? FindConstructorDescription(int uniqueID) => _constructorDescriptions.Find(maker => maker.UniqueID == uniqueID);

    public override void Clear()
    {
        _data.Descriptions.Clear();
        _data.PartTypes.Clear();
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.CarPartType, IFileCategory.CarDesc];

    public override void RaiseLoadedEvent()
    {
        foreach (Description description in _data.Descriptions.Values) description._CatalogLoaded(this);
        base.RaiseLoadedEvent();
    }
}
