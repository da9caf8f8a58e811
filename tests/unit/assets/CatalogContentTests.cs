using System.Text.RegularExpressions;
using Database;
using GameSettings;
using RaceSettings;
using Zorvik.AI;
using Zorvik.Ai.Settings;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.Assets.Texts;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Assets;

/// <summary>The shipped game data, loaded as the game loads it.</summary>
public sealed class CatalogContentTests : GameTest
{
    private readonly DatabaseManager _manager;

    public CatalogContentTests()
    {
        var source = new Database.Database();
        foreach (IDatabaseData data in CatalogDatabase.BuildData())
        {
            data.OnPreSerialize(null!);
            source._databaseData.Add(data);
        }
        byte[] file = DtdTools.Serialize(source);
        var holder = new SceneObject("managers");
        StartData.AddManagers(holder);
        _manager = holder.GetComponent<DatabaseManager>()!;
        _manager._database = Database.Database._Deserialize(file, _manager.Catalogs)!;
        Assert.True(_manager.IsDatabaseLoaded);
    }

    [Fact]
    public void EveryDriverHasATeamACarAndAHelmet()
    {
        var catalog = _manager.GetCatalog<KivoDataCatalog>()!;
        KivoSeasonData season = catalog.GetCurrentSeasonData()!;
        int teams = SeriesTeams.All.Length;
        Assert.Equal((2 * teams, teams + 1, teams), (season.Pilots.Count, season.Teams.Count, season.TeamsOrder.Count));
        foreach (KivoTeam team in season.Teams.Values.Where(static team => !team.IsGenericTeam))
        {
            KivoPilot first = catalog.GetPilotFromModelDescriptionUID(team.FirstCarModelDescriptionUID, season.Year, silentErrors: false)!;
            KivoPilot second = catalog.GetPilotFromModelDescriptionUID(
                team.SecondCarModelDescriptionUID,
                season.Year,
                silentErrors: false
            )!;
            Assert.NotEqual(first.UniqueID, second.UniqueID);
            Assert.True(catalog.GetKivoHelmet(first.HelmetUID)!.IsOfficial);
            Assert.NotNull(_manager.FlagDatabase!.GetFlagByCountryCode(second.CountryCode));
        }
        Assert.Equal(2 * teams, season.Pilots.Values.Select(static driver => driver.ShortName).Distinct().Count());
        Assert.Equal(2 * teams, season.Pilots.Values.Select(static driver => driver.PilotNumber).Distinct().Count());
        Assert.Equal(teams, new[] { 0, 1, 2 }.Sum(tier => catalog.GetCurrentSeasonOfficialTeamsByTier(tier).Count));
        Assert.Equal(
            19,
            catalog.GetRandomPilotsUIDsFromDate(19, season.Year, [catalog.GetGenericCarModelDescriptionUID(season.Year)], 1, null)!.Length
        );

        // The code uses these IDs for the car and helmet of an offline player, and for unknown helmets.
        Assert.True(catalog.ContainsModelDesc(29029) && catalog.GetKivoHelmet(25640)!.IsDefault && catalog.GetKivoHelmet(27527)!.IsDefault);
    }

    [Fact]
    public void EveryRaceHasATrackAndAnEvent()
    {
        var catalog = _manager.GetCatalog<KivoRacesCatalog>()!;
        foreach (KivoRace race in catalog.Races.Values)
        {
            Assert.True(catalog.ContainsTrack(race.TrackUID) && race.LapCount > 0, race.Name);
            if (race.GameMode != GameManager.DunvikGameModes.GrandPrix)
                Assert.True(catalog.IsRaceInAnEvent(race), race.Name);
        }
        Assert.All(catalog.GPEventSessions.Values, session => Assert.True(catalog.ContainsRace(session.RaceUID)));
        Assert.All(Enumerable.Range(0, 10), league => Assert.NotEmpty(catalog.GetAvailableDuelTracks(league)));
    }

    [Fact]
    public void EachLapIsCutIntoThreeEqualSectors()
    {
        var catalog = _manager.GetCatalog<KivoRacesCatalog>()!;
        for (int i = 0; i < SeriesCircuits.All.Length; i++)
        {
            CircuitDesign design = SeriesCircuits.All[i].Design;
            Road road = SeriesCircuits.All[i].Road;
            Track track = new TrackMaking(road, design.BuildRoadside(road)).Build(
                new SceneObject("track", typeof(Kivo.Circuits.KivoTrackComponent)),
                Scenery.TrunkPoints
            );
            foreach (int first in new[] { SeriesIds.SingleRaces, SeriesIds.DuelRaces, SeriesIds.GrandPrixRaces })
            {
                KivoRace race = catalog.Races[first + i];
                Assert.Equal((2, 3), (race.CheckpointCount, race.MarkerTimes.Count));
                for (int sector = 0; sector < 3; sector++)
                {
                    Assert.True(NearestBlock.ContiniousTimeToArcTime(track, race.MarkerTimes[sector], out int arc, out float time));
                    Roads.Near(
                        road.At(road.Length * sector / 3f).Position,
                        track.RoadGraph.Arcs[arc].GetTransformRoadCenter(time).Position,
                        0.5f
                    );
                }
            }
        }
    }

