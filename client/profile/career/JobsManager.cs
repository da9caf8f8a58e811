using Database;
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Jobs;

public enum JobAddedEventType
{
    /// <summary>A new job.</summary>
    Created = 0,

    /// <summary>The job was running before the game was started.</summary>
    Resumed = 1,
}

/// <summary>
/// Manages the timed jobs of each owner, and computes the price of ending a job early. The jobs of an owner are components of one scene object.
/// </summary>
public sealed class JobsManager : Singleton<JobsManager>
{
    /// <summary>The component type for each type of job.</summary>
    public static readonly Dictionary<JobType, Type> BehaviourTypes = [];

    /// <summary>The record type in which each type of job is stored.</summary>
    public static readonly Dictionary<JobType, Type> ProfileTypes = [];

    // The last part of a job can be skipped for free. Its length is a fraction of the job's duration, limited to a range in seconds.
    [Authored]
    internal float _freeAccelerateTimeRatio = 0.05f;

    [Authored]
    internal float _minFreeAccelerateTime = 30f;

    [Authored]
    internal float _maxFreeAccelerateTime = 900f;

    /// <summary>Paid units of time per second.</summary>
    [Authored]
    internal float _inverseTimeUnit = 1f / 60f;

    // Waiting time when a building is put up again: a fraction of its original time, plus some seconds.
    [Authored]
    internal float _buildingsRedeploymentLinearCoef;

    [Authored]
    internal float _buildingsRedeploymentLinearOrigin = 60f;

    private readonly Dictionary<IJobsOwnerProfile, Entry> _owners = new(ReferenceEqualityComparer.Instance);
    private TimeUnitDescription? _defaultTimePurchasable;
    private TimeUnitDescription? _repairTimePurchasable;
    private Listeners<Action<IJob, JobAddedEventType>> _jobAdded;
    private Listeners<Action<IJob>> _jobRemoved;
    private Listeners<Action<IJob, IJobParticipant>> _participantAddedToJob;
    private Listeners<Action<IJob, bool>> _jobFinished;

    public event Action<IJob, JobAddedEventType> JobAdded
    {
        add => _jobAdded.Add(value);
        remove => _jobAdded.Remove(value);
    }

    /// <summary>Raised when the job and its record were removed.</summary>
    public event Action<IJob> JobRemoved
    {
        add => _jobRemoved.Add(value);
        remove => _jobRemoved.Remove(value);
    }

    public event Action<IJob, IJobParticipant> ParticipantAddedToJob
    {
        add => _participantAddedToJob.Add(value);
        remove => _participantAddedToJob.Remove(value);
    }

    /// <summary>Raised when a job has ended. The value is true if the job was completed, and false if it was cancelled.</summary>
    public event Action<IJob, bool> JobFinished
    {
        add => _jobFinished.Add(value);
        remove => _jobFinished.Remove(value);
    }

    private sealed record Entry(SceneObject Container, List<IJob> CurrentJobs);

    public float FreeAccelerateTimeRatio
    {
        get => _freeAccelerateTimeRatio;
        set => _freeAccelerateTimeRatio = value;
    }

    public float MinFreeAccelerateTime
    {
        get => _minFreeAccelerateTime;
        set => _minFreeAccelerateTime = value;
    }

    public float MaxFreeAccelerateTime
    {
        get => _maxFreeAccelerateTime;
        set => _maxFreeAccelerateTime = value;
    }

    public float BuildingsRedeploymentLinearCoef
    {
        get => _buildingsRedeploymentLinearCoef;
        set => _buildingsRedeploymentLinearCoef = value;
    }

    public float BuildingsRedeploymentLinearOrigin
    {
        get => _buildingsRedeploymentLinearOrigin;
        set => _buildingsRedeploymentLinearOrigin = value;
    }

    /// <summary>Seconds in a paid unit of time.</summary>
    public int TimeUnitLength
    {
        get => (int)MathF.Round(1f / _inverseTimeUnit);
        set => _inverseTimeUnit = 1f / value;
    }

    public static QuorJobProfile InstantiateProfile(JobType type) => (QuorJobProfile)Activator.CreateInstance(ProfileTypes[type])!;

    /// <param name="newProfile">The record for the job's type, or a plain record if the type isn't supported.</param>
    public static bool InstantiateProfile(JSONNode? json, out QuorJobProfile newProfile)
    {
        newProfile = new QuorJobProfile();
        if (json?[Keys.JobType.Value] is not { } kind)
            return false;
        try
        {
            newProfile = InstantiateProfile((JobType)kind.AsInt);
            return true;
        }
        catch (Exception error) when (error is KeyNotFoundException or MissingMethodException or InvalidCastException)
        {
            Log.Error($"Failed instantiate specialized job profile ! Error = {error.Message}", error);
            return false;
        }
    }

