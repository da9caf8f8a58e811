/*
 * Keeps the race, car, target performance index, AI setup, race mode and rarity of a daily event
 * in serialized fields, which the public properties only read. ToJSONString copies them into a
 * JSON object under the server's parameter keys. DailyEventsConfiguration holds such profiles as
 * its first events, finds them by unique id or race id, and embeds their JSON in its own.
 */
using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>One daily event: a race in a certain car.</summary>
public sealed class DailyEventProfile : StoredRecord, IDeletable
{
    [DtdSerializeField]
    internal int _uniqueId;

    [DtdSerializeField]
    internal int _raceId;

    [DtdSerializeField]
    internal int _carId;

    /// <summary>The performance index that the event is designed for.</summary>
    [DtdSerializeField]
    internal int _targetIp;

    [DtdSerializeField]
    internal AiSetup _aiSetup = new();

    [DtdSerializeField]
    internal RaceModeType _raceMode;

    [DtdSerializeField]
    internal DailyEventRarity _rarity;

    public DailyEventProfile() { }

    /// <summary>
    /// Sets only the id. The other fields keep their defaults, so the race and car ids are 0 and
    /// the rarity is Common.
    /// </summary>
    public DailyEventProfile(int uniqueId) => _uniqueId = uniqueId;

    public int UniqueId => _uniqueId;
    public int RaceId => _raceId;
    public int CarId => _carId;
    public int TargetIp => _targetIp;
    public AiSetup AiSetup => _aiSetup;
    public RaceModeType RaceMode => _raceMode;
    public DailyEventRarity Rarity => _rarity;

    public void Delete() { }

    /// <summary>
    /// Race mode and rarity are written by name, not by number, so renaming an enum member changes
    /// the output. _aiSetup must not be null here.
    /// </summary>
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.DailyEventProfileUniqueId.Value] = JSONNode.Text(_uniqueId),
            [Keys.DailyEventProfileRaceId.Value] = JSONNode.Text(_raceId),
            [Keys.DailyEventProfileCarId.Value] = JSONNode.Text(_carId),
            [Keys.DailyEventProfileTargetIp.Value] = JSONNode.Text(_targetIp),
            [Keys.DailyEventAiSetup.Value] = _aiSetup.ToJSONString(),
            [Keys.DailyEventProfileRaceMode.Value] = _raceMode.ToString(),
            [Keys.DailyEventProfileRarity.Value] = _rarity.ToString(),
        };
}
