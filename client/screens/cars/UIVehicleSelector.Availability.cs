/*
 * Follows the job on the selected car and shows a countdown, gauge and price until it ends.
 * ShowAvailability clears what the previous car left behind, looks for an unfinished job and arms
 * the timer; UpdateAvailability then runs on every frame, and EndWaiting undoes the display.
 * ShowAvailability is called once the car's statistics are shown, and EndWaiting also when the row
 * turns out to be empty.
 */
using Jobs;
using Purchase;
using QuorProfile;
using Zorvik.Common;
using Zorvik.Localization;

namespace Zorvik.UI;

// Shows the remaining time of a job on the selected car, for example a repair. This game has no such jobs.
public partial class UIVehicleSelector
{
    [Authored]
    internal UiRect? _panelUnavailable;

    [Authored]
    internal Label? _textAvailable;

    [Authored]
    internal Label? _fastTrackCost;

    [Authored]
    internal Gauge? _gaugeAvailable;

    /// <summary>Shown on a car that is worn out.</summary>
    [Authored]
    internal Image? _vehicleBroken;

    private bool _updateAvailableTimer;

    /// <summary>Total duration of the job in seconds.</summary>
    private double _availableBaseTime = 1.0;
    private DateTime _availableEndTime;
    private int _shownSeconds;
    private IJob? _ongoingJob;
    private ConsumablesDictionary _speedupcost = [];
    private Listeners<CarAvailableEvent> _carAvailableEvent;
    private Listeners<Action<bool>> _carRepairEvent;

    public delegate void CarAvailableEvent(bool isAvailable);

    /// <summary>Raised when the job on the selected car has ended.</summary>
    public event CarAvailableEvent CarAvailable
    {
        add => _carAvailableEvent.Add(value);
        remove => _carAvailableEvent.Remove(value);
    }

    /// <summary>Raised when the player presses the button for a quick repair. The value is always true.</summary>
    public event Action<bool> CarRepair
    {
        add => _carRepairEvent.Add(value);
        remove => _carRepairEvent.Remove(value);
    }

    /// <summary>
    /// Looks at jobs alone, so a worn-out car without a job counts as available.
    /// </summary>
    public bool IsVehicleAvailable(QuorVehicleProfile vehicleProfile) =>
        JobsHelper.FindVehicleCurrentJob(OwnerProfile, vehicleProfile, discardFinishedJob: true) is null;

    private void ShowAvailability(QuorVehicleProfile car)
    {
        EndWaiting();
        // Must follow EndWaiting, which hides this image too.
        Show(_vehicleBroken, car.Wear <= 0);
        if (JobsHelper.FindVehicleCurrentJob(OwnerProfile, car, discardFinishedJob: true) is not { } job)
            return;
        _ongoingJob = job;
        _updateAvailableTimer = true;
        _shownSeconds = int.MinValue;
        // At least one second, because the gauge divides by this value.
        _availableBaseTime = Math.Max(1.0, job.ProfileFullDuration);
        _availableEndTime = job.EndTime;
        Show(_panelUnavailable, true);
    }

    private void EndWaiting()
    {
        _updateAvailableTimer = false;
        _ongoingJob = null;
        Show(_panelUnavailable, false);
        Show(_vehicleBroken, false);
    }

    private void UpdateAvailability()
    {
        if (!_updateAvailableTimer)
            return;
        double left = (_availableEndTime - ZorvikTime.Now).TotalSeconds;
        if (left <= 0.0)
        {
            // The display is reset before the event is raised, so a listener that selects a car
            // with a job doesn't get its new panel hidden afterwards.
            EndWaiting();
            _carAvailableEvent.Alive?.Invoke(true);
            return;
        }
        // With a base of 100 seconds, 25 left gives 0.75. If 120 are left, the result of -0.2 is
        // raised to 0.
        if (_gaugeAvailable != null)
            _gaugeAvailable.Value = (float)Math.Clamp(1.0 - left / _availableBaseTime, 0.0, 1.0);
        if ((int)left == _shownSeconds)
            return;
        _shownSeconds = (int)left;
        if (_textAvailable != null)
            _textAvailable.Text = LocalizationTools.FormatDDHHMMSS((float)left, LocalizationTools.TimeSeparator.Space);
        if (_fastTrackCost == null)
            return;
        // The job is set and cleared together with the timer flag, so it isn't null while the
        // timer runs.
        _speedupcost = PurchaseHelper.ComputeJobsFastTrackCost([
            new JobsToTerminateInfos(_ongoingJob!, JobActionWhenEngineerRequired.FastTrack, Mandatory: true),
        ]);
        _fastTrackCost.Text = FormatHelper.FormatPrice(
            _speedupcost,
            FormatHelper.ConsumablesSeparator.MinSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: true
        );
    }

    private void OnQuickRepairButtonPressed() => _carRepairEvent.Alive?.Invoke(true);
}