    /// <summary>Replaces an owner's jobs. An unreadable one doesn't affect the others.</summary>
    internal static bool ReadProfiles(JSONNode? json, DirtyList<QuorJobProfile> jobs)
    {
        if (json is not JSONArray entries)
            return false;
        bool areRead = true;
        jobs.Clear();
        foreach (JSONNode? node in entries)
        {
            areRead &= InstantiateProfile(node, out QuorJobProfile job);
            if (job.SetFromJSON(node))
                jobs._CleanAdd(job);
            else
                areRead = false;
        }
        return areRead;
    }

    public bool KnowsOwner(IJobsOwnerProfile owner) => _owners.ContainsKey(owner);

    /// <summary>Replaces the owner's jobs with new ones from the stored records. Records of unsupported jobs are kept.</summary>
    public void PopulateFromProfile(IJobsOwnerProfile owner)
    {
        ClearJobs(owner);
        var container = new SceneObject(NameContainer(owner));
        container.Transform.SetParent(Transform, keepWorldPlace: false);
        _owners.Add(owner, new Entry(container, []));
        foreach (QuorJobProfile record in owner.JobProfiles.ToArray())
        {
            if (AddTypedJob(owner, record) is not { } job)
                continue;
            job._ResumeFromProfile(owner, record);
            FireJobAddedEvent(job, JobAddedEventType.Resumed);
        }
    }

    public void ClearJobs(IJobsOwnerProfile owner)
    {
        if (!_owners.Remove(owner, out Entry? entry))
            return;
        entry.CurrentJobs.Clear();
        Destroy(entry.Container);
    }

    /// <summary>Adds the component for a job record to a registered owner. Returns null for types that the game doesn't support.</summary>
    public IJob? AddTypedJob(IJobsOwnerProfile owner, QuorJobProfile jobProfile)
    {
        Entry entry = _owners[owner];
        if (!BehaviourTypes.TryGetValue(jobProfile.JobType, out Type? behaviour))
        {
            Logger.LogWarning(nameof(JobsManager), $"Jobs of the type {jobProfile.JobType} aren't supported.");
            return null;
        }
        if (entry.Container.AddComponent(behaviour) is not IJob job)
            return null;
        entry.CurrentJobs.Add(job);
        return job;
    }

    public T? _CreatePlayerProfileJob<T>(IJobsOwnerProfile owner, QuorJobProfile jobProfile, object[] args)
        where T : class
    {
        IJob? job = AddTypedJob(owner, jobProfile);
        job?._OnCreation(owner, jobProfile, args);
        return job as T;
    }

    public void FireJobAddedEvent(IJob job, JobAddedEventType kind) => _jobAdded.Alive?.Invoke(job, kind);

    /// <summary>Adds an owner's jobs to a list.</summary>
    /// <param name="discardStartingJobs">Whether to remove jobs that aren't running yet from the whole list.</param>
    public void RetrieveJobs(IJobsOwnerProfile owner, ref List<IJob> jobs, bool discardStartingJobs)
    {
        if (!_owners.TryGetValue(owner, out Entry? entry))
            return;
        jobs.AddRange(entry.CurrentJobs);
        if (discardStartingJobs)
            jobs.RemoveAll(static job => job.CurrentState is JobState.Created or JobState.Starting);
    }

    /// <summary>Returns the units of time that the player has to pay to end a job now.</summary>
    /// <param name="seconds">The remaining seconds.</param>
    /// <param name="baseDuration">The whole duration in seconds.</param>
    /// <param name="ignoreFreeTime">Whether the last part of the job, which is normally free, has to be paid too.</param>
    public int ComputePayingTimeUnit(float seconds, float baseDuration, bool ignoreFreeTime)
    {
        if (GameManager.TryGetInstance?.HasPermissions(GamePermissionFlags.MustPayFastTrack) != true)
            return 0;
        float free = ignoreFreeTime
            ? 0f
            : Math.Clamp(_freeAccelerateTimeRatio * baseDuration, _minFreeAccelerateTime, _maxFreeAccelerateTime);
        return seconds <= free ? 0 : Math.Max(1, (int)MathF.Ceiling((seconds - free) * _inverseTimeUnit));
    }

    /// <summary>Returns the item for buying one unit of time.</summary>
    /// <param name="provider">Set for jobs with a price of their own.</param>
    public TimeUnitDescription? GetTimePurchasable(TimeUnitDescription.TimeUnitType type, ITimeUnitDescriptionProvider? provider) =>
        provider?.GetTimeUnitDescription(type)
        ?? type switch
        {
            TimeUnitDescription.TimeUnitType.Repair => _repairTimePurchasable,
            TimeUnitDescription.TimeUnitType.Default => _defaultTimePurchasable,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };

