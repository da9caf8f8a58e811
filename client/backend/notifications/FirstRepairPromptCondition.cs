using Jobs;

namespace Zorvik.Notifications;

/// <summary>A moment in which the player may want to be reminded, and so is asked whether he may be.</summary>
public abstract class PushPromptCondition
{
    private Action<PushPromptCondition, bool>? _promptConditionFulfilledEvent;

    /// <param name="conditionFulfilledEvent">Hears as well whether to ask in any case.</param>
    public virtual void ConnectToObservable(Action<PushPromptCondition, bool> conditionFulfilledEvent) =>
        _promptConditionFulfilledEvent = conditionFulfilledEvent;

    public virtual void DisconnectFromObservable() => _promptConditionFulfilledEvent = null;

    protected void Fulfill() => _promptConditionFulfilledEvent?.Invoke(this, false);
}

/// <summary>The first repair on this device has begun.</summary>
public sealed class FirstRepairPromptCondition : PushPromptCondition
{
    private const string FIRST_REPAIR_ALREADY_DONE = "FirstRepairAlreadyDone";

    public override void ConnectToObservable(Action<PushPromptCondition, bool> conditionFulfilledEvent)
    {
        base.ConnectToObservable(conditionFulfilledEvent);
        if (JobsManager.TryGetInstance is { } jobs) jobs.JobAdded += OnJobAdded;
    }

    public override void DisconnectFromObservable()
    {
        base.DisconnectFromObservable();
        if (JobsManager.TryGetInstance is { } jobs) jobs.JobAdded -= OnJobAdded;
    }

    private void OnJobAdded(IJob job)
    {
        if (job.ProfileCommon?.JobType == JobType.Repair) job.StateChanged += OnJobStateChanged;
    }

    private void OnJobStateChanged(IJob job, JobState state)
    {
        if (state != JobState.Processing) return;
        job.StateChanged -= OnJobStateChanged;
        if (StoredPrefsHelper.TryGetBool(FIRST_REPAIR_ALREADY_DONE, out bool isDone) && isDone) return;
        StoredPrefsHelper.SetBool(FIRST_REPAIR_ALREADY_DONE, true);
        Fulfill();
    }
}
