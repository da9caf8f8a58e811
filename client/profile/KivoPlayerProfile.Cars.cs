using QuorProfile;
using Vehicle;
using Zorvik.Common.Player;

namespace Zorvik.Kivo.Player;

// The player's own cars in the form that dealers, the world map and statistics use.
public sealed partial class KivoPlayerProfile
{
    /// <summary>Whether the cars were requested. Until then they aren't computed.</summary>
    private bool _areCarsListed;

    /// <summary>Cars that car events on the world map have lent to the player; null if there are none.</summary>
    public override List<PlayerExtraVehicle>? ExtraVehicles =>
        ReferenceEquals(Current, this) ? QuorPlayerProgressionHelper.FindProfile()?.ExtraVehicles : null;

    /// <summary>Returns the player's cars. They are unknown until the catalogs are loaded.</summary>
    public DirtyList<QuorVehicleProfile> GetCars()
    {
        if (_areCarsListed || !ReferenceEquals(Current, this) || DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is null)
            return Vehicles;
        _areCarsListed = true;
        UpdateCars();
        return Vehicles;
    }

    /// <summary>Adds a car that was bought in a car event. It replaces the default car of the same model.</summary>
    public void AddPurchasedCar(QuorVehicleProfile car)
    {
        GetCars();
        car.UniqueID = car.DescUniqueID;
        Vehicles._CleanRemoveAll(own => own.ModelDescUniqueID == car.ModelDescUniqueID);
        Vehicles._CleanAdd(car);
        RaiseVehiclesChanged(car, VehicleChange.Add);
    }

    private void OnInventoryChanged()
    {
        if (_areCarsListed && ReferenceEquals(Current, this))
            UpdateCars();
    }

    /// <summary>Updates the list of cars. Keeps the objects of cars that the player still owns.</summary>
    private void UpdateCars()
    {
        List<int> owned = InventoryHelper.GetPlayerCarModelDescriptionUids();
        Vehicles._CleanRemoveAll(car => !owned.Contains(car.ModelDescUniqueID));
        foreach (int id in owned)
        {
            if (
                Vehicles.Exists(car => car.ModelDescUniqueID == id)
                || DatabaseManager.Instance.GetCatalog<Catalog>()?.FindModelDescription(id) is not { } model
            )
                continue;
            QuorVehicleProfile car = model.CreateDefaultProfile(randomPaint: false);
            car.UniqueID = car.DescUniqueID;
            Vehicles._CleanAdd(car);
            RaiseVehiclesChanged(car, VehicleChange.Add);
        }
    }
}
