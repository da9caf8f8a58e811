/*
 * Follows repair jobs from the moment JobsManager adds them until they start processing.
 * OnJobAdded subscribes to the job, and OnJobStateChanged calls Fulfill unless a stored flag shows
 * that this device has had its first repair. The job stays in _repairJob after the start, so that
 * RetrieveReplacementStrings can still tell its remaining time.
 */
using Jobs;
using Zorvik.Localization;

namespace Zorvik.Notifications;

/// <summary>Fulfilled when the first repair on this device has started.</summary>
public sealed class FirstRepairPromptCondition : PushPromptCondition
{
    private const string FIRST_REPAIR_ALREADY_DONE = "FirstRepairAlreadyDone";

    private IJob? _repairJob;

    public override void ConnectToObservable(Action<PushPromptCondition, bool> conditionFulfilledEvent)
    {
        base.ConnectToObservable(conditionFulfilledEvent);
        // The JobsManager must exist by now; without it, no job is seen until the condition is
        // connected again.
        if (JobsManager.TryGetInstance is { } jobs)
            jobs.JobAdded += OnJobAdded;
    }

    public override void DisconnectFromObservable()
    {
        base.DisconnectFromObservable();
        if (JobsManager.TryGetInstance is { } jobs)
            jobs.JobAdded -= OnJobAdded;
        if (_repairJob is { } watched)
            watched.StateChanged -= OnJobStateChanged;
        _repairJob = null;
    }

    /// <summary>
    /// A known job shows at least 1 second, even when its time has run out; without a job the time
    /// is 0.
    /// </summary>
    public override List<(string, string)> RetrieveReplacementStrings() =>
        [
            (
                Time,
                LocalizationTools.FormatDDHHMMSS(
                    _repairJob is { } job ? MathF.Max(job.RemainingDuration, 1f) : 0f,
                    LocalizationTools.TimeSeparator.Space
                )
            ),
            OwnName,
        ];

    private void OnJobAdded(IJob job, JobAddedEventType kind)
    {
        if (job.ProfileJobType != JobType.Repair)
            return;
        _repairJob = job;
        job.StateChanged += OnJobStateChanged;
    }

    private void OnJobStateChanged(IJob job, JobState jobState)
    {
        if (jobState != JobState.Processing)
            return;
        // Done before the flag is checked, so the job is released in both cases.
        job.StateChanged -= OnJobStateChanged;
        if (StoredPrefsHelper.TryGetBool(FIRST_REPAIR_ALREADY_DONE, out bool isDone) && isDone)
            return;
        StoredPrefsHelper.SetBool(FIRST_REPAIR_ALREADY_DONE, true);
        Fulfill();
    }
}
