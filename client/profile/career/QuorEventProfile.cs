using System.Globalization;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>An event of the world map as the player sees it: when it takes place, and whether the player takes part.</summary>
public class QuorEventProfile : IProfile
{
    public QuorEventProfile() { }

    public QuorEventProfile(int uniqueID, DateTime startDate, DateTime endDate) =>
        (UniqueID, StartDate, EndDate) = (uniqueID, startDate, endDate);

    public QuorEventProfile(QuorEventProfile other)
        : this(other.UniqueID, other.StartDate, other.EndDate) =>
        (IsRegistered, Instance, Type) = (other.IsRegistered, other.Instance, other.Type);

    public virtual string Name => "Challenge";
    public virtual MapElementType Type { get; private set; }
    public virtual int UniqueID { get; set; }
    public bool IsRegistered { get; set; }

    /// <summary>The number of stars that the player had when the event opened. The event's rewards depend on it.</summary>
    public int ParentStar { get; set; }

    /// <summary>Identifies one occurrence of a repeated event. The services use the number of the week.</summary>
    public string Instance { get; set; } = "";

    // In UTC.
    public DateTime StartDate { get; set; } = DateTime.MinValue;
    public DateTime EndDate { get; set; } = DateTime.MaxValue;

    /// <summary>Whether another event replaces this one tomorrow.</summary>
    public bool IsDailyEvent { get; set; }

    public void SetType(MapElementType type) => Type = type;

    public EventPvP? GetAsPvpEvent() => null;

    /// <summary>Writes nothing, because only the services manage events.</summary>
    public override JSONNode? ToJSONString(bool ignoreDirty) => new JSONClass();

    /// <summary>Reads the event. If one of the dates is missing, the event has begun and never ends.</summary>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        if (profileJSON?[Keys.Event.Value] is not { } id)
            return false;
        UniqueID = id.AsInt;
        if (profileJSON[Keys.StartDate.Value] is { } start && profileJSON[Keys.EndDate.Value] is { } end)
        {
            StartDate = ReadDate(start);
            EndDate = ReadDate(end);
        }
        else
        {
            StartDate = DateTime.MinValue;
            EndDate = DateTime.MaxValue;
        }
        if (profileJSON[Keys.Star.Value] is { } star)
            ParentStar = star.AsInt;
        IsRegistered = profileJSON[Keys.Registered.Value].AsBool;
        if (!IsRegistered)
            return true;
        if (profileJSON[Keys.Instance.Value] is { } instance)
        {
            Instance = instance.AsText;
            return true;
        }
        Logger.LogError(nameof(QuorEventProfile), $"A registered available events needs an instance : {profileJSON}");
        return false;
    }

    internal static DateTime ReadDate(JSONNode? date) =>
        Utils.TryParseDateUTC(date.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);
}
