using SeasonalContent;

namespace Zorvik.Kivo.Shop;

/// <summary>The remaining time of a promotion. Its text is updated once per second.</summary>
internal struct PromoCountdown()
{
    private long _shownSeconds = -1;

    /// <summary>The end of the promotion, in UTC.</summary>
    public DateTime End { get; private set; } = DateTime.MinValue;

    public static DateTime Now => SeasonalManager.GetSeasonalUTCNow();
    public readonly bool IsOver => End < Now;

    public void Start(DateTime end)
    {
        End = end;
        _shownSeconds = -1;
    }

    /// <summary>Creates the text for the remaining time. Returns false if the text hasn't changed since the last call.</summary>
    /// <param name="alertHours">The alert starts this number of hours before the end.</param>
    /// <param name="words">Only valid until the next text is created.</param>
    public bool TryFormat(int alertHours, out bool isAlert, out ReadOnlySpan<char> words)
    {
        words = default;
        TimeSpan left = End - Now;
        isAlert = left.TotalHours < alertHours;
        if (left < TimeSpan.Zero)
            left = TimeSpan.Zero;
        long seconds = (long)left.TotalSeconds;
        if (seconds == _shownSeconds)
            return false;
        _shownSeconds = seconds;
        words = StringFormattingTools.WriteLocalizedDayCountdown(left, forceFull: true);
        return true;
    }
}
