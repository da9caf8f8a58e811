using System.Globalization;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Notifications;

namespace Map;

// Push notifications for the time when the game is closed.
public sealed partial class Map
{
    public static string ComputePushHashValue(List<QuorEventProfile> events) =>
        string.Concat(events.Select(static profile => profile.UniqueID.ToString(CultureInfo.InvariantCulture)));

    /// <summary>Groups events that begin within the same hour.</summary>
    public static List<List<QuorEventProfile>> PackUnstartedEventsByStartDate(List<QuorEventProfile> events)
    {
        List<List<QuorEventProfile>> groups = [];
        foreach (QuorEventProfile profile in events)
        {
            if (groups.Find(group => HourOf(group[0].StartDate) == HourOf(profile.StartDate)) is { } existing)
                existing.Add(profile);
            else
                groups.Add([profile]);
        }
        return groups;

        static DateTime HourOf(DateTime date) => date.Date.AddHours(date.Hour);
    }

    public void ManageChampionshipPushes()
    {
        if (
            QuorPlayerProgressionHelper.GetProfile() is not { MapProfile: { } career }
            || PushManager.TryGetInstance is not { IsTokenGenerated: true }
        )
            return;
        List<QuorEventProfile> events = career.GetAllEvents().FindAll(EventHelpers.IsAnnounced);
        foreach (QuorEventProfile profile in events)
            if (career.IsEventStarted(profile.UniqueID))
                HandleStartedEvent(career, profile);
        HandleUnstartedEvents(career, events.FindAll(profile => !career.IsEventStarted(profile.UniqueID)));
    }

    public void HandleStartedEvent(QuorMapProfile career, QuorEventProfile profile)
    {
        if (!career.IsRegisteredToEvent(profile.UniqueID))
            return;
        DateTime end = profile.GetAsPvpEvent() is EventRanked ? EventHelpers.GetDelayedEventRankedEndDate(profile) : profile.EndDate;
        double hoursLeft = (end - ZorvikTime.UtcNow).TotalHours;
        PushManager pushes = PushManager.Instance;
        string id = profile.UniqueID.ToString(CultureInfo.InvariantCulture);
        if (hoursLeft < pushes.Settings.ChampionshipEndsCancelHoursDelta)
            pushes.CancelPush("End", id);
        if (hoursLeft < pushes.Settings.ChampionshipEndsSoonCancelHoursDelta)
            pushes.CancelPush("EndSoon", id);
    }

    public void HandleUnstartedEvents(QuorMapProfile career, List<QuorEventProfile> events)
    {
        foreach (List<QuorEventProfile> group in PackUnstartedEventsByStartDate(events))
            HandleUnstartedEventsGroupedByStartDate(career, group);
    }

    public void HandleUnstartedEventsGroupedByStartDate(QuorMapProfile career, List<QuorEventProfile> group)
    {
        int ahead = PushManager.Instance.Settings.ChampionshipStartSoonHoursDelta;
        TimeSpan left = group[0].StartDate - ZorvikTime.UtcNow;
        if (left.TotalHours <= ahead)
            return;
        int delay = (int)(left - TimeSpan.FromHours(ahead)).TotalSeconds;
        List<QuorEventProfile> registered = group.FindAll(profile => career.IsRegisteredToEvent(profile.UniqueID));
        List<QuorEventProfile> others = group.FindAll(profile => !registered.Contains(profile));

        if (others is [var other] && MapElementCatalog.Current is { } catalog && catalog.ContainsEvent(other.UniqueID))
        {
            Event contest = catalog.FindMapElementEvent(other.UniqueID)!;
            Push(
                "NEWCHAMPIONSHIPSOONNOTREGISTER",
                "NewChampionshipUnregistered",
                others,
                ("%%championshipName%%", contest.Name),
                ("%%carCategory%%", $"{contest.VehicleClasses}")
            );
        }
        else if (others.Count > 1)
            Push("NEWCHAMPIONSHIPSSOONNOTREGISTER", "NewChampionshipsUnregistered", others, ("%%count%%", $"{others.Count}"));

        if (registered is [var own])
        {
            if (own.GetAsPvpEvent() is { } contest)
            {
                Push(
                    "NEWCHAMPIONSHIPSOONREGISTER",
                    "NewChampionshipRegistered",
                    registered,
                    ("%%championshipName%%", own.Name),
                    ("%%carCategory%%", $"{contest.VehicleClasses}")
                );
            }
        }
        else if (registered.Count > 1)
            Push("NEWCHAMPIONSHIPSSOONREGISTER", "NewChampionshipsRegistered", registered, ("%%count%%", $"{registered.Count}"));

        void Push(string message, string key, List<QuorEventProfile> events, params (string Reserved, string Text)[] replacements)
        {
            var texts = new PushReplacementStringContainer(
                Array.ConvertAll(replacements, static each => each.Reserved),
                Array.ConvertAll(replacements, static each => each.Text)
            );
            PushManager.Instance.Push(message, delay, key, ComputePushHashValue(events), texts);
        }
    }
}
