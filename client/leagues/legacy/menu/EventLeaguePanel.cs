/*
 * Shows one competition of the league by its id: its description comes from the map catalogue, its
 * races from the player's profile.
 */
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>One competition of the league, with the races that count for it.</summary>
public sealed class EventLeaguePanel : ILeagueUIBehaviour
{
    private const int None = -1;

    [Authored] internal EventUIInfo _eventInfo = null!;
    [Authored] internal EventUICalendar _eventCalendar = null!;

    public int EventId { get; private set; } = None;

    public void Init(QuorLeagueProfile profile, int eventId)
    {
        // Must be set before the other Init, which looks up both by EventId.
        EventId = eventId;
        Init(profile);
    }

    public override void Init(QuorLeagueProfile? profile)
    {
        // An unknown id, a missing catalogue or an event that isn't an EventRanked passes null on.
        _eventInfo.Init(MapElementCatalog.Current is { } map && map.ContainsEvent(EventId) ? map.FindMapElementEvent(EventId) as EventRanked : null);
        _eventCalendar.Init(profile?.GetEvent(EventId));
    }

    public SceneObject? GetFirstSelectable() => _eventCalendar.GetCurrentTiles() is [var running, ..] ? running.SceneObject : null;
}
