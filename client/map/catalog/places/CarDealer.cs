using Purchase;
using Vehicle;
using Zorvik.Localization;
using Zorvik.Serialization;
using Cars = Vehicle.Catalog;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A showroom that sells cars. Its lists contain the IDs of car models.</summary>
public sealed class CarDealer : Level
{
    [DtdSerializeField]
    internal List<int> _baseVehicleList = [];

    [DtdSerializeField]
    internal List<int> _changingVehicleList = [];

    [DtdSerializeField]
    internal int _testDriveRaceUID;

    public CarDealer() => _type = MapElementType.CarDealer;

    public List<int> BaseVehicleList
    {
        get => _baseVehicleList;
        set => _baseVehicleList = value;
    }

    /// <summary>Cars that are only sold for a limited time.</summary>
    public List<int> ChangingVehicleList
    {
        get => _changingVehicleList;
        set => _changingVehicleList = value;
    }

    /// <summary>The race for test drives; 0 uses the one from the game's settings.</summary>
    public int TestDriveRaceUID => _testDriveRaceUID;

    /// <summary>Returns all valid models. Those in both lists appear twice.</summary>
    public List<int> GetTotalVehicleList() => [.. _baseVehicleList.Concat(_changingVehicleList).Where(static model => model >= 1)];

    public List<int> GetTotalVehicleList(SubClass subClass) =>
        [.. ListModels().Where(model => VehicleHelpers.GetVehicleModelSubClass(model) == subClass)];

    public List<int> GetTotalVehicleList(Class vehicleClass) =>
        [.. ListModels().Where(model => VehicleHelpers.GetVehicleModelClass(model) == vehicleClass)];

    /// <param name="checkVehicleExist">Skips cars that the game doesn't contain.</param>
    public List<Class> GetClassList(bool checkVehicleExist) =>
        [.. ListModels(checkVehicleExist).Select(VehicleHelpers.GetVehicleModelClass).Distinct()];

    /// <inheritdoc cref="GetClassList"/>
    public List<SubClass> GetSubClassList(bool checkVehicleExist) =>
        [.. ListModels(checkVehicleExist).Select(VehicleHelpers.GetVehicleModelSubClass).Distinct()];

    /// <inheritdoc cref="GetClassList"/>
    public List<int> GetConstructorList(bool checkVehicleExist) =>
        [.. ListModels(checkVehicleExist).Select(VehicleHelpers.GetVehicleModelConstructorId).Where(static maker => maker > 0).Distinct()];

    public string GetCategoryText(int itemCount)
    {
        if (itemCount < 1)
            return "";
        return LocalizationTools.GetText(itemCount == 1 ? "CARDEALER_CATEGORY" : "CARDEALER_CATEGORIES") + " ";
    }

    /// <param name="addCategoryText">Prefixes the list with the word for "category".</param>
    public string GetClassListString(bool addCategoryText) => Join(GetClassList(checkVehicleExist: true), addCategoryText);

    /// <inheritdoc cref="GetClassListString"/>
    public string GetSubClassListString(bool addCategoryText) => Join(GetSubClassList(checkVehicleExist: true), addCategoryText);

    /// <summary>Returns the dealer's classes, or its sub-classes if there is no more than one class.</summary>
    /// <inheritdoc cref="GetClassListString"/>
    public string GetClassOrSubClassListString(bool addCategoryText) =>
        GetClassList(checkVehicleExist: true).Count > 1 ? GetClassListString(addCategoryText) : GetSubClassListString(addCategoryText);

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.BaseVehicleList.Value] = CatalogTools.LintIntToJSONArray(_baseVehicleList);
        json[Keys.ChangeVehicleList.Value] = CatalogTools.LintIntToJSONArray(_changingVehicleList);
        return json;
    }

    private IEnumerable<int> ListModels(bool checkVehicleExist = false)
    {
        IEnumerable<int> models = GetTotalVehicleList().Where(static model => model != NoId);
        if (!checkVehicleExist)
            return models;
        return DatabaseManager.TryGetInstance?.GetCatalog<Cars>() is { } cars ? models.Where(cars.ContainsModelDescriptionId) : [];
    }

    private string Join<T>(List<T> classes, bool addCategoryText)
        where T : struct, Enum
    {
        return (addCategoryText ? GetCategoryText(classes.Count) : "")
            + string.Join(", ", classes.Order().Select(static each => $" {each}"));
    }
}
