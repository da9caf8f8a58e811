using SeasonalContent;

namespace Zorvik.Kivo.Shop;

/// <summary>What a promotion has left. Its text changes once a second, and at first once a day.</summary>
internal struct PromoCountdown()
{
    private long _shownSeconds = -1;

    /// <summary>On the seasonal clock.</summary>
    public DateTime End { get; private set; } = DateTime.MinValue;

    public static DateTime Now => SeasonalManager.GetSeasonalUTCNow();
    public readonly bool IsOver => End < Now;

    public void Start(DateTime end) => (End, _shownSeconds) = (end, -1);

    /// <summary>Answers false while the same words hold.</summary>
    /// <param name="alertHours">Less than so many hours are few.</param>
    /// <param name="words">Until somebody else asks for some.</param>
    public bool TryFormat(int alertHours, out bool isAlert, out ReadOnlySpan<char> words)
    {
        words = default;
        TimeSpan left = End - Now;
        isAlert = left.TotalHours < alertHours;
        if (left < TimeSpan.Zero) left = TimeSpan.Zero;
        long seconds = (long)left.TotalSeconds;
        if (seconds == _shownSeconds) return false;
        _shownSeconds = seconds;
        words = StringFormattingTools.WriteLocalizedDayCountdown(left, forceFull: true);
        return true;
    }
}