    [Fact]
    public void RivalsAreFasterAtHigherDifficultyAndAidsDontSteer()
    {
        RaceSettingsDescription settings = _manager.GetCatalog<RaceSettingsCatalog>()!.Description!;
        AISettingsDescription rivals = settings.AiSettingsDescription;
        Assert.NotNull(rivals.FindRacingBehaviour(1, 0));
        List<AiProfile>[] levels = [.. Enum.GetValues<GameDifficulty>().Select(level => rivals.FindDifficultySettings(level)!.AiProfiles)];
        for (int i = 0; i < levels.Length; i++)
        {
            Assert.Equal(1.5f, levels[i][^1].Ratio);
            for (int step = 1; step < levels[i].Count - 1; step++)
            {
                Assert.True(levels[i][step].VelocityCautionCoefficient > levels[i][step - 1].VelocityCautionCoefficient);
                if (i > 0)
                    Assert.True(levels[i][step].VelocityCautionCoefficient > levels[i - 1][step].VelocityCautionCoefficient);
            }
        }
        foreach (AssistancesProfile.Mode mode in Enum.GetValues<AssistancesProfile.Mode>().SkipLast(1))
        {
            AssistancesProfile aids = settings.AssistanceSettingsDescription.AssistancesProfiles[(int)mode];
            Assert.Equal((mode, 0), (aids.AssistancesMode, aids.SteeringAssistance));
        }
    }

    [Fact]
    public void LeaguesLevelsAndGameSettingsAreComplete()
    {
        var leagues = _manager.GetCatalog<KivoLeagueCatalog>()!;
        for (int cups = 0; cups <= leagues.Configuration!.MaxCupsPointsAllowed; cups++)
        {
            ILeagueElement step = leagues.GetLeagueByCupsPoints(cups, out int league, out int tier)!;
            Assert.True(cups >= step.MinCupsPoints && cups <= step.MaxCupsPoints && (tier >= 0) == (league == 0), $"{cups} cups");
        }
        Assert.Equal(KivoConstants.TUTORIAL_LEAGUE, leagues.Configuration.OnBoardingLeagueIndex);

        List<KivoExperienceLevel> levels = KivoExperienceHelpers.Desc!.Levels;
        Assert.True(
            levels[0].ExperiencePoints == 0
                && levels.Zip(levels.Skip(1)).All(static pair => pair.First.ExperiencePoints < pair.Second.ExperiencePoints)
        );

        KivoGameSettingsDescription settings = _manager.GetCatalog<KivoGameSettingsCatalog>()!.Description!;
        foreach (System.Reflection.PropertyInfo part in settings.GetType().GetProperties())
            Assert.True(part.GetValue(settings) is not null, part.Name);
        Assert.Equal(
            (float)Servers.Players.CreateNew()["ranking"]!["safetyRating"]!,
            new Kivo.Race.SafenessHistory(settings.KivoSafetyRatingSettingsDescription).Rate()
        );
        for (int i = 0; i < settings.KivoOnBoardingSettings.OnBoardingRacesCount; i++)
        {
            int race = settings.KivoOnBoardingSettings.GetOnBoardingRaceUID(i);
            Assert.True(_manager.GetCatalog<KivoRacesCatalog>()!.ContainsRace(race));
            Assert.Equal(i, settings.KivoOnBoardingSettings.GetOnBoardingRaceIndex(race));
        }
        Assert.NotNull(_manager.GetCatalog<KivoDataCatalog>()!.GetCurrentRotationTeamByTier(1));
        KivoChristmasPassDescription pass = settings.KivoChristmasPassDescription;
        Assert.EndsWith($"-01-0{pass.JanuaryEndDay - 1}", pass.GetDayDateAsUID(pass.Days.Count - 1));
        Assert.All(pass.Days, static day => Assert.NotNull(day.GetRewardPack()));

        IncentivizationSettings incentives = _manager.GetCatalog<GameSettingsCatalog>()!.Description!.IncentivizationSettings;
        foreach (IncentiveContextSettings moment in incentives._contexts)
        {
            Assert.All(Enumerable.Range(0, 6), seen => Assert.NotNull(incentives.GetNextIncentive(moment, seen)!.Agent));
            Assert.Contains(IncentiveRecords.Posts, post => post.UniqueID == moment.PublicationUID && post.MessageText.Text.Length > 0);
        }
        Assert.All(Enum.GetValues<TooltipType>(), type => Assert.NotEmpty(settings.KivoTooltipsSettings.GetToolTipText(type)));
    }

