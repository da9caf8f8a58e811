/*
 * Stores the zone ids, final rewards and allowed car classes of player-against-player events and
 * turns them into JSON for the server. Rewards and car classes can be replaced through properties,
 * and ToJSONString delegates to their own conversions.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The zones, cars and rewards of daily events against other players.</summary>
public sealed class DailyEventsPvPConfiguration : StoredRecord
{
    [DtdSerializeField]
    internal List<int> _zoneList = [];

    [DtdSerializeField]
    internal RewardPool _finalRewards = new();

    [DtdSerializeField]
    internal VehicleClassList _carClasses = new();

    public RewardPool FinalRewards
    {
        get => _finalRewards;
        set => _finalRewards = value;
    }

    public VehicleClassList CarClasses
    {
        get => _carClasses;
        set => _carClasses = value;
    }

    /// <summary>Clears only the zones, not the rewards and cars.</summary>
    public void Clear() => _zoneList.Clear();

    /// <summary>
    /// Wraps each zone id in an object of its own: zones 3 and 7 become two objects, each with its
    /// id under the UID key. An empty zone list gives an empty array.
    /// </summary>
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.Zones.Value] = new JSONArray(_zoneList.Select(static zone => new JSONClass { [Keys.UID.Value] = JSONNode.Text(zone) })),
            [Keys.FinalRewards.Value] = _finalRewards.ToJSONString(),
            [Keys.CarClasses.Value] = _carClasses.ToJSONArray(),
        };
}
