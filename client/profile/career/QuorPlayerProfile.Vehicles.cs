using Jobs;
using QuorProfile;

// Cars, including lent ones, and the jobs that are done on them.
public partial class QuorPlayerProfile
{
    private int _nextVehicleUID;
    private List<PlayerExtraVehicle>? _extraVehicles;

    public override List<PlayerExtraVehicle>? ExtraVehicles => _extraVehicles;

    /// <summary>Reads the player's cars and skips unreadable ones. If no car can be read, the existing cars are kept.</summary>
    public bool SetVehiclesFromJSON(JSONNode? vehiclesJson)
    {
        if (vehiclesJson is null)
            return false;
        if (vehiclesJson.Count == 0)
            return true;
        if (!QuorVehicleProfile.TryReplace(Vehicles, vehiclesJson, out bool areRead))
            return false;
        IsDefaultVehicleProfile = false;
        if (_nextVehicleUID != 0)
            return areRead;
        _nextVehicleUID = ComputeNextVehicleUIDFromVehicles();
        _SetDirtyField(QuorProfileFieldsFlag.NextVehicleUID);
        return areRead;
    }

    /// <summary>
    /// Reads the player's jobs. Keeps jobs of unsupported types as plain records, and skips unreadable jobs. Returns false in both cases.
    /// </summary>
    public bool SetJobProfilesFromJSON(JSONNode? jobsJson) => JobsManager.ReadProfiles(jobsJson, JobProfiles);

    public int ComputeNextVehicleUIDFromVehicles() => Vehicles.Count == 0 ? 0 : Vehicles.ConvertAll(static car => car.UniqueID).Max() + 1;

    public int AllocateNextVehicleUID()
    {
        _SetDirtyField(QuorProfileFieldsFlag.NextVehicleUID);
        return _nextVehicleUID++;
    }

    public void AddVehicleProfile(QuorVehicleProfile vehicle)
    {
        if (vehicle.UniqueID == QuorVehicleProfile.NoUniqueID)
            vehicle.UniqueID = AllocateNextVehicleUID();
        Vehicles.Add(vehicle);
        RaiseVehiclesChanged(vehicle, VehicleChange.Add);
    }

    public void AddExtraVehicle(PlayerExtraVehicle extra)
    {
        (_extraVehicles ??= []).Add(extra);
        RaiseVehiclesChanged(extra.VehicleProfile!, VehicleChange.AddAsExtra);
    }

    /// <param name="delete">Whether to also notify listeners and delete `extra`. Otherwise, the car is only removed from the list.</param>
    public bool RemoveExtraVehicle(PlayerExtraVehicle extra, bool delete)
    {
        if (_extraVehicles?.Remove(extra) != true)
            return false;
        if (_extraVehicles.Count == 0)
            _extraVehicles = null;
        if (!delete)
            return true;
        RaiseVehiclesChanged(extra.VehicleProfile!, VehicleChange.RemovedFromExtra);
        extra.Delete();
        return true;
    }
}
