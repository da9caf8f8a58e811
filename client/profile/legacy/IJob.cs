using QuorProfile;
using Zorvik.Common.Player;

namespace Jobs;

public enum JobType
{
    None = 0,
    Construction = 1,
    VehiclePimping = 2,
    Repair = 3,
    Training = 4,
    VehiclePainting = 5,
    Recreative = 6,
    Count = 7,
}

/// <summary>A component that does something over a span of real time.</summary>
public interface IJob
{
    /// <summary>Called once, right after a new job was added.</summary>
    void _OnCreation(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile, object[] args);
}
