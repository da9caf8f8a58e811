using Database;
using Purchase;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.Tests.Localization;

namespace Zorvik.Tests.Leagues;

/// <summary>The path through the leagues, with the shipped tables and with other data.</summary>
public sealed class LeaguePathTests : GameTest
{
    private readonly KivoLeagueCatalog _leagues = Make<KivoLeagueCatalog>(LeagueRecords.Build());
    private readonly DatabaseManager _data = new SceneObject("Database").AddComponent<DatabaseManager>();

    public LeaguePathTests() => _data.Catalogs.AddRange([_leagues, Make<PurchaseCatalog>(PurchaseRecords.Build())]);

    private static T Make<T>(IDatabaseData data)
        where T : ICatalog, new()
    {
        T catalog = DataAsset.Create<T>();
        catalog.SetDatabaseData(data);
        return catalog;
    }

    private static LeaguePathData Build(Dictionary<int, LeagueInfosRewards>? summary = null) =>
        new LeaguePathDataBuilder().CreateLeaguePathData(summary ?? [])!;

    /// <summary>The page shows every reward. The players' data refers to the rewards by index.</summary>
    [Fact]
    public void LeaguePathShowsEveryRewardInItsLeague()
    {
        LeaguePathData path = Build();
        Assert.Equal(
            "8 7 6 5 4 3 2 1 E4 E3 E2 E1",
            string.Join(' ', path.LeagueSections.Select(static league => $"{(league.IsElite ? "E" : "")}{league.Id}"))
        );
        LeagueStepRewardData[] steps = [.. path.LeagueSections.SelectMany(static league => league.StepRewards)];
        Assert.Equal(_leagues.Configuration!.LeagueProgressionRewards.Count, steps.Length);
        Assert.All(steps, static step =>
            Assert.Single(new[] { step.IsCurrenciesReward, step.IsCustomizationReward, step.IsPerfPartReward }, static kind => kind)
        );
        Assert.All(path.LeagueSections, static league =>
        {
            Assert.All(league.StepRewards, step =>
                Assert.True(step.CupCost > league.StartCupPoint && step.CupCost < league.EndCupPoint && step.IsElite == league.IsElite)
            );
            Assert.True(league.StepCount > 3 && league.Rewards.IsSimpleRewardDefined);
        });
        // In the services' list each reward has the same index and the same value.
        List<LeagueRewardRules> rules = RewardRecords.Build().LeagueProgression;
        Assert.All(steps, step =>
        {
            RewardPack pack = rules[step.RewardIndex].Reward;
            Assert.Equal(step.CupCost, rules[step.RewardIndex].CupsPoints);
            Assert.Equal(step.CreditsQuantity, pack.KivoTickets);
            Assert.Equal(step.ResourcePointsQuantity, pack.ResourcePoints);
            Assert.Equal(step.ExperiencePointsQuantity, pack.Experience);
            Assert.Equal(
                step.PartsRewards is { } parts
                    ? parts.RegularPartNumber + parts.RarePartNumber + parts.EpicPartNumber + parts.LegendaryPartNumber
                    : 0,
                pack.PartsByRarity.Sum()
            );
            Assert.Equal(
                step.CarUIDs ?? step.LiveryUIDs ?? step.HelmetUIDs ?? step.StickerUIDs ?? [],
                pack.Items.Values.SelectMany(static ids => ids)
            );
        });
        Assert.All(Enumerable.Range(1, 4), static tier => Assert.True(KivoEliteLeaguesTools.GetRewardsForLeague(tier)!.KivoCredits > 0));
    }

    [Fact]
    public void InvalidLeagueRewardsAreLeftOut()
    {
        List<LeagueProgressionReward> rewards = _leagues.Configuration!._leagueProgressionRewards;
        string pack = rewards[0].RewardUID;
        rewards.Clear();
        int end = _leagues.Description!.GetLeague(8, false)!.MaxCupsPoints;
        (int Cups, string Uid)[] cases =
        [
            (end, pack),
            (300, pack),
            (300, pack),
            (100, pack),
            (400, "lost"),
            (500, PurchaseRecords.FreePack),
            (99999, pack),
        ];
        foreach ((int cups, string uid) in cases)
            rewards.Add(new LeagueProgressionReward(cups) { _rewardUID = uid });
        LeaguePathData path = Build();
        ExpectError("does not link a CustomDescription");
        ExpectError("does not link a SpecialEventPackDescription");
        // A reward at the end of a league belongs to the next league. The rewards keep their indices.
        Assert.Equal(
            ["3 1 2", "0", ""],
            path.LeagueSections.Take(3)
                .Select(static league => string.Join(' ', league.StepRewards.Select(static step => step.RewardIndex)))
        );

        rewards.Clear();
        _leagues.Configuration._onBoardingLeagueIndex = 1;
        _leagues.Description._eliteLeagues!.RemoveRange(1, 4);
        _leagues.Description._leagues!.RemoveRange(1, 9);
        Assert.Empty(Build().LeagueSections);
        _data.Catalogs.Clear();
        Assert.Null(new LeaguePathDataBuilder().CreateLeaguePathData(new Dictionary<int, LeagueInfosRewards>()));
        ExpectError("Unable to load League Catalog");
    }

