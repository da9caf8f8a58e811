using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.AI;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Common.Player;
using Zorvik.Graphics;
using Zorvik.Localization;
using Zorvik.Rendering;
using Zorvik.Vehicle;

// The rivals: their cars, their creation and their skill.
public abstract partial class IRaceMode
{
    public virtual AiSetup? SelectAiSetup() => GetRace()?.AiSetup;

    /// <summary>Creates all rivals in parallel. The operation is empty if no car was found for them.</summary>
    protected virtual IAsyncOperation? CreateOpponentsOperation()
    {
        List<QuorVehicleProfile> profiles = [];
        bool randomizeCosmetics = true;
        if (QuorGraphicsQualityHelper.CurrentProfile is { } quality)
            OpponentCount = Math.Min(OpponentCount, quality.MaxGhostCount);
        if (IsLocalMultiplayer && RaceModeData?.RaceSettingsOverride is { AiDifficulty: null })
            OpponentCount = 0;
        var group = new ParallelAsyncOperations();
        if (!ApplyVehicleProfiles(ref profiles, ref randomizeCosmetics))
            return group;
        var actors = new List<Actor>();
        ISettingsProfile? settings = PlayerSettings;
        for (int i = 0; i < Math.Min(profiles.Count, OpponentCount); i++)
        {
            QuorVehicleProfile profile = profiles[i];
            if (randomizeCosmetics)
            {
                VehicleUtils.RandomizePaints(ref profile, onlyOfficialPaints: true);
                VehicleUtils.RandomizeCosmeticParts(ref profile);
            }
            string? name = IsLocalChampionship ? SharedScreenData!.GetRanking(profile.UniqueID)?._nickname : null;
            group.AddOperation(CreateAiOpponentOperation(profile, out Actor actor, i, name, IsLocalMultiplayer, null, null));
            if (settings is not null && actor.HasDynamics)
                ApplyRivalAssistance(actor.Dynamics, settings.AntiSkiddingAssistance);
            actors.Add(actor);
        }
        VehicleManager.Instance.AIVehicleActors = actors;
        return group;
    }

    /// <summary>Finds the cars of the rivals. Returns false if there are none.</summary>
    protected virtual bool ApplyVehicleProfiles(ref List<QuorVehicleProfile> profiles, ref bool randomizeCosmetics)
    {
        if (GetRace() is not { } race)
            return false;
        if (DunvikDebugManager.Instance.DebugSettings.ReplaceDerbyOpponentsWithSelfVehicles)
        {
            randomizeCosmetics = false;
            PrepareForRaceAgainstOwnVehicles(ref profiles, GenerateVehicleDatabaseFilter());
            return true;
        }
        if (race.OverrideVehicleProfiles)
        {
            ApplyPredefinedProfiles(ref profiles, OpponentCount);
            return true;
        }
        if (FindPreviousRivals() is { } former)
        {
            profiles = former;
            randomizeCosmetics = false;
            return true;
        }
        bool isFound = TryFindProfiles(race, ref profiles, GenerateVehicleDatabaseFilter());
        if (SharedScreenData is not { } data)
            return isFound;
        // The rivals' cars look as in the menu where the players chose their cars.
        randomizeCosmetics = false;
        foreach (QuorVehicleProfile profile in profiles)
            if (Array.Find(data.AvailableVehicles ?? [], car => car.ModelDescUniqueID == profile.ModelDescUniqueID) is { } offered)
                profile.CopyCosmeticsFrom(offered);
        return isFound;
    }

    /// <summary>Takes the rivals' cars from the database. A debug setting asks for the player's own cars, but this isn't supported.</summary>
    protected void PrepareForRaceAgainstOwnVehicles(ref List<QuorVehicleProfile> profiles, VehicleProfileDatabase.Filter filter)
    {
        Logger.LogWarning(
            Name,
            "You asked for a derby with vehicles from your profile, but there you have not enough cars ! Completing with database profiles."
        );
        TryFindProfiles(GetRace()!, ref profiles, filter);
    }

    private bool TryFindProfiles(IRace race, ref List<QuorVehicleProfile> profiles, VehicleProfileDatabase.Filter filter)
    {
        if (VehicleProfileDatabaseNavigator.GetDatabaseForRoadType(race.GetRoadType()) is not { } container)
            return false;
        container.Load();
        bool isFound = container.Database.TryFindProfiles(ref profiles, OpponentCount, filter);
        container.Unload();
        return isFound;
    }

    protected void ApplyPredefinedProfiles(ref List<QuorVehicleProfile> profiles, int opponentCount) =>
        profiles = GetRace()!
            .PredefinedModelDescUIDs.Take(opponentCount)
            .Select(VehicleHelpers.FindModelDescription)
            .OfType<ModelDescription>()
            .Select(static model => model.CreateDefaultProfile(randomPaint: true))
            .ToList();

