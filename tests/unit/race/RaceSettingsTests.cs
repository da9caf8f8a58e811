/*
 * Checks how race settings are loaded, saved and turned into start places, rival profiles and
 * driving aids. The constructor puts one description with ID 9 into a catalog and registers the
 * catalog with a database manager. Tests change that description through _settings, and the code
 * under test finds it through the catalog. Small factories at the end build the AI manager,
 * profiles and files held in memory.
 */
using Database;
using RaceSettings;
using Zorvik.AI;
using Zorvik.AI.Internal;
using Zorvik.Kivo.Race;
using static Zorvik.Kivo.Race.PlayerStartRank;

namespace Zorvik.Tests.Race;

public sealed class RaceSettingsTests : GameTest
{
    private readonly RaceSettingsCatalog _catalog = DataAsset.Create<RaceSettingsCatalog>();
    /// <summary>
    /// The catalog holds this same object, so a change made here is seen at once by code that reads
    /// the catalog.
    /// </summary>
    private readonly RaceSettingsDescription _settings = new(9);

    public RaceSettingsTests()
    {
        _catalog.Description = _settings;
        _catalog.IsCatalogLoaded = true;
        DatabaseManager manager = new SceneObject("database").AddComponent<DatabaseManager>();
        manager.Catalogs = [_catalog];
    }

    [Fact]
    public void UnreadableSettingsFilesDontReplaceTheLoadedOnes()
    {
        var binders = new Dictionary<IFileCategory, ICatalogBuilderFileBinder>();
        new RaceSettingsCatalogBuilder().PopulateHandledFileBinders(_catalog, binders);
        ICatalogBuilderFileBinder binder = binders[IFileCategory.RaceSettings];

        // Three bytes are no valid description. The next file can be parsed, but its checkpoint
        // settings carry version 3, which the loader refuses. Both cases log an error with the
        // file's name and leave the loaded object in place, which is why the check compares
        // references.
        binder.LoadFile(File("cut", [1, 2, 3]));
        ExpectError("Can't read file cut");
        var future = new RaceSettingsDescription(10);
        future.RaceModesGlobalSettings.Checkpoint._currentVersion = 3;
        binder.LoadFile(File("future", DtdTools.Serialize(future)));
        ExpectError("Can't read file future");
        Assert.Same(_settings, _catalog.Description);

        // Older files store their curves as raw keys, or not at all.
        var old = new RaceSettingsDescription(10);
        // One curve with one key of four floats, so 16 bytes and a key count of 1. It acts as a
        // constant limit of 50.
        old.IPDifficultySettings._difficultyCurveListRawData =
        [
            [.. new[] { 0f, 50f, 0f, 0f }.SelectMany(BitConverter.GetBytes)],
        ];
        old.IPDifficultySettings._difficultyCurveListKeyCount = [1];
        binder.LoadFile(File("old", DtdTools.Serialize(old)));
        Assert.Equal(10, _catalog.Description!.UniqueID);
        // The test sets no placement curve, so this value comes from the default.
        Assert.Equal(1f, _catalog.Description.RaceModesGlobalSettings.Checkpoint.PlacementOffsetCurve.Evaluate(0.5f));
        // The difficulty grows with the car's shortfall from 600. A shortfall of 50 is still
        // within the limit and gives 1, 60 gives 2, and 590 also gives 2 because there is no
        // further curve.
        Assert.Equal([1, 2, 2], new[] { 550, 540, 10 }.Select(car => _catalog.Description.IPDifficultySettings.GetDifficulty(car, 600)));

        // Loading the old file replaced ID 9 with ID 10, so only 10 can be removed, and nothing is
        // left after it.
        Assert.False(_catalog.RemoveDescription(9));
        Assert.True(_catalog.RemoveDescription(10) && !_catalog.HasDescription());
    }

