using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;

namespace Zorvik.Race;

/// <summary>Creates the data of a race in which the player drives the car from the garage.</summary>
public static class PlayerRaces
{
    /// <param name="added">In addition to the parameters in the catalog.</param>
    public static RaceModeData MakeData(KivoRace race, SegmentType segmentType, GameDifficulty difficulty, RaceModeDataParameters added = 0)
    {
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        QuorVehicleProfile? vehicle = CreateGarageCar()
            ?? DunvikDebugManager.Instance.DebugSettings.DefaultVehicleProfile?.GenerateProfile()
            ?? DunvikDebugManager.Instance.CreateDefaultRaceProfile();
        return new RaceModeData(
            catalog.FindEventFromRace(race.UniqueID),
            race,
            RaceModeModifier.None,
            segmentType,
            difficulty,
            (race.CurrentRaceModeParameters | added) & ~RaceModeDataParameters.NoRewind,
            RaceModeData.NoWearDownPerBlock,
            new PlayerVehicleData(vehicle)
        );
    }

    /// <summary>Creates the car that the garage shows. Players can drive this car without owning it.</summary>
    public static QuorVehicleProfile? CreateGarageCar()
    {
        int own = KivoPlayerProfile.Current?.Car.ModelDescriptionUID ?? -1;
        return DatabaseManager
            .Instance.GetCatalog<Catalog>()
            ?.Models.FirstOrDefault(model => model.UniqueID == own)
            ?.CreateDefaultProfile(randomPaint: false);
    }
}
