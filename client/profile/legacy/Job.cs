/*
 * Runs a timed job from payment to settlement. A new job goes through _OnCreation and then
 * TryStart, which charges the price and leaves the outcome to Settle; a stored one enters at
 * _ResumeFromProfile and counts down at once. OnFrame measures the time left against _endTime and
 * is the one place that moves a job to Complete or Canceled. FastTrack, PromotionalFastTrack and
 * Cancel merely record a finish action in the profile and set _endTime to now.
 * AcknowledgeCompletion then removes the finished job and settles what was paid for it.
 */
using System.Collections;
using Network;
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
    /// <summary>
    /// Begins as Processing, so a resumed job counts down without raising StateChanged; _OnCreation
    /// has to move a new job to Created first.
    /// </summary>
    public JobState CurrentState { get; private set; } = JobState.Processing;
    public float RemainingDuration { get; private set; } = float.MaxValue;
    public virtual Speciality RequiredSpeciality => Speciality.None;
    public virtual TimeUnitDescription.TimeUnitType FastTrackTimeUnitType => TimeUnitDescription.TimeUnitType.Default;
    public virtual ITimeUnitDescriptionProvider? TimeUnitProvider => null;

    public abstract QuorPurchaseContext[]? GetRequiredPurchaseContexts();
    public abstract string GetLocalizedName(JobNameFormat format);

    /// <summary>
    /// Null without a price, but an empty array when all of the price is paid at once. Callers must
    /// take both as nothing left to settle.
    /// </summary>
    public QuorPurchaseContext[]? GetTerminatablePurchaseContexts() =>
        GetRequiredPurchaseContexts() is { Length: > 0 } contexts ? Array.FindAll(contexts, static context => !context.InstantPurchase) : null;

    public bool HasCollectibleRewards() =>
        GetTerminatablePurchaseContexts()?.Any(static context => context.GetRewards(disregardPurchaseHistory: false).Count > 0) == true;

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
            if (GetRequiredPurchaseContexts() is { Length: > 0 } price) PurchaseHelper.SafePurchase(price, result => Settle(result == PurchaseResult.Success));
            else Settle(isStarted: true);
        }
    }

    public bool IsFinished() => CurrentState is JobState.Complete or JobState.Canceled;

    /// <summary>From 0 to 1.</summary>
    public virtual float GetCompletionRatio() =>
        ProfileSpec is not { FullDuration: > 0f } profile ? 1f : Maths.Clamp01(1f - RemainingDuration / profile.FullDuration);

    public virtual bool CanBeFastTracked() => true;

    /// <summary>What is paid at once can't be given back.</summary>
    public virtual bool CanBeCanceled() =>
        GetRequiredPurchaseContexts() is not { Length: > 0 } contexts || Array.Exists(contexts, static context => !context.InstantPurchase);

    public void FastTrack(Action<bool>? callback = null)
    {
        // A context means that the time costs something. With MustPayFastTrack, a 3600-second job
        // with 580 seconds left has 180 of them free (5 percent); the other 400 round up to 7
        // minutes.
        if (JobsManager.TryGetInstance?.GenerateFastTrackPurchaseContext(this) is { } time) PurchaseHelper.SafePurchase(time, OnPaid, noPremiumConfirmation: true);
        else
        {
            End(JobFinishAction.FastTrackFree);
            callback?.Invoke(true);
        }

        void OnPaid(PurchaseResult result)
        {
            bool isPaid = result == PurchaseResult.Success && this != null;
            // The callback runs with the finish action already recorded, but CurrentState changes
            // only in the next OnFrame.
            if (isPaid) End(JobFinishAction.FastTrackPurchased);
            callback?.Invoke(isPaid);
        }
    }

    /// <summary>
    /// Counts as promotional only if the player would have had to pay; time that costs nothing is
    /// recorded as FastTrackFree.
    /// </summary>
    public void PromotionalFastTrack() =>
        End(JobsManager.TryGetInstance?.GenerateFastTrackPurchaseContext(this) is not null ? JobFinishAction.PromotionalFastTrack : JobFinishAction.FastTrackFree);

    public void Cancel() => End(JobFinishAction.Cancel);

    public void AcknowledgeCompletion(Action<JobFinishAction>? terminationCallback = null, Action<bool, List<RewardList>?>? rewardsCallback = null)
    {
        if (!IsFinished() || ProfileSpec is not { } profile)
        {
            Logger.LogError(GetType().Name, $"AcknowledgeCompletion is being called while job is not finished yet ! Job : {this}");
            return;
        }
        // Collected before the removal, because the settlement below still needs them once the job
        // is gone.
        QuorPurchaseContext[] contexts = GetTerminatablePurchaseContexts() ?? [];
        JobsManager.TryGetInstance?._RemoveJob(this);
        // Others settle their own purchases.
        if (OwnerProfile is not IPlayerProfile player || player != GameManager.TryGetInstance?.PlayerProfile)
        {
            rewardsCallback?.Invoke(true, null);
            return;
        }
        terminationCallback?.Invoke(profile.JobFinishAction);
        // With nothing to settle, rewardsCallback isn't called, and a cancelled job doesn't pass
        // it on either. Callers can't rely on it to learn that the job was acknowledged.
        if (contexts.Length == 0) return;
        if (profile.JobFinishAction == JobFinishAction.Cancel) QuorPurchaseManager.Instance.CancelPurchase(contexts);
        else QuorPurchaseManager.Instance.TerminatePurchase(contexts, profile.FastTrackRatio, rewardsCallback);
    }

    protected virtual void InitFromProfiles(object[] args)
    {
    }

    /// <summary>
    /// The cap is about 292 years. AddSeconds throws if the result lies beyond the range of
    /// DateTime, which a huge FullDuration would otherwise cause.
    /// </summary>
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
        // Computed anew from the end time instead of subtracting frame times, so slow or skipped
        // frames add no error.
        RemainingDuration = (float)(_endTime - ZorvikTime.Now).TotalSeconds;
        if (RemainingDuration > 0f) return;
        // Leaving Processing makes the check at the top stop later frames, so the events below are
        // raised once. The state changes first, so that their listeners find IsFinished true.
        SetCurrentState(ProfileSpec.JobFinishAction == JobFinishAction.Cancel ? JobState.Canceled : JobState.Complete);
        _finished.Alive?.Invoke(CurrentState == JobState.Complete);
        JobsManager.TryGetInstance?._ThrowJobFinishedEvent(this);
    }

    private void Settle(bool isStarted)
    {
        JobsManager.TryGetInstance?._FinalizeJobCreation(isStarted, this);
        // Must come before Processing: with _endTime still at DateTime.MinValue, the first frame
        // would finish the job. The creation callback therefore sees valid times, but the state is
        // still Starting.
        if (isStarted) RefreshTimesFromProfile();
        _creationCallback?.Invoke(isStarted, isStarted ? this : null);
        if (isStarted) SetCurrentState(JobState.Processing);
    }

    /// <summary>The next frame ends it.</summary>
    private void End(JobFinishAction action)
    {
        if (ProfileSpec is not { } profile) return;
        // The unused share of the job, which AcknowledgeCompletion hands to TerminatePurchase: 150
        // of 600 seconds left gives 0.25. A job without duration gets 0 instead of a division by
        // zero.
        profile.FastTrackRatio = profile.FullDuration == 0f ? 0f : RemainingDuration / profile.FullDuration;
        profile.JobFinishAction = action;
        _endTime = ZorvikTime.Now;
    }

    private void RefreshTimesFromProfile()
    {
        if (ProfileSpec is not { } profile) return;
        // Once a finish action is recorded, the planned end no longer counts. Otherwise a clock
        // refresh between End and the next frame would bring the countdown back.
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
