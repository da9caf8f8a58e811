/*
 * Tests how points turn into a rank: cups into leagues and elite tiers, experience into levels,
 * and streaks, tracks and race segments into an offset of the rivals' performance index. The tests
 * build small descriptions in code and ask for values just below, at and beyond the thresholds.
 * The static experience helpers look up their catalog through a DatabaseManager, so their test has
 * to register one first. ExpectError stands after the calls that report the message and has to
 * stay behind them.
 */
using System.Text.Json;
using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Race;
using Zorvik.Network;

namespace Zorvik.Tests.Catalogs;

public sealed class LadderTests : GameTest
{
    [Fact]
    public void CupsPointsDetermineTheLeagueAndItsTier()
    {
        var catalog = DataAsset.Create<KivoLeagueCatalog>();
        // Leagues are listed from the highest threshold to the lowest, so index 0 is the top
        // league and a larger index is a weaker one.
        catalog.SetDescription(
            new KivoLeagueDescription(1)
            {
                _leagues = [.. new[] { 3000, 1500, 500, 0 }.Select(static cups => new KivoLeagueElement { _minCupsPoints = cups })],
                _eliteLeagues = [.. new[] { 9000, 6000, 3500 }.Select(static cups => new KivoEliteLeagueElement { _minCupsPoints = cups })],
            }
        );
        catalog.SetConfiguration(new KivoLeagueConfiguration(2));
        (int Cups, int League, int Tier)[] cases =
        [
            (400, 3, -1),
            (500, 2, -1),
            (3000, 0, -1),
            (3500, 0, 2),
            (6500, 0, 1),
            (12000, 0, 0),
            (-1, -1, -1),
        ];
        // A league or tier of -1 means none. 400 points reach only the threshold 0 at index 3,
        // while 6500 points pass 6000 but not 9000, which gives tier 1 inside league 0.
        foreach ((int cups, int league, int tier) in cases)
        {
            ILeagueElement? found = catalog.GetLeagueByCupsPoints(cups, out int foundLeague, out int foundTier);
            Assert.Equal(cups, cups);
            Assert.Equal(league, foundLeague);
            Assert.Equal(tier, foundTier);
            Assert.Equal(cups >= 3500, found is KivoEliteLeagueElement);
            Assert.Equal(cups < 0, found is null);
        }
        // 3000 points reach the top league but not 3500, the lowest elite threshold. The search
        // reports this and still returns the ordinary league with tier -1.
        ExpectError("No elite league matching cups points (3000) was found.");
        ExpectError("No league matching cups points (-1) was found.");

        KivoLeagueDescription ladder = catalog.Description!;
        // With clamping, -1 becomes index 0. Without it, index 4 lies past the four leagues and
        // gives null.
        Assert.Equal(3000, ladder.GetLeague(-1, clampLeagueIndex: true)!.MinCupsPoints);
        Assert.Null(ladder.GetLeague(4, clampLeagueIndex: false));
        // For elite leagues the flag changes even the index 0: true gives the second entry, 6000,
        // and false gives the first, 9000.
        Assert.Equal(6000, ladder.GetEliteLeague(0, true)!.MinCupsPoints);
        Assert.Equal(9000, ladder.GetEliteLeague(0, false)!.MinCupsPoints);
        // Only the entry of 9000 remains, so the index 5 has to end there.
        ladder._eliteLeagues!.RemoveRange(1, 2);
        Assert.Equal(9000, ladder.GetEliteLeague(5, true)!.MinCupsPoints);
        // The variable still refers to the object that the catalog held: Clear empties its leagues
        // and leaves the one elite league.
        catalog.Clear();
        Assert.Equal((0, 1), (ladder.GetLeaguesCount(), ladder.GetEliteLeaguesCount()));
    }

