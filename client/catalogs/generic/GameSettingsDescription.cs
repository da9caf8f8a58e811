/*
 * Gathers the general settings in one stored record: ads, social incentives, car wear, test drives
 * and multiplayer synchronisation. GameSettingsCatalog holds one instance and identifies it by
 * UniqueID when it is to be removed. Simple values can be set through properties, while the nested
 * settings and the list have only getters and are shared with whoever reads them. HasSameContent
 * decides how two descriptions are compared.
 */
using Social;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace GameSettings;

/// <summary>General game settings, for example for ads, wear and test drives.</summary>
public sealed class GameSettingsDescription : StoredRecord, IUnique
{
    /// <summary>
    /// Keeps this value until the constructor, the setter or loading provides an id.
    /// RemoveDescription in the catalog compares against it.
    /// </summary>
    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    /// <summary>
    /// Starts with empty lists of incentives and contexts, so its lookups return null until data is
    /// loaded.
    /// </summary>
    [DtdSerializeField]
    internal IncentivizationSettings _incentivizationSettings = new();

    [DtdSerializeField]
    internal float _accelerationPercent; // Stored; nothing reads it.

    [DtdSerializeField]
    internal float _minAcceleratedTime; // Stored; nothing reads it.

    [DtdSerializeField]
    internal float _maxAcceleratedTime; // Stored; nothing reads it.

    /// <summary>
    /// 0 until set or loaded, like the other plain numbers here without an initialiser.
    /// </summary>
    [DtdSerializeField]
    internal int _maxAdsPerDay;

    // Seconds.
    [DtdSerializeField]
    internal int _minTimeBeforeNextAd;

    [DtdSerializeField]
    internal int _maxTimeBeforeNextAd;

    /// <summary>
    /// Never null after construction, and empty by default, so no network is listed until data adds
    /// one.
    /// </summary>
    [DtdSerializeField]
    internal List<SocialType> _socialNetworksRewardedOnConnection = [];

    [DtdSerializeField]
    internal GodFathersSettings _godFatherSettings = new();

    [DtdSerializeField]
    internal int _engineerWorkDuration; // Stored; nothing reads it.

    [DtdSerializeField]
    internal int _engineerCooldownDuration; // Stored; nothing reads it.

    [DtdSerializeField]
    internal int _engineerBaseRating; // Stored; nothing reads it.

    /// <summary>
    /// Has usable defaults without loaded data: wear starts from 100 and falls by 0.208 per block,
    /// so 50 blocks cost 10.4 before bonuses. Each of the two bonuses is 20 percent.
    /// </summary>
    [DtdSerializeField]
    internal WearSettings _wearSettings = new();

    [DtdSerializeField]
    internal int _defaultTestDriveRaceUID;

    [DtdSerializeField]
    internal DynamicsMultiplayerSettings _dynamicsMultiplayerSettings = new();

    public GameSettingsDescription() { }

    /// <summary>
    /// Sets only the id; the nested settings still get their default objects from the field
    /// initialisers.
    /// </summary>
    public GameSettingsDescription(int uniqueId) => _uniqueID = uniqueId;

    public int UniqueID
    {
        get => _uniqueID;
        set => _uniqueID = value;
    }

    /// <summary>
    /// There is no setter, so callers get the stored object itself, not a copy.
    /// </summary>
    public IncentivizationSettings IncentivizationSettings => _incentivizationSettings;
    public float AccelerationPercent
    {
        get => _accelerationPercent;
        set => _accelerationPercent = value;
    }

    public float MinAcceleratedTime
    {
        get => _minAcceleratedTime;
        set => _minAcceleratedTime = value;
    }

    public float MaxAcceleratedTime
    {
        get => _maxAcceleratedTime;
        set => _maxAcceleratedTime = value;
    }

    public int MaxAdsPerDay
    {
        get => _maxAdsPerDay;
        set => _maxAdsPerDay = value;
    }

    public int MinTimeBeforeNextAd
    {
        get => _minTimeBeforeNextAd;
        set => _minTimeBeforeNextAd = value;
    }

    public int MaxTimeBeforeNextAd
    {
        get => _maxTimeBeforeNextAd;
        set => _maxTimeBeforeNextAd = value;
    }

    /// <summary>
    /// Returns the live list: adding or removing a network changes these settings for everyone who
    /// reads them.
    /// </summary>
    public List<SocialType> SocialNetworksRewardedOnConnection => _socialNetworksRewardedOnConnection;
    public GodFathersSettings GodFatherSettings => _godFatherSettings;
    public int EngineerWorkDuration
    {
        get => _engineerWorkDuration;
        set => _engineerWorkDuration = value;
    }

    public int EngineerCooldownDuration
    {
        get => _engineerCooldownDuration;
        set => _engineerCooldownDuration = value;
    }

    public int EngineerBaseRating
    {
        get => _engineerBaseRating;
        set => _engineerBaseRating = value;
    }

    public WearSettings WearSettings => _wearSettings;

    /// <summary>The race for test drives, except at dealers that have one of their own.</summary>
    public int DefaultTestDriveRaceUID
    {
        get => _defaultTestDriveRaceUID;
        set => _defaultTestDriveRaceUID = value;
    }

    /// <summary>How the cars of other players are synchronised in duels.</summary>
    public DynamicsMultiplayerSettings DynamicsMultiplayerSettings => _dynamicsMultiplayerSettings;

    /// <summary>
    /// Singles out the default test drive race by field name for the comparison. Using nameof ties
    /// the argument to the field, so a rename can't leave an outdated string behind.
    /// </summary>
    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_defaultTestDriveRaceUID));
}
