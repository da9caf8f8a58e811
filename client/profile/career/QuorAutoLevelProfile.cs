using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>The player's results in the last races on the world map, which determine the pace of the next rivals.</summary>
public sealed class QuorAutoLevelProfile : IProfile
{
    private float[]? _timeRatios;
    private float[]? _derbyTimeRatios;
    private Dictionary<int, int>? _dailyEventsRetryCount;

    // The player's results in the last races, the latest first. Each result is the player's time divided by the time to beat, adjusted for the
    // player's position. Null or empty before the first race.
    public float[]? TimeRatios
    {
        get => _timeRatios;
        set => Change(ref _timeRatios, value);
    }

    public float[]? DerbyTimeRatios
    {
        get => _derbyTimeRatios;
        set => Change(ref _derbyTimeRatios, value);
    }

    /// <summary>Retries by event ID. The dictionary must be set again after a change.</summary>
    public Dictionary<int, int>? DailyEventsRetryCount
    {
        get => _dailyEventsRetryCount;
        set
        {
            _dailyEventsRetryCount = value;
            _SetDirty();
        }
    }

    public void Clear()
    {
        _timeRatios = null;
        _derbyTimeRatios = null;
        _dailyEventsRetryCount = null;
        _CleanDirty();
    }

    public override JSONNode ToJSONString(bool ignoreDirty) => ToJSONString(new JSONClass(), ignoreDirty);

    /// <summary>Writes all values into an existing object.</summary>
    public JSONNode ToJSONString(JSONClass player, bool ignoreDirty)
    {
        player[Keys.AutoLevel.Value] = ListText.Write(_timeRatios);
        player[Keys.AutoLevelDerby.Value] = ListText.Write(_derbyTimeRatios);
        if (_dailyEventsRetryCount is not { } retries)
            return player;
        player[Keys.DailyEventRetriesKeys.Value] = ListText.Write(retries.Keys);
        player[Keys.DailyEventRetriesValues.Value] = ListText.Write(retries.Values);
        return player;
    }

    /// <summary>Reads the values that the data contains. Missing ones stay unchanged.</summary>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        ReadRatios(profileJSON?[Keys.AutoLevel.Value], ref _timeRatios);
        ReadRatios(profileJSON?[Keys.AutoLevelDerby.Value], ref _derbyTimeRatios);
        if (
            profileJSON?[Keys.DailyEventRetriesKeys.Value] is not { } keys
            || profileJSON[Keys.DailyEventRetriesValues.Value] is not { } values
        )
            return true;
        _dailyEventsRetryCount ??= [];
        string[] events = keys.AsText.Split(ListText.Separator);
        string[] counts = values.AsText.Split(ListText.Separator);
        if (events.Length != counts.Length)
            return true;
        for (int i = 0; i < events.Length; i++)
            if (ListText.TryRead(events[i], out int id) && ListText.TryRead(counts[i], out int count))
                _dailyEventsRetryCount[id] = count;
        return true;
    }

    private static void ReadRatios(JSONNode? text, ref float[]? ratios)
    {
        if (!string.IsNullOrWhiteSpace(text.AsText))
            ratios = [.. ListText.Read<float>(text.AsText)];
    }
}
