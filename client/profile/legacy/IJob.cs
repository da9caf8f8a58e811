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

/// <summary>How a job ended before its time, if it did.</summary>
public enum JobFinishAction
{
    FastTrackFree = 0,
    FastTrackPurchased = 1,
    Cancel = 2,
    PromotionalFastTrack = 3,
    None = 4,
}

public enum JobParticipantType
{
    ResidentEngineer = 0,
    SocialEngineer = 1,
    TemporaryBuff = 2,
    Count = 3,
}

/// <summary>A component that does something over a span of real time.</summary>
public interface IJob
{
    /// <summary>Called once, right after a new job was added.</summary>
    void _OnCreation(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile, object[] args);
}
