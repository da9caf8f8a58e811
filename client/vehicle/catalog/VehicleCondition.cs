using QuorProfile;
using Zorvik.Common.Player;
using Zorvik.Serialization;

/// <summary>Checks whether the player owns certain cars or has discovered a car dealer.</summary>
public sealed class VehicleCondition : Condition
{
    public enum ValidationType
    {
        OwnCar,
        DiscoverCarDealer,
        OwnModel,
    }

    [DtdSerializeField]
    internal ValidationType _validationType;

    // The names of `_vehiclesToOwn` and `_modelsToOwn` are swapped. Stored conditions rely on this.
    [DtdSerializeField]
    internal List<int> _vehiclesToOwn = [];

    [DtdSerializeField]
    internal int _carDealerUniqueId;

    [DtdSerializeField]
    internal List<int> _modelsToOwn = [];

    public override bool Evaluate()
    {
        List<QuorVehicleProfile> cars = QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: false);
        bool holds = _validationType switch
        {
            ValidationType.OwnCar => _vehiclesToOwn.TrueForAll(model => cars.Exists(car => car.ModelDescUniqueID == model)),
            ValidationType.OwnModel => _modelsToOwn.TrueForAll(vehicle => cars.Exists(car => car.DescUniqueID == vehicle)),
            ValidationType.DiscoverCarDealer => QuorPlayerProgressionHelper.IsLevelAvailable(_carDealerUniqueId),
            _ => false,
        };
        return holds != _invertCondition;
    }
}
