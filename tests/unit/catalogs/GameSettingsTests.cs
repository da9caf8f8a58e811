/*
 * Tests the settings that tune the game: assistance, race difficulty, promotions, player names,
 * credits, duels, AI states and social incentives. Most tests fill a description through its
 * underscore fields and compare what its methods return, including the fallback for unknown or
 * missing entries. Two tests also store and reload their data to see what survives. Many expected
 * numbers are the defaults of a new description, so changing a default means changing the test.
 */
using GameSettings;
using Zorvik.Ai.Settings;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Kivo.Catalogs.AssistanceSettings;
using Zorvik.Kivo.Catalogs.ChristmasPass;
using Zorvik.Kivo.Catalogs.CreditsSettings;
using Zorvik.Kivo.Catalogs.DuelSettings;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.OnBoardingSettings;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Shop;

namespace Zorvik.Tests.Catalogs;

public sealed class GameSettingsTests : GameTest
{
    [Fact]
    public void SettingsCatalogKeepsCurvesAndFillsMissingSections()
    {
        var data = new KivoGameSettingsCatalogData { Description = new KivoGameSettingsDescription(5) };
        data.Description.KivoAssistanceSettings.ProgressiveBrakingAssistanceCurve.AddKey(new Keyframe(100f, 0.75f));
        // Both sections are missing, but they are treated differently: the safety rating comes
        // back with its defaults, while the shop promotion stays null.
        data.Description._kivoSafetyRatingSettingsDescription = null!;
        data.Description._shopPromoSettings = null!;
        data.OnPreSerialize(null!);

        var loaded = DtdTools.Deserialize<KivoGameSettingsCatalogData>(DtdTools.Serialize(data))!;
        loaded.OnPostDeserialize(null!);
        Assert.Equal(0.75f, loaded.Description!.KivoAssistanceSettings.ProgressiveBrakingAssistanceCurve.Evaluate(100f));
        Assert.Equal(5f, loaded.Description.KivoSafetyRatingSettingsDescription.HardShortcutPenalty);
        Assert.Equal(0.4f, loaded.Description.KivoSafetyRatingSettingsDescription.MaxSafetyRatingTier1);
        // The end of tier 1 equals the start of tier 2, so there is no gap between them.
        Assert.Equal(0.4f, loaded.Description.KivoSafetyRatingSettingsDescription.MinSafetyRatingTier2);
        Assert.Equal(5, loaded.Description.UniqueID);
        Assert.Equal(3, loaded.Description.RequiredWinCountForRating);
        Assert.Null(loaded.Description.ShopPromoSettings);
    }

    /// <summary>
    /// Supplies fixed stats, chosen so that the limit matters. Total and legendary stats are added
    /// one by one: 900 + 300 is cut to 1000, and the others give -30, 60, 50, 60 and 70. Together
    /// that is 1210; without the limit it would be 1410.
    /// </summary>
    private sealed class Research : RnDProfile
    {
        public override RuntimePerformanceStats ComputeTotalPerformanceStats(int deckIndex) => new(900, -30, 40, 50, 60, 70);

        public override RuntimePerformanceStats ComputeLegendariesPerformanceStats(int deckIndex) => new(300, 0, 20, 0, 0, 0);
    }

    [Fact]
    public void ProgressiveAssistanceDependsOnTheCarsPerformance()
    {
        var aids = new KivoAssistanceSettingsDescription();
        // Both curves run straight with slope 1 and so return their input. The coefficient is then
        // the performance value itself and can be compared directly.
        aids.ProgressiveBrakingAssistanceCurve.AddKey(new Keyframe(0f, 0f, 1f, 1f));
        aids.ProgressiveBrakingAssistanceCurve.AddKey(new Keyframe(2000f, 2000f, 1f, 1f));
        aids.ProgressiveStabilityAssistanceCurve.AddKey(new Keyframe(0f, 0f, 1f, 1f));
        aids.ProgressiveStabilityAssistanceCurve.AddKey(new Keyframe(100f, 100f, 1f, 1f));
        // No player is set yet, and the result is 0 instead of an error.
        Assert.Equal(0f, aids.GetProgressiveBrakingAssistanceCoefficient());

        var player = new KivoPlayerProfile { RndProfile = new Research() };
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;

        // Each stat is limited to 1000, but their sum isn't.
        Assert.Equal(1210f, aids.GetProgressiveBrakingAssistanceCoefficient(), 1f);
        Assert.Equal(60f, aids.GetProgressiveStabilityAssistanceCoefficient(), 0.1f);
    }