    /// <summary>The rival starts directly ahead of the player.</summary>
    /// <param name="place">-1 if it isn't set.</param>
    /// <param name="expected">The possible numbers of other cars ahead of the rival; -1 if the player starts first and the rival second.</param>
    [Theory]
    [InlineData(PlayerPosition.First, -1, new[] { -1 })]
    [InlineData(PlayerPosition.Last, -1, new[] { 4 })]
    [InlineData(PlayerPosition.Random, -1, new[] { 0, 1, 2, 3 })]
    [InlineData(PlayerPosition.Manual, -1, new[] { 4 })]
    [InlineData(PlayerPosition.Manual, 0, new[] { -1 })]
    [InlineData(PlayerPosition.Manual, 3, new[] { 2 })]
    [InlineData(PlayerPosition.Manual, 4, new[] { 4 })]
    public void StartingPositionRuleDecidesThePlayersPlace(PlayerPosition rule, int place, int[] expected)
    {
        SingleRaceMode race = new SceneObject("race").AddComponent<SingleRaceMode>();
        race._startingPosition = rule;
        race._manualStartingPosition = place;
        // Repeats the draw 200 times so that a random rule shows all its results; missing one of
        // four is practically impossible. The fixed rules must give the same number each time. A
        // manual place counts from 0: place 3 leaves 2 others ahead of the rival, while place 4,
        // equal to the number of others, gives the same result as Last.
        Assert.Equal(expected, Enumerable.Range(0, 200).Select(_ => race.CountAhead(others: 4)).Distinct().Order());
    }

    [Fact]
    public void RaceSettingsSurviveSerialization()
    {
        _settings.AssistanceSettingsDescription.JumpCautionCurve = AnimationCurve.Linear((0f, 0f), (1f, 2f));
        _settings.IPDifficultySettings._difficultyCurveList = [AnimationCurve.Constant(50f), AnimationCurve.Constant(150f)];
        _settings.AiSettingsDescription.ExhaustionProfileSets.Add(
            new ExhaustionProfileSet(1)
            {
                _best = new ExhaustionProfile { _maxOffset = 10f, _exhaustionCurve = AnimationCurve.Constant(0.5f) },
                _worst = new ExhaustionProfile { _maxOffset = 30f, _exhaustionCurve = AnimationCurve.Constant(0.5f) },
            }
        );
        // OnPreSerialize has to run before the data is written and OnPostDeserialize after it is
        // read. The checks below evaluate the loaded curves, so they would also notice curves that
        // came back empty.
        var data = (RaceSettingsCatalogData)_catalog.GetDatabaseData();
        data.OnPreSerialize(_catalog);
        RaceSettingsCatalogData loaded = DtdTools.Deserialize<RaceSettingsCatalogData>(DtdTools.Serialize(data))!;
        loaded.OnPostDeserialize(_catalog);

        RaceSettingsDescription copy = loaded.Description!;
        Assert.Equal(_settings, copy);
        Assert.Equal(1f, copy.AssistanceSettingsDescription.JumpCautionCurve.Evaluate(0.5f));
        // The limits are 50 and 150. Against 600 the shortfalls are 20, 100 and 200, which give 1,
        // 2 and 3. A car at 900 has no shortfall and gives 1.
        Assert.Equal([1, 2, 3, 1], new[] { 580, 500, 400, 900 }.Select(car => copy.IPDifficultySettings.GetDifficulty(car, 600)));
        // The place blends from the best profile, 10 * 0.5 = 5, to the worst, 30 * 0.5 = 15, so
        // 0.5 gives 10. Place 2 is limited to the worst. The race completion has no effect here
        // because both curves are constant.
        Assert.Equal(
            [5f, 10f, 15f, 15f],
            new[] { 0f, 0.5f, 1f, 2f }.Select(place =>
                copy.AiSettingsDescription.ExhaustionProfileSets[0].Evaluate(place, raceCompletion: 0.3f)
            )
        );
        Assert.Equal(Enumerable.Range(0, 5), copy.RarityProfiles.Select(static profile => (int)profile.Rarity));
    }

    [Fact]
    public void DifficultyOffsetSelectsTheRacingBehaviour()
    {
        AISettingsDescription rivals = _settings.AiSettingsDescription;
        // With no profiles there is nothing to fall back on, so the result is null.
        Assert.Null(rivals.FindRacingBehaviour(5, 0));
        rivals.RacingBehaviourProfiles.AddRange([new(5), new(6), new(7)]);
        // The offset moves along the list from the profile with the given ID and stops at either
        // end: 6 with +5 gives 7, and 6 with -3 gives 5. The unknown ID 9 gives the first profile
        // without an offset and the last one with +3.
        Assert.Equal(
            [7, 7, 5, 5, 7],
            new[] { (6, 1), (6, 5), (6, -3), (9, 0), (9, 3) }.Select(query =>
                rivals.FindRacingBehaviour(query.Item1, query.Item2)!.UniqueID
            )
        );
    }