    [Fact]
    public void ServicesReadTheRewardsOfPlayerLevels()
    {
        // The rules are written and read back, so the expectations cover what a reader of the JSON
        // gets and not the objects in memory.
        GameRules written = new() { Experience = LeagueRecords.BuildExperienceRules() };
        List<PlayerLevel> levels = JsonSerializer.Deserialize<GameRules>(written.Write())!.Experience.Levels;
        // The first level has no reward, which is why the check of all rewards below skips it.
        Assert.Null(levels[0].Reward);
        Assert.Equal([2, 0, 0], levels[3].Reward!.PartsByRarity);
        // Rewards contain no experience, because it could lead straight to the next level.
        Assert.All(levels.Skip(1), static level => Assert.True(level.Reward is { Experience: 0, ResourcePoints: > 0 }));
    }

    [Fact]
    public void WinStreakAndTrackChangeTheRivalsPerformanceIndex()
    {
        var streaks = new KivoLeagueWinStreakSettings { _winStreakData = [new(3, 0.1f), new(5, 0.2f)], _loseStreakData = [new(4, -0.5f)] };
        // The sign tells wins from losses, and the highest threshold reached counts. Six wins pass
        // 3 and 5, so 100 * 0.2 gives 20; three losses stay short of 4 and give 0.
        Assert.Equal([0f, 10f, 20f, -50f, 0f], new[] { 2, 4, 6, -4, -3 }.Select(streak => streaks.GetPiOffset(100, streak)));

        var modifiers = new KivoRaceDifficultyModifiersDescription
        {
            _segmentsAiModifiers = new() { [SegmentType.RaceStart] = new KivoAiModifier { _piCoefficient = 0.25f } },
            _tracksAiModifiers = new() { [7] = new KivoAiModifier { _piCoefficient = -0.125f } },
        };
        // The coefficients of segment and track are added: 100 * (0.25 - 0.125) = 12.5. An absent
        // entry counts as 0, as track 8 and the segment Random show.
        Assert.Equal(12.5f, modifiers.GetPiOffset(100, SegmentType.RaceStart, 7));
        Assert.Equal(25f, modifiers.GetPiOffset(100, SegmentType.RaceStart, 8));
        Assert.Equal(0f, modifiers.GetPiOffset(100, SegmentType.Random, 8));
        var league = new KivoLeagueElement
        {
            _difficultyModifiers = modifiers,
            _minCupsPoints = 100,
            _maxCupsPoints = 200,
        };
        // The league has modifiers, but they have no effect until the override flag is set.
        Assert.False(league.TryGetAiTrackPiOffset(100, 7, out float offset) || offset != 0f);
        league._overrideDifficultyModifiers = true;
        Assert.True(league.TryGetAiTrackPiOffset(100, 7, out offset) && offset == -12.5f);
        // Progress runs from 100 to 200 cups and is held between 0 and 1, so 99 and 201 give the
        // borders.
        Assert.Equal([0f, 0.5f, 1f], new[] { 99, 150, 201 }.Select(league.GetProgressionPercentage));

        // A league without modifiers equals the same league with modifiers, but not the other way round.
        KivoLeagueElement silent = new() { _difficultyModifiers = null };
        KivoLeagueElement other = new() { _difficultyModifiers = modifiers };
        Assert.True(silent.Equals(other) && !other.Equals(silent));
    }

    [Fact]
    public void ExperienceDescriptionCountsLevelsFromOne()
    {
        // Two steps make three levels. Level 1 costs nothing and has no step, so level 2 reads the
        // first one.
        var levels = new ExperienceDescription(1)
        {
            _levelSteps =
            [
                new() { _experience = 100, _rewards = [new(Consumable.XP, 5), new(Consumable.XP, 0)] },
                new() { _experience = 250 },
            ],
        };
        // Levels 0 and 4 do not exist. They give the values of the nearest level, 0 and 250, and
        // report an error.
        Assert.Equal([0u, 0u, 100u, 250u, 250u], new[] { 0u, 1u, 2u, 3u, 4u }.Select(levels.GetLevelRequiredExperience));
        ExpectError("no level 0");
        ExpectError("no level 4");
        Assert.Equal(3u, levels.MaxLevel);
        Assert.Empty(levels.GetLevelRewards(1));
        Assert.Equal(2, levels.GetLevelRewards(2).Count);
        // The JSON adds an entry for level 1 and leaves out the reward with the value 0, although
        // GetLevelRewards counts it.
        Assert.Equal(
            """
            {"levelsXpNeeded":[{"experience":"0","rewards":[]},{"experience":"100","rewards":[{"type":"XP","values":"5"}]},{"experience":"250","rewards":[]}]}
            """.Trim(),
            $"{levels.ToJSONString()}"
        );
    }

