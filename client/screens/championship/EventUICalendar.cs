/*
 * Shows the visible races of one event as tiles that all span the event's full duration. Init
 * clears the calendar, stores the profile and then either passes a list of tile parameters to the
 * base class or, once the event is over, shows a finished text instead. The dates of the tiles are
 * read back from the stored profile, so it must be set before ListRaces runs.
 */
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

/// <summary>The races of a league event. Each can be driven until the event ends.</summary>
public sealed class EventUICalendar : UICalendar
{
    [Authored]
    internal SceneObject _activeGroup = null!;

    [Authored]
    internal SceneObject _finishedGroup = null!;

    [Authored]
    internal LocalizedRichText? _finishedText;

    /// <summary>
    /// Null after a reset. GetDatesForRace then returns the two extreme dates, which the base
    /// calendar treats as unset.
    /// </summary>
    private QuorEventProfile? _eventProfile;

    public void Init(QuorEventProfile? eventProfile)
    {
        ResetCalendar();
        if (eventProfile is null)
            return;
        // Must follow ResetCalendar, which clears this field.
        _eventProfile = eventProfile;
        DateTime start = eventProfile.StartDate;
        DateTime end = EventHelpers.GetDelayedEventRankedEndDate(eventProfile);
        Event? found = MapElementCatalog.Current?.FindMapElementEvent(eventProfile.UniqueID);
        // The end comes from the same helper as in GetDatesForRace, so the tiles and this switch
        // between groups agree on when the event ends.
        bool isOver = end < ZorvikTime.UtcNow;
        if (!isOver && found is not null)
            Init(start, end, ListRaces(found, eventProfile));
        if (isOver && _finishedText is { } text)
        {
            // The text needs the event's name, so it is hidden if the catalog doesn't know the
            // event.
            text.SceneObject.SetActive(found is not null);
            if (found is not null)
                text.AddReplacementString("%%championshipName%%", found.Name);
        }
        _activeGroup.SetActive(!isOver);
        _finishedGroup.SetActive(isOver);
    }

    /// <summary>Returns the dates of the event, which apply to all its races.</summary>
    public void GetDatesForRace(int raceId, out DateTime startDate, out DateTime endDate)
    {
        startDate = _eventProfile?.StartDate ?? DateTime.MinValue;
        endDate = _eventProfile is { } own ? EventHelpers.GetDelayedEventRankedEndDate(own) : DateTime.MaxValue;
    }

    public override void ResetCalendar()
    {
        base.ResetCalendar();
        _eventProfile = null;
    }

    protected override void OnDestroy()
    {
        _eventProfile = null;
        base.OnDestroy();
    }

    private List<Tile.TileParameters> ListRaces(Event found, QuorEventProfile own)
    {
        List<Tile.TileParameters> tiles = [];
        foreach (MapRace race in found.ConstructVisibleRacesList())
        {
            GetDatesForRace(race.UniqueID, out DateTime start, out DateTime end);
            // Start and length are in days from the start of the event. As all races share its
            // dates, an event of seven days gives 0 and 7 for each tile.
            tiles.Add(
                new EventRaceUITile.EventRaceTileParameters(
                    (float)(start - own.StartDate).TotalDays,
                    (float)(end - start).TotalDays,
                    race.UniqueID,
                    found.UniqueID,
                    start,
                    end,
                    own.IsRegistered
                )
            );
        }
        return tiles;
    }
}
