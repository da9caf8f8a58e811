using Purchase;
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

public enum JobState
{
    Created = 0,
    Starting = 1,
    Processing = 2,
    Complete = 3,
    Canceled = 4,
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
    /// <summary>Whether it was done, and not given up.</summary>
    event Action<bool> Finished;
    event Action<IJob, JobState> StateChanged;

    IJobsOwnerProfile? OwnerProfile { get; }

    /// <summary>What is stored of it.</summary>
    QuorJobProfile? ProfileCommon { get; }
    JobState CurrentState { get; }

    /// <summary>Seconds.</summary>
    float RemainingDuration { get; }

    /// <summary>Called once, right after a new job was added.</summary>
    void _OnCreation(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile, object[] args);

    /// <summary>Called once for a job that runs already.</summary>
    void _ResumeFromProfile(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile);

    /// <summary>What has to be paid for it.</summary>
    QuorPurchaseContext[]? GetRequiredPurchaseContexts();

    void FastTrack();
    void Cancel();
}
