/*
 * Stores the settings common to all leagues, including the IDs of the events that belong to them.
 * AddEvent and RemoveEvent change the ID list through the IdLists extensions, which log misuse
 * instead of throwing. EventHelpers reads MinuteEndDelay from the catalog's current configuration
 * to work out the end dates shown to players. ToJSONString adds the settings to the base element's
 * JSON and lets each nested parameter object write itself.
 */
using Purchase;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Settings that all leagues share.</summary>
public sealed class LeagueConfiguration : Element
{
    [DtdSerializeField]
    internal List<int> _events = [];

    [DtdSerializeField]
    internal int _starNeeded = 25;

    [DtdSerializeField]
    internal BezierModifier _deltaShiftBezierModifier = new("Delta Shift Bezier Modifier");

    [DtdSerializeField]
    internal BezierModifier _skillPointRangeBezier = new("Skill Point Range Bezier Modifier");

    [DtdSerializeField]
    internal LeagueELOParameters _eloParameters = new();

    [DtdSerializeField]
    internal LeagueBradleyTerryParameters _bradleyTerryParameters = new();

    /// <summary>
    /// EventHelpers subtracts this from the stored end date: with 10, an end at 12:00 becomes
    /// 11:50. If there is no configuration, it subtracts 0.
    /// </summary>
    [DtdSerializeField]
    internal float _minuteEndDelay = 10f;

    public LeagueConfiguration() => _type = MapElementType.LeagueConfiguration;

    /// <summary>A copy of the events' IDs.</summary>
    public int[] Events => [.. _events];
    public int StarsNeeded
    {
        get => _starNeeded;
        set => _starNeeded = value;
    }

    /// <summary>Minutes by which a league ends earlier for players than on the servers.</summary>
    public float MinuteEndDelay
    {
        get => _minuteEndDelay;
        set => _minuteEndDelay = value;
    }

    /// <summary>
    /// An ID that is already listed is logged as an error and not added again, so the list keeps
    /// one entry per event.
    /// </summary>
    public void AddEvent(int uniqueID) => _events.AddId(uniqueID, "event", "league");

    /// <summary>
    /// An ID that isn't listed is logged as an error and the list stays unchanged.
    /// </summary>
    public void RemoveEvent(int idToRemove) => _events.RemoveId(idToRemove, "event", "league");

    /// <summary>
    /// Removes only the event IDs; the other settings keep their values.
    /// </summary>
    public void ClearContent() => _events.Clear();

    public bool ContainEvent(int eventId) => _events.Contains(eventId);

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.Events.Value] = CatalogTools.LintIntToJSONArray(_events);
        json[Keys.StarCountToUnlock.Value] = JSONNode.Text(_starNeeded);
        json[Keys.DeltaModifier.Value] = _deltaShiftBezierModifier.ToJSONString();
        json[Keys.SkillRangeModifier.Value] = _skillPointRangeBezier.ToJSONString();
        json[Keys.ELOParameters.Value] = _eloParameters.ToJSONString();
        json[Keys.BTParameters.Value] = _bradleyTerryParameters.ToJSONString();
        json[Keys.MinuteDelay.Value] = JSONNode.Text(_minuteEndDelay);
        return json;
    }
}
