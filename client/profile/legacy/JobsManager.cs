using QuorProfile;
using Zorvik.Common.Player;

namespace Jobs;

/// <summary>Keeps the timed jobs of each owner, below an object of their own.</summary>
public sealed class JobsManager : Singleton<JobsManager>
{
    /// <summary>The component that does a kind of job.</summary>
    public static readonly Dictionary<JobType, Type> BehaviourTypes = [];

    private readonly Dictionary<IJobsOwnerProfile, Entry> _owners = [];

    private sealed record Entry(SceneObject Container, List<IJob> CurrentJobs);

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

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }
}