    protected virtual VehicleProfileDatabase.Filter GenerateVehicleDatabaseFilter()
    {
        (float least, float most) = FindOwnRange(GetRace()!) ?? (GetRace()!.OpponentsMinIP, GetRace()!.OpponentsMaxIP);
        // The event's limits also apply to the rivals' cars. A daily event only limits the player's car.
        if (GetEvent() is { } raceEvent and not DailyEvent)
            return new VehicleProfileDatabase.Filter(least, most, raceEvent);
        return IsLocalMultiplayer ? GenerateSharedScreenFilter() : new VehicleProfileDatabase.Filter(least, most);
    }

    /// <summary>
    /// Returns the range of the rivals' strength for three career races if the player drives one of two early cars, otherwise null.
    /// </summary>
    private (float Least, float Most)? FindOwnRange(IRace race) =>
        RaceModeData?.PlayerVehicles.FirstOrDefault()?.VehicleProfile?.DescUniqueID is not (12130 or (int)CatalogVehiclesUID.Car3629)
            ? null
            : (race as IUnique)?.UniqueID switch
            {
                3695 => (115f, 122f),
                3696 or 10771 => (124f, 131f),
                _ => null,
            };

    /// <summary>
    /// Returns the filter for the rivals' cars on a shared screen. The rivals drive cars from which the players could choose. Their strength isn't
    /// limited, because there are few such cars.
    /// </summary>
    private VehicleProfileDatabase.Filter GenerateSharedScreenFilter()
    {
        List<int> models = [.. (SharedScreenData?.AvailableVehicles ?? []).Select(static car => car.ModelDescUniqueID)];
        var classes = new VehicleClassList();
        if (models.Count == 0)
        {
            IEnumerable<ModelDescription> playerModels = RaceModeData!
                .PlayerVehicles.Select(static player => player.VehicleProfile?.FindModelDescription())
                .OfType<ModelDescription>();
            foreach (Class each in playerModels.Select(static model => model.GameplayDescription.Class).Distinct())
                classes.AddByte(each);
        }
        return new VehicleProfileDatabase.Filter(0f, float.MaxValue, classes, new VehicleSubClassList(), models);
    }

    protected virtual string GetNameForOpponent(int index) => NameTools.GetRandomName();

    /// <param name="countryCode">Null chooses a random one.</param>
    protected virtual IAsyncOperation CreateAiOpponentOperation(
        QuorVehicleProfile profile,
        out Actor actor,
        int index,
        string? opponentName,
        bool isLocalMultiplayer,
        string? countryCode,
        string? opponentShortName
    )
    {
        string name = string.IsNullOrWhiteSpace(opponentName) ? GetNameForOpponent(index) : opponentName;
        IAsyncOperation operation = Actor.CreateInstanceAsyncOperation(
            _aiTemplate!,
            profile,
            out Actor car,
            Transform,
            name,
            isLocalMultiplayer: isLocalMultiplayer,
            shortName: opponentShortName,
            audioMixerGroupCar: _audioMixerGroupCar
        );
        actor = car;
        car.IsMotionLocked = true;
        if (car.HasDynamics)
            car.Dynamics.SimulationMode = DynamicsSimulationMode.Simplified;
        car.CountryCode = countryCode ?? DatabaseManager.TryGetInstance?.GetDataAsset<FlagDatabase>()?.GetRandomCountryCode() ?? "";
        operation.Done += done =>
        {
            if (!done.IsSuccessFull || car == null)
                return;
            _racers.Add(
                new Racer(this, car, ComputeViewType(car.ActorType, index), index, Racer.NoDevice, TouchController.Config.None, null, -1)
            );
            AssignId(profile, isLocalMultiplayer);
        };
        return operation;
    }

    /// <summary>Sets the skill of the drivers, from the best at the front of the grid to the worst at its end.</summary>
    protected void ApplyAiSettings()
    {
        List<Actor> rivals = _racers
            .Where(static racer => racer.Type != ActorType.RacePlayer)
            .Select(static racer => racer.Actor)
            .OfType<Actor>()
            .ToList();
        if (SelectAiSetup() is not { } setup)
            return;
        for (int i = 0; i < rivals.Count; i++)
        {
            if (rivals[i].Controller is not { } controller)
                continue;
            float place = rivals.Count > 1 ? i / (rivals.Count - 1f) : 0f;
            controller.ApplyAiRatio(setup.BestAiRatio + (setup.WorstAiRatio - setup.BestAiRatio) * place);
            controller.ApplyBeginnerRatio(1f);
            controller.SetGridPosition(place);
        }
    }

    /// <summary>Adapts a rival's gravity and friction to the player's anti-skidding assistance.</summary>
    internal static void ApplyRivalAssistance(Dynamics car, float antiSkidding)
    {
        car.NormalContext.ExtraGravityCoefficient = AssistanceBindings.EvaluateExtraGravityCoefficient(antiSkidding);
        car.AirContext.ExtraGravityCoefficientWhenCollidingWall = AssistanceBindings.EvaluateExtraGravityCoefficientWhenCollidingWallOnAir(
            antiSkidding
        );
        car.AirContext.OpponentExtraGravityCoefficient = AssistanceBindings.EvaluateOpponentExtraGravityCoefficientOnAir(antiSkidding);
        car.CollisionInvolvingHeroContext.OpponentExtraFrictionScale = AssistanceBindings.EvaluateOpponentExtraFrictionScale(antiSkidding);
    }
}
