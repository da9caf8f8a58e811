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

    /// <summary>The job ran before the game was started.</summary>
    Resumed = 1,
}

/// <summary>Keeps the timed jobs of each owner, below an object of their own, and knows what it costs to end one before its time.</summary>
public sealed class JobsManager : Singleton<JobsManager>
{
    /// <summary>The component that does a kind of job.</summary>
    public static readonly Dictionary<JobType, Type> BehaviourTypes = [];

    /// <summary>The record in which a kind of job is stored.</summary>
    public static readonly Dictionary<JobType, Type> ProfileTypes = [];

    // Whoever waits for the last moments of a job needn't pay for them: a part of the whole, within these seconds.
    [Authored] internal float _freeAccelerateTimeRatio = 0.05f, _minFreeAccelerateTime = 30f, _maxFreeAccelerateTime = 900f;

    /// <summary>Paid units of time in a second.</summary>
    [Authored] internal float _inverseTimeUnit = 1f / 60f;

    // What of a building's time has to be waited for when it is put up again: a part of it, and some seconds.
    [Authored] internal float _buildingsRedeploymentLinearCoef, _buildingsRedeploymentLinearOrigin = 60f;

    private readonly Dictionary<IJobsOwnerProfile, Entry> _owners = new(ReferenceEqualityComparer.Instance);
    private TimeUnitDescription? _defaultTimePurchasable, _repairTimePurchasable;
    private Listeners<Action<IJob, JobAddedEventType>> _jobAdded;
    private Listeners<Action<IJob>> _jobRemoved;
    private Listeners<Action<IJob, IJobParticipant>> _participantAddedToJob;
    private Listeners<Action<IJob, bool>> _jobFinished;

    public event Action<IJob, JobAddedEventType> JobAdded { add => _jobAdded.Add(value); remove => _jobAdded.Remove(value); }

    /// <summary>The job's record is gone, too.</summary>
    public event Action<IJob> JobRemoved { add => _jobRemoved.Add(value); remove => _jobRemoved.Remove(value); }
    public event Action<IJob, IJobParticipant> ParticipantAddedToJob { add => _participantAddedToJob.Add(value); remove => _participantAddedToJob.Remove(value); }

    /// <summary>Told whether it was done, and not given up.</summary>
    public event Action<IJob, bool> JobFinished { add => _jobFinished.Add(value); remove => _jobFinished.Remove(value); }

    private sealed record Entry(SceneObject Container, List<IJob> CurrentJobs);

    public float FreeAccelerateTimeRatio { get => _freeAccelerateTimeRatio; set => _freeAccelerateTimeRatio = value; }
    public float MinFreeAccelerateTime { get => _minFreeAccelerateTime; set => _minFreeAccelerateTime = value; }
    public float MaxFreeAccelerateTime { get => _maxFreeAccelerateTime; set => _maxFreeAccelerateTime = value; }
    public float BuildingsRedeploymentLinearCoef { get => _buildingsRedeploymentLinearCoef; set => _buildingsRedeploymentLinearCoef = value; }
    public float BuildingsRedeploymentLinearOrigin { get => _buildingsRedeploymentLinearOrigin; set => _buildingsRedeploymentLinearOrigin = value; }

    /// <summary>Seconds that are paid for together.</summary>
    public int TimeUnitLength { get => (int)MathF.Round(1f / _inverseTimeUnit); set => _inverseTimeUnit = 1f / value; }

    public static QuorJobProfile InstantiateProfile(JobType type) => (QuorJobProfile)Activator.CreateInstance(ProfileTypes[type])!;

