using QuorProfile;
using Zorvik.Common.Player;

/// <summary>How the player's own or lent cars have changed.</summary>
public enum VehicleChange
{
    Add = 0,
    AddAsExtra = 1,
    RemovedFromExtra = 2,
}

/// <summary>A car that is lent to the player.</summary>
public class PlayerExtraVehicle(QuorVehicleProfile vehicleProfile, IJobsOwnerProfile? ownerProfile)
{
    public QuorVehicleProfile? VehicleProfile { get; private set; } = vehicleProfile;

    public IJobsOwnerProfile? OwnerProfile { get; private set; } = ownerProfile;

    public virtual void Delete()
    {
        VehicleProfile = null;
        OwnerProfile = null;
    }
}
