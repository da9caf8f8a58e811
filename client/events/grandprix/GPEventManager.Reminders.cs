/*
 * Plans the push notifications for grands prix and their seasons.
 * UpdateAllInEventPushNotifications walks through the catalog and calls the UpdatePush methods for
 * events that are near enough; these can also be called one by one when the player's progress
 * changes. Each of them picks a date and a text key and passes them through ScheduleReminder to
 * PushNotification. For grands prix, the player's profile can turn the call into a mere
 * cancellation; reminders for seasons don't depend on progress.
 */
using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Tools;
using Zorvik.Notifications;

// Reminders for players.
public sealed partial class GPEventManager
{
    public const string GPEVENTS_BEGIN_QUALIFICATION_UID = "GPEVENTS_BEGIN_QUALIFICATION";
    public const string GPEVENTS_BEGIN_RACE_UID = "GPEVENTS_BEGIN_RACE";
    public const string GPEVENTS_LAST_CHANCE_UID = "GPEVENTS_LAST_CHANCE";
    public const string GPEVENTS_GET_REWARDS_UID = "GPEVENTS_GET_REWARDS";
    public const string GP_EVENTS_SEASON_BEGINS_UID = "GP_EVENTS_SEASON_BEGINS";
    public const string GP_EVENTS_SEASON_ENDS_UID = "GP_EVENTS_SEASON_ENDS";
    /// <summary>
    /// Belongs to the season, although its name differs from that of the grand prix constant
    /// GPEVENTS_GET_REWARDS_UID by just one underscore. Mixing them up would file a season's
    /// reminder under the kind used for a grand prix.
    /// </summary>
    public const string GP_EVENTS_GET_REWARDS_UID = "GP_EVENTS_SEASON_GET_REWARDS";

    /// <summary>
    /// These keys select the text and are passed as key, whereas the UIDs above are passed as what.
    /// Both are plain strings, so the compiler doesn't notice if they are swapped.
    /// </summary>
    public const string GPEVENT_BEGIN_QUALIFICATION_HASHKEY = "GPEventBeginQualification";
    public const string GPEVENT_BEGIN_RACE_HASHKEY = "GPEventBeginRace";
    public const string GPEVENT_GET_REWARDS_HASHKEY = "GPEventGetRewards";
    public const string GPEVENT_LAST_CHANCE_HASHKEY = "GPEventLastChance";
    public const string GPEVENT_SEASON_BEGINS_HASHKEY = "GPEventSeasonBegin";
    public const string GPEVENT_SEASON_ENDS_HASHKEY = "GPEventSeasonEnds";
    public const string GPEVENT_SEASON_GET_REWARDS_HASHKEY = "GPEventSeasonGetRewards";

    private static readonly TimeSpan _day = TimeSpan.FromDays(1);

    /// <summary>Reminders are only scheduled for events that begin within this time.</summary>
    private static readonly TimeSpan _horizon = TimeSpan.FromDays(40);

    public override void UpdateAllInEventPushNotifications()
    {
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        // Reminders for rewards aren't updated in this loop; UpdatePushGetRewards and
        // UpdatePushSeasonGetRewards have to be called separately. Reading the catalog throws an
        // InvalidOperationException if it can't be found.
        foreach (IKivoEventDescription description in SeasonalContentCatalog.ContentsDescriptions.OfType<IKivoEventDescription>())
        {
            // Both limits are inclusive: an event that begins in exactly 40 days is handled, one
            // that begins in 41 days is skipped, and one that ends at this very moment is still
            // handled. Skipping leaves an earlier reminder untouched, because nothing is cancelled
            // here.
            if (Begin(description) > now + _horizon || End(description) < now)
                continue;
            if (description is GPEventDescription grandPrix)
            {
                UpdatePushBeginQualification(grandPrix);
                UpdatePushBeginRace(grandPrix);
                UpdatePushLastChance(grandPrix);
            }
            else if (description is GPEventSeasonDescription season)
            {
                UpdatePushSeasonBegins(season);
                UpdatePushSeasonEnds(season);
            }
        }
    }

    /// <summary>
    /// Unlike the reminder for the race, this one is scheduled whether or not the player has
    /// joined, and without checking for a race. Both use the start of the ongoing phase as their
    /// date.
    /// </summary>
    public override void UpdatePushBeginQualification(GPEventDescription description) =>
        ScheduleReminder(
            GPEVENTS_BEGIN_QUALIFICATION_UID,
            description,
            Begin(description),
            GPEVENT_BEGIN_QUALIFICATION_HASHKEY,
            isPointless: false
        );

    public override void UpdatePushBeginRace(int eventUID)
    {
        // An ID without a grand prix in the catalog is ignored silently.
        if (GPEventHelper.GetEventDescription<GPEventDescription>(eventUID) is { } grandPrix)
            UpdatePushBeginRace(grandPrix);
    }

    /// <summary>Schedules a reminder for the beginning of the grand prix, if the player has joined it.</summary>
    public override void UpdatePushBeginRace(GPEventDescription description)
    {
        // Without a race the method returns before PushNotification, so an earlier reminder is
        // neither replaced nor cancelled.
        if (description.GetFirstSerieByType(GPEventSerieType.Race) is null)
            return;
        ScheduleReminder(
            GPEVENTS_BEGIN_RACE_UID,
            description,
            Begin(description),
            GPEVENT_BEGIN_RACE_HASHKEY,
            isPointless: GetCurrentGPEventProfile(description.UniqueID) is null
        );
    }

