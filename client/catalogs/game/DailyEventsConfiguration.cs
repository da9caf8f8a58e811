/*
 * Holds the settings of the daily events and, in DailyEventsRarityConfiguration, the reward and
 * chance for each rarity. The constructor calls Clear, so a new configuration already has its
 * default times and one entry per rarity. The Find methods search the list of first events, while
 * ToJSONString builds the JSON for the server from the entries' and profiles' own ToJSONString.
 * The lists are handed out directly, so a caller that changes one changes the configuration.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The schedule, duration and rewards of the daily events on the map.</summary>
public sealed class DailyEventsConfiguration : StoredRecord, IUnique
{
    /// <summary>
    /// Marks a configuration without an id. Clear assigns it and HasUniqueId tests for it, so a
    /// real id must not have this value.
    /// </summary>
    private const int NoId = int.MaxValue;

    [DtdSerializeField]
    internal int _uniqueId;

    [DtdSerializeField]
    internal List<DailyEventsRarityConfiguration> _rarityConfiguration = [];

    /// <summary>Players with fewer stars see no events.</summary>
    [DtdSerializeField]
    internal int _starsBeforeDailyEvents;

    [DtdSerializeField]
    internal float _eventsDuration;

    [DtdSerializeField]
    internal float _repopInterval;

    [DtdSerializeField]
    internal float _cooldownDuration;

    /// <summary>The first events of new players, which are always the same.</summary>
    [DtdSerializeField]
    internal List<DailyEventProfile> _firstDailyEvents = [];

    [DtdSerializeField]
    internal Vector3 _hubPosition; // Stored; nothing reads it.

    [DtdSerializeField]
    internal bool _showOnlyOneEventOnMap = true; // Stored; nothing reads it.

    /// <summary>
    /// The field initialisers run before this call, so the lists exist when Clear empties and fills
    /// them.
    /// </summary>
    public DailyEventsConfiguration() => Clear();

    public int UniqueID
    {
        get => _uniqueId;
        set => _uniqueId = value;
    }

    public List<DailyEventsRarityConfiguration> RarityConfiguration => _rarityConfiguration;
    public int StarsBeforeDailyEvents => _starsBeforeDailyEvents;
    public float EventDuration => _eventsDuration;
    public float RepopInterval => _repopInterval;
    public float CooldownDuration => _cooldownDuration;
    public List<DailyEventProfile> FirstDailyEvents => _firstDailyEvents;
    public bool ShowOnlyOneEventOnMap => _showOnlyOneEventOnMap;
    public Vector3 HubPosition
    {
        get => _hubPosition;
        set => _hubPosition = value;
    }

    /// <summary>Restores the defaults. Doesn't change <see cref="HubPosition"/> and <see cref="ShowOnlyOneEventOnMap"/>.</summary>
    public void Clear()
    {
        _uniqueId = NoId;
        _starsBeforeDailyEvents = 15;
        _eventsDuration = 360f;
        _repopInterval = 360f;
        _cooldownDuration = 30f;
        // Emptied in place, not replaced, so code that already holds the list sees the new
        // entries. Without this, the loop below would add a second set of rarities on each call.
        _rarityConfiguration.Clear();
        // Adds five entries, from Common (0) to Legendary (4), and stops before _Count. After
        // Clear, the index of an entry therefore equals the value of its rarity. A rarity inserted
        // before _Count gets its entry without a change here.
        for (DailyEventRarity rarity = 0; rarity < DailyEventRarity._Count; rarity++)
            _rarityConfiguration.Add(new DailyEventsRarityConfiguration(rarity));
        _firstDailyEvents.Clear();
    }

    public bool HasUniqueId() => _uniqueId != NoId;

    /// <summary>
    /// Returns the first match in list order, or null if no first event has this id.
    /// </summary>
    public DailyEventProfile? FindFirstDailyEventFromUniqueId(int uniqueId) =>
        _firstDailyEvents.Find(profile => profile.UniqueId == uniqueId);

    /// <summary>
    /// Several events can use the same race; the one that comes first in the list wins. Null if
    /// none uses it.
    /// </summary>
    public DailyEventProfile? FindFirstDailyEventFromRaceUID(int raceUID) => _firstDailyEvents.Find(profile => profile.RaceId == raceUID);

    /// <summary>
    /// The unique id, the hub position and the one-event flag are left out, so this JSON alone
    /// can't restore the whole object. Both arrays keep the order of their lists.
    /// </summary>
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.StarsBeforeDailyEvents.Value] = JSONNode.Text(_starsBeforeDailyEvents),
            [Keys.DailyEventsDuration.Value] = JSONNode.Text(_eventsDuration),
            [Keys.DailyEventsRepopInterval.Value] = JSONNode.Text(_repopInterval),
            [Keys.DailyEventsCooldownDuration.Value] = JSONNode.Text(_cooldownDuration),
            [Keys.DailyEventRarityConfiguration.Value] = new JSONArray(_rarityConfiguration.Select(static entry => entry.ToJSONString())),
            [Keys.FirstDailyEventsList.Value] = new JSONArray(_firstDailyEvents.Select(static profile => profile.ToJSONString())),
        };
}

/// <summary>The rewards and the probability of events of one rarity.</summary>
public sealed class DailyEventsRarityConfiguration : StoredRecord
{
    [DtdSerializeField]
    internal DailyEventRarity _rarity;

    [DtdSerializeField]
    internal RewardRandomizer _rewardsRandomizer = new();

    /// <summary>
    /// Stays 0 for the entries that Clear creates, until a value is set or loaded.
    /// </summary>
    [DtdSerializeField]
    internal float _pickingChance;

    public DailyEventsRarityConfiguration() { }

    public DailyEventsRarityConfiguration(DailyEventRarity rarity) => _rarity = rarity;

    public DailyEventRarity Rarity
    {
        get => _rarity;
        set => _rarity = value;
    }

    public RewardRandomizer RewardsRandomizer
    {
        get => _rewardsRandomizer;
        set => _rewardsRandomizer = value;
    }

    public float PickingChance
    {
        get => _pickingChance;
        set => _pickingChance = value;
    }

    /// <summary>
    /// Writes the rarity by name, so a reader can identify an entry without relying on its position
    /// in the array.
    /// </summary>
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.Reward.Value] = _rewardsRandomizer.ToJSONString(),
            [Keys.Rarity.Value] = _rarity.ToString(),
            [Keys.PickingChance.Value] = JSONNode.Text(_pickingChance),
        };
}
