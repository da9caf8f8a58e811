using QuorProfile;
using Vehicle;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Localization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

// Creates the drivers: the player, and drivers of the season in their cars.
public abstract partial class IKivoRaceMode
{
    private const int SeedCount = 1000;

    private KivoRacerPilot?[] _racerPilots = [];

    /// <summary>The drivers by grid position. Entries may be null.</summary>
    public KivoRacerPilot?[] RacerPilots => _racerPilots;

    protected virtual int GetOpponentCount() => Race?.OpponentCount ?? 0;

    protected virtual void GenerateRacerPilots()
    {
        OpponentCount = GetOpponentCount();
        InitRacerPilots();
        if (DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is null)
        {
            Logger.LogError(GetType().Name, "No Catalog found in database manager.");
            return;
        }
        int year = KivoPlayerInfoManager.GetSeasonYear();
        int playerCar = RaceModeData?.PlayerVehicles.FirstOrDefault()?.VehicleProfile?.ModelDescUniqueID ?? 0;
        int[] drivers = PickDrivers(year, playerCar);
        if (KivoPlayerProfile.Current is { } player)
            _racerPilots[^1] = new KivoRacerPilot(player, OpponentCount) { ModelDescriptionUID = playerCar };
        for (int i = 0; i < drivers.Length; i++)
        {
            var pilot = new KivoRacerPilot(year, drivers[i], i);
            // There is no car for a driver who isn't in the season.
            if (pilot.IsInSeason)
                _racerPilots[i] = pilot;
        }
    }

    /// <summary>Picks drivers whose cars differ from the player's car. There may be too few drivers to fill the grid.</summary>
    private int[] PickDrivers(int year, int playerCar)
    {
        int count = Math.Min(OpponentCount, DataCatalog?.GetKivoSeasonData(year)?.Pilots.Count ?? 0);
        int[] drawn = DataCatalog?.GetRandomPilotsUIDsFromDate(count, year, [playerCar], SharedRandom.Range(0, SeedCount), null) ?? [];
        int[] drivers = [.. drawn.Where(static driver => driver >= 0)];
        if (drivers.Length < OpponentCount)
            Logger.LogWarning(GetType().Name, $"The season has only {drivers.Length} drivers for the {OpponentCount} other cars.");
        return drivers;
    }

    /// <summary>Creates an empty entry for each car.</summary>
    protected void InitRacerPilots() => _racerPilots = new KivoRacerPilot?[OpponentCount + 1];

    protected void SetRacerPilot(int index, KivoRacerPilot? pilot) => _racerPilots[index] = pilot;

    protected virtual void PrepareOpponentsCreation(QueuedAsyncOperations queue)
    {
        var group = new ParallelAsyncOperations();
        if (CreateOpponentsOperation() is { } opponents)
            group.AddOperation(opponents);
        queue.AddOperation(group);
    }

    protected override bool ApplyVehicleProfiles(ref List<QuorVehicleProfile> profiles, ref bool randomizeCosmetics)
    {
        if (Race is null)
        {
            Logger.LogError(GetType().Name, "Race cast failed.");
            return false;
        }
        profiles = _racerPilots
            .OfType<KivoRacerPilot>()
            .Where(static pilot => !pilot.IsHuman)
            .Select(static pilot =>
                VehicleHelpers.FindModelDescription(pilot.ModelDescriptionUID)?.CreateDefaultProfile(randomPaint: false)
                ?? new QuorVehicleProfile()
            )
            .ToList();
        return true;
    }

    protected override IAsyncOperation? CreateOpponentsOperation()
    {
        List<QuorVehicleProfile> profiles = [];
        bool randomizeCosmetics = false;
        var group = new ParallelAsyncOperations();
        if (!ApplyVehicleProfiles(ref profiles, ref randomizeCosmetics))
            return group;
        var actors = new List<Actor>();
        float help = GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.AntiSkiddingAssistance ?? 0f;
        for (int i = 0; i < _racerPilots.Length; i++)
        {
            if (_racerPilots[i] is not { } pilot || pilot.IsHuman)
                continue;
            group.AddOperation(CreateAiOpponentOperation(profiles[actors.Count], out Actor actor, i, pilot, null));
            if (actor.HasDynamics)
                ApplyRivalAssistance(actor.Dynamics, help);
            actors.Add(actor);
        }
        VehicleManager.Instance.AIVehicleActors = actors;
        return group;
    }

