/*
 * Turns the opponent count of a race into cars and racers. CreateOpponents picks the models with
 * FindModels, looks up their profiles and starts one asynchronous creation per profile through
 * CreateOpponent. The cars are registered with the VehicleManager at once, while each Racer joins
 * the race only when its operation is done, so callers have to wait for the returned group before
 * they rely on Racers.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Race.Sandbox;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.Sandbox;

// Creates the rivals. All drive the same car model, so that they only differ in performance index and skill.
public sealed partial class KivoSandboxBackboneRules
{
    private IAsyncOperation CreateOpponents(SandboxRaceMode raceMode)
    {
        var group = new ParallelAsyncOperations();
        if (raceMode.GetRace() is not KivoRace race)
        {
            Logger.LogError(nameof(KivoSandboxBackboneRules), "Race cast failed.");
            return group;
        }
        List<QuorVehicleProfile?> profiles = [];
        VehicleProfileDatabaseContainer? cars = VehicleProfileDatabaseNavigator.GetDatabaseForRoadType(race.GetRoadType());
        cars?.Load();
        VehicleProfileDatabase database = cars?.Database ?? new VehicleProfileDatabase();
        // The profiles are fetched between Load and Unload. A negative count is raised to 0,
        // because Enumerable.Repeat throws on negative numbers.
        database.GetProfilesFromUIDs(ref profiles, FindModels(Math.Max(0, raceMode.OpponentCount)));
        cars?.Unload();
        float help = GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.AntiSkiddingAssistance ?? 0f;
        var actors = new List<Actor>();
        // Cars of unknown models are left out.
        foreach (QuorVehicleProfile profile in profiles.OfType<QuorVehicleProfile>())
        {
            // Uses actors.Count as the index, so indices have no gaps: if the second of four
            // profiles is missing, the cars get 0, 1 and 2.
            group.AddOperation(CreateOpponent(raceMode, profile, actors.Count, out Actor actor));
            if (actor.HasDynamics)
                IRaceMode.ApplyRivalAssistance(actor.Dynamics, help);
            actors.Add(actor);
        }
        VehicleManager.Instance.AIVehicleActors = actors;
        return group;
    }

    private int[] FindModels(int count)
    {
        // Matters only for the generic model; the manual policy ignores the season.
        int season = _overrideSeason ? _seasonYear : KivoPlayerInfoManager.GetSeasonYear();
        switch (_carModelPolicy)
        {
            case CarModelPolicy.Manual:
                return [.. Enumerable.Repeat(_manualCarModelDescUID, count)];
            case CarModelPolicy.Generic:
                int model = DatabaseManager.Instance.GetCatalog<KivoDataCatalog>()?.GetGenericCarModelDescriptionUID(season) ?? -1;
                return [.. Enumerable.Repeat(model, count)];
            default:
                // Any other policy yields no models, so the race gets no rivals from here.
                Logger.LogError(nameof(KivoSandboxBackboneRules), "Not implemented yet");
                return [];
        }
    }

    private static IAsyncOperation CreateOpponent(SandboxRaceMode raceMode, QuorVehicleProfile profile, int index, out Actor actor)
    {
        IAsyncOperation operation = Actor.CreateInstanceAsyncOperation(
            raceMode.AiTemplate!,
            profile,
            out Actor car,
            raceMode.Transform,
            ""
        );
        // The callback below needs the local variable car, because a lambda can't capture an out
        // parameter.
        actor = car;
        car.IsMotionLocked = true;
        if (car.HasDynamics)
            car.Dynamics.SimulationMode = DynamicsSimulationMode.Simplified;
        car.CountryCode = DatabaseManager.TryGetInstance?.GetDataAsset<FlagDatabase>()?.GetRandomCountryCode() ?? "";
        operation.Done += done =>
        {
            // A failed creation adds no racer, so Racers can hold fewer rivals than there are
            // registered cars.
            if (!done.IsSuccessFull || car == null)
                return;
            var pilot = new KivoRacerPilot { InitialRanking = index };
            pilot.Racer = new Racer(
                raceMode,
                car,
                pilot,
                raceMode.GetViewType(car.ActorType, index),
                Racer.NoDevice,
                Racer.NoDevice,
                TouchController.Config.None,
                null,
                index
            );
            // Racers are added as their operations finish, so their order in the list can differ
            // from their index.
            raceMode.Racers.Add(pilot.Racer);
        };
        return operation;
    }
}
