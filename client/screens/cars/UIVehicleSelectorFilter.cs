/*
 * Checks a car against three lists: classes, subclasses and ids. A car must pass all three checks,
 * and an empty list passes any model. FromMapEvent fills the lists from a race event, and
 * GetCarNames turns the ids into text for display.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Catalogs;

namespace Zorvik.UI;

/// <summary>Defines which cars can be selected. Empty lists allow all.</summary>
public sealed class UIVehicleSelectorFilter
{
    private VehicleClassList _filteredClasses = new();
    private VehicleSubClassList _filteredSubClasses = new();
    private List<int> _filteredDescriptions = [];

    public VehicleClassList FilteredClasses
    {
        get => _filteredClasses;
        set => _filteredClasses = value;
    }

    public VehicleSubClassList FilteredSubClasses
    {
        get => _filteredSubClasses;
        set => _filteredSubClasses = value;
    }

    /// <summary>Ids of models or cars. The id of a car stands for all its models.</summary>
    public List<int> FilteredDescriptions
    {
        get => _filteredDescriptions;
        set => _filteredDescriptions = value;
    }

    private static Catalog? Catalog => DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();

    public static UIVehicleSelectorFilter FromMapEvent(IRaceEvent eventFilter)
    {
        // The spread creates a new list, so adding or removing ids in the filter doesn't change
        // the event.
        var filter = new UIVehicleSelectorFilter { FilteredDescriptions = [.. eventFilter.VehicleDescriptions] };
        filter.FilteredClasses.Clone(eventFilter.VehicleClasses);
        filter.FilteredSubClasses.Clone(eventFilter.VehicleSubClasses);
        return filter;
    }

    /// <summary>
    /// A profile whose model description isn't found is refused, even if all lists are empty.
    /// </summary>
    public bool Validates(QuorVehicleProfile vehicleProfile) =>
        vehicleProfile.FindModelDescription() is { } model && ValidatesClass(model) && ValidatesSubClass(model) && ValidatesModel(model);

    public bool ValidatesClass(ModelDescription modelDesc) =>
        FilteredClasses.Count == 0 || FilteredClasses.Contains(modelDesc.GameplayDescription.Class);

    public bool ValidatesSubClass(ModelDescription modelDesc) =>
        FilteredSubClasses.Count == 0 || FilteredSubClasses.Contains(modelDesc.GameplayDescription.SubClass);

    /// <summary>
    /// Looks for the model's own id first and only then for the id of its car. If the list holds
    /// car 7 and model 31 belongs to that car, 31 isn't in the list but the catalog leads to 7, so
    /// the model passes. Without a catalog, only ids of models can match.
    /// </summary>
    public bool ValidatesModel(ModelDescription modelDesc)
    {
        if (FilteredDescriptions.Count == 0 || FilteredDescriptions.Contains(modelDesc.UniqueID))
            return true;
        return Catalog?.FindDescriptionFromModelId(modelDesc.UniqueID) is { } car && FilteredDescriptions.Contains(car.UniqueID);
    }

    /// <summary>Returns the names of the required cars, separated by commas.</summary>
    internal string GetCarNames()
    {
        // An id can mean a car or a model, so both lookups are tried in turn. Ids without a name
        // are left out, and a name shared by several ids appears once.
        IEnumerable<string?> names = FilteredDescriptions.Select(static id =>
            VehicleHelpers.Find(id)?.Name ?? Catalog?.FindModelDescription(id)?.GetLocalizedName()
        );
        return string.Join(", ", names.OfType<string>().Distinct());
    }
}
