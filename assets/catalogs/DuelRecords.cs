/*
 * Copies what the services need for duels out of the game's own catalogs, so that both work with
 * the same numbers. Build creates settings, leagues, season and races, picks the duels among them
 * and fills one DuelRules object. GetMinTimes adds the shortest plausible times for each race. The
 * records refer to each other by IDs, such as a race to its track or a pilot to a team, and a
 * reference without a target makes the build fail.
 */
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.DuelSettings;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Network;
using static GameManager;

namespace Zorvik.Assets.Catalogs;

/// <summary>The services' rules for duels.</summary>
internal static class DuelRecords
{
    /// <summary>The longer players wait, the larger the allowed difference in cups.</summary>
    private static readonly MatchThreshold[] _thresholds = [new(3f, 300), new(6f, 1000), new(9f, int.MaxValue)];

    public static DuelRules Build()
    {
        // Description must be set, as it is read without a check. All settings below come from
        // this one object.
        KivoGameSettingsDescription settings = SettingsRecords.Build().Description!;
        KivoDuelSettingsDescription duel = settings.KivoDuelSettings;
        KivoLeagueCatalogData leagues = LeagueRecords.Build();
        // Needed for the pilots. Each one's car comes from the team's first or second model, and
        // banner and badge from the remainder of the pilot's number: number 44 with 3 banners and
        // 5 badges gets banner 2 and badge 4. As those IDs start at 0, the remainder is always a
        // valid one.
        KivoSeasonData season = SeasonRecords.Build();
        KivoRacesCatalogData catalog = RaceRecords.Build();
        // The event of the tutorial is a duel, too, but is left out here so that it isn't among
        // the races offered for the leagues.
        IEnumerable<KivoRaceEvent> duelEvents = catalog.RaceEvents.Values.Where(static races =>
            races.GameMode == DunvikGameModes.Duel && races.UniqueID != RaceRecords.TutorialEvent
        );
        // Not limited to the events above: times and tracks are listed for each race in duel mode,
        // whether or not one of those events contains it.
        KivoRace[] duelRaces = [.. catalog.Races.Values.Where(static race => race.GameMode == DunvikGameModes.Duel)];
        // The lambda for the ticket probabilities adds to this variable and returns the new total,
        // which turns single probabilities into cumulative ones: 0.5, 0.3 and 0.2 become 0.5, 0.8
        // and 1. That works because the spread runs through the sequence once and in order. A
        // second pass would go on from the old total.
        float sum = 0f;
        // The duration of the league offer is that of the first promotion in the list, or 0 if
        // there is none. Leagues and elite leagues keep the order of their catalog. The onboarding
        // races are found by their index from 0 up to the configured count, whereas the boxes come
        // from the list of settings itself.
        return new DuelRules
        {
            DuelConfiguration = new DuelConfiguration
            {
                SendLoadTimeAllowedMS = duel.SendLoadTimeAllowedMS,
                LoadingTimeAllowedMS = duel.LoadingTimeAllowedMS,
                SynchronizationTimeAllowedMS = duel.SynchronizationTimeAllowedMS,
                TimeBeforeStartMS = duel.TimeBeforeStartMS,
                DisconnectionToleranceMS = duel.DisconnectionToleranceMS,
                ClockRepeaterIntervalMS = duel.ClockRepeaterIntervalMS,
                KivoTicketsCumulativeProbabilities = [.. duel.KivoTicketsProbabilities.Select(probability => sum += probability)],
                ResourcePointsPerSector = duel.ResourcePointsPerSector,
                BadRaceSafenessThreshold = duel.BadRaceSafenessThreshold,
                GoodRaceSafenessThreshold = duel.GoodRaceSafenessThreshold,
            },
            Thresholds = _thresholds,
            Leagues =
            [
                .. leagues.Description!._leagues!.Select(static league => new DuelLeague(
                    league.MinCupsPoints,
                    league.AiProbabilityForDuel,
                    league.RewardMultiplier,
                    league.DuelSkillDelta.WinnerMinSkillDelta,
                    league.DuelSkillDelta.WinnerMaxSkillDelta,
                    league.DuelSkillDelta.LoserMinSkillDelta,
                    league.DuelSkillDelta.LoserMaxSkillDelta,
                    league.DuelRaceSafenessBonus.BadResourcePointsBonus,
                    league.DuelRaceSafenessBonus.MediumResourcePointsBonus,
                    league.DuelRaceSafenessBonus.GoodResourcePointsBonus
                )),
            ],
            EliteLeagues =
            [
                .. leagues.Description._eliteLeagues!.Select(static tier => new DuelTier(tier.MinCupsPoints, tier.RewardMultiplier)),
            ],
            MaxCupsPointsAllowed = leagues.Configuration!.MaxCupsPointsAllowed,
            LeagueOfferHours = settings
                .ShopPromoSettings.LeaguePackPromoDescriptions.Select(static offer => offer.DurationInHours)
                .FirstOrDefault(),
            EliteLeagueResetMaxCupsPoints = leagues.Configuration.EliteLeagueResetMaxCupsPoints,
            AICupsPointsOffset = settings.KivoPlayerProfileSettings.AICupsPointsOffset,
            DuelParticipationXP = settings.KivoRacesXpSettings.DuelParticipationXP,
            BoostPercentage = settings.KivoAdsSettings.BoostDuelRewardsAdPercentage,
            Races = [.. duelEvents.Select(static races => new DuelRaces(races.MinimumLeagueID, races.RacesUIDs))],
            MinTimes = duelRaces.ToDictionary(static race => race.UniqueID, static race => GetMinTimes(race)),
            Tracks = duelRaces.ToDictionary(static race => race.UniqueID, static race => race.TrackUID),
            TracksOfAllVersions = [.. SeriesCircuits.First.Select(static circuit => SeriesIds.Circuits + circuit.Id)],
            Version = Release.Version,
            OnBoardingRaces =
            [
                .. Enumerable
                    .Range(0, settings.KivoOnBoardingSettings.OnBoardingRacesCount)
                    .Select(settings.KivoOnBoardingSettings.GetOnBoardingRaceUID),
            ],
            OnBoardingBoxes =
            [
                .. settings.KivoOnBoardingSettings._onBoardingRacesSettings.Select(static race => new DuelBox(
                    (int)race.LootBoxRarity,
                    race.LootBoxContent
                )),
            ],
            Pilots =
            [
                .. season.Pilots.Values.Select(pilot => new DuelPilot(
                    pilot.Name,
                    pilot.ShortName,
                    pilot.PilotNumber,
                    pilot.HelmetUID,
                    pilot.CountryCode,
                    pilot.UseSecondTeamCar
                        ? season.Teams[pilot.TeamUID].SecondCarModelDescriptionUID
                        : season.Teams[pilot.TeamUID].FirstCarModelDescriptionUID,
                    pilot.PilotNumber % Gamertags.BannersCount,
                    pilot.PilotNumber % Gamertags.BadgesCount
                )),
            ],
        };
    }

    /// <summary>Returns the shortest plausible times for the race and for one sector. No sector is shorter than an eighth of a lap.</summary>
    private static MinDuelTimes GetMinTimes(KivoRace race)
    {
        // Compares only with the IDs of the normal direction, so a duel on a reversed track would
        // find no circuit here. The time is in ticks of 100 nanoseconds, which keeps the
        // calculation in whole numbers.
        long lap = Array.Find(SeriesCircuits.All, circuit => SeriesIds.Circuits + circuit.Id == race.TrackUID)!.MinLapTime.Ticks;
        // The time for the race grows with the laps, the one for a sector doesn't. A minimum lap
        // of 80 seconds and 3 laps give 240 seconds for the race and 10 seconds for a sector.
        return new MinDuelTimes(lap * race.LapCount, lap / 8);
    }
}
