using QuorProfile;
using RaceSettings;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Network;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

// Creates the drivers and the grid. Both players' games must draw the same random numbers in the same order, so that their grids match.
public sealed partial class DuelRaceMode
{
    protected override void GenerateRacerPilots()
    {
        OpponentCount = GetOpponentCount();
        JoinSession(OpponentCount);
        KivoSyncMultiplayerWrapper session = _kivoSyncMultiplayerWrapper!;
        _playerProfile = KivoPlayerProfile.Current;
        _opponentPublicProfile = session.OpponentPublicProfile;
        InitRacerPilots();
        if (_playerProfile is null || _opponentPublicProfile is not { } opponent)
        {
            Logger.LogError(nameof(DuelRaceMode), "No opponent found");
            return;
        }
        if (opponent.IsAI)
            opponent.ScrambleRnD();
        int year = KivoPlayerInfoManager.GetSeasonYear();
        int playerCar = _playerProfile.Car.ModelDescriptionUID;
        int[] drivers = DataCatalog?.GetRandomPilotsUIDsFromDate(
            OpponentCount - 1,
            year,
            [playerCar, opponent.Car.ModelDescriptionUID],
            session.RandomSeed,
            opponent.KivoPilotUID < 0 ? null : [opponent.KivoPilotUID]
        ) ?? [];
        int next = 0;
        for (int i = 0; i < session.RacerDataArray.Count; i++)
        {
            RacerData data = session.RacerDataArray[i];
            KivoRacerPilot? pilot = null;
            if (data.IsHero)
                pilot = new KivoRacerPilot(_playerProfile, data.InitialRaceRanking);
            else if (data.PlayerId == session.OpponentId)
                pilot = new KivoRacerPilot(opponent, data.InitialRaceRanking, session.OpponentId > 0);
            else if (next < drivers.Length)
                pilot = new KivoRacerPilot(year, drivers[next++], data.InitialRaceRanking);
            SetRacerPilot(i, pilot);
        }
    }

    /// <summary>Supplies the cars of all opponents, including a human rival's.</summary>
    protected override bool ApplyVehicleProfiles(ref List<QuorVehicleProfile> profiles, ref bool randomizeCosmetics)
    {
        profiles = [.. RacerPilots.OfType<KivoRacerPilot>().Where(static pilot => !pilot.IsHero).Select(CreateProfile)];
        return Race is not null;
    }

    protected override IAsyncOperation? CreateOpponentsOperation()
    {
        List<QuorVehicleProfile> profiles = [];
        bool randomizeCosmetics = false;
        var group = new ParallelAsyncOperations();
        if (!ApplyVehicleProfiles(ref profiles, ref randomizeCosmetics))
            return group;
        var actors = new List<Actor>();
        float help = _playerProfile?.SettingsProfile.AntiSkiddingAssistance ?? 0f;
        foreach (KivoRacerPilot? pilot in RacerPilots)
        {
            if (pilot is null or { IsHero: true })
                continue;
            group.AddOperation(CreateAiOpponentOperation(profiles[actors.Count], out Actor actor, pilot.InitialRanking, pilot, null));
            if (actor.HasDynamics)
                ApplyRivalAssistance(actor.Dynamics, help);
            actors.Add(actor);
        }
        VehicleManager.Instance.AIVehicleActors = actors;
        return group;
    }

    protected override void SortRacers()
    {
        if (MainRacer is not { } player || _kivoSyncMultiplayerWrapper is not { } session)
            return;
        foreach (Racer racer in Racers)
            if (racer != player)
                StartingPlacer!.AddRacerInitialRank(racer, racer.StartGridPosition);
        if (Array.Find(RacerPilots, static pilot => pilot is { IsHero: true }) is { } own)
            StartingPlacer!.AddRacerInitialRank(player, own.InitialRanking);
        Racer?[] grid = [.. StartingPlacer!.InitialRankings];
        Racers.Clear();
        Racers.AddRange(grid.OfType<Racer>());
        foreach (KivoRacerPilot? pilot in RacerPilots)
            if (pilot is not null && grid.ElementAtOrDefault(pilot.InitialRanking) is { } racer)
            {
                pilot.Racer = racer;
                racer.Pilot = pilot;
            }
        foreach (RacerData data in session.RacerDataArray)
        {
            if (grid.ElementAtOrDefault(data.InitialRaceRanking) is not { } racer)
                continue;
            _networkPlayerDataByRacer[racer] = data;
            if (data.PlayerId == session.OpponentId)
                RivalRacer = racer;
        }
        AdjustRival();
        // The rival may still change decks after this game has loaded.
        if (_opponentPublicProfile is { } opponent)
            opponent.DeckSelected += AdjustRival;
        ApplyTeamColor(MainRacer);
        ApplyTeamColor(RivalRacer);
        RaiseRacersSorted();
        CreateNetworkClientPlayers();
    }

