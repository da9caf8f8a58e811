namespace Zorvik.Network;

/// <summary>Reads values from the backend's responses. A missing value is logged and read as 0, false or null.</summary>
public static class GSExtensions
{
    private static readonly DateTime _baseDate = DateTime.UnixEpoch;

    public static bool GetBoolValue(JSONNode data, string name) => Find(data, name).AsBool;

    public static int GetIntValue(JSONNode data, string name) => Find(data, name).AsInt;

    public static long GetLongValue(JSONNode data, string name) => Find(data, name).AsLong;

    public static float GetFloatValue(JSONNode data, string name) => Find(data, name).AsFloat;

    public static JSONNode? GetJSONNode(JSONNode data, string name) => Find(data, name);

    /// <summary>Reads a date. Returns <see cref="DateTime.MinValue"/> if the value is missing.</summary>
    /// <param name="isTicks">Whether the number counts ticks of 100 ns instead of milliseconds.</param>
    public static DateTime GetDate(JSONNode json, string key, bool isTicks = false)
    {
        if (Find(json, key) is not { } value)
            return DateTime.MinValue;
        return isTicks ? _baseDate.AddTicks(value.AsLong) : _baseDate.AddMilliseconds(value.AsDouble);
    }

    public static long TicksSinceBaseTime(DateTime date) => (date - _baseDate).Ticks;

    public static double MillisecondsSinceBaseTime(DateTime date) => (date - _baseDate).TotalMilliseconds;

    public static double SecondsSinceBaseTime(DateTime date) => (date - _baseDate).TotalSeconds;

    public static bool IsGreaterThanBaseDate(DateTime date) => date > _baseDate;

    private static JSONNode? Find(JSONNode data, string name)
    {
        if (data[name] is { } value)
            return value;
        Logger.LogError(
            nameof(GSExtensions),
            $"Failed to read {name} field in JSONNode (returning default value) :{LogSecrets.Mask(data.ToString())}"
        );
        return null;
    }
}