    /// <summary>Returns how many units of time the player has to pay to end a job now.</summary>
    /// <param name="cost">The total price of these units. Empty if ending the job is free.</param>
    public int ComputeFastTrackCost(IJob job, ref ConsumablesDictionary cost)
    {
        cost.Clear();
        if (GenerateFastTrackPurchaseContext(job) is not { } time)
            return 0;
        cost = time.GetPrices(disregardPurchaseHistory: false);
        return time.Count;
    }

    /// <summary>Returns a purchase of the remaining time; null if it is free.</summary>
    public QuorPurchaseContext? GenerateFastTrackPurchaseContext(IJob job) =>
        GenerateFastTrackPurchaseContext(
            job.RemainingDuration,
            job.ProfileFullDuration,
            job.FastTrackTimeUnitType,
            job.TimeUnitProvider,
            ignoreFreeTime: false,
            job.OwnerProfile
        );

    public QuorPurchaseContext? GenerateFastTrackPurchaseContext(
        float seconds,
        float baseDuration,
        TimeUnitDescription.TimeUnitType type,
        ITimeUnitDescriptionProvider? provider,
        bool ignoreFreeTime,
        IJobsOwnerProfile? owner
    ) =>
        ComputePayingTimeUnit(seconds, baseDuration, ignoreFreeTime) is >= 1 and var units
            ? new QuorPurchaseContext(GetTimePurchasable(type, provider), units, instantPurchase: true, owner)
            : null;

    /// <summary>Returns the seconds for putting up a building again.</summary>
    public float ComputeBuildingRedeploymentDuration(float baseDuration) =>
        MathF.Min(baseDuration, _buildingsRedeploymentLinearCoef * baseDuration + _buildingsRedeploymentLinearOrigin);

    /// <summary>Called after the payment for a new job. If the payment has failed, the job is removed.</summary>
    public void _FinalizeJobCreation(bool success, IJob job)
    {
        if (!success)
        {
            _RemoveJob(job);
            return;
        }
        if (job.ProfileCommon is { } record)
            job.OwnerProfile?.JobProfiles.Add(record);
        FireJobAddedEvent(job, JobAddedEventType.Created);
    }

    public void _RemoveJob(IJob job)
    {
        if (job.OwnerProfile is not { } owner || !_owners.TryGetValue(owner, out Entry? entry) || !entry.CurrentJobs.Remove(job))
            return;
        if (job.ProfileCommon is { } record && owner.JobProfiles.Remove(record))
            Utils.InvokeEach(_jobRemoved.Alive, handler => handler(job));
        Destroy(job as Component);
    }

    public void _ThrowJobFinishedEvent(IJob job) => _jobFinished.Alive?.Invoke(job, job.CurrentState == JobState.Complete);

    public void _ThrowParticipantAddedToJobEvent(IJob job, IJobParticipant participant) =>
        _participantAddedToJob.Alive?.Invoke(job, participant);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameStarted += OnGameStarted;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (GameManager.TryGetInstance is { } game)
            game.GameStarted -= OnGameStarted;
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= ReadTimePurchasables;
        foreach (IJobsOwnerProfile owner in _owners.Keys.ToArray())
            ClearJobs(owner);
        _defaultTimePurchasable = null;
        _repairTimePurchasable = null;
    }

    /// <summary>Returns the name of the object that contains an owner's jobs. Uses the public ID, because the login must stay secret.</summary>
    private static string NameContainer(IJobsOwnerProfile owner)
    {
        string player = owner.RootPlayerProfile?.PublicId ?? "";
        return owner is QuorPlayerProfile ? $"{player} Jobs" : $"{player} - {owner.GetType().Name} Jobs";
    }

    private void OnGameStarted()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            PopulateFromProfile(player);
        if (DatabaseManager.TryGetInstance is not { } database)
            return;
        if (database.IsDatabaseLoaded)
            ReadTimePurchasables();
        else
            database.LoadedEvent += ReadTimePurchasables;
    }

    internal void ReadTimePurchasables()
    {
        if (DatabaseManager.TryGetInstance is not { } database)
            return;
        database.LoadedEvent -= ReadTimePurchasables;
        PurchaseDescription? prices = database.GetCatalog<PurchaseCatalog>()?.Description;
        _defaultTimePurchasable = prices?.GetCustom<TimeUnitDescription>((int)TimeUnitDescription.TimeUnitType.Default);
        _repairTimePurchasable = prices?.GetCustom<TimeUnitDescription>((int)TimeUnitDescription.TimeUnitType.Repair);
    }
}
