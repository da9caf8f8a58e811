using Zorvik.Common;

namespace Vehicle;

/// <summary>Contains all data about cars.</summary>
public sealed partial class Catalog : ICatalog<Catalog, VehicleCatalogData, CatalogBuilder>
{
    public static readonly Dictionary<Class, SubClass[]> ClassSubClasses = new()
    {
        [Class.A] = [SubClass.A1, SubClass.A2, SubClass.A3],
        [Class.B] = [SubClass.B1, SubClass.B2, SubClass.B3],
        [Class.C] = [SubClass.C1, SubClass.C2, SubClass.C3],
        [Class.D] = [SubClass.D1, SubClass.D2, SubClass.D3],
    };

    public static readonly Dictionary<SubClass, Class> ClassesBySubClass = ClassSubClasses
        .SelectMany(static pair => pair.Value.Select(subClass => (subClass, pair.Key)))
        .ToDictionary();

    private static readonly IFileCategory[] _fileCategories =
    [
        IFileCategory.CarPartType,
        IFileCategory.CarDesc,
        IFileCategory.CarCraftingModuleType,
        IFileCategory.CarRepairDesc,
        IFileCategory.TemplatePaintsDesc,
    ];

    // Manufacturers and crafting settings belong to the game itself, not to the catalog's files.
    [Authored]
    internal List<ConstructorDescription> _constructorDescriptions = [];

    [Authored]
    internal CraftingSettingsCollection _craftingSettingsByClass = new();

    [Authored]
    internal CustomCraftingSettingsCollection _customCraftingSettings = new();

    // Copies, so that the catalog may change during an iteration.

    public Description[] Descriptions => [.. _data.Descriptions.Values];
    public PartType[] PartTypes => [.. _data.PartTypes.Values];
    public CraftingModuleType[] CraftingModuleTypes => [.. _data.CraftingModuleTypes.Values];
    public ConstructorDescription[] ConstructorDescriptions => [.. _constructorDescriptions];
    public RepairDescription[] SubClassRepair => [.. _data.SubClassRepair.Values];

    /// <summary>All models of all cars, in order.</summary>
    public IEnumerable<ModelDescription> Models => _data.Descriptions.Values.SelectMany(static car => car._modelDescriptions);
    public CraftingSettingsCollection CraftingSettingsByClass => _craftingSettingsByClass;

    /// <summary>Crafting settings by the id to which models refer.</summary>
    public CustomCraftingSettingsCollection CustomCraftingSettings => _customCraftingSettings;

    public TemplatePaintsDescription? TemplatePaintsDescription
    {
        get => _data.TemplatePaintsDescription;
        set => _data.TemplatePaintsDescription = value;
    }

    public void AddDescription(Description d) => _data.Descriptions.Add(d.UniqueID, d);

    public void RemoveDescription(Description d) => RemoveDescription(d.UniqueID);

    public bool RemoveDescription(int id) => _data.Descriptions.RemoveInOrder(id);

    public void AddPartType(PartType p) => _data.PartTypes.Add(p.UniqueID, p);

    public void RemovePartType(PartType p) => RemovePartType(p.UniqueID);

    public bool RemovePartType(int id) => _data.PartTypes.RemoveInOrder(id);

    public void AddCraftingModuleType(CraftingModuleType m) => _data.CraftingModuleTypes.Add(m.UniqueID, m);

    public void RemoveCraftingModuleType(CraftingModuleType m) => RemoveCraftingModuleType(m.UniqueID);

    public bool RemoveCraftingModuleType(int id) => _data.CraftingModuleTypes.RemoveInOrder(id);

    public void AddConstructorDescription(ConstructorDescription c) => _constructorDescriptions.Add(c);

    public void RemoveConstructorDescription(ConstructorDescription c) => _constructorDescriptions.Remove(c);

    /// <summary>Adds the description of repairs for a sub-class of cars, or replaces the existing one.</summary>
    public void AddRepairDescription(RepairDescription r)
    {
        RemoveRepairDescription(r);
        _data.SubClassRepair.Add(r.SubClass, r);
    }

    public void RemoveRepairDescription(RepairDescription r) => _data.SubClassRepair.RemoveInOrder(r.SubClass);

    public bool RemoveRepairDescription(int id)
    {
        if (FindRepairDescription(id) is not { } repair)
            return false;
        RemoveRepairDescription(repair);
        return true;
    }

    /// <summary>Removes all cars and part types. The other data stays until its files are read again.</summary>
    public override void Clear()
    {
        _data.Descriptions.Clear();
        _data.PartTypes.Clear();
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [.. _fileCategories];

    /// <summary>Completes the part types first, because the cars need them. Removes cars of an unknown class.</summary>
    public override void RaiseLoadedEvent()
    {
        foreach (PartType partType in _data.PartTypes.Values)
            partType._CatalogLoaded(this);
        foreach (Description description in Descriptions)
        {
            if (description._gameplayDescription is { } gameplay && ClassesBySubClass.ContainsKey(gameplay.SubClass))
                continue;
            Logger.LogError(nameof(Catalog), $"Vehicle description ({description.UniqueID}) has an unknown class");
            RemoveDescription(description);
        }
        foreach (Description description in _data.Descriptions.Values)
            description._CatalogLoaded(this);
        base.RaiseLoadedEvent();
    }

    [Storable]
    public sealed class CraftingSettingsCollection : SerializableDictionary<Class, CraftingSettings>;

    [Storable]
    public sealed class CustomCraftingSettingsCollection : SerializableDictionary<int, CraftingSettings>;
}