    [Theory]
    [InlineData(0.3f, 0.5f, 1f)]
    [InlineData(0.5f, 0.5f, 1f)]
    [InlineData(0.75f, 0.75f, 1.5f)]
    [InlineData(1.25f, 1.25f, 3f)]
    // A ratio above the highest profile gets that profile.
    [InlineData(2f, 1.5f, 4f)]
    public void AiProfileIsInterpolatedBetweenItsNeighbours(float ratio, float found, float anticipation)
    {
        AiManager manager = MakeManager();
        // The profiles are added out of order on purpose, so the lookup can't rely on the order of
        // the list. A ratio of 0.75 lies halfway between 0.5 and 1, so the time is halfway between
        // 1 and 2. Below 0.5 the lowest profile is used.
        _settings.AiSettingsDescription.AiProfiles.AddRange([Profile(1.5f, 4f), Profile(0.5f, 1f), Profile(1f, 2f)]);
        RuntimeAiProfile? own = null;
        manager.FindProfile(ratio, ref own);
        Assert.Equal((found, anticipation), (own!.Ratio, own.AnticipationTime));

        // The caller's own profile is reused, and the stored profiles don't change.
        RuntimeAiProfile firstProfile = own;
        // The lookup for 0.8 overwrites the caller's object. If that object were a stored profile,
        // the repeated lookup would return changed values.
        manager.FindProfile(0.8f, ref own);
        manager.FindProfile(ratio, ref own);
        Assert.Same(firstProfile, own);
        Assert.Equal((found, anticipation), (firstProfile.Ratio, firstProfile.AnticipationTime));
    }

    [Fact]
    public void AiProfilesFollowTheGameDifficulty()
    {
        AiManager manager = MakeManager();
        RuntimeAiProfile? own = null;
        manager.FindProfile(1f, ref own);
        Assert.Null(own);

        _settings.AiSettingsDescription.AiProfiles.Add(Profile(1f, 2f));
        _settings.AiSettingsDescription.DifficultySettings.Add(
            new GameDifficultySettings { _difficulty = GameDifficulty.Hard, _aiProfiles = [Profile(1f, 3f)] }
        );
        StepFrames(1);
        var times = new List<float>();
        // Only Hard has profiles of its own; the others use the general list. Hard stands in the
        // middle to show that the general profile comes back after it.
        foreach (GameDifficulty difficulty in new[] { GameDifficulty.Easy, GameDifficulty.Hard, GameDifficulty.Medium })
        {
            GameManager.Instance.PlayerProfile!.SettingsProfile.GameDifficulty = difficulty;
            manager.FindProfile(1f, ref own);
            times.Add(own!.AnticipationTime);
        }
        Assert.Equal([2f, 3f, 2f], times);
    }

    [Fact]
    public void AssistanceLevelsAreConvertedToDrivingAidStrengths()
    {
        // The strength is limited to 0 at the low end and reaches 1 at level 1.2, but a level of
        // 1.25 gives 0 again, so a higher level doesn't always mean more help.
        Assert.Equal(
            [0f, 0f, 0f, 0.1f, 1f, 0f],
            new[] { -0.25f, -0.2f, 0f, 0.3f, 1.2f, 1.25f }.Select(AssistanceBindings.EvaluateAutoBrakingCoefficient)
        );
        _settings.RaceModesGlobalSettings.Derby._extraGravityCoefficientNoAssist = 1f;
        _settings.RaceModesGlobalSettings.Derby._extraGravityCoefficientFullAssist = 5f;
        // Halfway between 1 and 5 is 3, and a level above 1 is limited to the full value of 5.
        Assert.Equal([3f, 5f], new[] { 0.5f, 2f }.Select(AssistanceBindings.EvaluateExtraGravityCoefficient));

        // Without a description the aid is turned off with 0 and two errors are logged, rather
        // than an exception being thrown.
        _catalog.Clear();
        Assert.Equal(0f, AssistanceBindings.EvaluateJumpCautionCoefficient(1f));
        ExpectError("Unable to Get settings Description from RaceSettingsCatalog");
        ExpectError("Unable to Get Assistance Desctiption");
    }

    private static AiManager MakeManager()
    {
        // The difficulty test reads the player profile through GameManager.Instance, so the
        // component must exist, but it stays disabled.
        new SceneObject("game").AddComponent<GameManager>().Enabled = false;
        return new SceneObject("rivals").AddComponent<AiManager>();
    }

    private static AiProfile Profile(float ratio, float anticipation) => new() { _ratio = ratio, _anticipationTime = anticipation };

    /// <summary>
    /// The category must be the one under which the binder was looked up.
    /// </summary>
    private static IFile File(string name, byte[] content) =>
        new()
        {
            Name = name,
            Category = IFileCategory.RaceSettings,
            BytesContent = content,
        };
}
