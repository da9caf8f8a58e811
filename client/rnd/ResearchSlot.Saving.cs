/*
 * Converts a research slot to and from JSON in two layouts. ToJSONString writes the server's
 * parameter keys, which SetFromJSON also reads; SaveToJSON and LoadFromJSON handle the savegame,
 * with its own key names and the start time split into calendar fields. The research duration
 * isn't stored, so loading ends by deriving it again from the rarity: at once, or on the next time
 * refresh if the clock exists but isn't valid yet.
 */
using Zorvik.Savegame;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

// Saves and loads the slot as JSON.
public sealed partial class ResearchSlot : ISavable
{
    private const string Year = "startTimeYear";
    private const string Month = "startTimeMonth";
    private const string Day = "startTimeDay";
    private const string Hour = "startTimeHour";
    private const string Minute = "startTimeMinute";
    private const string Second = "startTimeSecond";
    private const string Millisecond = "startTimeMillisecond";

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.UID.Value] = JSONNode.Text(UniqueID),
            [Keys.RnD.Rarity.Value] = JSONNode.Text((int)Rarity),
            [Keys.RnD.ResearchStartTime.Value] = JSONNode.Text(StartTime.Ticks),
            [Keys.RnD.ResearchState.Value] = JSONNode.Text((int)State),
        };

    /// <summary>
    /// The start time keeps whole milliseconds, since finer ticks have no field.
    /// </summary>
    public JSONNode SaveToJSON(Savegame.Savegame.Param? param) =>
        new JSONClass
        {
            ["_researchSlotUID"] = JSONNode.Text(UniqueID),
            ["_perfPartDescUID"] = JSONNode.Text((int)Rarity),
            ["leagueTier"] = JSONNode.Text(LeagueTier),
            ["_state"] = JSONNode.Text((int)State),
            [Year] = JSONNode.Text(StartTime.Year),
            [Month] = JSONNode.Text(StartTime.Month),
            [Day] = JSONNode.Text(StartTime.Day),
            [Hour] = JSONNode.Text(StartTime.Hour),
            [Minute] = JSONNode.Text(StartTime.Minute),
            [Second] = JSONNode.Text(StartTime.Second),
            [Millisecond] = JSONNode.Text(StartTime.Millisecond),
        };

    /// <summary>Loads the slot. An invalid start time becomes <see cref="RESEARCH_UNSTARTED"/>.</summary>
    public bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        // A save without an ID gets a newly drawn one, so the slot can still be identified in
        // requests and notifications.
        UniqueID = json?["_researchSlotUID"] is { } id ? id.AsInt : PerformancePart.DrawUniqueID();
        Rarity = (PartRarity)(json?["_perfPartDescUID"]).AsInt;
        State = (ResearchSlotState)(json?["_state"]).AsInt;
        LeagueTier = (json?["leagueTier"]).AsInt;
        try
        {
            // Accepts a single tick count as well as separate fields. RESEARCH_UNSTARTED is saved
            // as year 1, month 1, day 1 and zeros, which builds the same value again; a year of 0
            // is out of range and throws.
            StartTime = json?["_startTime"] is { } ticks
                ? new DateTime(ticks.AsLong, DateTimeKind.Utc)
                : new DateTime(
                    (json?[Year]).AsInt,
                    (json?[Month]).AsInt,
                    (json?[Day]).AsInt,
                    (json?[Hour]).AsInt,
                    (json?[Minute]).AsInt,
                    (json?[Second]).AsInt,
                    (json?[Millisecond]).AsInt,
                    DateTimeKind.Utc
                );
        }
        catch (ArgumentOutOfRangeException)
        {
            StartTime = RESEARCH_UNSTARTED;
        }
        if (ZorvikTime.TryGetInstance is { IsTimeValid: false } clock)
            clock.TimeRefreshedEvent += OnTimeRefreshed;
        else
            TryUpdateResearchDuration();
        return true;
    }

    /// <summary>
    /// Unsubscribes first, so that one load leads to one update.
    /// </summary>
    private void OnTimeRefreshed()
    {
        if (ZorvikTime.TryGetInstance is { } clock)
            clock.TimeRefreshedEvent -= OnTimeRefreshed;
        TryUpdateResearchDuration();
    }
}
