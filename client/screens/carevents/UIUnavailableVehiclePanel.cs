/*
 * Counts down the job that keeps a car in use, and updates a gauge, the remaining time and the
 * price for finishing early. Initialize looks up the car's job and hands it to Follow, which
 * subscribes to its Finished event and arms the timer that OnFrame checks. The wait ends through
 * StopTimer, either because the time has run out or because the job reports its end, and StopTimer
 * then runs the caller's callback.
 */
using Jobs;
using Purchase;
using QuorProfile;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Replaces a car's details while a job on the car is in progress. Shows the remaining time and the price for finishing now.</summary>
public sealed class UIUnavailableVehiclePanel : Component
{
    /// <summary>The work counts as finished when this much time or less remains.</summary>
    private const double MinShownSeconds = 1.0;

    [Authored]
    internal Gauge _gauge = null!;

    [Authored]
    internal Label _availableText = null!;

    [Authored]
    internal Label _fastTrackCostText = null!;

    private IJob? _ongoingJob;
    private DateTime _jobEndTime = DateTime.MaxValue;
    private double _jobBaseTime;
    private bool _updateTimer;
    private ConsumablesDictionary? _fastTrackCost = [];
    private Action? _onVehicleStatusChanged;
    /// <summary>
    /// Whole seconds last written to the text. Follow resets it to int.MinValue, which no real
    /// remaining time matches, so the first frame writes the text and price.
    /// </summary>
    private int _shownSeconds = int.MinValue;

    /// <param name="ownerProfile">Owner of the car.</param>
    /// <param name="onVehicleStatusChanged">Called when the car can be used again.</param>
    public void Initialize(IJobsOwnerProfile ownerProfile, QuorVehicleProfile vehicleProfile, Action? onVehicleStatusChanged)
    {
        _onVehicleStatusChanged = onVehicleStatusChanged;
        Follow(JobsHelper.FindVehicleCurrentJob(ownerProfile, vehicleProfile, discardFinishedJob: true));
    }

    /// <summary>Bound to the button.</summary>
    public void OnFastTrackButtonPressed()
    {
        if (_ongoingJob is { } job)
            PurchaseHelper.SafeFastTrackJob(job, callback: null);
    }

    public void StopTimer()
    {
        _updateTimer = false;
        _onVehicleStatusChanged?.Invoke();
    }

    internal void Follow(IJob? job)
    {
        // Without this, the end of the former job would stop the timer of the new one.
        if (_ongoingJob is { } former)
            former.Finished -= OnJobFinished;
        _ongoingJob = job;
        if (job is null)
            return;
        job.Finished += OnJobFinished;
        _jobEndTime = job.EndTime;
        _jobBaseTime = job.ProfileFullDuration;
        _updateTimer = true;
        _shownSeconds = int.MinValue;
    }

    protected override void OnFrame()
    {
        if (!_updateTimer)
            return;
        double left = (_jobEndTime - ZorvikTime.Now).TotalSeconds;
        if (left <= MinShownSeconds)
        {
            StopTimer();
            return;
        }
        // With a duration of 200 seconds and 50 left, the gauge stands at 0.75. A duration of 0
        // can't be divided by and gives a full gauge.
        _gauge.Value = _jobBaseTime == 0.0 ? 1f : (float)(1.0 - left / _jobBaseTime);
        // The gauge moves each frame, but the text and price are rebuilt only when the whole
        // second changes: 59.9 and 59.1 both count as 59.
        if ((int)left == _shownSeconds)
            return;
        _shownSeconds = (int)left;
        _availableText.Text = $"{TextIcon.INJOB} {LocalizationTools.FormatDDHHMMSS((float)left, LocalizationTools.TimeSeparator.Space)}";
        if (_ongoingJob is not { } job)
            return;
        _fastTrackCost = PurchaseHelper.ComputeJobsFastTrackCost([
            new JobsToTerminateInfos(job, JobActionWhenEngineerRequired.FastTrack, Mandatory: true),
        ]);
        _fastTrackCostText.Text = FormatHelper.FormatPrice(
            _fastTrackCost,
            FormatHelper.ConsumablesSeparator.MinSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: true
        );
    }

    protected override void OnDestroy()
    {
        // The job may outlive the panel and would otherwise still call it.
        if (_ongoingJob is { } job)
            job.Finished -= OnJobFinished;
        _fastTrackCost?.Clear();
        _ongoingJob = null;
        _fastTrackCost = null;
        _onVehicleStatusChanged = null;
    }

    /// <summary>
    /// The wait ends whichever value the job reports.
    /// </summary>
    private void OnJobFinished(bool isDone) => StopTimer();
}