    private void AdjustRival()
    {
        if (RivalRacer?.Actor is { HasDynamics: true } rival && _opponentPublicProfile?.PerformanceStats is { } strength)
            rival.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(strength);
    }

    protected override void PlaceVehiclesOnGrid(int seed)
    {
        base.PlaceVehiclesOnGrid(_kivoSyncMultiplayerWrapper?.RandomSeed ?? seed);
        SetAIPIs();
        StartRoutine(SendReadyRoutine());
        if (RivalRacer?.Actor is { HasDynamics: true } rival)
            rival.Dynamics.IsVillain = true;
    }

    protected override void PlaceVehiclesOnGridRolling(int seed, RoutineEx? routine)
    {
        if (
            DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.RaceModesGlobalSettings?.RollingStart
            is not { } settings
        )
            return;
        if (MainRacer?.Pilot is not { } player || RivalRacer?.Pilot is not { } rival)
            return;
        float gap = settings.ForcedDistanceBetweenPlayerAndRival;
        float start = ComputeStartTime();
        float factor = 1f;
        if (IsForTutorialPlayers)
        {
            gap = settings.ForcedDistanceBetweenPlayerAndRivalInTutorial;
            factor = settings.TutorialDistanceFactor;
            bool isPlayerBehind = player.InitialRanking > rival.InitialRanking;
            if (isPlayerBehind != settings.IsPlayerBehindRivalInTutorial)
                (player.InitialRanking, rival.InitialRanking) = (rival.InitialRanking, player.InitialRanking);
            if (settings.IsPlayerBehindRivalInTutorial && LapLength > 0f)
                start += gap / LapLength;
            if (start > 1f)
                start -= 1f;
        }
        bool isPlayerFirst = player.InitialRanking < rival.InitialRanking;
        RoutineManager.Start(
            StartingPlacer!.SpawnRacersRollingWithRivalRoutine(
                start,
                RaceStartTime,
                isPlayerFirst ? MainRacer : RivalRacer,
                isPlayerFirst ? RivalRacer : MainRacer,
                gap,
                LapLength,
                seed,
                factor * settings.MinDistanceBetweenCars,
                factor * settings.MaxDistanceBetweenCars
            )
        );
    }

    /// <summary>Creates the profile of a driver's car. Uses the default model if this game doesn't have the driver's model.</summary>
    private static QuorVehicleProfile CreateProfile(KivoRacerPilot pilot)
    {
        ModelDescription? model = VehicleHelpers.FindModelDescription(pilot.ModelDescriptionUID)
            ?? VehicleHelpers.FindModelDescription(SeriesSettings?.KivoPlayerProfileSettings.DefaultCarModelDescUID ?? 0);
        return model?.CreateDefaultProfile(randomPaint: false) ?? new QuorVehicleProfile();
    }

    /// <summary>Sets the driver's colour to the team colour of the created car, which may be the default model.</summary>
    private void ApplyTeamColor(Racer? racer)
    {
        if (
            racer is { Pilot: { } pilot, Actor.Profile: { } profile }
            && DataCatalog?.GetTeamByModelDescUID(profile.ModelDescUniqueID, KivoPlayerInfoManager.GetSeasonYear()) is { } team
        )
            pilot.TeamColor = team.MainColor;
    }

    /// <summary>Connects the cars with the other player's game. Local cars send their state, and remote cars receive it.</summary>
    private void CreateNetworkClientPlayers()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<GameSettings.GameSettingsCatalog>()?.Description is not { } settings)
        {
            Logger.LogError(nameof(DuelRaceMode), "gameSettingsCatalog not found");
            return;
        }
        foreach ((Racer racer, RacerData data) in _networkPlayerDataByRacer)
        {
            if (racer.Actor is not { HasDynamics: true } car)
                continue;
            var player = new NetworkClientPlayer(
                data.PlayerId,
                data.IsHero,
                data.IsLocal,
                car.Dynamics,
                settings.DynamicsMultiplayerSettings
            )
            {
                UseTargetCommandToSynchronizeRemotely = racer != MainRacer && racer != RivalRacer,
            };
            if (racer == RivalRacer)
                player.EventHandler += OnRivalMessage;
            SyncMultiplayerManager.Instance.TryAddClientPlayer(player);
        }
    }
}
