using System.Globalization;
using Zorvik.Catalogs;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>One race for a day, which the servers hand out. It is never stored with the map.</summary>
public class DailyEvent : TimeEvent
{
    [DtdSerializeField] internal DateTime _startDate = DateTime.MinValue;
    [DtdSerializeField] internal DateTime _endDate = DateTime.MaxValue;
    [DtdSerializeField] internal DateTime _endCoolDown = DateTime.MinValue;
    [DtdSerializeField] internal RaceModeType _gameMode;
    [DtdSerializeField] internal int _seed;
    [DtdSerializeField] internal List<Reward> _rewards = [];
    [DtdSerializeField, NotCompared] internal bool _complete;

    public DailyEvent() => _type = MapElementType.DailyEvent;

    // Universal time.
    public DateTime StartDate { get => _startDate; set => _startDate = value; }
    public DateTime EndDate { get => _endDate; set => _endDate = value; }

    /// <summary>Until then the player can't enter again.</summary>
    public DateTime EndCoolDown { get => _endCoolDown; set => _endCoolDown = value; }
    public RaceModeType RaceMode { get => _gameMode; set => _gameMode = value; }

    /// <summary>All players meet the same rivals.</summary>
    public int Seed => _seed;

    /// <summary>The number of its only race; -1 before it has one.</summary>
    public int Race { get => _races is [var only, ..] ? only : -1; set => _races = [value]; }
    public List<Reward> Rewards { get => _rewards; set => _rewards = value; }

    /// <summary>The player has won it.</summary>
    public bool Complete { get => _complete; set => _complete = value; }
    public override bool DontSaveInCatalog => true;

    /// <summary>An event from gate to gate takes a copy of a race of another kind, under the same number.</summary>
    public void CheckRace(ref Race race)
    {
        if (_gameMode != RaceModeType.Checkpoint || race.GetGameMode(RaceData.RaceModeModifier.None) == GameManager.DunvikGameModes.Checkpoint) return;
        var gates = new Race(MapElementHelpers.GetMapElementTypeFromGameMode(_gameMode)) { _uniqueID = race.UniqueID };
        gates.CloneRace(race);
        race = gates;
    }

    public override void Clone(Element source)
    {
        base.Clone(source);
        var other = (DailyEvent)source;
        (_startDate, _endDate, _endCoolDown) = (other._startDate, other._endDate, other._endCoolDown);
        (_gameMode, _seed, _complete) = (other._gameMode, other._seed, other._complete);
        _rewards = Reward.CloneList(other._rewards, includeZeroRewards: true);
    }

    /// <summary>The servers know the rest.</summary>
    public override JSONClass ToJSONString(MapElementCatalog catalog) => ToJSONString();

    /// <inheritdoc cref="ToJSONString(MapElementCatalog)"/>
    public JSONClass ToJSONString() => new() { [Keys.Type.Value] = JSONNode.Text(_type), [Keys.UID.Value] = JSONNode.Text(_uniqueID) };

    /// <summary>Answers false for an event that isn't whole.</summary>
    public override bool SetFromJSON(JSONNode json)
    {
        if (json[Keys.Race.Value] is not { } race || json[Keys.UID.Value] is not { } id || json[Keys.StartDate.Value] is not { } start
            || json[Keys.EndDate.Value] is not { } end || json[Keys.EndDailyEventCoolDown.Value] is not { } coolDown
            || json[Keys.GameMode.Value] is not { } mode || json[Keys.Seed.Value] is not { } seed) return false;
        if (!TryRead(mode, RaceModeType.Count, out RaceModeType gameMode)) return false;
        (_uniqueID, _races) = (id.AsInt, [race.AsInt]);
        _vehicleDescriptions = json[Keys.VehicleID.Value] is { } car ? [car.AsInt] : [];
        (_endDate, _startDate, _endCoolDown) = (ReadDate(end), ReadDate(start), ReadDate(coolDown));
        (_gameMode, _seed) = (gameMode, seed.AsInt);
        if (json[Keys.Rewards.Value] is { } rewards) _ = RewardList.SetRewardsFromJSON(rewards, out _rewards);
        else Logger.LogError(GetType().Name, "Rewards not found in json.");
        if (json[Keys.Complete.Value] is { } complete) _complete = complete.AsBool;
        else Logger.LogError(GetType().Name, "Complete parameter not found in json.");
        return true;

        static DateTime ReadDate(JSONNode date) => Utils.TryParseDate(date.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);
    }

    /// <summary>The servers may know more than this version of the game. That costs their event, and no other.</summary>
    /// <param name="count">Stands behind the last one.</param>
    protected bool TryRead<T>(JSONNode json, T count, out T value) where T : struct, Enum
    {
        if (Enum.TryParse(json.AsText, ignoreCase: true, out value) && Enum.IsDefined(value) && !value.Equals(count)) return true;
        Logger.LogError(GetType().Name, $"The event has an unknown {typeof(T).Name}: {json.AsText}");
        return false;
    }

    /// <summary>None where it isn't said.</summary>
    /// <param name="kind">Who asks.</param>
    private protected static bool? IsPvP(JSONNode eventJson, string kind)
    {
        if (eventJson[Keys.PvP.Value] is { } pvp) return pvp.AsBool;
        Logger.LogError(kind, "PVP Information not found in json.");
        return null;
    }
}

public sealed class DailyEventSolo : DailyEvent
{
    [DtdSerializeField] internal DailyEventRarity _rarity;

    public DailyEventSolo() => _type = MapElementType.DailyEventSolo;

    public DailyEventRarity Rarity { get => _rarity; set => _rarity = value; }

    public static bool IsDailyEventSolo(JSONNode eventJson) => IsPvP(eventJson, nameof(DailyEventSolo)) == false;

    public override void Clone(Element source)
    {
        base.Clone(source);
        _rarity = ((DailyEventSolo)source)._rarity;
    }

    public override bool SetFromJSON(JSONNode json)
    {
        if (!base.SetFromJSON(json)) return false;
        if (json[Keys.Rarity.Value] is { } rarity) return TryRead(rarity, DailyEventRarity._Count, out _rarity);
        Logger.LogError(nameof(DailyEventSolo), "Rarity not found in json.");
        return false;
    }
}

/// <summary>Against other players.</summary>
public sealed class DailyEventPvP : DailyEvent
{
    public DailyEventPvP() => _type = MapElementType.DailyEventPvP;

    public static bool IsDailyEventPvP(JSONNode eventJson) => IsPvP(eventJson, nameof(DailyEventPvP)) == true;

    public DailyEventPvP AsDailyEventPvP() => this;
}