    [Fact]
    public void SingleRaceDifficultyFollowsTheTracksSettings()
    {
        // Track 7 is listed twice, and only the second entry overrides the start position. That
        // override must be found although the first entry has none.
        var settings = new KivoSingleModeDifficultyDescription
        {
            _trackDifficultySettings =
            [
                new() { _trackId = 7 },
                new()
                {
                    _trackId = 7,
                    _overrideStartPosition = new() { _startPositionData = [new(3, SegmentType.RaceStart, 1)] },
                },
            ],
        };
        // The same key is added twice and the first value wins. Stored positions count from 1 and
        // results from 0, so track 8 gets 12 - 1 = 11 and track 7 gets 1 - 1 = 0. Without an entry
        // for 4, the result is -1.
        settings._defaultStartPositionSettings!.AddStartPositionData(3, SegmentType.RaceStart, 12);
        settings._defaultStartPositionSettings.AddStartPositionData(3, SegmentType.RaceStart, 5);
        Assert.Equal(
            [0, 11, -1],
            new[] { (7, 3), (8, 3), (8, 4) }.Select(race => settings.GetStartPosition(race.Item1, race.Item2, SegmentType.RaceStart))
        );
        Assert.True(settings.GetTrackDifficultySettings(7, noDefault: false)!.IsDefaultSettings());
        // Until this is switched off, the default settings are returned even for a track with its
        // own entries.
        settings._forceDefaultDifficultySettings = false;
        Assert.Equal(7, settings.GetTrackDifficultySettings(7, noDefault: false)!.TrackId);

        var old = new KivoSingleModeTrackDifficultySettings { _version = 0 };
        old._raceStartPiOffsets[0] = new Vector2(10f, 20f);
        // Upgrading from version 0 multiplies the offsets by 8: (10, 20) becomes (80, 160). The
        // second call must change nothing, or the result would be (640, 1280).
        old.UpgradeVersion();
        old.UpgradeVersion();
        Assert.Equal(new Vector2(80f, 160f), old.GetRaceStartPiOffset(GameDifficulty.Easy));
    }

    [Fact]
    public void PromotionsAndChristmasPassLastForTheirDates()
    {
        DateTime day = new(2020, 3, 10, 15, 30, 0);
        KivoDateBasedPromoDescription two = new(day, ShopContentType.CarPack, 48, 20);
        KivoDateBasedPromoDescription one = new(day, ShopContentType.CarPack, 24, 20);
        // The time of day is dropped, so the promotion starts at midnight, and 48 hours later is
        // the start of 12 March.
        Assert.Equal(new DateTime(2020, 3, 10), two.StartDate);
        Assert.Equal(new DateTime(2020, 3, 12), two.EndDate);
        Assert.Equal(0.2f, two.DiscountRatio);
        // Start, content and discount are the same, so the shorter promotion comes first.
        Assert.True(one.CompareTo(two) < 0);
        Assert.Equal(20, one.ComputeRelatedItemsHighestDiscount());

        // The pass runs from 10 December to 5 January at midnight; one second later it is over.
        var pass = new KivoChristmasPassDescription();
        // The format takes only the year from the date and fixes the rest as 1 January. Day 22
        // after 10 December must fall there, in the year that follows the start. Taking the year
        // from the pass keeps the test independent of a fixed year.
        Assert.Equal(
            pass.GetDecemberStartDate().AddDays(22).ToString("yyyy-01-01", System.Globalization.CultureInfo.InvariantCulture),
            pass.GetDayDateAsUID(22)
        );
        // The holidays recur each year.
        Assert.Equal(
            [false, true, true, false, true, false],
            new[]
            {
                new(2020, 12, 9),
                new(2020, 12, 10),
                new(2021, 1, 5),
                new(2021, 1, 5, 0, 0, 1),
                new(2031, 12, 24),
                new DateTime(2031, 7, 1),
            }.Select(pass.IsChristmasPassOnGoing)
        );
    }

    [Fact]
    public void ForbiddenPlayerNamesAndNumbersAreRejected()
    {
        var settings = new KivoPlayerProfileSettingsDescription { _forbiddenShortNames = ["ASH", "LONG"], _forbiddenNumbers = [0, 17] };
        // Each replacement is read as the reference, so "N()0B" becomes "NOOB" and is rejected.
        // The entries "O" and "" must do no harm; string.Replace, for example, throws on an empty
        // search text.
        settings.BaseProfanityRules._circumventingPreventers = [new() { _reference = "O", _replacements = ["0", "()", "O", ""] }];
        settings.BaseProfanityRules._forbiddenCompleteNames = ["AB", "NOOB"];
        settings.BaseProfanityRules._forbiddenNameParts = ["BAD"];
        // Case matters, so "ash" passes, and so does "LONG" although it is on the short list.
        // Complete names must match as a whole, which lets "ABC" pass despite "AB", while a
        // forbidden part is found anywhere in the name.
        Assert.Equal(
            [true, false, false, true, true, false, true],
            new[] { "ASH", "ash", "LONG", "N()0B", "AB", "ABC", "XBADX" }.Select(settings.IsForbiddenName)
        );
        // Without 0 and 17, 98 of 100 numbers remain, and the first allowed one is 1.
        Assert.Equal((98, 1), (settings.GetAllowedNumbers().Count, settings.GetAllowedNumbers()[0]));

        var races = new KivoOnBoardingSettingsDescription
        {
            _onBoardingRacesSettings =
            [
                new()
                {
                    RaceIndex = 4,
                    RaceUID = 9,
                    LootBoxContent = [5, 7],
                    LootBoxRarity = PartRarity.Rare,
                },
            ],
        };
        // The result is the stored RaceIndex and not the position in the list, which would be 0.
        Assert.Equal((4, -1), (races.GetOnBoardingRaceIndex(9), races.GetOnBoardingRaceIndex(8)));
        // The ids are written as JSON strings, not as numbers.
        Assert.Equal("[\"5\",\"7\"]", races.GetLootBoxesContentsArray()[0].AsText);
        Assert.Equal("\"Rare\"", races.GetLootBoxRaritiesArray()[0].AsText);
    }

