using Database;
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Jobs;

/// <summary>Keeps the timed jobs of each owner, below an object of their own.</summary>
public sealed class JobsManager : Singleton<JobsManager>
{
    /// <summary>The component that does a kind of job.</summary>
    public static readonly Dictionary<JobType, Type> BehaviourTypes = [];

    /// <summary>The record in which a kind of job is stored.</summary>
    public static readonly Dictionary<JobType, Type> ProfileTypes = [];

    private readonly Dictionary<IJobsOwnerProfile, Entry> _owners = [];

    // Whoever waits for the last moments of a job needn't pay for them: a part of the whole, within these seconds.
    private const float FreeAccelerateTimeRatio = 0.05f, MinFreeAccelerateTime = 30f, MaxFreeAccelerateTime = 900f, InverseTimeUnit = 1f / 60f;

    private Listeners<Action<IJob>> _jobAdded, _jobRemoved, _jobFinished;

    public event Action<IJob> JobAdded { add => _jobAdded.Add(value); remove => _jobAdded.Remove(value); }
    public event Action<IJob> JobRemoved { add => _jobRemoved.Add(value); remove => _jobRemoved.Remove(value); }
    public event Action<IJob> JobFinished { add => _jobFinished.Add(value); remove => _jobFinished.Remove(value); }

    private sealed record Entry(SceneObject Container, List<IJob> CurrentJobs);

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
            Log.Error($"Failed instantiate specialized job profile ! Error = {error.Message}");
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

    /// <summary>Gives an owner a place for jobs, in place of an earlier one.</summary>
    public void PopulateFromProfile(IJobsOwnerProfile owner)
    {
        ClearJobs(owner);
        var container = new SceneObject($"{owner.GetType().Name} Jobs");
        container.Transform.SetParent(Transform, keepWorldPlace: false);
        _owners.Add(owner, new Entry(container, []));
    }

    public void ClearJobs(IJobsOwnerProfile owner)
    {
        if (_owners.Remove(owner, out Entry? entry)) Destroy(entry.Container);
    }

    /// <summary>Adds the component for a job record to an owner that is known here.</summary>
    public IJob? AddTypedJob(IJobsOwnerProfile owner, QuorJobProfile jobProfile)
    {
        Entry entry = _owners[owner];
        if (entry.Container.AddComponent(BehaviourTypes[jobProfile.JobType]) is not IJob job) return null;
        entry.CurrentJobs.Add(job);
        return job;
    }

    public T? _CreatePlayerProfileJob<T>(IJobsOwnerProfile owner, QuorJobProfile jobProfile, object[] args) where T : class
    {
        IJob? job = AddTypedJob(owner, jobProfile);
        job?._OnCreation(owner, jobProfile, args);
        return job as T;
    }

    /// <summary>Minutes that the player would have to pay for to end the job now.</summary>
    public static int ComputeFastTrackUnits(IJob job)
    {
        if (GameManager.TryGetInstance?.HasPermissions(GamePermissionFlags.MustPayFastTrack) != true || job.ProfileCommon is not { } profile) return 0;
        float free = Math.Clamp(FreeAccelerateTimeRatio * profile.FullDuration, MinFreeAccelerateTime, MaxFreeAccelerateTime);
        return job.RemainingDuration <= free ? 0 : Math.Max(1, (int)MathF.Ceiling((job.RemainingDuration - free) * InverseTimeUnit));
    }

    /// <summary>The time that is left, as something to buy; null when it costs nothing.</summary>
    public static QuorPurchaseContext? GenerateFastTrackPurchaseContext(IJob job) => ComputeFastTrackUnits(job) is > 0 and var minutes
        ? new QuorPurchaseContext(DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetCustom<TimeUnitDescription>((int)job.FastTrackTimeUnitType), minutes)
            .AddCustomData(job.OwnerProfile)
        : null;

    /// <summary>A job that nobody has paid for is gone.</summary>
    public void FinalizeJobCreation(bool success, IJob job)
    {
        if (!success)
        {
            RemoveJob(job);
            return;
        }
        if (job is { OwnerProfile: IPlayerProfile owner, ProfileCommon: { } profile }) owner.JobProfiles.Add(profile);
        _jobAdded.Alive?.Invoke(job);
    }

    public void RemoveJob(IJob job)
    {
        if (job.OwnerProfile is { } owner && _owners.TryGetValue(owner, out Entry? entry)) entry.CurrentJobs.Remove(job);
        if (job is { OwnerProfile: IPlayerProfile player, ProfileCommon: { } profile } && player.JobProfiles.Remove(profile)) _jobRemoved.Alive?.Invoke(job);
        Destroy(job as Component);
    }

    public void ThrowJobFinishedEvent(IJob job) => _jobFinished.Alive?.Invoke(job);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }
}
