using SeasonalContent;

namespace Zorvik.Kivo.Event.Debug;

/// <summary>Leads developers to another day. It counts once they leave the page.</summary>
internal sealed class GPEventDebugTimeControl
{
    private const int DaysInMonth = 30;

    private readonly TimeSpan _launchTime = SeasonalManager.TryGetInstance?.TimeOffset ?? TimeSpan.Zero;

    public GPEventDebugTimeControl() => Offset = _launchTime;

    public TimeSpan Offset { get; private set; }
    public bool TimeChanged => SeasonalManager.TryGetInstance is not null && Offset != _launchTime;

    public void AddTime(TimeSpan time) => Offset += time;
    public void AddMonth() => AddTime(TimeSpan.FromDays(DaysInMonth));
    public void AddDay() => AddTime(TimeSpan.FromDays(1));
    public void AddHour() => AddTime(TimeSpan.FromHours(1));
    public void AddMin() => AddTime(TimeSpan.FromMinutes(1));
    public void SubMonth() => AddTime(-TimeSpan.FromDays(DaysInMonth));
    public void SubDay() => AddTime(-TimeSpan.FromDays(1));
    public void SubHour() => AddTime(-TimeSpan.FromHours(1));
    public void SubMin() => AddTime(-TimeSpan.FromMinutes(1));

    /// <summary>Today, whatever day it was when the page was opened.</summary>
    public void ResetTime() => Offset = TimeSpan.Zero;
}
