/*
 * Runs LocalAnalyticsLog against real files in the test's data folder and checks the content of
 * its lines, its size over several launches and its behaviour when the folder can't be created.
 * Events count only between Start and End, and the tests look at the results after End.
 */
using System.Text.Json.Nodes;
using Analytics;

namespace Zorvik.Tests.Analytics;

/// <summary>The local log of how the game is played.</summary>
public sealed class PlayNotesTests : GameTest
{
    private string NotesFolder => Path.Combine(DataFolder, "notes");
    private string NotesFile => Path.Combine(NotesFolder, "notes.jsonl");

    [Fact]
    public void LoggedEventsContainOnlyPlayerPropertiesThatChanged()
    {
        // A crash has left an incomplete line.
        Directory.CreateDirectory(NotesFolder);
        // The fragment has no line break. It must stay a line of its own, which makes the race
        // lines[1] and the total three.
        File.WriteAllText(NotesFile, "{\"time\":\"20");
        var notes = new LocalAnalyticsLog(NotesFolder);
        // Logged before Start, so it must leave no line.
        notes.LogEvent("too early", null);
        notes.Start("live", "42", isVerbose: false);
        notes.SetUserProperties(new EventProperties { ["level"] = 3, ["name"] = "Ada \"é\"" });
        notes.LogEvent(
            "race",
            new EventProperties
            {
                ["place"] = 2,
                ["type"] = DayOfWeek.Friday,
                ["parts"] = new[] { "a", "b" },
                ["speed"] = float.NaN,
            }
        );
        // Only the level differs from the values already logged, so the menu event carries the
        // level and omits name and user.
        notes.SetUserProperties(new EventProperties { ["level"] = 4, ["name"] = "Ada \"é\"" });
        notes.LogEvent("menu", null);
        notes.End();

        string[] lines = File.ReadAllLines(NotesFile);
        Assert.Equal(3, lines.Length);
        JsonNode race = JsonNode.Parse(lines[1])!;
        JsonNode menu = JsonNode.Parse(lines[2])!;
        // Enums are stored by name, and NaN as a string because JSON has no such number.
        Assert.Equal("""{"place":2,"type":"Friday","parts":["a","b"],"speed":"NaN"}""", race["with"]!.ToJsonString());
        Assert.Equal("42", (string?)race["player"]!["user"]);
        Assert.Equal("Ada \"é\"", (string?)race["player"]!["name"]);
        Assert.Equal("""{"level":4}""", menu["player"]!.ToJsonString());
    }

    [Fact]
    public void FullAnalyticsLogDropsItsOldestEvents()
    {
        // Each launch logs 200 events of about 9 kB, some 1.8 MB. Four launches make over 7 MB,
        // which exceeds the upper limit below, so old events must go.
        string page = new('x', 9_000);
        for (int launch = 0; launch < 4; launch++)
        {
            var notes = new LocalAnalyticsLog(NotesFolder);
            notes.Start("live", "42", isVerbose: false);
            for (int i = 0; i < 200; i++)
                notes.LogEvent($"{launch} {i}", new EventProperties { ["text"] = page });
            notes.End();
        }
        FileInfo[] files = new DirectoryInfo(NotesFolder).GetFiles();
        Assert.Equal(2, files.Length);
        Assert.InRange(files.Sum(static file => file.Length), 2_500_000, 5_600_000);
        Assert.Contains("\"3 199\"", File.ReadLines(NotesFile).Last());
        // The user never changed, but the current file must still name it in its first line.
        Assert.Contains("\"user\":\"42\"", File.ReadLines(NotesFile).First());
    }

    [Fact]
    public void UnwritableAnalyticsLogIsReportedOnce()
    {
        List<string> messages = [];
        Log.Written += Remember;
        // A file with the folder's name makes it impossible to create the folder.
        File.WriteAllText(NotesFolder, "in the way");
        var notes = new LocalAnalyticsLog(NotesFolder);
        notes.Start("live", "42", isVerbose: false);
        for (int i = 0; i < 3; i++)
        {
            notes.LogEvent("race", null);
            // Gives each event the chance of a failed write of its own; without pauses, a single
            // message might only mean a single attempt.
            Thread.Sleep(20);
        }
        notes.End();
        Log.Written -= Remember;
        Assert.Single(messages, static line => line.Contains("Can't store events"));

        void Remember(string message, string stackTrace, LogLevel level)
        {
            // Messages may come from another thread than the test's.
            lock (messages)
                messages.Add(message);
        }
    }
}