    protected virtual IAsyncOperation CreateAiOpponentOperation(
        QuorVehicleProfile profile,
        out Actor actor,
        int initialRankingIndex,
        KivoRacerPilot pilot,
        string? countryCode
    )
    {
        string name = string.IsNullOrWhiteSpace(pilot.Nickname) ? GetNameForOpponent(initialRankingIndex) : pilot.Nickname;
        IAsyncOperation operation = Actor.CreateInstanceAsyncOperation(
            _aiTemplate!,
            profile,
            out Actor car,
            Transform,
            name,
            shortName: pilot.ShortName,
            audioMixerGroupCar: _audioMixerGroupCar
        );
        actor = car;
        car.IsMotionLocked = true;
        if (car.HasDynamics)
            car.Dynamics.SimulationMode = OpponentSimulation;
        if (countryCode is not null)
            car.CountryCode = countryCode;
        else if (pilot.CountryCode.Length > 0)
            car.CountryCode = pilot.CountryCode;
        else
            car.CountryCode = DatabaseManager.TryGetInstance?.GetDataAsset<FlagDatabase>()?.GetRandomCountryCode() ?? "";
        operation.Done += done =>
        {
            if (!done.IsSuccessFull || car == null)
                return;
            var racer = new Racer(
                this,
                car,
                pilot,
                ComputeViewType(car.ActorType, -1),
                Racer.NoDevice,
                Racer.NoDevice,
                TouchController.Config.None,
                null,
                initialRankingIndex
            );
            pilot.Racer = racer;
            Racers.Add(racer);
        };
        return operation;
    }

    protected virtual DynamicsSimulationMode OpponentSimulation => DynamicsSimulationMode.Simplified;

    protected override string GetNameForOpponent(int index) => KivoNameTools.GetRandomName();

    protected virtual void InitMainRacer(Racer? racer)
    {
        if (racer?.Actor is { HasDynamics: true } car && RnDHelpers.GetRnDProfile() is { } research)
            car.Dynamics.DynamicSettings = GenerateDynamicSettings(research);
        AssignPilot(racer, Array.Find(_racerPilots, static pilot => pilot is { IsHero: true }), "No main racer found on racer pilots.");
    }

    /// <summary>Returns the tuning that the player's research gives the car.</summary>
    protected virtual DynamicSettings GenerateDynamicSettings(IRnDProfile profile) => RnDHelpers.GenerateDynamicSettings(profile);

    protected virtual void InitRivalRacer(Racer? racer)
    {
        if (racer is not null)
        {
            AssignPilot(
                racer,
                Array.Find(_racerPilots, static pilot => pilot is { IsRival: true }),
                "No rival racer found on racer pilots."
            );
        }
    }

    protected void AssignPilot(Racer? racer, KivoRacerPilot? pilot, string error)
    {
        if (racer is null)
            Logger.LogWarning(GetType().Name, "Racer is null, abort");
        else if (pilot is null)
            Logger.LogError(GetType().Name, error);
        else
        {
            pilot.Racer = racer;
            racer.Pilot = pilot;
            AddDriverModel(racer);
        }
    }

    /// <summary>Puts a model of the driver with the driver's own helmet into the car, once.</summary>
    private void AddDriverModel(Racer racer)
    {
        if (
            racer is not { Actor: not null, Pilot: { } pilot }
            || racer.Transform.SceneObject.GetComponent<RacerModelInitializer>() is not null
        )
            return;
        var seat = racer.Transform.SceneObject.AddComponent<RacerModelInitializer>();
        seat.Initialize(racer);
        KivoHelmet? helmet = DataCatalog?.GetKivoHelmet(pilot.HelmetUID);
        if (helmet is null && !pilot.IsHero)
        {
            Logger.LogWarning(GetType().Name, $"Helmet UID not found ({pilot.HelmetUID}) using default one");
            helmet = DataCatalog?.GetKivoHelmet(
                DatabaseManager
                    .TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()
                    ?.Description?.KivoPlayerProfileSettings.DefaultHelmetUID
                    ?? 0
            );
        }
        if (helmet is null)
            Logger.LogWarning(GetType().Name, "Unable to initialize pilot helmet texture.");
        else
            seat.SetPilotHelmet(helmet);
        racer.Actor.GetComponent<KivoCustomizer>()?.ApplyCustomization();
    }

    /// <summary>
    /// Shows the rival's car, or the last car of the grid if there is no rival. Until the cinematic before the race has ended, the rival's car can't
    /// collide and isn't ranked.
    /// </summary>
    protected virtual void ShowOpponent()
    {
        if ((RivalRacer ?? Racers.LastOrDefault())?.Actor is { } shown && GhostRenderManager.TryGetInstance is { } ghosts)
        {
            ghosts.ShowAllGhosts();
            ghosts.FadeActor(shown.Transform, 1f);
        }
        if (RivalRacer?.Actor is { } rival)
            rival.ForceInactive = true;
    }

    private void ClearPilots()
    {
        foreach (KivoRacerPilot? pilot in _racerPilots)
            pilot?.Delete();
        _racerPilots = [];
        MainRacerPilot = null;
        RivalRacerPilot = null;
        RivalRacer = null;
        WereRacersSorted = false;
    }
}