    [Fact]
    public void CreditsTextListsAllCompaniesJobsAndNames()
    {
        var credits = new KivoCreditsSettingsDescription
        {
            _creditsTitle = "T",
            _companyElements =
            [
                null,
                new()
                {
                    CompanyTitle = "A",
                    CategoryElements = [new() { CategoryTitle = "B", JobElements = [new() { JobTitle = "C", Names = ["D", "E"] }] }],
                },
            ],
            _nameTags = [new() { Key = "b", Value = "1" }, new() { Key = "i", Value = "2" }],
        };
        // The empty company is skipped. Name tags open in list order and close in reverse, so that
        // they nest properly. Line endings are made equal first, because they can differ between
        // platforms.
        Assert.Equal(
            "\nT\n\nA\n\nB\n\nC\n<b=1><i=2>D</i></b>\n<b=1><i=2>E</i></b>\n\n\n",
            credits.GenerateCreditsText().ReplaceLineEndings("\n")
        );
        var duels = new KivoDuelSettingsDescription { _kivoTicketsProbabilities = [0.5f, 0.25f] };
        // Each value is the sum so far: 0.5, then 0.5 + 0.25 = 0.75.
        Assert.Equal(["0.5", "0.75"], duels.KivoTicketsCumulativeProbabilities().Select(static sum => sum.AsText));
        Assert.Equal(0f, duels.GetDurationdurationInactivateCollisionAtBeginOfRace(SegmentType.RaceStart));
        Assert.Equal(5f, duels.GetDurationdurationInactivateCollisionAtBeginOfRace(SegmentType.Overtaking));
        Assert.Equal(0f, duels.GetDurationdurationInactivateCollisionAtBeginOfRace(SegmentType.NoSegment));
    }

    [Fact]
    public void AiStateSettingsKeepTheirTypeWhenStored()
    {
        var machine = new AiStateMachineDescription(3);
        FSMStateSettings[] states =
        [
            new KivoBlockingStateSettings(1),
            new KivoOvertakingStateSettings(2),
            new KivoRollingStartStateSettings(4),
        ];
        // The settings are held as their base type, so their real types must be stored too, or the
        // searches below would find nothing.
        foreach (FSMStateSettings state in states)
            machine.StateDescriptions.Add(new AiStateDescription { StateSettings = state, TransitionStatesIds = [1, 2] });
        machine = DtdTools.Deserialize<AiStateMachineDescription>(DtdTools.Serialize(machine))!;
        // The search also accepts derived types. The first two states are no driving states, so it
        // reaches the rolling start with id 4.
        Assert.Equal(4, machine.GetFirstStateSettingsOfType<DrivingStateSettings>()!.UniqueID);
        Assert.Equal(15f, machine.GetFirstStateSettingsOfType<KivoOvertakingStateSettings>()!.EngagedDrsPriorityBonus);
        // Asks for the base type but needs the derived one. If the type was lost, the fallback 0
        // makes the comparison fail.
        Assert.Equal(
            0.9f,
            machine.GetFirstStateSettingsOfType<RollingStartStateSettings>() is KivoRollingStartStateSettings start
                ? start.FarOpponentSlowDownRange.X
                : 0f
        );
        Assert.Null(machine.GetFirstStateSettingsOfType<RecoveryStateSettings>());
    }

    [Fact]
    public void LastIncentiveRepeatsAfterAllOthers()
    {
        var settings = new IncentivizationSettings
        {
            _incentives = [.. Enum.GetValues<IncentiveType>().Select(static type => new ISocialNetworkIncentive(type))],
        };
        var context = new IncentiveContextSettings { _startingPoint = IncentiveType.InstagramFollow };
        // Progress 2 reaches the last incentive, and 5 lies beyond it. The last one is then
        // repeated, instead of starting again or returning null.
        Assert.Equal(
            [IncentiveType.YoutubeSubscription, IncentiveType.FacebookShare, IncentiveType.FacebookShare],
            new[] { 1, 2, 5 }.Select(progress => settings.GetNextIncentive(context, progress)!.Type)
        );
    }
}
