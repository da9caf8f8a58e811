/*
 * Builds the data for a practice drive and starts it as a time attack. Both LaunchTestDrive
 * overloads lead to Launch, which first has the race's content loaded;
 * OnDownloadRaceElementsFinished then pushes the game mode. Callers therefore can't rely on the
 * drive having started when LaunchTestDrive returns.
 */
using QuorProfile;
using RaceData;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Odr;
using Zorvik.Rendering;

namespace Zorvik.Race;

/// <summary>Lets the player test-drive a car alone, from the screens that show cars.</summary>
public static class TestDriveHelper
{
    private static IRacesCatalog Races => DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;

    public static void LaunchTestDrive(QuorVehicleProfile carProfile, IRace race) => Launch(race, GenerateRaceModeData(carProfile, race));

    /// <summary>
    /// The data must contain a race, because GetSceneName reads its track at once.
    /// </summary>
    public static void LaunchTestDrive(RaceModeData data) => Launch(data.Race!, data);

    public static RaceModeData GenerateRaceModeData(QuorVehicleProfile carProfile, IRace race) =>
        new(
            Races.FindEventFromRace(((IUnique)race).UniqueID),
            race,
            RaceModeModifier.TestDrive,
            RaceDataPresets.Default | RaceModeDataParameters.PracticeMode,
            RaceModeData.NoWearDownPerBlock,
            raceSettingsOverride: null,
            extraCustomData: null,
            new PlayerVehicleData(carProfile)
        );

    /// <summary>Returns the scene name of a race; empty if its track is unknown.</summary>
    public static string GetSceneName(IRace race) =>
        (Races.FindTrack(race.TrackUID) ?? FindOnMap(race.TrackUID)) is { } track
            ? GraphicsQualityHelper.ComputeQualityProfiledSceneName(track.LevelName)
            : "";

    /// <summary>
    /// Used only for tracks that the races catalog doesn't know. Gives null if there is no current
    /// map or the map lacks the track, and GetSceneName then returns an empty name.
    /// </summary>
    private static ITrack? FindOnMap(int trackUID) =>
        MapElementCatalog.Current is { } map && map.ContainsTrack(trackUID) ? map.FindTrack(trackUID) : null;

    private static void Launch(IRace race, RaceModeData data) =>
        OdrProgressionManager.LoadOdrTagsFromIRaceHelper(race, GetSceneName(race), data, OnDownloadRaceElementsFinished);

    /// <summary>
    /// A cancelled download pushes nothing, so the current game mode stays as it is.
    /// </summary>
    private static void OnDownloadRaceElementsFinished(bool cancelDownload, IRace race, string sceneName, IGameModeData gameModeData)
    {
        if (!cancelDownload)
            GameManager.Instance.PushGameMode(sceneName, GameManager.DunvikGameModes.TimeAttack, gameModeData);
    }
}
