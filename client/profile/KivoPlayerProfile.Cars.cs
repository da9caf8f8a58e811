using QuorProfile;
using Vehicle;
using Zorvik.Common.Player;

namespace Zorvik.Kivo.Player;

// The driver's own cars as dealers, the world map and statistics know cars: one for each that his inventory holds.
public sealed partial class KivoPlayerProfile
{
    /// <summary>Somebody wants to know them. Until then they cost nothing.</summary>
    private bool _areCarsListed;

    /// <summary>Car events lend them, and those belong to the world map.</summary>
    public override List<PlayerExtraVehicle>? ExtraVehicles => ReferenceEquals(Current, this) ? QuorPlayerProgressionHelper.FindProfile()?.ExtraVehicles : null;

    /// <summary>Before the catalogs are loaded nobody knows which cars there are.</summary>
    public DirtyList<QuorVehicleProfile> GetCars()
    {
        if (_areCarsListed || !ReferenceEquals(Current, this) || DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is null) return Vehicles;
        _areCarsListed = true;
        UpdateCars();
        return Vehicles;
    }

    /// <summary>A car that was bought elsewhere comes to him as it is, in place of the one that his inventory stands for.</summary>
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
        if (_areCarsListed && ReferenceEquals(Current, this)) UpdateCars();
    }

    /// <summary>Cars that the player still has stay the same objects.</summary>
    private void UpdateCars()
    {
        List<int> owned = InventoryHelper.GetPlayerCarModelDescriptionUids();
        Vehicles._CleanRemoveAll(car => !owned.Contains(car.ModelDescUniqueID));
        foreach (int id in owned)
        {
            if (Vehicles.Exists(car => car.ModelDescUniqueID == id)
                || DatabaseManager.Instance.GetCatalog<Catalog>()?.FindModelDescription(id) is not { } model) continue;
            QuorVehicleProfile car = model.CreateDefaultProfile(randomPaint: false);
            car.UniqueID = car.DescUniqueID;
            Vehicles._CleanAdd(car);
            RaiseVehiclesChanged(car, VehicleChange.Add);
        }
    }
}
