using Zorvik.Kivo.Race.Sandbox;
using Zorvik.Race.Sandbox;
using Zorvik.Vehicle;
using static Zorvik.Race.Sandbox.SaveSandboxRacersData;

namespace Zorvik.Tests.Race;

public sealed class SandboxMeasuringTests : GameTest
{
    [Fact]
    public void TableListsSortedResultsAndAggregates()
    {
        var rule = DataAsset.Create<SaveSandboxRacersData>();
        rule._dataToSave = DataToSave.BestLapTime | DataToSave.PI;
        rule._sortingParameters = [new SortingParameters { _sortingType = DataToSave.PI, _ascending = true }];
        rule._aggregations =
        [
            new DataAggregation
            {
                _processedData =
                [
                    new ProcessedData { _aggregationType = DataAggregationType.Average, _aggregationDataType = DataToSave.BestLapTime },
                    new ProcessedData { _aggregationType = DataAggregationType.MaxGap, _aggregationDataType = DataToSave.BestLapTime },
                ],
            },
        ];
        foreach ((float time, int pi) in new[] { (79f, 500), (81.5f, 300), (79.5f, 500), (80.25f, 300) })
            rule.AddRow(time, 1f, pi, 0);
        Assert.Equal(
            [
                "BestLapTime;PI;",
                "81.5;300;",
                "80.25;300;",
                "79;500;",
                "79.5;500;",
                "",
                "PI;Average BestLapTime;MaxGap BestLapTime",
                "300;80.875;1.25",
                "500;79.25;0.5",
                "",
            ],
            rule.MakeTable().Split(Environment.NewLine)
        );
    }

    /// <summary>45 tunings are tested in groups of at most 20 cars, with two races each.</summary>
    [Fact]
    public void EachTuningIsDrivenInTwoRaces()
    {
        var rule = DataAsset.Create<Tunings>();
        rule.Begin();
        List<int> fields = [];
        while (!rule.CanEndSession(null!, null!, 0) && fields.Count < 10)
        {
            fields.Add(rule.GetOpponentsCount(null!, 0));
            rule.EndRace([.. Enumerable.Repeat<float?>(80f, fields[^1])]);
        }
        Assert.Equal([20, 20, 20, 20, 5, 5], fields);
        Assert.All(rule.RaceResults, static result => Assert.Equal(2, result.TimesCount));
        Assert.True(
            rule.DynamicSettingsDataContainer[0].DynamicSettings.Level < rule.DynamicSettingsDataContainer[^1].DynamicSettings.Level
        );
    }

    /// <summary>A lap takes 100 s, minus 1 s for each 50 points of the car. In the weakest cars, bad drivers take up to 11 s longer.</summary>
    [Fact]
    public void CarAndAiSettingsAreFoundForEachTargetLapTime()
    {
        var rule = DataAsset.Create<Times>();
        rule.InitializeData();
        Assert.Equal(12, rule.CountVehicles());
        var settings = rule.SetupAiOnFirstTry(12);
        Assert.Equal([0, 214, 428, 642, 856, 1070, 1284, 1498, 0, 0, 0, 0], settings.Select(static car => car.Pi));
        int races = 0;
        for (; !rule.IsDone && races < 60; races++)
        {
            rule.UseSettings(settings);
            float?[] times = [.. settings.Select(static car => PredictTime(car.Pi, car.AiRatio))];
            // The last car breaks down in the first race.
            if (races == 0)
                times[11] = null;
            rule.EndRace([.. times]);
            settings = rule.SetupAiSettings(rule.CountVehicles());
        }
        Assert.InRange(races, 2, 30);
        string[] lines = rule.MakeTable().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal("Target time;Pi;Ai ratio;Time 0;Time 1", lines[0]);
        Assert.Equal(4, lines.Length - 1);
        Assert.All(lines.Skip(1).Select(static line => line.Split(';').Select(float.Parse).ToArray()), static cells =>
        {
            Assert.Equal(cells[0], cells[3], 0.5f);
            Assert.Equal(cells[0], cells[4], 0.5f);
        });
        ClearErrors();

        static float PredictTime(int pi, float aiRatio)
        {
            float delay = pi == 0 ? MathF.Max(0f, 1.1f - aiRatio) * 10f : 0f;
            return 100f - pi / 50f + delay;
        }
    }

    /// <summary>
    /// The settings for a target time can fail in a later race. If another car in that race matches the time, its settings are used next.
    /// </summary>
    [Fact]
    public void FailedCarSettingsAreReplacedByAMatchFromTheSameRace()
    {
        var rule = DataAsset.Create<Times>();
        rule.InitializeData();
        rule.UseSettings(rule.SetupAiOnFirstTry(12));
        foreach ((float fourth, float fifth) in new[] { (92.3f, 50f), (60f, 50f), (60f, 92.3f) })
        {
            rule.EndRace([50f, 50f, 50f, fourth, fifth, 50f, 50f, 50f, 50f, 50f]);
            Assert.Equal(10, rule.CountVehicles());
            rule.UseSettings(rule.SetupAiSettings(10));
        }
        ClearErrors();
    }

    /// <summary>Each deck is one step stronger than the previous one, up to a maximum. Without a positive step, there is only one deck.</summary>
    [Theory]
    [InlineData(100, 0, new[] { 0, 100, 200, 300, 400, 500, 600, 700 })]
    [InlineData(300, 300, new[] { 0, 600, 1200, 1400 })]
    [InlineData(0, 0, new[] { 0 })]
    [InlineData(-50, 0, new[] { 0 })]
    public void TestDecksBecomeStrongerInStepsUpToTheMaximum(int power, int brakes, int[] indices)
    {
        var rule = DataAsset.Create<KivoTestRnDDeckInfluence>();
        var decks = rule.GenerateDecks(
            new()
            {
                _statsOffsets = new() { _power = power, _brakes = brakes },
            }
        );
        Assert.Equal(indices, decks.Select(static deck => deck.PI));
    }

    [Theory]
    [InlineData(0, 1500, 16)]
    [InlineData(1000, 1500, 6)]
    [InlineData(0, 5000, 20)]
    [InlineData(1700, 1500, 0)]
    public void PiTestHasACarForEachHundredPerformancePoints(int lowest, int highest, int count)
    {
        var rule = DataAsset.Create<KivoSandboxRacersPiTestRules>();
        rule._lowestPi = lowest;
        rule._highestPi = highest;
        rule.OnSessionStarted(null!);
        Assert.Equal(count, rule.GetOpponentsCount(null!, 0));
    }

    private sealed class Tunings : ITestDynamicSettingsInfluence
    {
        protected override void ComputeDynamicSettingsToTest()
        {
            for (int i = 45; i > 0; i--)
                AddDynamicSettingsData(new DynamicSettingsData(new DynamicSettings(i / 45f)));
        }

        protected override void WriteOuputFile(SandboxRaceMode raceMode) { }
    }

    private sealed class Times : IFindVehicleSettingsToMatchTime
    {
        public Times() => TargetTimes = [92.3f, 104f, 75f, 99.1f];

        protected override void FetchUniqueTargetTimes(SandboxRaceMode raceMode) { }
    }
}