    /// <param name="newProfile">Of a kind that this game doesn't know, the plain record. The answer is false then.</param>
    public static bool InstantiateProfile(JSONNode? json, out QuorJobProfile newProfile)
    {
        newProfile = new QuorJobProfile();
        if (json?[Keys.JobType.Value] is not { } kind) return false;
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

    /// <summary>Takes the place of an owner's jobs. One that can't be read costs no other.</summary>
    internal static bool ReadProfiles(JSONNode? json, DirtyList<QuorJobProfile> jobs)
    {
        if (json is not JSONArray told) return false;
        bool areRead = true;
        jobs.Clear();
        foreach (JSONNode? node in told)
        {
            areRead &= InstantiateProfile(node, out QuorJobProfile job);
            if (job.SetFromJSON(node)) jobs._CleanAdd(job);
            else areRead = false;
        }
        return areRead;
    }

    public bool KnowsOwner(IJobsOwnerProfile owner) => _owners.ContainsKey(owner);

    /// <summary>Takes up the jobs of an owner as his records tell them, in place of earlier ones. One that nobody can do stays a record.</summary>
    public void PopulateFromProfile(IJobsOwnerProfile owner)
    {
        ClearJobs(owner);
        var container = new SceneObject(NameContainer(owner));
        container.Transform.SetParent(Transform, keepWorldPlace: false);
        _owners.Add(owner, new Entry(container, []));
        foreach (QuorJobProfile record in owner.JobProfiles.ToArray())
        {
            if (AddTypedJob(owner, record) is not { } job) continue;
            job._ResumeFromProfile(owner, record);
            FireJobAddedEvent(job, JobAddedEventType.Resumed);
        }
    }

    public void ClearJobs(IJobsOwnerProfile owner)
    {
        if (!_owners.Remove(owner, out Entry? entry)) return;
        entry.CurrentJobs.Clear();
        Destroy(entry.Container);
    }

    /// <summary>Adds the component for a job record to an owner that is known here; none for a kind of job that the game doesn't have.</summary>
    public IJob? AddTypedJob(IJobsOwnerProfile owner, QuorJobProfile jobProfile)
    {
        Entry entry = _owners[owner];
        if (!BehaviourTypes.TryGetValue(jobProfile.JobType, out Type? behaviour))
        {
            Logger.LogWarning(nameof(JobsManager), $"Nobody can do a job of the type {jobProfile.JobType}.");
            return null;
        }
        if (entry.Container.AddComponent(behaviour) is not IJob job) return null;
        entry.CurrentJobs.Add(job);
        return job;
    }

    public T? _CreatePlayerProfileJob<T>(IJobsOwnerProfile owner, QuorJobProfile jobProfile, object[] args) where T : class
    {
        IJob? job = AddTypedJob(owner, jobProfile);
        job?._OnCreation(owner, jobProfile, args);
        return job as T;
    }

    public void FireJobAddedEvent(IJob job, JobAddedEventType kind) => _jobAdded.Alive?.Invoke(job, kind);

    /// <summary>Adds an owner's jobs to a list.</summary>
    /// <param name="discardStartingJobs">Takes those that don't run yet out of the whole list.</param>
    public void RetrieveJobs(IJobsOwnerProfile owner, ref List<IJob> jobs, bool discardStartingJobs)
    {
        if (!_owners.TryGetValue(owner, out Entry? entry)) return;
        jobs.AddRange(entry.CurrentJobs);
        if (discardStartingJobs) jobs.RemoveAll(static job => job.CurrentState is JobState.Created or JobState.Starting);
    }

    /// <summary>Units of time that the player would have to pay for to end a job now.</summary>
    /// <param name="seconds">That are left of it.</param>
    /// <param name="baseDuration">Seconds that it takes as a whole.</param>
    /// <param name="ignoreFreeTime">The last moments are paid for like all others.</param>
    public int ComputePayingTimeUnit(float seconds, float baseDuration, bool ignoreFreeTime)
    {
        if (GameManager.TryGetInstance?.HasPermissions(GamePermissionFlags.MustPayFastTrack) != true) return 0;
        float free = ignoreFreeTime ? 0f : Math.Clamp(_freeAccelerateTimeRatio * baseDuration, _minFreeAccelerateTime, _maxFreeAccelerateTime);
        return seconds <= free ? 0 : Math.Max(1, (int)MathF.Ceiling((seconds - free) * _inverseTimeUnit));
    }

    /// <summary>What one unit of time is bought as.</summary>
    /// <param name="provider">Jobs that have a price of their own bring it.</param>
    public TimeUnitDescription? GetTimePurchasable(TimeUnitDescription.TimeUnitType type, ITimeUnitDescriptionProvider? provider) =>
        provider?.GetTimeUnitDescription(type) ?? type switch
        {
            TimeUnitDescription.TimeUnitType.Repair => _repairTimePurchasable,
            TimeUnitDescription.TimeUnitType.Default => _defaultTimePurchasable,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };

    /// <summary>Answers the units of time, and what they cost together.</summary>
    public int ComputeFastTrackCost(IJob job, ref ConsumablesDictionary cost)
    {
        cost.Clear();
        if (GenerateFastTrackPurchaseContext(job) is not { } time) return 0;
        cost = time.GetPrices(disregardPurchaseHistory: false);
        return time.Count;
    }

    /// <summary>The time that is left, as something to buy; null when it costs nothing.</summary>
    public QuorPurchaseContext? GenerateFastTrackPurchaseContext(IJob job) => GenerateFastTrackPurchaseContext(
        job.RemainingDuration, job.ProfileFullDuration, job.FastTrackTimeUnitType, job.TimeUnitProvider, ignoreFreeTime: false, job.OwnerProfile);

    public QuorPurchaseContext? GenerateFastTrackPurchaseContext(float seconds, float baseDuration, TimeUnitDescription.TimeUnitType type,
        ITimeUnitDescriptionProvider? provider, bool ignoreFreeTime, IJobsOwnerProfile? owner) =>
        ComputePayingTimeUnit(seconds, baseDuration, ignoreFreeTime) is >= 1 and var units
            ? new QuorPurchaseContext(GetTimePurchasable(type, provider), units, instantPurchase: true, owner) : null;

    /// <summary>Seconds that it takes to put up a building again.</summary>
    public float ComputeBuildingRedeploymentDuration(float baseDuration) =>
        MathF.Min(baseDuration, _buildingsRedeploymentLinearCoef * baseDuration + _buildingsRedeploymentLinearOrigin);

    /// <summary>A job that nobody has paid for is gone.</summary>
    public void _FinalizeJobCreation(bool success, IJob job)
    {
        if (!success)
        {
            _RemoveJob(job);
            return;
        }
        if (job.ProfileCommon is { } record) job.OwnerProfile?.JobProfiles.Add(record);
        FireJobAddedEvent(job, JobAddedEventType.Created);
    }

    public void _RemoveJob(IJob job)
    {
        if (job.OwnerProfile is not { } owner || !_owners.TryGetValue(owner, out Entry? entry) || !entry.CurrentJobs.Remove(job)) return;
        if (job.ProfileCommon is { } record && owner.JobProfiles.Remove(record)) Utils.InvokeEach(_jobRemoved.Alive, handler => handler(job));
        Destroy(job as Component);
    }

    public void _ThrowJobFinishedEvent(IJob job) => _jobFinished.Alive?.Invoke(job, job.CurrentState == JobState.Complete);
    public void _ThrowParticipantAddedToJobEvent(IJob job, IJobParticipant participant) => _participantAddedToJob.Alive?.Invoke(job, participant);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game) game.GameStarted += OnGameStarted;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (GameManager.TryGetInstance is { } game) game.GameStarted -= OnGameStarted;
        if (DatabaseManager.TryGetInstance is { } database) database.LoadedEvent -= ReadTimePurchasables;
        foreach (IJobsOwnerProfile owner in _owners.Keys.ToArray()) ClearJobs(owner);
        _defaultTimePurchasable = _repairTimePurchasable = null;
    }

    /// <summary>A login is a password: the player is named by his number on the services.</summary>
    private static string NameContainer(IJobsOwnerProfile owner)
    {
        string player = owner.RootPlayerProfile?.PublicId ?? "";
        return owner is QuorPlayerProfile ? $"{player} Jobs" : $"{player} - {owner.GetType().Name} Jobs";
    }

    private void OnGameStarted()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is { } player) PopulateFromProfile(player);
        if (DatabaseManager.TryGetInstance is not { } database) return;
        if (database.IsDatabaseLoaded) ReadTimePurchasables();
        else database.LoadedEvent += ReadTimePurchasables;
    }

    internal void ReadTimePurchasables()
    {
        if (DatabaseManager.TryGetInstance is not { } database) return;
        database.LoadedEvent -= ReadTimePurchasables;
        PurchaseDescription? prices = database.GetCatalog<PurchaseCatalog>()?.Description;
        _defaultTimePurchasable = prices?.GetCustom<TimeUnitDescription>((int)TimeUnitDescription.TimeUnitType.Default);
        _repairTimePurchasable = prices?.GetCustom<TimeUnitDescription>((int)TimeUnitDescription.TimeUnitType.Repair);
    }
}
