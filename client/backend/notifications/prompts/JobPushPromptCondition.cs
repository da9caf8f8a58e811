/*
 * Watches jobs whose type equals _jobType and reports those that start with enough time left.
 * OnJobAdded filters by type and subscribes; OnJobStateChanged checks the state, the type and the
 * duration, then calls Fulfill. Unlike the first repair, this can happen again with each new job,
 * because nothing is stored on the device. The latest job stays in _job for the replacement texts.
 */
using Jobs;
using Zorvik.Localization;

namespace Zorvik.Notifications;

/// <summary>Fulfilled when a job of the type Recreative starts and takes at least the minimum time.</summary>
public sealed class JobPushPromptCondition : PushPromptCondition
{
    [Authored]
    internal float _jobMinTime;

    [Authored]
    internal JobType _jobType;

    [Authored]
    internal ConstructionTypes _constructionType; // Stored; nothing reads it.

    private IJob? _job;

    public enum ConstructionTypes
    {
        None = 0,
        BuildingConstruction = 1,
        BuildingUpgrade = 2,
        ExtensionConstruction = 3,
    }

    /// <summary>The minimum duration in seconds. Shorter jobs don't fulfil the condition.</summary>
    public float JobMinTime
    {
        get => _jobMinTime;
        set => _jobMinTime = value;
    }

    public JobType JobType
    {
        get => _jobType;
        set => _jobType = value;
    }

    public ConstructionTypes ConstructionType
    {
        get => _constructionType;
        set => _constructionType = value;
    }

    public override void ConnectToObservable(Action<PushPromptCondition, bool> conditionFulfilledEvent)
    {
        base.ConnectToObservable(conditionFulfilledEvent);
        // Jobs added before this point are not seen, because only the JobAdded event leads to a
        // subscription.
        if (JobsManager.TryGetInstance is { } jobs)
            jobs.JobAdded += OnJobAdded;
    }

    public override void DisconnectFromObservable()
    {
        base.DisconnectFromObservable();
        if (JobsManager.TryGetInstance is { } jobs)
            jobs.JobAdded -= OnJobAdded;
        if (_job is { } watched)
            watched.StateChanged -= OnJobStateChanged;
        _job = null;
    }

    /// <summary>
    /// Without a job, the remaining time is given as 0.
    /// </summary>
    public override List<(string, string)> RetrieveReplacementStrings() =>
        [(Time, LocalizationTools.FormatDDHHMMSS(_job?.RemainingDuration ?? 0f, LocalizationTools.TimeSeparator.Space)), OwnName];

    private void OnJobAdded(IJob job, JobAddedEventType kind)
    {
        if (job.ProfileJobType != _jobType)
            return;
        _job = job;
        job.StateChanged += OnJobStateChanged;
    }

    /// <summary>Returns whether the job can fulfil the condition. Only recreative jobs can.</summary>
    private bool IsJobValid(IJob? job) => job is not null && _jobType == JobType.Recreative;

    private void OnJobStateChanged(IJob job, JobState jobState)
    {
        // The limit itself is enough: with a minimum of 600, a job with 600 seconds left passes
        // and one with 599 does not. A job that fails stays subscribed and is checked again at its
        // next change of state.
        if (jobState != JobState.Processing || !IsJobValid(job) || job.RemainingDuration < _jobMinTime)
            return;
        Fulfill();
        // Ends the subscription, so that the same job can't fulfil the condition again if it
        // returns to Processing.
        job.StateChanged -= OnJobStateChanged;
    }
}
