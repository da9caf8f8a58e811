/*
 * Holds the start and end dates of a card and shows the start in its label. The Initialize
 * overload with a calendar stores the calendar and then calls the virtual Initialize, which passes
 * a description on to InitializeDate, where the dates are read and the label is filled. The static
 * predicates sort EventStatus values into groups and use no state of the card.
 */
using SeasonalContent;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A card with dates: a season, or an entry of its calendar.</summary>
public abstract class IGPEventUISeasonCalendarItem : Component
{
    [Authored]
    internal Label? _date;

    private GPEventUISeasonTabCalendar? _calendarTab;

    /// <summary>
    /// ToPurchase and ToResume match none of the predicates below, while ToRetry matches both
    /// IsPassed and IsFinished.
    /// </summary>
    public enum EventStatus
    {
        NotAvailable = 0,
        Requesting = 1,
        Teasing = 2,
        ComingSoon = 3,
        ToJoin = 4,
        ToPurchase = 5,
        ToResume = 6,
        ToRetry = 7,
        Finished = 8,
    }

    /// <summary>Start of the event.</summary>
    public DateTime EventDate { get; set; }

    /// <summary>Start of the results phase.</summary>
    public DateTime EventEndDate { get; set; }

    /// <summary>The calendar that contains the card, or null for seasons.</summary>
    public GPEventUISeasonTabCalendar? CalendarTab => _calendarTab.Alive;
    public Label? DateTextMesh => _date.Alive;

    public static bool IsUpcoming(EventStatus status) => status is EventStatus.NotAvailable or EventStatus.ComingSoon;

    public static bool IsRequesting(EventStatus status) => status == EventStatus.Requesting;

    public static bool IsTeasing(EventStatus status) => status == EventStatus.Teasing;

    public static bool IsLive(EventStatus status) => status == EventStatus.ToJoin;

    public static bool IsPassed(EventStatus status) => status == EventStatus.ToRetry;

    public static bool IsFinished(EventStatus status) => status is EventStatus.ToRetry or EventStatus.Finished;

    /// <summary>Returns the date in the player's time zone.</summary>
    public static string ComputeUTCDateToLocalText(DateTime date) =>
        LocalizationTools.FormatddMMMM(DateTime.SpecifyKind(date, DateTimeKind.Utc).ToLocalTime());

    public void Initialize(GPEventUISeasonTabCalendar calendar, IEventUISubPanel parentSubPanel, IKivoEventDescription eventDescription)
    {
        // Set first, so that an override of the virtual Initialize can already read CalendarTab.
        _calendarTab = calendar;
        Initialize(parentSubPanel, eventDescription);
    }

    /// <summary>
    /// A null description leaves the dates and the label as they are.
    /// </summary>
    public virtual void Initialize(IEventUISubPanel parentSubPanel, IKivoEventDescription? eventDescription)
    {
        if (eventDescription is not null)
            InitializeDate(eventDescription);
    }

    public virtual void Clear() => EventDate = DateTime.MinValue;

    public virtual void InitializeDate(IKivoEventDescription eventDescription)
    {
        // The event starts when its preview phase ends. Both dates are set before the label check,
        // so a card without a label still has them.
        EventDate = eventDescription.GetUtcDate(SeasonalContentPhase.Preview, SeasonalPhaseEvent.End);
        EventEndDate = eventDescription.GetUtcDate(SeasonalContentPhase.Results, SeasonalPhaseEvent.Start);
        if (_date == null)
            return;
        _date.SceneObject.SetActive(true);
        _date.Text = ComputeUTCDateToLocalText(EventDate);
    }
}
