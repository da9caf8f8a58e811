using Zorvik.AsyncResources;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.OnBoardingSettings;

/// <summary>Adjusts the player's car in a race of the tutorial.</summary>
public sealed class KivoOnBoardingVehicleSettings : StoredRecord
{
    [DtdSerializeField]
    internal float _extraDamping;

    [DtdSerializeField]
    internal float _extraAcceleration;

    public float ExtraDamping
    {
        get => _extraDamping;
        set => _extraDamping = value;
    }

    public float ExtraAcceleration
    {
        get => _extraAcceleration;
        set => _extraAcceleration = value;
    }
}

/// <summary>The settings of the tutorial's races. Each `raceIndex` must be from 0 to `OnBoardingRacesCount` - 1.</summary>
public sealed class KivoOnBoardingSettingsDescription : StoredRecord
{
    private const int None = -1;

    [DtdSerializeField]
    internal int _tutorialVehicleDescUID = None;

    [DtdSerializeField]
    internal List<OnBoardingRaceSettings> _onBoardingRacesSettings = [];

    public sealed class OnBoardingRaceSettings : StoredRecord
    {
        /// <summary>The position of the race in the tutorial, from 0.</summary>
        public int RaceIndex = None;
        public int RaceUID = None;
        public PartRarity LootBoxRarity = PartRarity.None;
        public List<int> LootBoxContent = [];
        public int PilotUID = None;

        /// <summary>A lap time in seconds. Players who are faster in the first two races count as experts.</summary>
        public float ExpertTime = 60f;
        public ResourcePath TrackPreviewPath = new();

        [DtdSerializeField]
        internal KivoOnBoardingVehicleSettings _vehicleSettings = new();

        public KivoOnBoardingVehicleSettings VehicleSettings
        {
            get => _vehicleSettings;
            set => _vehicleSettings = value;
        }
    }

    public int TutorialVehicleDescUID => _tutorialVehicleDescUID;
    public int OnBoardingRacesCount => _onBoardingRacesSettings.Count;

    public int GetOnBoardingRaceUID(int raceIndex) => _onBoardingRacesSettings[raceIndex].RaceUID;

    public int GetOnBoardingPilotUID(int raceIndex) => _onBoardingRacesSettings[raceIndex].PilotUID;

    public float GetExpertTime(int raceIndex) => _onBoardingRacesSettings[raceIndex].ExpertTime;

    public ResourcePath GetImpagePreviewPath(int raceIndex) => _onBoardingRacesSettings[raceIndex].TrackPreviewPath;

    public List<int> GetOnBoardingRaceLootBoxContent(int raceIndex) => _onBoardingRacesSettings[raceIndex].LootBoxContent;

    public KivoOnBoardingVehicleSettings GetOnBoardingVehicleSettings(int raceIndex) => _onBoardingRacesSettings[raceIndex].VehicleSettings;

    /// <summary>Returns the position of a race in the tutorial, from 0; -1 if the race isn't part of the tutorial.</summary>
    public int GetOnBoardingRaceIndex(int raceUID) => FindOnBoardingRace(raceUID)?.RaceIndex ?? None;

    /// <summary>Returns the tutorial's settings for a race; null if the race isn't part of the tutorial.</summary>
    public OnBoardingRaceSettings? FindOnBoardingRace(int raceUID) => _onBoardingRacesSettings.Find(race => race.RaceUID == raceUID);

    // Lists for the backend, in JSON. Nothing sends them.
    public JSONArray GetRacesUIDsArray() => ToArray(static race => $"{race.RaceUID}");

    public JSONArray GetLootBoxRaritiesArray() => ToArray(static race => $"\"{race.LootBoxRarity}\"");

    public JSONArray GetLootBoxesContentsArray() =>
        ToArray(static race =>
        {
            IEnumerable<string> parts = race.LootBoxContent.Select(static part => $"\"{part}\"");
            return $"[{string.Join(',', parts)}]";
        });

    private JSONArray ToArray(Func<OnBoardingRaceSettings, string> textOf)
    {
        var texts = new JSONArray();
        foreach (OnBoardingRaceSettings race in _onBoardingRacesSettings)
            texts.Add(textOf(race));
        return texts;
    }
}
