using QuorProfile;
using Zorvik.Common.Player;

namespace Jobs;

/// <summary>What screens ask about jobs.</summary>
public static class JobsHelper
{
    private static JobsManager? _persistentJobManager;
    private static Listeners<Action> _repairOverridesChanged;

    static JobsHelper() => GameLoop.Ended += static () => (_persistentJobManager, _repairOverridesChanged) = (null, default);

    /// <summary>Cars are never out of action in this game, so nobody raises it.</summary>
    public static event Action RepairOverridesChanged { add => _repairOverridesChanged.Add(value); remove => _repairOverridesChanged.Remove(value); }

    /// <summary>What is being done to a car now. In this game nothing takes it away from its driver.</summary>
    public static IJob? FindVehicleCurrentJob(IJobsOwnerProfile? owner, QuorVehicleProfile? vehicleProfile, bool discardFinishedJob) => null;

    /// <summary>Whether there is somebody who keeps jobs.</summary>
    public static bool TryAffectPersistentFields()
    {
        if (_persistentJobManager == null) _persistentJobManager = JobsManager.TryGetInstance;
        return _persistentJobManager != null;
    }
}
