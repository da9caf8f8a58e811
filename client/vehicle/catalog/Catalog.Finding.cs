/*
 * Answers searches in the catalog by id, name, class or content. Cars, part types and crafting
 * module types are looked up directly by their id, while searches by other properties go through
 * the entries one by one. A missing entry mostly gives null, but FindPartType,
 * FindCraftingModuleType and FindCraftingSettingsByClass throw. Searches for what a car contains
 * share the private Find, which takes a condition and stops at the first car that meets it.
 */
namespace Vehicle;

// Searches return the first match in the catalog's order.
public sealed partial class Catalog
{
    /// <summary>
    /// Compares the id alone, so another object with the same id counts as contained.
    /// </summary>
    public bool ContainsDescription(Description d) => ContainsDescriptionId(d.UniqueID);

    public bool ContainsDescriptionId(int id) => _data.Descriptions.ContainsKey(id);

    /// <summary>Returns the car with this id. Logs an error if there is none.</summary>
    public Description? FindDescription(int id)
    {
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
    /// Goes by the equality of the objects, whereas the overload below goes by id.
    /// </summary>
    public bool ContainsConstructorDescription(ConstructorDescription c) => _constructorDescriptions.Contains(c);

    public bool ContainsConstructorDescription(int id) => FindConstructorDescription(id) is not null;

    public ConstructorDescription? FindConstructorDescription(int id) => _constructorDescriptions.Find(maker => maker.UniqueID == id);

    /// <summary>
    /// The name must match exactly, including upper and lower case.
    /// </summary>
    public ConstructorDescription? FindConstructorDescription(string name) => _constructorDescriptions.Find(maker => maker.Name == name);

    public List<string> GetContructorNameList() => _constructorDescriptions.ConvertAll(static maker => maker.Name);

    public bool ContainsRepairDescription(RepairDescription r) => FindRepairDescription(r.UniqueID) is not null;

    /// <summary>
    /// A direct lookup, because repairs are stored by sub-class.
    /// </summary>
    public bool ContainsRepairDescription(SubClass subClass) => _data.SubClassRepair.ContainsKey(subClass);

    public RepairDescription? FindRepairDescription(SubClass subClass) => _data.SubClassRepair.GetValueOrDefault(subClass);

    /// <summary>
    /// The id isn't the key here, so this goes through the values.
    /// </summary>
    public RepairDescription? FindRepairDescription(int id) => _data.SubClassRepair.Values.FirstOrDefault(repair => repair.UniqueID == id);

    public bool ContainsModelDescriptionId(int uniqueID) => FindDescriptionFromModelId(uniqueID) is not null;

    public Description? FindDescriptionFromModelId(int modelUniqueID) => Find(car => car.ContainsModelDescription(modelUniqueID));

    /// <summary>
    /// Asks each car in turn and returns the model itself, where FindDescriptionFromModelId returns
    /// the car around it.
    /// </summary>
    public ModelDescription? FindModelDescription(int vehicleModelDescriptionUID)
    {
        foreach (Description car in _data.Descriptions.Values)
            if (car.FindModelDescription(vehicleModelDescriptionUID) is { } model)
                return model;
        return null;
    }

    public ModelDescription? FindModelDescriptionByPurchasableBundleId(string purchasableBundleId) =>
        Models.FirstOrDefault(model => model.PurchasableBundleUniqueID == purchasableBundleId);

    /// <summary>
    /// Builds a new list on each call, which is empty if no model matches.
    /// </summary>
    public List<ModelDescription> FindAllModelDescriptionsForGivenClass(Class vehicleClass) =>
        [.. Models.Where(model => model.GameplayDescription.Class == vehicleClass)];

    public List<ModelDescription> FindAllModelDescriptionsForGivenSubClass(SubClass subClass) =>
        [.. Models.Where(model => model.GameplayDescription.SubClass == subClass)];

    // These two never find negative ids.

    public Description? GetDescriptionContainingGameplay(uint id) => Find(car => car._gameplayDescription?.UniqueID == id);

    /// <summary>
    /// A car without a physics description yields null in the comparison and so doesn't match.
    /// </summary>
    public Description? GetDescriptionContainingPhysics(uint id) => Find(car => car._physicsDescription?.UniqueID == id);

    /// <summary>
    /// Parts nested in other parts are left out. GetPartDescription can include them.
    /// </summary>
    public Description? GetDescriptionContainingPart(uint id) => Find(car => car.ContainsPartDescription((int)id, includeSubParts: false));

    public Description? GetDescriptionContainingPaint(uint id) => Find(car => car.ContainsPaintDescription((int)id));

    /// <summary>
    /// Both steps need the same includeSubParts. Otherwise the second could miss a nested part that
    /// the first one found.
    /// </summary>
    public PartDescription? GetPartDescription(uint id, bool includeSubParts) =>
        Find(car => car.ContainsPartDescription((int)id, includeSubParts))?.FindPartDescription((int)id, includeSubParts);

    public PaintDescription? GetPaintDescription(uint id) => GetDescriptionContainingPaint(id)?.FindPaintDescription((int)id);

    /// <summary>Returns the crafting settings of a model. Models without their own settings use the settings of their class.</summary>
    public CraftingSettings FindCraftingSettingsByClass(Class vehicleClass, int craftingSettingsUID) =>
        TryFindCraftingSettings(vehicleClass, craftingSettingsUID)
        ?? throw new KeyNotFoundException($"No crafting settings for cars of class {vehicleClass}");

    /// <summary>
    /// The second lookup runs if the first fails, and then overwrites the variable. Null means that
    /// neither the id nor the class has settings.
    /// </summary>
    internal CraftingSettings? TryFindCraftingSettings(Class vehicleClass, int craftingSettingsUID) =>
        _customCraftingSettings.TryGetValue(craftingSettingsUID, out CraftingSettings? own)
        || _craftingSettingsByClass.TryGetValue(vehicleClass, out own)
            ? own
            : null;

    /// <summary>
    /// Null if no car meets the condition. The search runs over the live collection, so the
    /// condition must not change the catalog.
    /// </summary>
    private Description? Find(Predicate<Description> match)
    {
        foreach (Description car in _data.Descriptions.Values)
            if (match(car))
                return car;
        return null;
    }
}
