/*
 * Checks the description of a grand prix season: which players its restrictions block, what its
 * JSON data contains, which grand prix is its next or last one at a date, and how helmet rewards
 * are labelled. The tests change the season with UID 1 that each of them gets anew, apart from the
 * menu test, which takes its seasons from a catalog filled with GrandPrixRecords. Where dates
 * matter, the season looks up its grands prix by UID in the catalog it is given.
 */
using SeasonalContent;
using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Player;

namespace Zorvik.Tests.Events;

public sealed class SeasonDescriptionTests : GameTest
{
    private static readonly DateTime _may = new(2027, 5, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly GPEventSeasonDescription _season = new(1);

    [Fact]
    public void PlayerNeedsTheLeagueMissionsAndCarASeasonRequires()
    {
        var player = new KivoPlayerProfile();
        GPEventSeasonRestriction rules = _season.Restriction!;
        // No rule is applied yet. Since the default is true, the result false shows that the rules
        // were really evaluated for this player.
        Assert.False(_season.IsAnyRestrictionBlocking(player, defaultReturnValue: true));
        // A smaller number is a higher league, so 7 meets the minimum and 8 misses it. The limit
        // itself isn't set here and comes from the restriction's initial values.
        Check(rule => rules._applyMinimumLeagueId = rule, () => player.Ranking.LeagueTier = 7, () => player.Ranking.LeagueTier = 8);
        // The last check left the player in league 8. The elite league cases start from league 0
        // instead; there, tier 4 meets the minimum, and 5 misses it.
        player.Ranking.LeagueTier = 0;
        // 0 stands for a player who was never in the elite league.
        Check(
            rule => rules._applyMinimumHighestEliteLeagueId = rule,
            () => player.Ranking.EnterEliteLeague(4),
            () => player.Ranking.EnterEliteLeague(0),
            () => player.Ranking.EnterEliteLeague(5)
        );
        // A new player has completed no missions, which is enough for a required count of 0 but
        // not for 1.
        Check(
            rule => rules._applyMinimumEsportMissionsCompleted = rule,
            () => rules._missionsCompletedCount = 0,
            () => rules._missionsCompletedCount = 1
        );
        // The player gets car 40. Owning one car of the list is enough, so [12, 40] fits although
        // car 12 is missing, while an empty list blocks the player instead of admitting everyone.
        player.KivoInventoryProfile.SetFromJSON(JSONNode.Parse("""{"inventory":{"Vehicle":[{"40":1}]}}"""));
        Check(
            rule => rules._applyCarsUIDs = rule,
            () => rules._carsUIDs = [12, 40],
            () => rules._carsUIDs = [12],
            () => rules._carsUIDs = []
        );
        // Without a player there is nothing to evaluate, so the default is returned and an error
        // is logged.
        Assert.True(_season.IsAnyRestrictionBlocking(null, defaultReturnValue: true));
        ExpectError("player profile is null");

        // Applies one rule, tries a state that meets it and then those that don't, and switches
        // the rule off again, so the next check isn't blocked by this one. The default is false
        // here, so a result of true can't come from it.
        void Check(Action<bool> apply, Action fit, params Action[] misfits)
        {
            apply(true);
            fit();
            Assert.False(_season.IsAnyRestrictionBlocking(player, defaultReturnValue: false));
            foreach (Action misfit in misfits)
            {
                misfit();
                Assert.True(_season.IsAnyRestrictionBlocking(player, defaultReturnValue: false));
            }
            apply(false);
        }
    }

    [Fact]
    public void SeasonJsonContainsPoolsAndRestrictions()
    {
        GPEventSeasonRestriction rules = _season.Restriction!;
        rules._applyForcedCarUID = true;
        rules._forcedCarUID = 5;
        rules._applyCarsUIDs = true;
        rules._carsUIDs = [6];
        rules._applyLowIOSExclusion = true;
        rules._applyMinimumEsportMissionsCompleted = true;
        rules._missionsCompletedCount = 3;
        // Leagues 1 and 2 keep the default pool 0, and league 3 gets pool 1. The season thus has
        // two pools, and both are listed in the entry costs below, although just pool 0 gets a
        // price.
        _season._gpEventLeagueIdToLeaguePoolID._leagueIdToLeaguePoolIds.AddRange([
            new() { leagueId = 1 },
            new() { leagueId = 2 },
            new() { leagueId = 3, leaguePoolId = 1 },
        ]);
        _season._poolMappingsData.Add(new PoolMappingData { _id = 0, _entryCost = 20 });
        _season._gpEventDescriptionUIDs.AddRange([7, 8]);
        Dictionary<string, JSONNode?> data = _season.ComputeSynchronizeData();
        // A pool without a price has the value -1.
        Assert.Equal("""{"0":20,"1":-1}""", $"{data["entryCost"]}");
        Assert.Equal("""{"1":0,"2":0,"3":1}""", $"{data["leagueMappings"]}");
        Assert.Equal("[7,8]", $"{data["GPEventsArray"]}");
        // The whole text is compared, so the order of the keys counts too. Numbers and flags are
        // written as strings, the mission type that nobody set is -1, and the list with car 6
        // doesn't appear.
        Assert.Equal(
            """{"forcedCarUID":"5","excludeLowIOS":"True","missionsCompletedRequired":"True","missionType":"-1","missionsCount":"3"}""",
            $"{data["restriction"]}"
        );
        Assert.Equal(1, _season.GetLeaguePoolIdFromLeague(3));
        // A league without a mapping falls back to pool 0.
        Assert.Equal(0, _season.GetLeaguePoolIdFromLeague(9));
        Assert.Equal(-1, _season.GetFirstSpecialEvent());

        var race = new GPEventSerie(2, DateTime.UnixEpoch.AddTicks(9))
        {
            _serieType = GPEventSerieType.Race,
            _pointsArray = [25, 18],
            _limitTime = 90f,
        };
        JSONNode json = race.ToJSON(DateTime.UnixEpoch.AddTicks(12));
        // The limit is converted from seconds to ticks of 100 nanoseconds: 90 × 10,000,000 =
        // 900,000,000.
        Assert.Equal("900000000", json["limitTime"].AsText);
        Assert.Equal("[25,18]", $"{json["pointsArray"]}");
        Assert.Equal("11", json["maxBeginPosition"].AsText);
        // The date passed to ToJSON becomes the end, counted in ticks since the Unix epoch. Twelve
        // ticks after it therefore give 12.
        Assert.Equal(12, json["SeasonalContentAgents"]!.AsArray[0]!["end"].AsInt);
        Assert.False(new GPEventSerie(1, _may).ToJSON(_may).HasKey("pointsArray"));
    }

    /// <summary>
    /// The previews run from day 1 to 10 for grand prix 2 and from day 5 to 20 for grand prix 3. On
    /// day 7 both run, so the earlier one is next and the later one is last. On day 12 just grand
    /// prix 3 is left, and on day 21 none.
    /// </summary>
    [Theory]
    [InlineData(7, 2, 3)]
    [InlineData(12, 3, 3)]
    [InlineData(21, null, null)]
    public void NextAndLastGrandPrixAreFoundByTheirPhaseDates(int day, int? next, int? last)
    {
        var catalog = DataAsset.Create<SeasonalContentCatalog>();
        Add(2, 1, 10);
        Add(3, 5, 20);
        catalog.AddSeasonalContent(new HolidaysDescription(4));
        // UID 9 isn't in the catalog, and UID 4 belongs to a holiday, so the search has to pass
        // over both.
        _season._gpEventDescriptionUIDs.AddRange([2, 9, 4, 3]);
        DateTime date = _may.AddDays(day - 1);
        Assert.Equal(next, _season.GetNextEventDescription(catalog, date, SeasonalContentPhase.Preview)?.UniqueID);
        Assert.Equal(last, _season.GetLastEventDescription(catalog, date, SeasonalContentPhase.Preview)?.UniqueID);

        void Add(int uid, int from, int to)
        {
            var grandPrix = new GPEventDescription(uid);
            grandPrix._agentPreview._utcStart = _may.AddDays(from - 1);
            grandPrix._agentPreview._utcEnd = _may.AddDays(to - 1);
            catalog.AddSeasonalContent(grandPrix);
        }
    }

    /// <summary>Between two grands prix, the menu counts down to the next one, and not to the season's last one.</summary>
    [Fact]
    public void MenuAnnouncesTheNextGrandPrix()
    {
        var catalog = DataAsset.Create<SeasonalContentCatalog>();
        catalog.SetDatabaseData(GrandPrixRecords.Build());
        foreach (GPEventSeasonDescription season in catalog.GetContentDescriptions<GPEventSeasonDescription>())
        {
            GPEventDescription[] events =
            [
                .. catalog.GetContentDescriptions<GPEventDescription>().Where(grandPrix => grandPrix._seasonUID == season.UniqueID),
            ];
            // Grands prix that begin together with the season are left out, since an hour earlier
            // the season itself hasn't begun. Starts are compared instead of UIDs, so grands prix
            // with the same start are interchangeable. A season without later grands prix passes,
            // as Assert.All accepts an empty list.
            Assert.All(events.Where(grandPrix => grandPrix._agentOngoing._utcStart > season._agentOngoing._utcStart), next =>
                Assert.Equal(
                    next._agentOngoing._utcStart,
                    season
                        .GetNextEventDescription(catalog, next._agentOngoing._utcStart.AddHours(-1), SeasonalContentPhase.Preview)!
                        ._agentOngoing._utcStart
                )
            );
        }
    }

    [Fact]
    public void HelmetRewardsAreListedWithTheirTiers()
    {
        _season._name = "Spring";
        Dictionary<string, string> helmets = [];
        // Both calls fill the same dictionary, and the text returned by the first is handed to the
        // second. Helmet b occurs in both tiers but keeps its label from tier 3, while a, which
        // tier 3 lists twice, ends up with two labels.
        string last = _season.RecordDataInDictionnary("", 3, new GPEventReward { _helmetIDs = ["a", "", "a", "b"] }, helmets);
        _season.RecordDataInDictionnary(last, 2, new GPEventReward { _helmetIDs = ["b", "a"] }, helmets);
        ExpectError("GetHelmetRewards : a");
        Assert.Equal(("Spring, Spring-T2", "Spring-T3"), (helmets["a"], helmets["b"]));
    }
}
