/*
 * Runs a timed job from its creation to the settlement of its purchases. A new job goes through
 * _OnCreation and TryStart, which pays before the time starts to run, while a saved one continues
 * through _ResumeFromProfile. OnFrame compares the end time with the servers' clock and is the
 * only place that finishes the job; fast tracking and cancelling just store a finish action in the
 * profile and move the end time to now. AcknowledgeCompletion then removes the job from the
 * manager and settles the purchases according to that action.
 */
using System.Collections;
using Network;
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;

namespace Jobs;

/// <summary>
/// The base of all jobs: work that takes some real time, for example the repair of a car. The time is measured by the servers' clock.
/// </summary>
public abstract class Job<T> : Component, IJob
    where T : QuorJobProfile
{
    private DateTime _endTime = DateTime.MinValue;
    private Action<bool, IJob?>? _creationCallback;
    private IJobsOwnerProfile? _ownerProfile;
    private T? _jobProfile;
    /// <summary>
    /// In seconds, updated by OnFrame while the job is Processing. Until the times are known it is
    /// float.MaxValue, which GetCompletionRatio clamps to 0. With 150 of 600 seconds left the ratio
    /// is 0.75.
    /// </summary>
    private float _remainingDuration = float.MaxValue;
    private Listeners<Action<bool>> _finishedEvent;
    private Listeners<Action<IJob, JobState>> _stateChangedEvent;

    public event Action<bool> Finished
    {
        add => _finishedEvent.Add(value);
        remove => _finishedEvent.Remove(value);
    }

    public event Action<IJob, JobState> StateChanged
    {
        add => _stateChangedEvent.Add(value);
        remove => _stateChangedEvent.Remove(value);
    }

    public IJobsOwnerProfile? OwnerProfile => _ownerProfile;
    public T? ProfileSpec => _jobProfile;
    public QuorJobProfile? ProfileCommon => _jobProfile;
    public JobType ProfileJobType => _jobProfile?.JobType ?? JobType.None;
    public JobFinishAction ProfileFinishAction => _jobProfile?.JobFinishAction ?? JobFinishAction.None;
    public float ProfileFullDuration => _jobProfile?.FullDuration ?? 0f;
    /// <summary>
    /// Processing is the initial value, so a resumed job runs without a state change and
    /// StateChanged isn't raised for it. A new job is moved to Created by _OnCreation.
    /// </summary>
    public JobState CurrentState { get; private set; } = JobState.Processing;
    public float RemainingDuration => _remainingDuration;
    public DateTime EndTime => _endTime;
    public virtual Speciality RequiredSpeciality => Speciality.None;
    public virtual TimeUnitDescription.TimeUnitType FastTrackTimeUnitType => TimeUnitDescription.TimeUnitType.Default;
    public virtual ITimeUnitDescriptionProvider? TimeUnitProvider => null;

    public abstract QuorPurchaseContext[]? GetRequiredPurchaseContexts();
    public abstract string GetLocalizedName(JobNameFormat format);

    /// <summary>
    /// Returns null if there are no purchases, and an empty array if all of them are instant.
    /// Callers must treat both as nothing to settle.
    /// </summary>
    public QuorPurchaseContext[]? GetTerminatablePurchaseContexts() =>
        GetRequiredPurchaseContexts() is { Length: > 0 } contexts
            ? Array.FindAll(contexts, static context => !context.InstantPurchase)
            : null;

    public bool HasCollectibleRewards() =>
        GetTerminatablePurchaseContexts()?.Any(static context => context.GetRewards(disregardPurchaseHistory: false).Count > 0) == true;

    /// <summary>
    /// The state changes first, so handlers of StateChanged run before the owner and the profile
    /// are set. A profile that isn't a T becomes null, and OnFrame then ignores the job.
    /// </summary>
    public void _OnCreation(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile, object[] args)
    {
        SetCurrentState(JobState.Created);
        _ownerProfile = ownerProfile;
        _jobProfile = jobProfile as T;
        InitFromProfiles(args);
    }

    public void _ResumeFromProfile(IJobsOwnerProfile ownerProfile, QuorJobProfile jobProfile)
    {
        _ownerProfile = ownerProfile;
        _jobProfile = jobProfile as T;
        // Overrides get no arguments here, unlike at creation, so they must cope with an empty
        // array.
        InitFromProfiles([]);
        RefreshTimesFromProfile();
    }

    /// <summary>Starts the job: waits until the servers' time is known, and then pays.</summary>
    /// <param name="rewardsCallback">Receives the rewards of the purchase, if there was one.</param>
    public void TryStart(Action<bool, IJob?>? creationCallback, Action<bool, List<RewardList>?>? rewardsCallback = null)
    {
        if (CurrentState == JobState.Created)
            StartRoutine(Begin());
        else
            Logger.LogError(GetType().Name, $"TryStart is being called while job is no longer waiting for it ! Job : {this}");

        IEnumerator Begin()
        {
            while (ZorvikTime.TryGetInstance is not { IsTimeValid: true })
                yield return null;
            _creationCallback = creationCallback;
            SetCurrentState(JobState.Starting);
            if (GetRequiredPurchaseContexts() is { Length: > 0 } price)
                PurchaseHelper.SafePurchase(price, OnCreationPurchaseResult, rewardsCallback);
            else
                StartSucceeded();
        }
    }

    public bool IsFinished() => CurrentState is JobState.Complete or JobState.Canceled;

    /// <summary>Returns the progress of the job, from 0 to 1.</summary>
    public virtual float GetCompletionRatio() =>
        ProfileFullDuration > 0f ? Maths.Clamp01(1f - _remainingDuration / ProfileFullDuration) : 1f;

    public virtual bool CanBeFastTracked() => true;

    /// <summary>
    /// Returns whether the job can be cancelled. Instant purchases aren't refunded, so a job that has only these can't be cancelled.
    /// </summary>
    public virtual bool CanBeCanceled() =>
        GetRequiredPurchaseContexts() is not { Length: > 0 } contexts || Array.Exists(contexts, static context => !context.InstantPurchase);

    /// <summary>
    /// Without a purchase context the fast track is free and succeeds at once. The callback runs
    /// before the job is finished, because End leaves that to the next OnFrame.
    /// </summary>
    public void FastTrack(Action<bool>? callback = null)
    {
        if (JobsManager.TryGetInstance?.GenerateFastTrackPurchaseContext(this) is { } time)
            PurchaseHelper.SafePurchase(time, OnFastTrackPurchaseResult, noPremiumConfirmation: true);
        else
        {
            End(JobFinishAction.FastTrackFree);
            callback?.Invoke(true);
        }

        void OnFastTrackPurchaseResult(PurchaseResult result)
        {
            bool isPaid = result == PurchaseResult.Success && this != null;
            if (isPaid)
                End(JobFinishAction.FastTrackPurchased);
            callback?.Invoke(isPaid);
        }
    }

    /// <summary>
    /// Nothing is bought here. The context only shows whether the fast track would have had a
    /// price, which selects the stored action.
    /// </summary>
    public void PromotionalFastTrack() =>
        End(
            JobsManager.TryGetInstance?.GenerateFastTrackPurchaseContext(this) is not null
                ? JobFinishAction.PromotionalFastTrack
                : JobFinishAction.FastTrackFree
        );

    /// <summary>
    /// The refund comes later, in AcknowledgeCompletion, after OnFrame has led to the state
    /// Canceled.
    /// </summary>
    public void Cancel() => End(JobFinishAction.Cancel);

    public void AcknowledgeCompletion(
        Action<JobFinishAction>? terminationCallback = null,
        Action<bool, List<RewardList>?>? rewardsCallback = null
    )
    {
        if (!IsFinished())
        {
            Logger.LogError(GetType().Name, $"AcknowledgeCompletion is being called while job is not finished yet ! Job : {this}");
            return;
        }
        QuorPurchaseContext[] contexts = GetTerminatablePurchaseContexts() ?? [];
        JobsManager.TryGetInstance?._RemoveJob(this);
        // Only the purchases of the current player are settled here.
        if (_ownerProfile is IPlayerProfile player && player == GameManager.TryGetInstance?.PlayerProfile)
            PerformPurchaseCompletion(contexts, terminationCallback, rewardsCallback);
        else
            rewardsCallback?.Invoke(true, null);
    }

    protected virtual void InitFromProfiles(object[] args) { }

    /// <summary>
    /// The cap is about 9.2 billion seconds, or 292 years, so that a huge duration doesn't push a
    /// present-day start time past the range of DateTime. The profile must be set, which
    /// RefreshTimesFromProfile checks before the call.
    /// </summary>
    protected virtual DateTime ComputeEndTime() =>
        _jobProfile!.StartTime.AddSeconds(Math.Min(_jobProfile.FullDuration, TimeSpan.MaxValue.TotalSeconds / 100.0));

    protected override void OnEnable()
    {
        if (ZorvikTime.TryGetInstance is { } clock)
            clock.TimeRefreshedEvent += RefreshTimesFromProfile;
    }

    protected override void OnDisable()
    {
        if (ZorvikTime.TryGetInstance is { } clock)
            clock.TimeRefreshedEvent -= RefreshTimesFromProfile;
    }

    protected override void OnFrame()
    {
        // Other states are skipped, so an unpaid job doesn't run and a finished one doesn't end
        // twice.
        if (CurrentState != JobState.Processing || _jobProfile is null)
            return;
        _remainingDuration = (float)(_endTime - ZorvikTime.Now).TotalSeconds;
        if (_remainingDuration <= 0f)
            JobEnded();
    }

    /// <summary>
    /// A job whose time ran out has the action None and becomes Complete, as do the fast tracks.
    /// The state is set before the handlers and the manager are called, so IsFinished is already
    /// true for them.
    /// </summary>
    private void JobEnded()
    {
        SetCurrentState(ProfileFinishAction == JobFinishAction.Cancel ? JobState.Canceled : JobState.Complete);
        bool isComplete = CurrentState == JobState.Complete;
        Utils.InvokeEach(_finishedEvent.Alive, handler => handler(isComplete));
        JobsManager.TryGetInstance?._ThrowJobFinishedEvent(this);
    }

    private void OnCreationPurchaseResult(PurchaseResult result)
    {
        if (result == PurchaseResult.Success)
            StartSucceeded();
        else
            StartFailed();
    }

    /// <summary>
    /// The times must be set before the state becomes Processing. Otherwise OnFrame would compare
    /// the clock with DateTime.MinValue and end the job at once. The creation callback still sees
    /// the state from before Processing.
    /// </summary>
    private void StartSucceeded()
    {
        JobsManager.TryGetInstance?._FinalizeJobCreation(success: true, this);
        RefreshTimesFromProfile();
        _creationCallback?.Invoke(true, this);
        SetCurrentState(JobState.Processing);
    }

    private void StartFailed()
    {
        JobsManager.TryGetInstance?._FinalizeJobCreation(success: false, this);
        _creationCallback?.Invoke(false, null);
    }

    /// <summary>Refunds the purchases if the job was cancelled. Otherwise makes them final.</summary>
    private void PerformPurchaseCompletion(
        QuorPurchaseContext[] contexts,
        Action<JobFinishAction>? terminationCallback,
        Action<bool, List<RewardList>?>? rewardsCallback
    )
    {
        terminationCallback?.Invoke(ProfileFinishAction);
        if (contexts.Length == 0)
            return;
        if (ProfileFinishAction == JobFinishAction.Cancel)
            QuorPurchaseManager.Instance.CancelPurchase(contexts);
        else
            QuorPurchaseManager.Instance.TerminatePurchase(contexts, _jobProfile!.FastTrackRatio, rewardsCallback);
    }

    /// <summary>Makes <see cref="OnFrame"/> end the job.</summary>
    private void End(JobFinishAction action)
    {
        if (_jobProfile is not { } profile)
            return;
        // The share of the time that is skipped, for example 150 / 600 = 0.25, which
        // TerminatePurchase receives later. A duration of 0 is handled apart to avoid a division
        // by zero.
        profile.FastTrackRatio = profile.FullDuration == 0f ? 0f : _remainingDuration / profile.FullDuration;
        profile.JobFinishAction = action;
        _endTime = ZorvikTime.Now;
    }

    private void RefreshTimesFromProfile()
    {
        if (_jobProfile is not { } profile)
            return;
        // Once a finish action is stored, the end stays at the present. Otherwise a clock refresh
        // between End and the next OnFrame would bring back the full duration.
        _endTime = profile.JobFinishAction == JobFinishAction.None ? ComputeEndTime() : ZorvikTime.Now;
        _remainingDuration = (float)(_endTime - ZorvikTime.Now).TotalSeconds;
    }

    private void SetCurrentState(JobState state)
    {
        if (state == CurrentState)
            return;
        CurrentState = state;
        _stateChangedEvent.Alive?.Invoke(this, state);
    }
}
