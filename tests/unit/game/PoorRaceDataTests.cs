using Database;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>With incomplete data, the game still starts the race or returns to the menu, and logs the reason.</summary>
public sealed class PoorRaceDataTests : ShippedGameTest
{
    private readonly List<string> _messages = [];

    [Fact]
    public void RaceStartsOrReturnsToTheMenuWithIncompleteData()
    {
        Log.Written += RecordMessage;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        StoredPrefsHelper.SetString(SafetyRating.SafenessValuesKey, "no base 64");

        // A player who races alone has no rival.
        FindSingleRace("Larkmoor")._SetOpponentCount(0);
        SingleRaceMode race = Race();
        Assert.Equal((1, null), (race.RacersCount, race.RivalRacer));
        Assert.Equal(500, race.MainRacer!.GetBehaviourAnalyzer<SafetyRating>()!.SafenessValues.Length);
        Expect("There are no other racers in this race", "Can't read the safety history");

        KivoSeasonData season = DatabaseManager.Instance.GetCatalog<KivoDataCatalog>()!.GetCurrentSeasonData()!;
        foreach (int driver in season.Pilots.Keys.Skip(3).ToArray())
            season.Pilots.Remove(driver);
        FindSingleRace("Larkmoor")._SetOpponentCount(7);
        race = Race();
        Assert.InRange(race.RacersCount, 3, 4);
        Assert.NotNull(race.RivalRacer);
        Expect("drivers for the 7 other cars");

        // For an unknown session the game sends no score, and returns to the menu.
        StartGrandPrix();
        AwaitMode(DunvikGameModes.GrandPrix);
        var session = (GrandPrixRaceMode)Manager.CurrentGameMode!;
        Await(() => session.IsRaceStarted, "the start");
        catalog.GPEventSessions.Clear();
        session.SendScoreRequest(80f, 0f);
        AwaitMode(DunvikGameModes.MainMenu);
        ExpectError("GPEventSessionDescription not found for sessionUID");
        // The menu's page logs errors about the missing sessions, too.
        ClearErrors();
        Log.Written -= RecordMessage;

        SingleRaceMode Race()
        {
            SingleRaceMode mode = BeginSingleRace("Larkmoor", SegmentType.RaceStart);
            Await(() => mode.IsRaceStarted, "the start");
            return mode;
        }
    }

    /// <summary>Leaves the race and checks the log for these lines.</summary>
    private void Expect(params ReadOnlySpan<string> lines)
    {
        ((IRaceMode)Manager.CurrentGameMode!).OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        foreach (string line in lines)
            Assert.Contains(_messages, message => message.Contains(line));
    }

    private void RecordMessage(string message, string stackTrace, LogLevel level)
    {
        lock (_messages)
            _messages.Add(message);
    }
}
