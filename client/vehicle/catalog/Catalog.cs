/*
 * Keeps the game's cars, part types, crafting modules, repairs, manufacturers and crafting
 * settings, and answers searches in them. Data from the catalog's files sits in _data, by id or,
 * for repairs, by sub-class, while manufacturers and crafting settings have their own fields. Once
 * the files are read, RaiseLoadedEvent must run: it completes the part types, drops cars without a
 * known class and completes the remaining cars. Clear empties the cars and part types before
 * another load. Most searches return null if nothing matches.
 */
using Zorvik.Common;

namespace Vehicle;

/// <summary>Contains all data about cars.</summary>
public sealed class Catalog : ICatalog<Catalog, VehicleCatalogData, CatalogBuilder>
{
    /// <summary>
    /// Also decides which cars survive loading: RaiseLoadedEvent removes cars whose sub-class isn't
    /// listed here.
    /// </summary>
    public static readonly Dictionary<Class, SubClass[]> ClassSubClasses = new()
    {
        [Class.A] = [SubClass.A1, SubClass.A2, SubClass.A3],
        [Class.B] = [SubClass.B1, SubClass.B2, SubClass.B3],
        [Class.C] = [SubClass.C1, SubClass.C2, SubClass.C3],
        [Class.D] = [SubClass.D1, SubClass.D2, SubClass.D3],
    };

    /// <summary>
    /// The table above turned round, so that A1 leads to A. It must stay below that table, because
    /// static fields are initialised in the order of the text. A sub-class listed under two classes
    /// would make ToDictionary throw.
    /// </summary>
    public static readonly Dictionary<SubClass, Class> ClassesBySubClass = ClassSubClasses
        .SelectMany(static pair => pair.Value.Select(subClass => (subClass, pair.Key)))
        .ToDictionary();

    /// <summary>
    /// Shared by all catalogs, so GetFileCategories hands out copies.
    /// </summary>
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

    /// <summary>
    /// The fallback for models whose id has no entry in the custom settings.
    /// </summary>
    [Authored]
    internal CraftingSettingsCollection _craftingSettingsByClass = new();

    /// <summary>
    /// Searched before the settings by class, so an entry here takes precedence.
    /// </summary>
    [Authored]
    internal CustomCraftingSettingsCollection _customCraftingSettings = new();

    // Copies, so that the catalog may change during an iteration.

    public Description[] Descriptions => [.. _data.Descriptions.Values];
    /// <summary>
    /// Each access builds a new array, so store the result before using it repeatedly in a loop.
    /// </summary>
    public PartType[] PartTypes => [.. _data.PartTypes.Values];
    public CraftingModuleType[] CraftingModuleTypes => [.. _data.CraftingModuleTypes.Values];
    public ConstructorDescription[] ConstructorDescriptions => [.. _constructorDescriptions];
    public RepairDescription[] SubClassRepair => [.. _data.SubClassRepair.Values];

    /// <summary>All models of all cars, in order.</summary>
    public IEnumerable<ModelDescription> Models => _data.Descriptions.Values.SelectMany(static car => car._modelDescriptions);
    /// <summary>
    /// The collection itself and not a copy, so changes made through it affect the catalog.
    /// </summary>
    public CraftingSettingsCollection CraftingSettingsByClass => _craftingSettingsByClass;

    /// <summary>Crafting settings by the id to which models refer.</summary>
    public CustomCraftingSettingsCollection CustomCraftingSettings => _customCraftingSettings;

    /// <summary>
    /// Kept in _data with the other file contents, and null if there is none. Clear doesn't reset
    /// it.
    /// </summary>
    public TemplatePaintsDescription? TemplatePaintsDescription
    {
        get => _data.TemplatePaintsDescription;
        set => _data.TemplatePaintsDescription = value;
    }

    /// <summary>
    /// The id at this moment becomes the key by which the car is found and removed later.
    /// </summary>
    public void AddDescription(Description d) => _data.Descriptions.Add(d.UniqueID, d);

    /// <summary>
    /// Removes whichever car is stored under this id, even if it is a different object.
    /// </summary>
    public void RemoveDescription(Description d) => RemoveDescription(d.UniqueID);

    public bool RemoveDescription(int id) => _data.Descriptions.RemoveInOrder(id);

    public void AddPartType(PartType p) => _data.PartTypes.Add(p.UniqueID, p);

    public void RemovePartType(PartType p) => RemovePartType(p.UniqueID);

    public bool RemovePartType(int id) => _data.PartTypes.RemoveInOrder(id);

    public void AddCraftingModuleType(CraftingModuleType m) => _data.CraftingModuleTypes.Add(m.UniqueID, m);

    public void RemoveCraftingModuleType(CraftingModuleType m) => RemoveCraftingModuleType(m.UniqueID);

    public bool RemoveCraftingModuleType(int id) => _data.CraftingModuleTypes.RemoveInOrder(id);

