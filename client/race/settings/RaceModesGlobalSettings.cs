/*
 * Groups star counts and one nested settings object each for derbies, checkpoints, rolling starts
 * and the rivals' simulation distances. The nested objects are created with their defaults, so a
 * new instance can be read before a file is loaded. RaceSettingsDescription owns an instance and
 * calls its save and load hooks, which pass the call on to the checkpoint settings.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>Settings that all race modes share.</summary>
public sealed partial class RaceModesGlobalSettings : StoredRecord, IDeletable
{
    [DtdSerializeField]
    internal int _starsBeforePayingRewinds = 50; // Stored; nothing reads it.

    [DtdSerializeField]
    internal int _nextMissionStarsUnlock = 12; // Stored; nothing reads it.

    [DtdSerializeField]
    internal int _starsBeforeBeginnerStateEnd = 30; // Stored; nothing reads it.

    [DtdSerializeField]
    internal DerbySettings _derbyGlobalSettings = new();

    /// <summary>
    /// Must not be null, because the save and load hooks call it without a check.
    /// </summary>
    [DtdSerializeField]
    internal CheckpointSettings _checkpointGlobalSettings = new();

    [DtdSerializeField]
    internal RollingStartSettings _rollingStartSettings = new();

    [DtdSerializeField]
    internal DynamicsLODSettings _dynamicsLODSettings = new();

    /// <summary>Marks settings of one kind of race.</summary>
    public interface IRaceModeGlobalSettings;

    public int StarsBeforePayingRewinds => _starsBeforePayingRewinds;
    public int NextMissionStarsUnlock => _nextMissionStarsUnlock;
    public int StarsBeforeBeginnerStateEnd => _starsBeforeBeginnerStateEnd;
    public DerbySettings Derby => _derbyGlobalSettings;
    public CheckpointSettings Checkpoint => _checkpointGlobalSettings;
    public RollingStartSettings RollingStart => _rollingStartSettings;
    public DynamicsLODSettings DynamicsLOD => _dynamicsLODSettings;

    public void OnPreSerialize(ICatalog catalog) => _checkpointGlobalSettings.OnPreSerialize(catalog);

    public void OnPostDeserialize(ICatalog catalog) => _checkpointGlobalSettings.OnPostDeserialize(catalog);

    /// <summary>
    /// Fulfils IDeletable without releasing anything, so the settings stay readable after this
    /// call.
    /// </summary>
    public void Delete() { }

    protected override bool HasSameContent(StoredRecord other) =>
        StoredFields.AreEqual(this, other, nameof(_checkpointGlobalSettings), nameof(_rollingStartSettings), nameof(_dynamicsLODSettings));
}
