/*
 * Keeps a time offset that developers move with buttons, and tells listeners after each move. The
 * offset starts at the one the SeasonalManager has when this object is created, or at zero without
 * a manager. The buttons all end in ChangeTo, which stores the offset and then raises the event.
 * Nothing here writes to the SeasonalManager, so other code has to read Offset and apply it.
 */
using SeasonalContent;
using Zorvik.Common;

namespace Zorvik.Kivo.Event.Debug;

/// <summary>Changes the date for developers. It takes effect when the page is closed.</summary>
internal sealed class GPEventDebugTimeControl
{
    /// <summary>
    /// A fixed step, not a calendar month: from January 31 in a common year it leads to March 2.
    /// </summary>
    private const int DaysInMonth = 30;

    private readonly TimeSpan _launchTime = SeasonalManager.TryGetInstance?.TimeOffset ?? TimeSpan.Zero;

    private Listeners<Action<bool>> _timeChangedEvent;

    public GPEventDebugTimeControl() => Offset = _launchTime;

    /// <summary>Raised when the date changes. The argument is false if the date is back at its initial value.</summary>
    public event Action<bool> TimeChangedEvent
    {
        add => _timeChangedEvent.Add(value);
        remove => _timeChangedEvent.Remove(value);
    }

    public TimeSpan Offset { get; private set; }
    /// <summary>
    /// Compares with the offset at launch, not with zero. If that was 2 days, "+ day" gives true,
    /// "- day" after it gives false, and "Today" gives true.
    /// </summary>
    public bool TimeChanged => SeasonalManager.TryGetInstance is not null && Offset != _launchTime;

    public void Show(DeveloperWindow page)
    {
        page.Text(() => $"{ZorvikTime.UtcNow + Offset:F}");
        page.Buttons(("+ month", AddMonth), ("+ day", AddDay), ("+ hour", AddHour), ("+ min", AddMin));
        page.Buttons(("- month", SubMonth), ("- day", SubDay), ("- hour", SubHour), ("- min", SubMin), ("Today", ResetTime));
    }

    public void AddTime(TimeSpan time) => ChangeTo(Offset + time);

    public void AddMonth() => AddTime(TimeSpan.FromDays(DaysInMonth));

    public void AddDay() => AddTime(TimeSpan.FromDays(1));

    public void AddHour() => AddTime(TimeSpan.FromHours(1));

    public void AddMin() => AddTime(TimeSpan.FromMinutes(1));

    public void SubMonth() => AddTime(-TimeSpan.FromDays(DaysInMonth));

    public void SubDay() => AddTime(-TimeSpan.FromDays(1));

    public void SubHour() => AddTime(-TimeSpan.FromHours(1));

    public void SubMin() => AddTime(-TimeSpan.FromMinutes(1));

    /// <summary>Returns to the real date.</summary>
    public void ResetTime() => ChangeTo(TimeSpan.Zero);

    private void ChangeTo(TimeSpan offset)
    {
        // Must come before the event, because TimeChanged reads the new offset.
        Offset = offset;
        _timeChangedEvent.Alive?.Invoke(TimeChanged);
    }
}
