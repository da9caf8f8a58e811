using QuorProfile;
using SeasonalContent;
using Keys = Zorvik.Network.QuorServer.Parameters;

// The player's progress in car events. Players enter these events on the world map.
public partial class QuorPlayerProfile
{
    public List<QuorCarEventProfile> CarEvents { get; } = [];

    /// <summary>Returns the player's progress in a car event, or null if the player hasn't entered it.</summary>
    public QuorCarEventProfile? FindCarEvent(int seasonalContentUID) => CarEvents.Find(each => each.DescriptionUID == seasonalContentUID);

    public QuorCarEventProfile GetOrCreateCarEvent(CarEventDescription description)
    {
        if (FindCarEvent(description.UniqueID) is { } existing)
            return existing;
        var made = new QuorCarEventProfile(description, this);
        made._SetDirty();
        CarEvents.Add(made);
        return made;
    }

    /// <summary>Reads the player's seasonal content. Car events are merged with the progress on this device.</summary>
    public override bool SetSeasonalContentFromJSON(JSONArray? seasonalContentsArray)
    {
        List<JSONNode?> contents = [.. seasonalContentsArray ?? []];
        bool areRead = SetCarEventsFromJSON(contents.Where(IsCarEvent));
        return base.SetSeasonalContentFromJSON(new JSONArray(contents.Where(static each => !IsCarEvent(each)))) && areRead;

        static bool IsCarEvent(JSONNode? json) => json?.HasKey(Keys.CurrentRaceIndex.Value) == true;
    }

    /// <summary>Reads the player's progress in car events. Skips events without an ID.</summary>
    public bool SetCarEventsFromJSON(IEnumerable<JSONNode?> carEvents)
    {
        bool areRead = true;
        foreach (JSONNode? node in carEvents)
        {
            var carEvent = new QuorCarEventProfile();
            areRead &= carEvent.SetFromJSON(node, this);
            if (carEvent.DescriptionUID == int.MaxValue)
                continue;
            if (FindCarEvent(carEvent.DescriptionUID) is { } existing)
                existing.Merge(carEvent);
            else
                CarEvents.Add(carEvent);
        }
        return areRead;
    }
}