    [Fact]
    public void AiBehaviourSettingsAreCompleteAndInRange()
    {
        AiSettingsDescription settings = _manager.GetCatalog<AiSettingsCatalog>()!.Description!;
        AiBehaviourDescription driver = settings.GetAiBehaviourDescription(null)!;
        Assert.True(driver.PathfindingSettings!.PathMaxSize * driver.PathfindingSettings.MaxDistanceBetweenNodes > 100f);
        Assert.Equal(1, driver.AvoidanceMapSettings!.AvoidanceInfluenceSettings.TtcAvoidanceCurve.Evaluate(0f));
        List<AiStateDescription> states = driver.StateMachineDescription!.StateDescriptions;
        Assert.Equal(8, states.Count);
        Assert.Equal(typeof(DrivingStateSettings), states[driver.StateMachineDescription.DefaultStateIndex].StateSettings!.GetType());
        foreach (AiStateDescription state in states)
        {
            var own = (DrivingStateSettings)state.StateSettings!;
            foreach (float radius in new[] { 10f, 100f, 100000f })
            {
                Assert.InRange(driver.PathfollowingSettings!.SteeringDistanceByCurvatureRadius.Evaluate(radius), 8f, 40f);
                Assert.InRange(own.DrivingSettings!.SteeringCordFromCurvatureRadiusCurve.Evaluate(radius), 2f, 5f);
                Assert.InRange(own.DrivingSettings.BrakingPointsVelocityCoefCurve.Evaluate(radius), 0.5f, 1.5f);
            }
            Assert.All(state.TransitionStatesIds, id => Assert.InRange(driver.StateMachineDescription.GetStateIndex(id), 0, 7));
        }
    }

    [Fact]
    public void EveryTextExistsInEveryLanguage()
    {
        var catalog = _manager.GetCatalog<LocalizationCatalog>()!;
        Assert.Equal(GameTexts.Languages.Select(static language => language.Code), catalog.LoadedLanguages);
        string[] requiredTexts =
        [
            .. _manager.GetCatalog<KivoRacesCatalog>()!.Tracks.Values.Select(static track => track.LocationKey!.Identifier),
            .. _manager.GetCatalog<KivoDataCatalog>()!.GetCurrentSeasonData()!.Tires.Values.Select(static tyre => tyre.Name.Identifier),
        ];
        foreach (Zorvik.Localization.Localization language in catalog.Localizations.Values)
        {
            foreach (string id in requiredTexts)
                Assert.True(language.HasString(id), $"{language.LanguageCode} lacks {id}");
            foreach ((string id, string text) in language.Strings)
            {
                Assert.False(string.IsNullOrWhiteSpace(text), $"{language.LanguageCode} {id} is empty");
                Assert.Equal(Places(catalog.Localizations["eng"].Strings[id]), Places(text));
            }
        }

        static IEnumerable<string> Places(string text) => Regex.Matches(text, "%%\\w+%%").Select(static match => match.Value).Order();
    }

    [Fact]
    public void LanguageChangeUpdatesTextsAndDateFormats()
    {
        LanguageManager languages = LanguageManager.Instance;
        LocalizedStringsManager.Instance.Initialize(languages);
        var track = _manager.GetCatalog<KivoRacesCatalog>()!.Tracks.Values.First();
        Assert.Equal("Norway", track.LocationKey!.Text);
        Assert.Equal("21st", LocalizationTools.FormatOrdinal(21));
        Assert.Equal("11th", LocalizationTools.FormatOrdinal(11));
        languages.ChangeLanguage("fra", save: false);
        Assert.Equal("Norvège", track.LocationKey.Text);
        Assert.Equal("1er", LocalizationTools.FormatOrdinal(1));
        Assert.Equal("5 juillet", LocalizationTools.FormatddMMMM(new DateTime(2020, 7, 5)));
        Assert.Equal("2j 05h", LocalizationTools.FormatDDHHMMSS(190800f, LocalizationTools.TimeSeparator.Space));
        languages.ChangeLanguage("ger", save: false);
        Assert.StartsWith("5. ", LocalizationTools.FormatddMMMM(new DateTime(2020, 7, 5)));
    }

    /// <summary>Some legitimate names contain a bad word. The game and the services must allow the same names.</summary>
    [Theory]
    [InlineData(
        true,
        "DRAPER",
        "GRAPE",
        "IGNAZIO",
        "NAZIM",
        "SIRIPORN",
        "PORNTHIP",
        "YAMASHITA",
        "HARSHIT",
        "SCUNTHORPE",
        "TRAPERO",
        "HAYRAPETYAN",
        "THERAPIST",
        "ADMINK"
    )]
    [InlineData(
        false,
        "SH1T HAPPENS",
        "5HIT",
        "SHITHEAD",
        "BULL$HIT",
        "SHIT4LIFE",
        "N4ZI",
        "NAZIS",
        "P0RNO",
        "RAPE",
        "THE RAPIST",
        "GANGRAPE",
        "CHILDRAPE",
        "BIGNAZI",
        "NAZIREICH",
        "MEGAPORN",
        "CUNTS",
        "FUCKER",
        "KIVO"
    )]
    public void ProfanityFilterAllowsOnlyLegitimateNames(bool areAllowed, params string[] names)
    {
        ProfanityRules game = IdentityRecords.Build()._baseProfanityRules;
        var services = IdentityRecords.BuildRules();
        Assert.All(names, name => Assert.Equal((areAllowed, areAllowed), (game.IsNameAllowed(name), services.AllowsNickname(name))));
    }
}
