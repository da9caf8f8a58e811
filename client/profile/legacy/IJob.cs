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

/// <summary>Who does a job.</summary>
public enum Speciality
{
    None = 0,
    Mechanic = 1,
    Building = 2,
    Scientific = 3,
}

/// <summary>Where a job's name stands.</summary>
public enum JobNameFormat
{
    InPhrase = 0,
}

public enum JobParticipantType
{
    ResidentEngineer = 0,
    SocialEngineer = 1,
    TemporaryBuff = 2,
    Count = 3,
}

/// <summary>Somebody or something that helps with a job.</summary>
public interface IJobParticipant
{
    int GetParticipantUID();
    float GetWorkSpeed(Speciality speciality);

    /// <summary>How many the participant counts for.</summary>
    int GetBulk();
    JobParticipantType GetParticipantType();

    /// <summary>Seconds.</summary>
    float GetParticipationDuration();

    /// <param name="resumed">He was there before the game was started.</param>
    void DoJob(IJob job, bool resumed);
}

/// <summary>A job at which several can help.</summary>
public interface IMultiWorkerJob
{
    event Action<IJobParticipant> WorkerAdded;
    event Action<IJobParticipant> WorkerRemoved;

    /// <summary>How many helpers there is room for.</summary>
    int MaxBulk { get; }
    Speciality WorkerSpeciality { get; }

    void AddWorker(IJobParticipant participant);
    bool CanAddWorkerType(JobParticipantType participantType);
    bool CanAddWorker(IJobParticipant participant);
    void RemoveWorker(IJobParticipant removedParticipant, DateTime removeTime);
    List<QuorJobParticipantProfile> GetCurrentParticipants();
}

/// <summary>Knows what the time of its jobs costs, where that differs from all others.</summary>
public interface ITimeUnitDescriptionProvider
{
    /// <summary>None where its jobs cost what others do.</summary>
    TimeUnitDescription? GetTimeUnitDescription(TimeUnitDescription.TimeUnitType timeUnitType);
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
    JobType ProfileJobType { get; }

    /// <summary>How it was ended before its time, if it was.</summary>
    JobFinishAction ProfileFinishAction { get; }

    /// <summary>Seconds that it takes as a whole.</summary>
    float ProfileFullDuration { get; }
    JobState CurrentState { get; }
    Speciality RequiredSpeciality { get; }

    /// <summary>What one buys who doesn't want to wait for it.</summary>
    TimeUnitDescription.TimeUnitType FastTrackTimeUnitType { get; }
    ITimeUnitDescriptionProvider? TimeUnitProvider { get; }

    /// <summary>Seconds.</summary>
    float RemainingDuration { get; }

    /// <summary>On the servers' clock.</summary>
    DateTime EndTime { get; }

    /// <summary>Called once, right after a new job was added.</summary>
    void _OnCreation(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile, object[] args);

    /// <summary>Called once for a job that runs already.</summary>
    void _ResumeFromProfile(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile);

    /// <summary>What has to be paid for it.</summary>
    QuorPurchaseContext[]? GetRequiredPurchaseContexts();

    /// <summary>The part of it that is paid for good only when the job is done; null when it costs nothing.</summary>
    QuorPurchaseContext[]? GetTerminatablePurchaseContexts();

    /// <summary>Whether its end gives the player something.</summary>
    bool HasCollectibleRewards();
    string GetLocalizedName(JobNameFormat format);
    bool CanBeFastTracked();
    bool CanBeCanceled();

    /// <summary>Done, or given up.</summary>
    bool IsFinished();

    /// <summary>Ends it now. Whoever has to pay for that and doesn't, goes on waiting.</summary>
    /// <param name="callback">Told whether it was paid for, or cost nothing.</param>
    void FastTrack(Action<bool>? callback = null);

    /// <summary>Ends it now as a present.</summary>
    void PromotionalFastTrack();
    void Cancel();

    /// <summary>The player knows that it has ended: it goes, and the services hear what becomes of what he has paid.</summary>
    void AcknowledgeCompletion(Action<JobFinishAction>? terminationCallback = null, Action<bool, List<RewardList>?>? rewardsCallback = null);
}
