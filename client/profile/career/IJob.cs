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

/// <summary>How a job was ended early, if it was.</summary>
public enum JobFinishAction
{
    FastTrackFree = 0,
    FastTrackPurchased = 1,
    Cancel = 2,
    PromotionalFastTrack = 3,
    None = 4,
}

/// <summary>The kind of specialist that a job requires.</summary>
public enum Speciality
{
    None = 0,
    Mechanic = 1,
    Building = 2,
    Scientific = 3,
}

/// <summary>Where a job's name is used.</summary>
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

/// <summary>A participant in a job.</summary>
public interface IJobParticipant
{
    int GetParticipantUID();
    float GetWorkSpeed(Speciality speciality);

    /// <summary>Returns the number of places that the participant takes up.</summary>
    int GetBulk();
    JobParticipantType GetParticipantType();

    /// <summary>Returns how long the participant helps, in seconds.</summary>
    float GetParticipationDuration();

    /// <param name="resumed">Whether the participant was there before the game was started.</param>
    void DoJob(IJob job, bool resumed);
}

/// <summary>A job in which several participants can help.</summary>
public interface IMultiWorkerJob
{
    event Action<IJobParticipant> WorkerAdded;
    event Action<IJobParticipant> WorkerRemoved;

    /// <summary>The number of places for participants.</summary>
    int MaxBulk { get; }
    Speciality WorkerSpeciality { get; }

    void AddWorker(IJobParticipant participant);
    bool CanAddWorkerType(JobParticipantType participantType);
    bool CanAddWorker(IJobParticipant participant);
    void RemoveWorker(IJobParticipant removedParticipant, DateTime removeTime);
    List<QuorJobParticipantProfile> GetCurrentParticipants();
}

/// <summary>Provides a job's own price for ending it early, per unit of time.</summary>
public interface ITimeUnitDescriptionProvider
{
    /// <summary>Returns the price of a unit of time, or null to use the general price.</summary>
    TimeUnitDescription? GetTimeUnitDescription(TimeUnitDescription.TimeUnitType timeUnitType);
}

/// <summary>Work that takes some real time, for example the repair of a car.</summary>
public interface IJob
{
    /// <summary>Raised when the job has ended: true if it was completed, false if it was cancelled.</summary>
    event Action<bool> Finished;
    event Action<IJob, JobState> StateChanged;

    IJobsOwnerProfile? OwnerProfile { get; }

    /// <summary>The stored data of the job.</summary>
    QuorJobProfile? ProfileCommon { get; }
    JobType ProfileJobType { get; }

    /// <summary>How the job was ended early, if it was.</summary>
    JobFinishAction ProfileFinishAction { get; }

    /// <summary>The whole duration in seconds.</summary>
    float ProfileFullDuration { get; }
    JobState CurrentState { get; }
    Speciality RequiredSpeciality { get; }

    /// <summary>The unit of time that players buy to end the job early.</summary>
    TimeUnitDescription.TimeUnitType FastTrackTimeUnitType { get; }
    ITimeUnitDescriptionProvider? TimeUnitProvider { get; }

    /// <summary>Seconds.</summary>
    float RemainingDuration { get; }

    /// <summary>When the job ends, in the servers' time.</summary>
    DateTime EndTime { get; }

    /// <summary>Called once, right after a new job was added.</summary>
    void _OnCreation(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile, object[] args);

    /// <summary>Called once for a job that is already running.</summary>
    void _ResumeFromProfile(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile);

    /// <summary>Returns what must be paid for the job.</summary>
    QuorPurchaseContext[]? GetRequiredPurchaseContexts();

    /// <summary>Returns the purchases that become final only when the job is completed. Null if the job is free.</summary>
    QuorPurchaseContext[]? GetTerminatablePurchaseContexts();

    /// <summary>Returns whether the player gets something when the job ends.</summary>
    bool HasCollectibleRewards();
    string GetLocalizedName(JobNameFormat format);
    bool CanBeFastTracked();
    bool CanBeCanceled();

    /// <summary>Returns whether the job was completed or cancelled.</summary>
    bool IsFinished();

    /// <summary>Ends the job now. If there is a price, the player must pay it first.</summary>
    /// <param name="callback">Receives true if the job has ended, or false if the player hasn't paid.</param>
    void FastTrack(Action<bool>? callback = null);

    /// <summary>Ends the job now, free of charge.</summary>
    void PromotionalFastTrack();
    void Cancel();

    /// <summary>Removes the job and settles its payment. Called after the player has seen that the job has ended.</summary>
    void AcknowledgeCompletion(
        Action<JobFinishAction>? terminationCallback = null,
        Action<bool, List<RewardList>?>? rewardsCallback = null
    );
}
