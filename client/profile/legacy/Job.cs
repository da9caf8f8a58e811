using System.Collections;
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;

namespace Jobs;

/// <summary>A job that is paid for, counts down on the servers' clock, and ends done or given up.</summary>
public abstract class Job<T> : Component, IJob where T : QuorJobProfile
{
    private DateTime _endTime = DateTime.MinValue;
    private Action<bool, IJob?>? _creationCallback;
    private Listeners<Action<bool>> _finished;
    private Listeners<Action<IJob, JobState>> _stateChanged;

    public event Action<bool> Finished { add => _finished.Add(value); remove => _finished.Remove(value); }
    public event Action<IJob, JobState> StateChanged { add => _stateChanged.Add(value); remove => _stateChanged.Remove(value); }

    public IJobsOwnerProfile? OwnerProfile { get; private set; }
    public T? ProfileSpec { get; private set; }
    public QuorJobProfile? ProfileCommon => ProfileSpec;
    public JobState CurrentState { get; private set; } = JobState.Processing;
    public float RemainingDuration { get; private set; } = float.MaxValue;

    public abstract QuorPurchaseContext[]? GetRequiredPurchaseContexts();

    public void _OnCreation(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile, object[] args)
    {
        SetCurrentState(JobState.Created);
        (OwnerProfile, ProfileSpec) = (ownerProfile, jobProfile as T);
        InitFromProfiles(args);
    }

    public void _ResumeFromProfile(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile)
    {
        (OwnerProfile, ProfileSpec) = (ownerProfile, jobProfile as T);
        InitFromProfiles([]);
        RefreshTimesFromProfile();
    }

    /// <summary>Waits for the servers' clock, then pays.</summary>
    public void TryStart(Action<bool, IJob?>? creationCallback)
    {
        if (CurrentState == JobState.Created) StartRoutine(Begin());
        else Logger.LogError(GetType().Name, $"TryStart is being called while job is no longer waiting for it ! Job : {this}");

        IEnumerator Begin()
        {
            while (ZorvikTime.TryGetInstance is not { IsTimeValid: true }) yield return null;
            _creationCallback = creationCallback;
            SetCurrentState(JobState.Starting);
            Pay(GetRequiredPurchaseContexts() ?? [], 0);
        }
    }

    public bool IsFinished() => CurrentState is JobState.Complete or JobState.Canceled;

    /// <summary>From 0 to 1.</summary>
    public virtual float GetCompletionRatio() =>
        ProfileSpec is not { FullDuration: > 0f } profile ? 1f : Maths.Clamp01(1f - RemainingDuration / profile.FullDuration);

    /// <summary>What is paid at once can't be given back.</summary>
    public virtual bool CanBeCanceled() =>
        GetRequiredPurchaseContexts() is not { } contexts || Array.Exists(contexts, static context => !context.InstantPurchase);

    public void FastTrack() => End(JobsManager.ComputeFastTrackUnits(this) > 0 ? JobFinishAction.FastTrackPurchased : JobFinishAction.FastTrackFree);
    public void Cancel() => End(JobFinishAction.Cancel);

    /// <summary>The player knows that it has ended.</summary>
    public void AcknowledgeCompletion()
    {
        if (IsFinished()) JobsManager.TryGetInstance?.RemoveJob(this);
        else Logger.LogError(GetType().Name, $"AcknowledgeCompletion is being called while job is not finished yet ! Job : {this}");
    }

    protected virtual void InitFromProfiles(object[] args)
    {
    }

    protected virtual DateTime ComputeEndTime() => ProfileSpec!.StartTime.AddSeconds(Math.Min(ProfileSpec.FullDuration, TimeSpan.MaxValue.TotalSeconds / 100.0));

    protected override void OnEnable()
    {
        if (ZorvikTime.TryGetInstance is { } clock) clock.TimeRefreshedEvent += RefreshTimesFromProfile;
    }

    protected override void OnDisable()
    {
        if (ZorvikTime.TryGetInstance is { } clock) clock.TimeRefreshedEvent -= RefreshTimesFromProfile;
    }

    protected override void OnFrame()
    {
        if (CurrentState != JobState.Processing || ProfileSpec is null) return;
        RemainingDuration = (float)(_endTime - ZorvikTime.Now).TotalSeconds;
        if (RemainingDuration > 0f) return;
        SetCurrentState(ProfileSpec.JobFinishAction == JobFinishAction.Cancel ? JobState.Canceled : JobState.Complete);
        _finished.Alive?.Invoke(CurrentState == JobState.Complete);
        JobsManager.TryGetInstance?.ThrowJobFinishedEvent(this);
    }

    private void Pay(QuorPurchaseContext[] contexts, int paid)
    {
        if (paid < contexts.Length)
        {
            PurchaseHelper.SafePurchase(contexts[paid], result =>
            {
                if (result == PurchaseResult.Success) Pay(contexts, paid + 1);
                else Settle(isStarted: false);
            });
        }
        else Settle(isStarted: true);
    }

    private void Settle(bool isStarted)
    {
        JobsManager.TryGetInstance?.FinalizeJobCreation(isStarted, this);
        if (isStarted) RefreshTimesFromProfile();
        _creationCallback?.Invoke(isStarted, isStarted ? this : null);
        if (isStarted) SetCurrentState(JobState.Processing);
    }

    /// <summary>The next frame ends it.</summary>
    private void End(JobFinishAction action)
    {
        if (ProfileSpec is not { } profile) return;
        profile.FastTrackRatio = profile.FullDuration == 0f ? 0f : RemainingDuration / profile.FullDuration;
        profile.JobFinishAction = action;
        _endTime = ZorvikTime.Now;
    }

    private void RefreshTimesFromProfile()
    {
        if (ProfileSpec is not { } profile) return;
        _endTime = profile.JobFinishAction == JobFinishAction.None ? ComputeEndTime() : ZorvikTime.Now;
        RemainingDuration = (float)(_endTime - ZorvikTime.Now).TotalSeconds;
    }

    private void SetCurrentState(JobState wanted)
    {
        if (wanted == CurrentState) return;
        CurrentState = wanted;
        _stateChanged.Alive?.Invoke(this, wanted);
    }
}
