/*
 * Checks how exported ghost tables become counts and averages, how IP ranges are imported, and
 * which cars an event admits. The analyser finds a table by its folder and two numbers, so Write
 * saves it as 3-7.csv in DataFolder to match the arguments 3 and 7. A missing table is logged as
 * an error and gives no result.
 */
using GhostGeneratorInternal;
using QuorProfile;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Tests.Vehicle;

/// <summary>Tables of exported ghosts.</summary>
public sealed class GhostAnalysisTests : GameTest
{
    private const string Header = "login;car;ip;time;platform;name;auto\n";

    /// <summary>
    /// There are ten classes: 60, 62, … 78 seconds. Each time belongs to the nearest class. In a tie, this is the class with the even index.
    /// </summary>
    [Theory]
    [InlineData("59.9", 1, 0, -1)]
    [InlineData("60", 0, 0, 0)]
    [InlineData("61", 0, 0, 0)]
    [InlineData("63", 0, 0, 2)]
    [InlineData("78", 0, 0, 9)]
    [InlineData("78.1", 0, 1, -1)]
    public void GhostTimesAreCountedByNearestClass(string time, int tooFast, int tooSlow, int place)
    {
        // The row separates its first three values with # and the others with semicolons. The torn
        // line has too few values and must not change the counts or the average.
        Write($"{Header}\"ada\"#12#450.5;{time};pc;Ada;False\ntorn line;1\n");
        GhostsResults results = new GhostsAnalyser().AnalyseGhosts(DataFolder, 3, 7, 60f, 78f)!;
        Assert.Equal(7, results.raceID);
        Assert.Equal(place < 0 ? 0 : 1, results.goods);
        Assert.Equal(tooFast, results.tooFast);
        Assert.Equal(tooSlow, results.tooSlow);
        // The classes are 2 s apart, so 61 lies half a step above the first and goes to class 0,
        // while 63 lies 1.5 steps above it and goes to class 2. IndexOf gives -1 when no class was
        // filled.
        Assert.Equal(place, Array.IndexOf(results.filledRange, 1));
        float average = new GhostsAnalyser().GetRaceAvgIP(DataFolder, 3, 7, 60f, 78f);
        // Without an accepted ghost the average is NaN, whereas a missing table gives 0.
        Assert.Equal(place < 0 ? float.NaN : 450.5f, average);
    }

    [Fact]
    public void MissingGhostTableIsReported()
    {
        var analyser = new GhostsAnalyser();
        Assert.Null(analyser.AnalyseGhosts(DataFolder, 3, 7, 60f, 78f));
        Assert.Equal(0f, analyser.GetRaceAvgIP(DataFolder, 3, 7, 60f, 78f));
        ExpectError("Error while selecting the file");
        ExpectError("Error while selecting the file");
        Write(Header);
        // A table with only a header, analysed over a time range of zero width, still gives a
        // result.
        Assert.Equal(0, analyser.AnalyseGhosts(DataFolder, 3, 7, 60f, 60f)!.goods);

        var ranges = DataAsset.Create<GhostGeneratorIpRanges>();
        ranges._importPath = Path.Combine(DataFolder, "ranges.csv");
        File.WriteAllText(ranges._importPath, "12;300;450\n13;1;2\n");
        ranges.Import();
        int least = 5;
        int most = 6;
        // An unknown car leaves both ref values as the caller set them.
        ranges.GetIpRange(99, ref least, ref most);
        Assert.Equal((5, 6), (least, most));
        ranges.GetIpRange(12, ref least, ref most);
        Assert.Equal((300, 450), (least, most));
    }

    [Fact]
    public void ChampionshipAnalysisReportsEachRaceWithoutAGhostTable()
    {
        var map = new MapElementCatalog();
        map.AddEvent(new Event { _uniqueID = 3, _races = [7, 8] });
        foreach (int race in new[] { 7, 8 })
            map.AddRace(new Zorvik.Brenik.Catalogs.Race { _uniqueID = race });
        // The old result shows that a new analysis clears the list even when it finds no table.
        var settings = new GhostGeneratorSettings.ChampionshipSettings(3, "Cup") { GhostsAnalyzedResults = [new GhostsResults()] };
        settings.AnalyzeGhosts(map);
        Assert.Empty(settings.GhostsAnalyzedResults);
        ExpectError("3-7");
        ExpectError("3-8");
    }

    [Fact]
    public void EventAllowsGhostsOnlyOfItsCars()
    {
        var car = new QuorVehicleProfile { DescUniqueID = 3, ModelDescUniqueID = 30 };
        Assert.True(GhostWriter.IsAllowed(null, car) && GhostWriter.IsAllowed(new Event(), car));
        // The list is compared with the model's ID, 30, and not with the car's ID, 3.
        Assert.True(GhostWriter.IsAllowed(new Event { _vehicleDescriptions = [30] }, car));
        Assert.False(GhostWriter.IsAllowed(new Event { _vehicleDescriptions = [31] }, car));
        ExpectError("as it is not authorized by the event");
    }

    private void Write(string table) => File.WriteAllText(Path.Combine(DataFolder, "3-7.csv"), table);
}