    [Fact]
    public void ExperiencePointsDetermineThePlayersLevel()
    {
        // Without a registered catalog the helpers answer with defaults, so these checks have to
        // come before the DatabaseManager is created.
        Assert.Equal(0, KivoExperienceHelpers.GetLevelFromXP(50));
        Assert.Equal(1, KivoExperienceHelpers.GetDeckCount(3));
        Assert.Equal(0f, KivoExperienceHelpers.GetLevelProgression(5));
        var catalog = DataAsset.Create<KivoExperienceCatalog>();
        new SceneObject("database").AddComponent<Database.DatabaseManager>().Catalogs.Add(catalog);
        catalog.SetDescription(
            new KivoExperienceDescription(4)
            {
                _levels = [new(), new() { _experiencePoints = 100, _deckCount = 2 }, new() { _experiencePoints = 300, _deckCount = 4 }],
            }
        );
        Assert.Equal([0, 0, 1, 1, 2], new[] { -5, 99, 100, 299, 1000 }.Select(KivoExperienceHelpers.GetLevelFromXP));
        // Progress is the share of the way to the next threshold, so 99 of 100 gives 0.99. At the
        // last level it is 0 here, whereas QuorPlayerHelper gives 1.
        Assert.Equal([0.99f, 0f, 0f], new[] { 99, 100, 1000 }.Select(KivoExperienceHelpers.GetLevelProgression));
        Assert.Equal(1f, KivoExperienceHelpers.GetProgressionInsideLevel(5, 3));
        Assert.Equal(-1, KivoExperienceHelpers.GetLevelXPFloor(3));
        Assert.Equal(300, KivoExperienceHelpers.GetLevelXPFloor(2));
        // The first level with enough decks counts: three decks need level 2, which has four. No
        // level offers five, hence -1.
        Assert.Equal([0, 2, -1], new[] { 1, 3, 5 }.Select(KivoExperienceHelpers.GetRequiredLevelForDeckCount));

        // QuorPlayerHelper counts levels from 1, KivoExperienceHelpers from 0.
        Assert.Equal([1u, 1u, 2u, 2u, 3u], new[] { 0u, 99u, 100u, 299u, 1000u }.Select(QuorPlayerHelper.GetLevel));
        Assert.Equal([0u, 0u, 100u, 300u, 300u], new[] { 0u, 1u, 2u, 3u, 9u }.Select(QuorPlayerHelper.GetLevelRequiredXP));
        // 200 points lie between the thresholds 100 and 300: (200 - 100) / (300 - 100) = 0.5.
        Assert.Equal([0.5f, 1f], new[] { 200u, 300u }.Select(QuorPlayerHelper.GetLevelProgression));
        Assert.Equal(2f, QuorPlayerHelper.GetCurrentLevelProgressionGain(200, new Kivo.Player.KivoPlayerProfile()));

        // Without a player there is no level, but a screen may request it.
        Assert.Equal(1, KivoExperienceHelpers.GetCurrentDeckCount());
        ExpectError("Try to reach player level while no GameManager");
        // Assert.False also fails for null, so the check below proves that the callback ran.
        bool? answer = null;
        KivoExperienceHelpers.PerformSingleRaceEndedRequest(success => answer = success);
        Assert.False(answer);
        ExpectError("No GSManager instance found !");
        Assert.False(catalog.RemoveDescription(5));
        Assert.True(catalog.RemoveDescription(4));
    }
}
