using System.Collections;
using Map;
using SeasonalContent;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>Texts about e-sports events that several screens use.</summary>
internal static class ESportsEventTexts
{
    /// <summary>Returns the names of the contest and the team.</summary>
    public static string Describe(ESportsEventAgent agent)
    {
        if (agent.ContentDescription is not ESportsEventDescription contest)
            return "";
        string[] names = [contest.ESportContestLocalizedString.Text, contest.ESportTeamLocalizedString.Text];
        return string.Join(" - ", names.Where(static name => name.Length > 0));
    }

    /// <summary>Returns the event on the world map that contains the races of this e-sports event, or null if the map has no such event.</summary>
    public static EventPvP? FindEvent(ESportsEventAgent agent)
    {
        if (
            MapElementCatalog.Current is not { } map
            || agent.ContentDescription is not ESportsEventDescription { MapElementEventId: var id }
        )
            return null;
        return map.ContainsEvent(id) ? map.FindMapElementEvent(id) as EventPvP : null;
    }

    /// <summary>Shows how long the event's current phase is still open, and updates the text once per second.</summary>
    public static IEnumerator CountDown(ESportsEventAgent agent, params Label?[] labels)
    {
        string shown = "";
        while (true)
        {
            DateTime now = ZorvikTime.UtcNow;
            DateTime end = agent.GetFinishTime();
            string text = MapUtils.GetRemainTimeString(now, end > now ? end : now, useSimpleTimeCode: true);
            foreach (Label? label in text == shown ? [] : labels)
                if (label != null)
                    label.Text = text;
            shown = text;
            yield return new WaitSeconds(1f);
        }
    }
}
