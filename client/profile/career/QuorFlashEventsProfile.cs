/*
 * Keeps the IDs of discovered events in one list, which is written and read as a single text
 * value. MarkAsRevealed adds an ID and then prunes the list against the current events, so IDs of
 * past events don't pile up. Both steps mark the profile dirty, whereas SetFromJSON replaces the
 * list without doing so.
 */
using QuorProfile;
using Zorvik.Brenik.Catalogs.MapElement;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>Today's events that the player has discovered on the map.</summary>
public sealed class QuorFlashEventsProfile : IProfile
{
    private readonly List<int> _discoveredFlashEvents = [];

    public void Clear()
    {
        _discoveredFlashEvents.Clear();
        _CleanDirty();
    }

    public bool IsRevealed(int flashEventUniqueId) => _discoveredFlashEvents.Contains(flashEventUniqueId);

    public void MarkAsRevealed(int flashEventUniqueId)
    {
        _discoveredFlashEvents.Add(flashEventUniqueId);
        // Runs after the add, so an ID that isn't among the current events is dropped again at
        // once.
        SyncFlashEvents(FlashEventTools.GetCurrentFlashEvents());
        _SetDirty();
    }

    /// <summary>Removes events that are over.</summary>
    public void SyncFlashEvents(List<DailyEvent> current)
    {
        if (_discoveredFlashEvents.RemoveAll(id => !current.Exists(each => each.UniqueID == id)) > 0)
            _SetDirty();
    }

    public override JSONNode ToJSONString(bool ignoreDirty) => ToJSONString(new JSONClass(), ignoreDirty);

    /// <summary>Writes all values into an existing object.</summary>
    public JSONNode ToJSONString(JSONClass json, bool ignoreDirty)
    {
        json[Keys.DiscoveredFlashEvents.Value] = ListText.Write(_discoveredFlashEvents);
        return json;
    }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.DiscoveredFlashEvents.Value] is not { } discovered)
            return true;
        // Clearing first makes the received IDs replace the known ones instead of joining them.
        _discoveredFlashEvents.Clear();
        _discoveredFlashEvents.AddRange(ListText.Read<int>(discovered.AsText));
        return true;
    }
}
