/*
 * Collects the rules of races under one id: the rivals' AI, driving aids, race modes, difficulty
 * and daily event profiles. The groups start with defaults, so a new instance has values without a
 * file. Before saving and after loading, the hooks pass the call to four of the groups in turn. A
 * request for a rival's profile picks the list entry of the rarity and leaves the seeded choice to
 * it.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace RaceSettings;

/// <summary>The rules of all races. The races share them and never change them.</summary>
public sealed class RaceSettingsDescription : StoredRecord, IUnique
{
    /// <summary>
    /// Stays int.MaxValue until the constructor, the setter or a load gives another id.
    /// RaceSettingsCatalog compares this id when it removes settings.
    /// </summary>
    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    [DtdSerializeField]
    internal AISettingsDescription _aiSettingsDescription = new();

    [DtdSerializeField]
    internal AssistanceSettingsDescription _assistanceSettingsDescription = new();

    [DtdSerializeField]
    internal RaceModesGlobalSettings _raceModesGlobalSettings = new();

    [DtdSerializeField]
    internal IPDifficultySettings _ipDifficultySettings = new();

    [DtdSerializeField]
    internal VehicleProfileDatabase _vehicleDatabase = new(); // Stored; nothing reads it.

    /// <summary>The profiles of daily events, indexed by rarity.</summary>
    [DtdSerializeField]
    internal List<DailyEventRarityProfile> _rarityProfiles = Enumerable
        .Range(0, (int)DailyEventRarity._Count)
        .Select(static rarity => new DailyEventRarityProfile((DailyEventRarity)rarity))
        .ToList();

    public RaceSettingsDescription() { }

    public RaceSettingsDescription(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID
    {
        get => _uniqueID;
        set => _uniqueID = value;
    }

    public AISettingsDescription AiSettingsDescription => _aiSettingsDescription;
    public AssistanceSettingsDescription AssistanceSettingsDescription => _assistanceSettingsDescription;
    /// <summary>
    /// Must not be set to null, and neither must `IPDifficultySettings`: both hooks call them
    /// without a check.
    /// </summary>
    public RaceModesGlobalSettings RaceModesGlobalSettings
    {
        get => _raceModesGlobalSettings;
        set => _raceModesGlobalSettings = value;
    }

    public IPDifficultySettings IPDifficultySettings
    {
        get => _ipDifficultySettings;
        set => _ipDifficultySettings = value;
    }

    /// <summary>Ready-made cars for rivals. Has no effect.</summary>
    public VehicleProfileDatabase VehicleDatabase
    {
        get => _vehicleDatabase;
        set => _vehicleDatabase = value;
    }

    /// <summary>
    /// The position in the list is the rarity's number, so a new list needs one profile for each
    /// rarity in enum order. If the list is too short the lookup throws, and a wrong order returns
    /// a profile of another rarity.
    /// </summary>
    public List<DailyEventRarityProfile> RarityProfiles
    {
        get => _rarityProfiles;
        set => _rarityProfiles = value;
    }

    /// <summary>Returns a random profile for the rivals. Equal seeds give the same profile.</summary>
    public DailyEventRarityProfile.OpponentProfile? GetRandomOpponentProfileFilteredByRarity(DailyEventRarity rarity, int seed) =>
        _rarityProfiles[(int)rarity].GetRandomOpponentProfile(seed);

    public void OnPreSerialize(ICatalog catalog)
    {
        _aiSettingsDescription.OnPreSerialize(catalog);
        _raceModesGlobalSettings.OnPreSerialize(catalog);
        _ipDifficultySettings.OnPreSerialize(catalog);
        _assistanceSettingsDescription.OnPreSerialize(catalog);
    }

    /// <summary>Rebuilds all curves. Throws if their version is unknown.</summary>
    public void OnPostDeserialize(ICatalog catalog)
    {
        // A group that throws stops the ones after it. If the race modes fail, the AI settings
        // have been handled but the difficulty and the aids haven't, so such a description must
        // not be used; RaceSettingsCatalog.ReadDescription doesn't store it.
        _aiSettingsDescription.OnPostDeserialize(catalog);
        _raceModesGlobalSettings.OnPostDeserialize(catalog);
        _ipDifficultySettings.OnPostDeserialize(catalog);
        _assistanceSettingsDescription.OnPostDeserialize(catalog);
    }
}