    /// <summary>
    /// Doesn't check for duplicates. With two equal ids, the searches return the one added first.
    /// </summary>
    public void AddConstructorDescription(ConstructorDescription c) => _constructorDescriptions.Add(c);

    public void RemoveConstructorDescription(ConstructorDescription c) => _constructorDescriptions.Remove(c);

    /// <summary>Adds the description of repairs for a sub-class of cars, or replaces the existing one.</summary>
    public void AddRepairDescription(RepairDescription r)
    {
        // Frees the sub-class before the new entry is added, even if the existing description has
        // another id.
        RemoveRepairDescription(r);
        _data.SubClassRepair.Add(r.SubClass, r);
    }

    /// <summary>
    /// Goes by the sub-class and not the id, so it also removes a different description stored for
    /// the same sub-class.
    /// </summary>
    public void RemoveRepairDescription(RepairDescription r) => _data.SubClassRepair.RemoveInOrder(r.SubClass);

    /// <summary>
    /// Has to find the description first, since its sub-class is the key. Returns false if no
    /// description has this id.
    /// </summary>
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
        // Marks the catalog as not loaded, since its cars and part types are gone.
        IsCatalogLoaded = false;
    }

    /// <summary>
    /// A new array on each call, so that a caller's changes don't reach the shared list.
    /// </summary>
    public override IFileCategory[] GetFileCategories() => [.. _fileCategories];

    /// <summary>Completes the part types first, because the cars need them. Removes cars of an unknown class.</summary>
    public override void RaiseLoadedEvent()
    {
        // Runs over the live collection, so completing a part type must not add others to the
        // catalog.
        foreach (PartType partType in _data.PartTypes.Values)
            partType._CatalogLoaded(this);
        // Uses the copy from the property, because the loop removes cars from the collection.
        foreach (Description description in Descriptions)
        {
            // A car without any gameplay description is also logged and removed.
            if (description._gameplayDescription is { } gameplay && ClassesBySubClass.ContainsKey(gameplay.SubClass))
                continue;
            Logger.LogError(nameof(Catalog), $"Vehicle description ({description.UniqueID}) has an unknown class");
            RemoveDescription(description);
        }
        // Comes after the removal, so that each car completed here has a gameplay description and
        // a known class.
        foreach (Description description in _data.Descriptions.Values)
            description._CatalogLoaded(this);
        // Comes last, so that the base class continues with completed data.
        base.RaiseLoadedEvent();
    }

    /// <summary>
    /// Two objects with the same id are treated as the same car.
    /// </summary>
    public bool ContainsDescription(Description d) => ContainsDescriptionId(d.UniqueID);

    public bool ContainsDescriptionId(int id) => _data.Descriptions.ContainsKey(id);

    /// <summary>Returns the car with this id. Logs an error if there is none.</summary>
    public Description? FindDescription(int id)
    {
        // To test for a car that may be missing, use ContainsDescriptionId, which doesn't log an
        // error.
        if (_data.Descriptions.TryGetValue(id, out Description? description))
            return description;
        Logger.LogError(nameof(Catalog), $"Vehicle description ({id}) not present in this catalog");
        return null;
    }

    // These two throw if the id doesn't exist, so check first.

    public PartType FindPartType(int id) => _data.PartTypes[id];

    public CraftingModuleType FindCraftingModuleType(int id) => _data.CraftingModuleTypes[id];

    public bool ContainsPartType(int id) => _data.PartTypes.ContainsKey(id);

    public bool ContainsPartType(PartType p) => ContainsPartType(p.UniqueID);

    public bool ContainsCraftingModuleType(int id) => _data.CraftingModuleTypes.ContainsKey(id);

    public bool ContainsCraftingModuleType(CraftingModuleType m) => ContainsCraftingModuleType(m.UniqueID);

    /// <summary>
    /// Uses the equality of the objects. The overload with an id finds any manufacturer with that
    /// id.
    /// </summary>
    public bool ContainsConstructorDescription(ConstructorDescription c) => _constructorDescriptions.Contains(c);

    public bool ContainsConstructorDescription(int id) => FindConstructorDescription(id) is not null;

    public ConstructorDescription? FindConstructorDescription(int id) => _constructorDescriptions.Find(maker => maker.UniqueID == id);

    /// <summary>
    /// An exact comparison that respects case. With equal names, the first manufacturer is
    /// returned.
    /// </summary>
    public ConstructorDescription? FindConstructorDescription(string name) => _constructorDescriptions.Find(maker => maker.Name == name);

    /// <summary>
    /// A new list in the order of the manufacturers, which callers may change freely.
    /// </summary>
    public List<string> GetContructorNameList() => _constructorDescriptions.ConvertAll(static maker => maker.Name);

    /// <summary>
    /// True if any stored description has this id, even one for another sub-class.
    /// </summary>
    public bool ContainsRepairDescription(RepairDescription r) => FindRepairDescription(r.UniqueID) is not null;

    public bool ContainsRepairDescription(SubClass subClass) => _data.SubClassRepair.ContainsKey(subClass);

    /// <summary>
    /// Null if the sub-class has no repairs.
    /// </summary>
    public RepairDescription? FindRepairDescription(SubClass subClass) => _data.SubClassRepair.GetValueOrDefault(subClass);

    /// <summary>
    /// Goes through the values, because they are stored by sub-class and not by id.
    /// </summary>
    public RepairDescription? FindRepairDescription(int id) => _data.SubClassRepair.Values.FirstOrDefault(repair => repair.UniqueID == id);

    public bool ContainsModelDescriptionId(int uniqueID) => FindDescriptionFromModelId(uniqueID) is not null;

    /// <summary>
    /// Returns the car that owns the model. FindModelDescription returns the model.
    /// </summary>
    public Description? FindDescriptionFromModelId(int modelUniqueID) => Find(car => car.ContainsModelDescription(modelUniqueID));

    /// <summary>
    /// Leaves the search to each car and stops at the first that returns a model.
    /// </summary>
    public ModelDescription? FindModelDescription(int vehicleModelDescriptionUID)
    {
        foreach (Description car in _data.Descriptions.Values)
            if (car.FindModelDescription(vehicleModelDescriptionUID) is { } model)
                return model;
        return null;
    }

    /// <summary>
    /// Null if no model belongs to this bundle. If several do, the first is returned.
    /// </summary>
    public ModelDescription? FindModelDescriptionByPurchasableBundleId(string purchasableBundleId) =>
        Models.FirstOrDefault(model => model.PurchasableBundleUniqueID == purchasableBundleId);

    /// <summary>
    /// Compares the class stored with each model and doesn't consult ClassesBySubClass.
    /// </summary>
    public List<ModelDescription> FindAllModelDescriptionsForGivenClass(Class vehicleClass) =>
        [.. Models.Where(model => model.GameplayDescription.Class == vehicleClass)];

    public List<ModelDescription> FindAllModelDescriptionsForGivenSubClass(SubClass subClass) =>
        [.. Models.Where(model => model.GameplayDescription.SubClass == subClass)];

    // These two never find negative ids.

    public Description? GetDescriptionContainingGameplay(uint id) => Find(car => car._gameplayDescription?.UniqueID == id);

    /// <summary>
    /// Cars without a physics description are passed over, because null equals no id.
    /// </summary>
    public Description? GetDescriptionContainingPhysics(uint id) => Find(car => car._physicsDescription?.UniqueID == id);

    /// <summary>
    /// Considers top-level parts alone, so a nested part gives null here.
    /// </summary>
    public Description? GetDescriptionContainingPart(uint id) => Find(car => car.ContainsPartDescription((int)id, includeSubParts: false));

    public Description? GetDescriptionContainingPaint(uint id) => Find(car => car.ContainsPaintDescription((int)id));

    /// <summary>
    /// Finds the car first and then asks it for the part, with the same choice about nested parts
    /// in both steps. Null if no car has it.
    /// </summary>
    public PartDescription? GetPartDescription(uint id, bool includeSubParts) =>
        Find(car => car.ContainsPartDescription((int)id, includeSubParts))?.FindPartDescription((int)id, includeSubParts);

    /// <summary>
    /// Takes two steps, first the car and then its paint. Null if no car has the paint.
    /// </summary>
    public PaintDescription? GetPaintDescription(uint id) => GetDescriptionContainingPaint(id)?.FindPaintDescription((int)id);

    /// <summary>Returns the crafting settings of a model. Models without their own settings use the settings of their class.</summary>
    public CraftingSettings FindCraftingSettingsByClass(Class vehicleClass, int craftingSettingsUID) =>
        TryFindCraftingSettings(vehicleClass, craftingSettingsUID)
        ?? throw new KeyNotFoundException($"No crafting settings for cars of class {vehicleClass}");

    /// <summary>
    /// For class B and id 7, the entry for 7 is returned if there is one, otherwise the entry for
    /// B, otherwise null. FindCraftingSettingsByClass turns that null into an exception.
    /// </summary>
    internal CraftingSettings? TryFindCraftingSettings(Class vehicleClass, int craftingSettingsUID) =>
        _customCraftingSettings.TryGetValue(craftingSettingsUID, out CraftingSettings? own)
        || _craftingSettingsByClass.TryGetValue(vehicleClass, out own)
            ? own
            : null;

    /// <summary>Returns the first match in the catalog's order.</summary>
    private Description? Find(Predicate<Description> match)
    {
        // Runs over the live collection without copying it, so the condition must leave the
        // catalog unchanged.
        foreach (Description car in _data.Descriptions.Values)
            if (match(car))
                return car;
        return null;
    }

    [Storable]
    public sealed class CraftingSettingsCollection : SerializableDictionary<Class, CraftingSettings>;

    [Storable]
    public sealed class CustomCraftingSettingsCollection : SerializableDictionary<int, CraftingSettings>;
}