    [Fact]
    public void LeagueListsOnlyItsNewUnlocks()
    {
        _data.Catalogs.AddRange([
            Make<KivoRacesCatalog>(RaceRecords.Build()),
            Make<Kivo.ResearchAndDevelopment.KivoRnDCatalog>(ResearchRecords.Build()),
            Make<Kivo.Catalogs.Customization.KivoCustomizationCatalog>(Gamertags.BuildRecords()),
        ]);
        Dictionary<int, LeagueInfosRewards> leagues = LeagueInfosRewards.BuildAll(startingLeague: 8, maxLeague: 1);
        Assert.Equal(9, leagues.Count);
        int[] tracks = [.. leagues.Values.Where(league => league != leagues[0]).SelectMany(static league => league.TrackIds)];
        Assert.Equal(tracks.Distinct(), tracks);
        Assert.Equal((tracks.Length, 0), (leagues[1].TracksTotal, leagues[0].TracksTotal));
        Assert.All([7, 6, 5, 4], league =>
            Assert.Equal(SeriesCircuits.All.Count(circuit => circuit.League == league), leagues[league].TrackIds.Count)
        );
        Assert.Equal(SeriesCircuits.All.Length, tracks.Length);
        Assert.True(
            leagues[8].PartsIcon.Count > 0
                && leagues[1].PartsTotal
                    == leagues.Where(static league => league.Key > 0).Sum(static league => league.Value.NumberEarnedParts)
        );
        // No league unlocks liveries that can only be won.
        Assert.Equal(
            PaintedLivery.All.Count(static livery => livery.Unlock != Unlock.Reward),
            leagues.Values.Sum(static league => league.Liveries.Count)
        );
        LeaguePathSectionData first = Build(leagues).LeagueSections[0];
        Assert.Equal(leagues[8].TrackIds, first.Rewards.UnlockableTrackUIDs);
        Assert.True(first.Rewards.IsPartsRewardDefined);
    }
}

/// <summary>Names of the elite league's seasons on screens.</summary>
public sealed class EliteSeasonNameTests : GameTest
{
    [Theory]
    [InlineData("2020-1", "2020-02-15")]
    [InlineData("2019-11", "2019-12-15")]
    [InlineData("2020-12", "0001-01-01")]
    [InlineData("0-3", "0001-01-01")]
    [InlineData("2020", "0001-01-01")]
    [InlineData("2020-May", "0001-01-01")]
    public void PartitionCodeGivesTheSeasonMonth(string code, string month) =>
        Assert.Equal(DateTime.Parse(month), KivoEliteLeaguesTools.GetSeasonMonthFromPartitionCode(code));

    [Fact]
    public void SeasonTitleIsItsLocalizedMonthAndYear()
    {
        Assert.Equal("", KivoEliteLeaguesTools.GetLocalizedSeasonMonthTitle(new DateTime(2020, 3, 1), ' '));
        var language = new SceneObject("Language").AddComponent<GameLanguageManager>();
        language._dateTimeLocHelper = DataAsset.Create<DateTimeLocalization>();
        language._dateTimeLocHelper._localizedMonths[1] = new LocalizedString("FEB");
        TestTexts.Load(("FEB", "Februar"));
        Assert.Equal("Februar 2020", KivoEliteLeaguesTools.GetLocalizedSeasonMonthTitle(new DateTime(2020, 3, 1, 12, 0, 0), ' '));
        Assert.Equal(TimeSpan.FromMinutes(1), KivoEliteLeaguesTools.GetSeasonRemainingTime(new DateTime(2019, 9, 2, 9, 59, 0)));
    }
}
