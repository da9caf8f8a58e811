/*
 * Buys one car by passing its catalog description to the base class, which takes prices and
 * rewards from it; the profile with the car's setup is carried beside it.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Common.Player;

namespace Purchase;

/// <summary>A car that the player buys as it is set up.</summary>
public sealed class QuorPurchaseContextVehicle : QuorPurchaseContext
{
    private readonly QuorVehicleProfile _vehicleProfile;
    private readonly Description _vehicleDescription;

    public QuorPurchaseContextVehicle(QuorVehicleProfile vehicleProfile, Description vehicleDescription, IJobsOwnerProfile? ownerProfile)
        : base(vehicleDescription)
    {
        (_vehicleProfile, _vehicleDescription) = (vehicleProfile, vehicleDescription);
        AddCustomData(ownerProfile);
    }

    public QuorVehicleProfile VehicleProfile => _vehicleProfile;

    /// <summary>
    /// Joins the ids of profile and description, so both must be set.
    /// </summary>
    public override string GenerateContext() => $"{_vehicleProfile.UniqueID}_{_vehicleDescription.UniqueID}";
}