    /// <summary>Schedules a reminder one day before the end of the grand prix, if the player hasn't joined it yet.</summary>
    public override void UpdatePushLastChance(GPEventDescription description)
    {
        if (description.GetFirstSerieByType(GPEventSerieType.Race) is null)
            return;
        // The opposite condition to UpdatePushBeginRace: a player without a profile gets this
        // reminder, and joining makes it pointless. Call both methods again after the player
        // joins, so that one is cancelled and the other scheduled.
        ScheduleReminder(
            GPEVENTS_LAST_CHANCE_UID,
            description,
            DayBeforeEnd(description),
            GPEVENT_LAST_CHANCE_HASHKEY,
            isPointless: GetCurrentGPEventProfile(description.UniqueID) is not null
        );
    }

    public override void UpdatePushGetRewards(int eventUID)
    {
        if (GPEventHelper.GetEventDescription<GPEventDescription>(eventUID) is { } grandPrix)
            UpdatePushGetRewards(grandPrix);
    }

    /// <summary>
    /// Rewards are due when the results phase starts. Comparing with true covers a missing profile
    /// too: null, -1 points and 0 points only cancel, while 1 point is enough to schedule.
    /// </summary>
    public override void UpdatePushGetRewards(GPEventDescription description) =>
        ScheduleReminder(
            GPEVENTS_GET_REWARDS_UID,
            description,
            description.GetUtcDate(SeasonalContentPhase.Results, SeasonalPhaseEvent.Start),
            GPEVENT_GET_REWARDS_HASHKEY,
            isPointless: GetCurrentGPEventProfile(description.UniqueID)?.CanBeRanked() != true
        );

    public override void UpdatePushSeasonBegins(GPEventSeasonDescription season)
    {
        // The length of the ongoing phase, which the text shows as a countdown in days. It is
        // worked out here because only this reminder has the additional placeholder.
        TimeSpan duration = End(season) - Begin(season);
        ScheduleReminder(
            GP_EVENTS_SEASON_BEGINS_UID,
            season,
            Begin(season),
            GPEVENT_SEASON_BEGINS_HASHKEY,
            ("%%duration%%", StringFormattingTools.FormatToLocalizedDayCountdown(duration, forceFull: true))
        );
    }

    public override void UpdatePushSeasonEnds(GPEventSeasonDescription season) =>
        ScheduleReminder(GP_EVENTS_SEASON_ENDS_UID, season, DayBeforeEnd(season), GPEVENT_SEASON_ENDS_HASHKEY);

    public override void UpdatePushSeasonGetRewards(GPEventSeasonDescription season) =>
        ScheduleReminder(
            GP_EVENTS_GET_REWARDS_UID,
            season,
            season.GetUtcDate(SeasonalContentPhase.Results, SeasonalPhaseEvent.Start),
            GPEVENT_SEASON_GET_REWARDS_HASHKEY
        );

    private static DateTime Begin(IKivoEventDescription description) =>
        description.GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.Start);

    private static DateTime End(IKivoEventDescription description) =>
        description.GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.End);

    /// <summary>Returns the date one day before an event ends; <see cref="DateTime.MaxValue"/> if it never ends.</summary>
    private static DateTime DayBeforeEnd(IKivoEventDescription description)
    {
        DateTime end = End(description);
        // DateTime.MaxValue stands for an event without an end. Subtracting a day from it would
        // give an ordinary date that later checks couldn't recognize. Otherwise an end on day 10
        // at noon gives day 9 at noon.
        return end == DateTime.MaxValue ? end : end - _day;
    }

    /// <param name="isPointless">Whether to only cancel an earlier reminder, and not schedule a new one.</param>
    private static void ScheduleReminder(string what, GPEventDescription grandPrix, DateTime when, string key, bool isPointless) =>
        PushNotification(
            what,
            grandPrix,
            when,
            key,
            new PushReplacementStringContainer(["%%eventName%%", "<sup>TM</sup>", "<sup>th</sup>"], [grandPrix.LocalizedName, "™", "ᵗʰ"]),
            isPointless
        );

    /// <summary>
    /// The two lists for the replacement are matched by position, so each pair in more has to add
    /// one entry to both, at the same place. Without extra pairs there are two entries, the name
    /// and the ordinal suffix; UpdatePushSeasonBegins makes it three by putting the duration
    /// between them.
    /// </summary>
    private static void ScheduleReminder(
        string what,
        GPEventSeasonDescription season,
        DateTime when,
        string key,
        params (string Reserved, string Text)[] more
    ) =>
        PushNotification(
            what,
            season,
            when,
            key,
            new PushReplacementStringContainer(
                ["%%championshipName%%", .. more.Select(static each => each.Reserved), "<sup>th</sup>"],
                [season.LocalizedName, .. more.Select(static each => each.Text), "ᵗʰ"]
            ),
            forceCancel: false
        );
}
