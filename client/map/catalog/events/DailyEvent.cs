using System.Globalization;
using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A race for one day. The servers send it, so it is never stored with the map.</summary>
public class DailyEvent : TimeEvent
{
    [DtdSerializeField]
    internal DateTime _startDate = DateTime.MinValue;

    [DtdSerializeField]
    internal DateTime _endDate = DateTime.MaxValue;

    [DtdSerializeField]
    internal DateTime _endCoolDown = DateTime.MinValue;

    [DtdSerializeField]
    internal RaceModeType _gameMode;

    [DtdSerializeField]
    internal int _seed;

    [DtdSerializeField]
    internal List<Reward> _rewards = [];

    [DtdSerializeField, NotCompared]
    internal bool _complete;

    public DailyEvent() => _type = MapElementType.DailyEvent;

    // In UTC.
    public DateTime StartDate
    {
        get => _startDate;
        set => _startDate = value;
    }

    public DateTime EndDate
    {
        get => _endDate;
        set => _endDate = value;
    }

    /// <summary>Time until which the player must pay for another attempt.</summary>
    public DateTime EndCoolDown
    {
        get => _endCoolDown;
        set => _endCoolDown = value;
    }

    public RaceModeType RaceMode
    {
        get => _gameMode;
        set => _gameMode = value;
    }

    /// <summary>The random seed, with which all players meet the same rivals.</summary>
    public int Seed => _seed;

    /// <summary>The ID of the event's only race, or -1 if there is none yet.</summary>
    public int Race
    {
        get => _races is [var only, ..] ? only : -1;
        set => _races = [value];
    }

    public List<Reward> Rewards
    {
        get => _rewards;
        set => _rewards = value;
    }

    /// <summary>Whether the player has won the event.</summary>
    public bool Complete
    {
        get => _complete;
        set => _complete = value;
    }

    public override bool DontSaveInCatalog => true;

    /// <summary>Replaces the race with a checkpoint race if the event requires one. The ID stays the same.</summary>
    public void CheckRace(ref Race race)
    {
        if (
            _gameMode != RaceModeType.Checkpoint
            || race.GetGameMode(RaceData.RaceModeModifier.None) == GameManager.DunvikGameModes.Checkpoint
        )
            return;
        var gates = new Race(MapElementHelpers.GetMapElementTypeFromGameMode(_gameMode)) { _uniqueID = race.UniqueID };
        gates.CloneRace(race);
        race = gates;
    }

    public override void Clone(Element source)
    {
        base.Clone(source);
        var other = (DailyEvent)source;
        _startDate = other._startDate;
        _endDate = other._endDate;
        _endCoolDown = other._endCoolDown;
        _gameMode = other._gameMode;
        _seed = other._seed;
        _complete = other._complete;
        _rewards = Reward.CloneList(other._rewards, includeZeroRewards: true);
    }

    /// <summary>Writes only type and ID, because the servers have the rest.</summary>
    public override JSONClass ToJSONString(MapElementCatalog catalog) => ToJSONString();

    /// <inheritdoc cref="ToJSONString(MapElementCatalog)"/>
    public JSONClass ToJSONString() => new() { [Keys.Type.Value] = JSONNode.Text(_type), [Keys.UID.Value] = JSONNode.Text(_uniqueID) };

    /// <summary>Reads the event. Returns false if it is incomplete or its game mode is unknown.</summary>
    public override bool SetFromJSON(JSONNode json)
    {
        if (
            json[Keys.Race.Value] is not { } race
            || json[Keys.UID.Value] is not { } id
            || json[Keys.StartDate.Value] is not { } start
            || json[Keys.EndDate.Value] is not { } end
            || json[Keys.EndDailyEventCoolDown.Value] is not { } coolDown
            || json[Keys.GameMode.Value] is not { } mode
            || json[Keys.Seed.Value] is not { } seed
        )
            return false;
        if (!TryRead(mode, RaceModeType.Count, out RaceModeType gameMode))
            return false;
        _uniqueID = id.AsInt;
        _races = [race.AsInt];
        _vehicleDescriptions = json[Keys.VehicleID.Value] is { } car ? [car.AsInt] : [];
        _endDate = ReadDate(end);
        _startDate = ReadDate(start);
        _endCoolDown = ReadDate(coolDown);
        _gameMode = gameMode;
        _seed = seed.AsInt;
        if (json[Keys.Rewards.Value] is { } rewards)
            _ = RewardList.SetRewardsFromJSON(rewards, out _rewards);
        else
            Logger.LogError(GetType().Name, "Rewards not found in json.");
        if (json[Keys.Complete.Value] is { } complete)
            _complete = complete.AsBool;
        else
            Logger.LogError(GetType().Name, "Complete parameter not found in json.");
        return true;

        static DateTime ReadDate(JSONNode date) =>
            Utils.TryParseDate(date.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);
    }

    /// <summary>Reads an enum value. Returns false if this version of the game doesn't support the value.</summary>
    /// <param name="count">The enum's last member, which only counts the values.</param>
    protected bool TryRead<T>(JSONNode json, T count, out T value)
        where T : struct, Enum
    {
        if (Enum.TryParse(json.AsText, ignoreCase: true, out value) && Enum.IsDefined(value) && !value.Equals(count))
            return true;
        Logger.LogError(GetType().Name, $"The event has an unknown {typeof(T).Name}: {json.AsText}");
        return false;
    }

    /// <summary>Returns whether the opponents are other players, or null if the JSON doesn't say.</summary>
    /// <param name="kind">The calling class, for the log.</param>
    private protected static bool? IsPvP(JSONNode eventJson, string kind)
    {
        if (eventJson[Keys.PvP.Value] is { } pvp)
            return pvp.AsBool;
        Logger.LogError(kind, "PVP Information not found in json.");
        return null;
    }
}

public sealed class DailyEventSolo : DailyEvent
{
    [DtdSerializeField]
    internal DailyEventRarity _rarity;

    public DailyEventSolo() => _type = MapElementType.DailyEventSolo;

    public DailyEventRarity Rarity
    {
        get => _rarity;
        set => _rarity = value;
    }

    public static bool IsDailyEventSolo(JSONNode eventJson) => IsPvP(eventJson, nameof(DailyEventSolo)) == false;

    public override void Clone(Element source)
    {
        base.Clone(source);
        _rarity = ((DailyEventSolo)source)._rarity;
    }

    public override bool SetFromJSON(JSONNode json)
    {
        if (!base.SetFromJSON(json))
            return false;
        if (json[Keys.Rarity.Value] is { } rarity)
            return TryRead(rarity, DailyEventRarity._Count, out _rarity);
        Logger.LogError(nameof(DailyEventSolo), "Rarity not found in json.");
        return false;
    }
}

/// <summary>A daily event against other players.</summary>
public sealed class DailyEventPvP : DailyEvent
{
    public DailyEventPvP() => _type = MapElementType.DailyEventPvP;

    public static bool IsDailyEventPvP(JSONNode eventJson) => IsPvP(eventJson, nameof(DailyEventPvP)) == true;

    public DailyEventPvP AsDailyEventPvP() => this;
}
