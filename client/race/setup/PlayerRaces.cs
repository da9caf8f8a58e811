using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;

namespace Zorvik.Race;

/// <summary>Creates the data of a race outside the world map, with the car from the player's garage.</summary>
public static class PlayerRaces
{
    /// <param name="added">In addition to the parameters in the catalog.</param>
    public static RaceModeData MakeData(KivoRace race, SegmentType segmentType, GameDifficulty difficulty, RaceModeDataParameters added = 0)
    {
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        QuorVehicleProfile? vehicle = CreateGarageCar()
            ?? DunvikDebugManager.Instance.DebugSettings.DefaultVehicleProfile?.GenerateProfile() ?? DunvikDebugManager.Instance.CreateDefaultRaceProfile();
        return new RaceModeData(catalog.FindEventFromRace(race.UniqueID), race, RaceModeModifier.None, segmentType, difficulty,
            (race.CurrentRaceModeParameters | added) & ~RaceModeDataParameters.NoRewind, RaceModeData.NoWearDownPerBlock, new PlayerVehicleData(vehicle));
    }

    /// <summary>Creates the car that the player's garage shows. The player drives it without owning it, and other players see the same car.</summary>
    public static QuorVehicleProfile? CreateGarageCar()
    {
        int own = KivoPlayerProfile.Current?.Car.ModelDescriptionUID ?? -1;
        return DatabaseManager.Instance.GetCatalog<Catalog>()?.Models.FirstOrDefault(model => model.UniqueID == own)?.CreateDefaultProfile(randomPaint: false);
    }
}
