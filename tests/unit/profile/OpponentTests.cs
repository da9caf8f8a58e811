/*
 * Tests opponents made from a season's pilot, read from profile JSON, or given scrambled car
 * stats. The constructor fills the shared database with one season and the game settings and sets
 * the league limits, which the tests then rely on. Random results are compared with ranges, in two
 * of the tests over repeated draws.
 */
using Database;
using Zorvik.Assets.Catalogs;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Tests.Profile;

public sealed class OpponentTests : ProfileTest
{
    private const int Year = 2020;
    private const int Driver = 3;

    /// <summary>
    /// The catalog receives this object in the constructor, and a test relies on changing its
    /// default banner afterwards.
    /// </summary>
    private readonly KivoGameSettingsDescription _settings = new(1);

    public OpponentTests()
    {
        var season = new KivoSeasonData(1) { _year = Year };
        // The two car UIDs differ to show which was taken: the pilot below uses the second car, so
        // 51 is expected.
        season.Teams.Add(5, new KivoTeam(5) { _firstCarModelDescriptionUID = 50, _secondCarModelDescriptionUID = 51 });
        season.Pilots.Add(
            Driver,
            new KivoPilot(Driver)
            {
                _name = "Wolfgang",
                _shortName = "WOL",
                _teamUID = 5,
                _useSecondTeamCar = true,
                _helmetUID = 7,
            }
        );
        season.Helmets.Add(7, new KivoHelmet(7));
        var seasons = DataAsset.Create<KivoDataCatalog>();
        seasons.AddSeason(season);
        var settings = DataAsset.Create<KivoGameSettingsCatalog>();
        settings.SetDescription(_settings);
        DatabaseManager.Instance.Catalogs.AddRange([seasons, settings]);
        Leagues.SetConfiguration(new(1) { _maxCupsPointsAllowed = 1000 });
    }

    /// <summary>
    /// For 950 cups the least is 950 - 100 = 850 and the most is the configured maximum of 1000.
    /// For 30 cups the least stops at 0 and the most is 30 + 99 = 129.
    /// </summary>
    [Theory]
    [InlineData(950, 850, 1000)]
    [InlineData(30, 0, 129)]
    public void GeneratedRivalHasAboutAsManyCupsPointsAsThePlayer(int cups, int least, int most)
    {
        JSONNode json = Describe();
        json["ranking"]!["cupsPoints"] = cups;
        KivoPlayerProfile player = Read(json);
        var found = new List<int>();
        for (int i = 0; i < 300; i++)
        {
            var rival = new KivoPublicPlayerProfile();
            rival.GenerateKivoPilotProfile(Driver, player);
            Assert.Equal("Wolfgang", rival.Nickname);
            Assert.Equal("WOL", rival.ShortName);
            Assert.Equal(51, rival.Car.ModelDescriptionUID);
            Assert.Equal(7, rival.HelmetUID);
            Assert.Equal(Driver, rival.KivoPilotUID);
            Assert.Equal(9, rival.Ranking.LeagueTier);
            Assert.Equal(1f, rival.Ranking.SafetyRating);
            found.Add(rival.Ranking.CupsPoints);
        }
        // The extremes must also come within 20 points of the limits, so a spread that is too
        // narrow fails as well.
        Assert.InRange(found.Min(), least, least + 20);
        Assert.InRange(found.Max(), most - 20, most);
    }

    [Fact]
    public void PublicProfileReplacesUnknownHelmetAndBannerByDefaults()
    {
        JSONNode json = Describe();
        json["flagCountryCode"] = "DE";
        json["vip"] = true;
        // The constructor adds only helmet 7, so 99 is unknown. Parsing must still succeed, with a
        // fixed fallback helmet and the banner taken from the settings.
        json["helmet"] = 99;
        json["gamertagBanner"] = 99;
        _settings.KivoPlayerProfileSettings._defaultGamertagBannerUID = 3;
        var rival = new KivoPublicPlayerProfile();
        Assert.True(rival.SetFromJSON(json.ToString()));
        ExpectError("Unable to find helmet");
        Assert.Equal(Id, rival.PlayerId);
        Assert.True(rival.IsVIP);
        Assert.Equal(27527, rival.HelmetUID);
        Assert.Equal(3, rival.GamerTagBannerUID);
        Assert.Equal(-1, rival.KivoPilotUID);
        // Unlike an unknown helmet, a null flag fails the whole parse, which returns false and
        // reports an error.
        json["vip"] = null;
        Assert.False(rival.SetFromJSON(json));
        ExpectError("Failed to parse Kivo public player profile.");
    }

    [Fact]
    public void RandomizedRivalStatsKeepAboutTheSameOverallPerformance()
    {
        var stats = new RuntimePerformanceStats(100, 100, 100, 100, 100, 40);
        RuntimePerformanceStats scrambled = RnDHelpers.ScramblePerformanceStats(stats, leagueIndex: -1, eliteLeagueIndex: 0, cups: 0);
        Assert.Equal(40, scrambled.Starter);
        Assert.InRange(scrambled.VehiclePI - scrambled.Starter, (int)(540 * 0.85f), 540);
        Assert.NotEqual(stats, scrambled);
    }

    /// <summary>The performance of a rival's car depends on the rival's cups, and varies randomly by up to 5%.</summary>
    [Theory]
    [InlineData(200, 142, 158)]
    [InlineData(549, 256, 284)]
    public void RivalPerformanceGrowsWithCupsPoints(int cups, int least, int most)
    {
        Leagues.SetDescription(LeagueRecords.Build().Description!);
        for (int i = 0; i < 50; i++)
        {
            // The input stats total 500 in both cases, so the cups alone make the difference. The
            // limits are 5% around 150 and 270, rounded outwards: 270 * 0.95 = 256.5 gives 256,
            // and 270 * 1.05 = 283.5 gives 284.
            Assert.InRange(
                RnDHelpers
                    .ScramblePerformanceStats(
                        new RuntimePerformanceStats(100, 100, 100, 100, 100, 0),
                        leagueIndex: 8,
                        eliteLeagueIndex: 0,
                        cups
                    )
                    .VehiclePI,
                least,
                most
            );
        }
    }
}
