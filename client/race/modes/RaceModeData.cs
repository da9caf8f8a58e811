using GameSettings;
using Zorvik.Catalogs;
using Zorvik.Common.Player;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;

namespace RaceData;

/// <summary>Defines which race a race mode runs, and how.</summary>
public class RaceModeData : IGameModeData
{
    /// <summary>Means that the race doesn't set its own wear. The value from the game's settings applies.</summary>
    public const float NoWearDownPerBlock = float.MaxValue;

    private IRace? _race;
    private RaceModeDataParameters _parameters;
    private readonly float _wearDownPerBlock;
    private WearSettings? _wearSettings;

    public RaceModeData(
        IRaceEvent? raceEvent,
        IRace? race,
        RaceModeModifier modifier = RaceModeModifier.None,
        SegmentType segmentType = SegmentType.RaceStart,
        RaceModeDataParameters? parameters = null,
        float wearDownPerBlock = NoWearDownPerBlock,
        params PlayerVehicleData[] playerVehicles
    )
    {
        Event = raceEvent;
        Race = race;
        Modifier = modifier;
        SegmentType = segmentType;
        _parameters = parameters ?? RaceDataPresets.Default;
        _wearDownPerBlock = wearDownPerBlock;
        PlayerVehicles = playerVehicles;
    }

    public RaceModeData(
        IRaceEvent? raceEvent,
        IRace? race,
        RaceModeModifier modifier,
        SegmentType segmentType,
        GameDifficulty raceDifficulty,
        RaceModeDataParameters? parameters,
        float wearDownPerBlock,
        params PlayerVehicleData[] playerVehicles
    )
        : this(raceEvent, race, modifier, segmentType, parameters, wearDownPerBlock, playerVehicles) => RaceDifficulty = raceDifficulty;

    public RaceModeData(
        IRaceEvent? raceEvent,
        IRace? race,
        RaceModeModifier modifier,
        RaceModeDataParameters? parameters,
        float wearDownPerBlock,
        RaceSettingsOverride? raceSettingsOverride,
        IGameModeData? extraCustomData,
        params PlayerVehicleData[] playerVehicles
    )
        : this(raceEvent, race, modifier, SegmentType.NoSegment, parameters, wearDownPerBlock, playerVehicles) =>
        (RaceSettingsOverride, ExtraCustomData) = (raceSettingsOverride, extraCustomData);

    /// <summary>The event to which the race belongs; null for a race without one.</summary>
    public IRaceEvent? Event { get; set; }

    /// <summary>The challenge for which this race counts, or null. Set to null once the race is completed, because repeats don't count.</summary>
    public QuorChallengeProfile? Challenge { get; set; }

    /// <summary>A copy of the race from the catalog. Changes during the race therefore don't affect the catalog.</summary>
    public IRace? Race
    {
        get => _race;
        set =>
            _race = value switch
            {
                KivoRace race => race.Duplicate(race.UniqueID),
                Zorvik.Brenik.Catalogs.Race race => race.Duplicate(),
                _ => value,
            };
    }

    public RaceModeModifier Modifier { get; set; }
    public SegmentType SegmentType { get; set; }
    public GameDifficulty RaceDifficulty { get; set; } = GameDifficulty.Medium;

    /// <summary>The cars of the players on this device, in the order of their parts of the split screen.</summary>
    public PlayerVehicleData[] PlayerVehicles { get; set; }
    public RaceSettingsOverride? RaceSettingsOverride { get; }

    /// <summary>The menu's data about a split-screen race, which the menu gets back afterwards; null for other races.</summary>
    public IGameModeData? ExtraCustomData { get; }

    public bool GetParameterState(RaceModeDataParameters flag) => (_parameters & flag) == flag;

    public void SetParameterState(RaceModeDataParameters flag, bool state) =>
        _parameters = state ? _parameters | flag : _parameters & ~flag;

    public float GetWearDownPerBlock()
    {
        if (_wearDownPerBlock != NoWearDownPerBlock)
            return _wearDownPerBlock;
        _wearSettings ??= DatabaseManager.TryGetInstance?.GetCatalog<GameSettingsCatalog>()?.Description?.WearSettings;
        return _wearSettings?.WearDownPerBlock ?? 0f;
    }

    /// <summary>Returns the owner of the player's car: the player, or an event that has lent it.</summary>
    public virtual IJobsOwnerProfile? GetOwnerProfile() => GameManager.TryGetInstance?.PlayerProfile;

    public virtual MultiPlayerMode GetMultiPlayerMode() =>
        PlayerVehicles.Length is >= 1 and <= (int)MultiPlayerMode.Count
            ? (MultiPlayerMode)(PlayerVehicles.Length - 1)
            : MultiPlayerMode.Count;

    public virtual void Delete()
    {
        Event = null;
        _race = null;
        _wearSettings = null;
        PlayerVehicles = [];
    }
}
