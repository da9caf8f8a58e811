namespace Zorvik.Network;

/// <summary>Dates as the backend writes them: milliseconds since the start of 1970, universal time.</summary>
public static class GSExtensions
{
    private static readonly DateTime _baseDate = DateTime.UnixEpoch;

    /// <summary>The smallest date, with an error, when there is none.</summary>
    public static DateTime GetDate(JSONNode json, string key)
    {
        if (json[key] is { } value) return _baseDate.AddMilliseconds(value.AsDouble);
        Logger.LogError(nameof(GSExtensions), $"Failed to read {key} field in JSONNode (returning default value) :{json}");
        return DateTime.MinValue;
    }

    public static double MillisecondsSinceBaseTime(DateTime date) => (date - _baseDate).TotalMilliseconds;
}
