using QuorProfile;
using Zorvik.Common.Player;

namespace Jobs;

/// <summary>Provides data about jobs for screens.</summary>
public static class JobsHelper
{
    private static JobsManager? _persistentJobManager;
    private static Listeners<Action> _repairOverridesChanged;

    static JobsHelper() =>
        GameLoop.Ended += static () =>
        {
            _persistentJobManager = null;
            _repairOverridesChanged = default;
        };

    /// <summary>Never raised, because cars are always available in this game.</summary>
    public static event Action RepairOverridesChanged
    {
        add => _repairOverridesChanged.Add(value);
        remove => _repairOverridesChanged.Remove(value);
    }

    /// <summary>Always returns null, because no job makes a car unavailable in this game.</summary>
    public static IJob? FindVehicleCurrentJob(IJobsOwnerProfile? owner, QuorVehicleProfile? vehicleProfile, bool discardFinishedJob) =>
        null;

    /// <summary>Returns whether there is a jobs manager.</summary>
    public static bool TryAffectPersistentFields()
    {
        if (_persistentJobManager == null)
            _persistentJobManager = JobsManager.TryGetInstance;
        return _persistentJobManager != null;
    }
}
