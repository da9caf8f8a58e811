/*
 * Checks seasonal content from its description through to the player's profile. Date ranges decide
 * which agents are open, debug settings can open a phase early, and descriptions must survive
 * serialization and export their phases as JSON. A catalog registered with the database manager
 * then decides which profile class a piece of JSON gives, and a profile reports phase changes and
 * copies its state. Most tests work on the shared holiday below, whose three agents overlap on
 * purpose.
 */
using SeasonalContent;
using Zorvik.Kivo.Event;

namespace Zorvik.Tests.Events;

public sealed class SeasonalContentTests : GameTest
{
    /// <summary>
    /// Every date in these tests is an offset from this UTC instant, so the results don't depend on
    /// the day or the time zone of the run.
    /// </summary>
    private static readonly DateTime _noon = new(2027, 5, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// xUnit creates a new instance of the class for each test, so a test may change or register
    /// this holiday without affecting the others. In days after noon, the agents cover 0 to 9, 4 to
    /// 25 and 20 to 32. The expected numbers below depend on these overlaps.
    /// </summary>
    private readonly HolidaysDescription _holiday = new(9)
    {
        _name = "Winter",
        _holidaysAgents =
        [
            new HolidaysCashShopPack
            {
                _utcStart = _noon,
                _utcEnd = _noon.AddDays(9),
                _category = CashShopCategory.Item,
                _modificationRules = [new HolidaysCashShopPack.PackModificationRule { _packIdToRemove = "old", _packIdToAdd = "new" }],
            },
            new HolidaysCashShopTheme
            {
                _utcStart = _noon.AddDays(4),
                _utcEnd = _noon.AddDays(25),
                _backgroundBundlePath = "snow",
            },
            new HolidaysTutorialTeaserMessage
            {
                _utcStart = _noon.AddDays(20),
                _utcEnd = _noon.AddDays(32),
                _teaserMessageMenuPath = "teaser",
            },
        ],
    };

    [Fact]
    public void SeasonalAgentIsActiveFromItsStartUntilItsEnd()
    {
        // Each pair holds the number of open agents and the day of the next start. On day 4, the
        // first two agents are open and the next date is day 20, not day 9 when the first agent
        // ends, so ends don't count as upcoming dates. On day 10 only the second agent is left.
        Assert.Equal(
            [(0, 0d), (1, 4d), (2, 20d), (1, 20d)],
            new[] { -1d, 0d, 4d, 10d }.Select(day =>
            {
                // The search lowers this value when it finds an earlier start, so it has to begin
                // at the maximum, and anew for each day.
                DateTime next = DateTime.MaxValue;
                int open = _holiday._RetrieveMatchingAgents(_noon.AddDays(day), ref next).Count;
                return (open, (next - _noon).TotalDays);
            })
        );
        SeasonalContentAgent first = _holiday.HolidaysAgents[0];
        // The end is exclusive: one tick before day 9 still matches, day 9 itself doesn't.
        Assert.True(first.Matches(_noon.AddDays(9).AddTicks(-1)));
        Assert.False(first.Matches(_noon.AddDays(9)));
    }

    [Fact]
    public void DebugSettingsCanOpenASeasonalPhaseBeforeItsDate()
    {
        var grandPrix = new GPEventSpecialDescription(7);
        // All three phases start a day after the tested time, so without a debug entry none can
        // match. That makes the forced entries the only reason for the later result.
        grandPrix._agentPreview._utcStart = _noon.AddDays(1);
        grandPrix._agentOngoing._utcStart = _noon.AddDays(1);
        grandPrix._agentResults._utcStart = _noon.AddDays(1);
        List<DunvikDebugSettings.DebugSeasonalContentAgent> forced = DunvikDebugManager.Instance.DebugSettings.ActiveSeasonalAgents;
        DateTime next = DateTime.MaxValue;
        Assert.Empty(grandPrix._RetrieveMatchingAgents(_noon, ref next));
        // This entry names other content, so it must not open anything for id 7.
        forced.Add(new() { SeasonalContentUid = 8 });
        forced.Add(new() { SeasonalContentUid = 7, SeasonalContentPhase = SeasonalContentPhase.Results });
        // An entry that sets no phase opens the ongoing phase.
        forced.Add(new() { SeasonalContentUid = 7 });
        // The agents come in the order of the debug entries, results before ongoing, and not in
        // the order of the phases.
        Assert.Equal([grandPrix.AgentResults, grandPrix.AgentsOngoing], grandPrix._RetrieveMatchingAgents(_noon, ref next));
        // A phase without an agent gives the latest possible date and logs an error, which the
        // next line has to expect.
        Assert.Equal(DateTime.MaxValue, grandPrix.GetUtcDate(SeasonalContentPhase.Unknown, SeasonalPhaseEvent.End));
        ExpectError("Unknown phase Unknown");
    }

    [Fact]
    public void SeasonalContentIsRestoredFromItsFile()
    {
        // Both calls use the interface as their type, so the written data must name the concrete
        // class. Otherwise the cast would fail.
        var read = (HolidaysDescription)
            DtdTools.Deserialize<ISeasonalContentDescription>(DtdTools.Serialize<ISeasonalContentDescription>(_holiday))!;
        Assert.Equal(_holiday, read);
        Assert.Equal("new", ((HolidaysCashShopPack)read.HolidaysAgents[0]).ModificationRules[0].PackIdToAdd);
        // Moving one date of one nested agent is enough to break equality, so the comparison
        // reaches into the agents. It also shows that the restored agents are not those of the
        // original holiday.
        read.HolidaysAgents[1]._utcEnd = _noon;
        Assert.NotEqual(_holiday, read);

        var special = new GPEventSpecialDescription(7)
        {
            _gpEventDescriptionToFinishUIDs = [3, 4],
            _gpEventRewardsWithCondition =
            [
                new GPEventRewardWithCondition
                {
                    _tier = 2,
                    _reward = new GPEventReward { _kivoCredits = 5 },
                },
            ],
        };
        // The reward is found by its tier and not by its position: the only entry has index 0 but
        // tier 2.
        Assert.Equal(
            5,
            DtdTools.Deserialize<GPEventSpecialDescription>(DtdTools.Serialize(special))!.GetRewardByTier(2)!.Reward.KivoCredits
        );
    }

    [Fact]
    public void SeasonalContentJsonContainsItsPhases()
    {
        JSONNode holiday = _holiday.ToJSONString();
        // The three agents of a holiday are exported as one single phase. It starts with the first
        // agent, and its date is written with the day before the month.
        JSONNode open = Assert.Single(holiday["SeasonalContentAgents"]!.AsArray)!;
        Assert.Equal("9", holiday["UID"].AsText);
        Assert.Equal("HolidaysDescription", holiday["type"].AsText);
        Assert.Equal("Live", holiday["serverDebugMode"].AsText);
        Assert.Equal("Ongoing", open["phase"].AsText);
        Assert.Equal("01-05-2027 12:00:00.000", open["start"].AsText);

        var special = new GPEventSpecialDescription(7) { _gpEventDescriptionToFinishUIDs = [3, 4] };
        // The synchronized start counts ticks since the Unix epoch, so 50 ticks must arrive as 50.
        // In milliseconds the value would be lost. The ongoing phase has index 1 in the array.
        special._agentOngoing._utcStart = DateTime.UnixEpoch.AddTicks(50);
        Dictionary<string, JSONNode?> data = special.ComputeSynchronizeData();
        Assert.Equal("[3,4]", data["GPEventsArray"]!.ToString());
        Assert.Equal(50, data["SeasonalContentAgents"]!.AsArray[1]!["start"].AsLong);
    }

    [Fact]
    public void ContentDescriptionDeterminesTheSeasonalProfileType()
    {
        var catalog = DataAsset.Create<SeasonalContentCatalog>();
        // The factory receives nothing but JSON, so it can find a description only through a
        // catalog that the manager knows.
        new SceneObject("database").AddComponent<Database.DatabaseManager>().Catalogs.Add(catalog);
        catalog.AddSeasonalContent(new GPEventSeasonDescription(5));
        catalog.AddSeasonalContent(new GPEventSpecialDescription(6));
        catalog.AddSeasonalContent(_holiday);
        // "no" means that the factory returned false, and null that it returned true without a
        // profile. An id may be a number or text, and its description picks the class. The holiday
        // has no profile, and neither has an unknown type, but both return true. An unknown id
        // such as 99, or an empty object, returns false.
        Assert.Equal(
            ["GPEventSeasonProfile", "GPEventSpecialEventProfile", null, "GPEventProfile", null, "no", "no"],
            new[]
            {
                """{"seasonalContentDescriptionUID":5}""",
                """{"seasonalContentDescriptionUID":"6"}""",
                """{"seasonalContentDescriptionUID":9}""",
                """{"type":"GpEventProfile"}""",
                """{"type":"Other"}""",
                """{"seasonalContentDescriptionUID":99}""",
                "{}",
            }.Select(static text =>
                SeasonalContentFactory.InstantiateProfile(JSONNode.Parse(text)!, out ISeasonalContentProfile? profile)
                    ? profile?.GetType().Name
                    : "no"
            )
        );
        // Content that is added later replaces earlier content with the same id.
        catalog.AddSeasonalContent(new GPEventSeasonDescription(5) { _name = "new" });
        // The replaced content moves to the end: ids 5, 6, 9 become 6, 9, 5.
        Assert.Equal([6, 9, 5], catalog.ContentsDescriptions.Select(static content => content.UniqueID));
        Assert.Equal("new", Assert.Single(catalog.FindSeasonalContents<GPEventSeasonDescription>()).Name);
    }

    [Fact]
    public void PhaseChangeEventCallsARepeatedListenerOnce()
    {
        var profile = new GPEventSpecialEventProfile();
        List<(SeasonalContentPhase, SeasonalContentPhase)> changes = [];
        Action<SeasonalContentPhase, SeasonalContentPhase> listener = (phase, former) => changes.Add((phase, former));
        profile.PhaseChanged += listener;
        // The second subscription of the same delegate must have no effect. With a plain event,
        // the list below would hold two entries.
        profile.PhaseChanged += listener;
        // Loading sets the phase without calling the listener or marking the profile as changed.
        profile.SetFromJSON(JSONNode.Parse("""{"phase":"0","seasonalContentDescriptionUID":"6","seasonUID":3}"""));
        Assert.False(profile.IsDirty());
        // The loaded phase 0 is already Preview, so this assignment raises no event. Only the next
        // one does.
        profile.Phase = SeasonalContentPhase.Preview;
        profile.Phase = SeasonalContentPhase.Ongoing;
        Assert.Equal([(SeasonalContentPhase.Ongoing, SeasonalContentPhase.Preview)], changes);
        Assert.True(profile.IsDirty());
        var copy = new GPEventSpecialEventProfile();
        copy.Copy(profile);
        Assert.Equal(6, copy.DescriptionUID);
        Assert.Equal(3, copy.SeasonUID);
        Assert.Equal(SeasonalContentPhase.Ongoing, copy.Phase);
        // The id and the phase are written as text. The season id is copied, as checked above, but
        // isn't part of this JSON.
        Assert.Equal("""{"seasonalContentDescriptionUID":"6","phase":"1"}""", copy.ToJSONString(ignoreDirty: true).ToString());
    }

    [Fact]
    public void CollectionsAreComparedByTheirValues()
    {
        Assert.True(
            Collections.AreEqual(new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 }, new Dictionary<string, int> { ["b"] = 2, ["a"] = 1 })
        );
        // Both dictionaries have the same keys and the same set of values, so only a comparison
        // key by key finds the difference.
        Assert.False(
            Collections.AreEqual(new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 }, new Dictionary<string, int> { ["a"] = 2, ["b"] = 1 })
        );
        // For lists the order counts, unlike for dictionaries.
        Assert.False(Collections.AreEqual([1, 2], new List<int> { 2, 1 }));
        Assert.True(Collections.AreEqual(new DirtyList<int>([1, 2]), new DirtyList<int>([1, 2])));
    }
}
