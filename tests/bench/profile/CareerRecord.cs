using Database;
using Network;
using QuorProfile;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;

namespace Zorvik.Benchmarks;

/// <summary>Measures the time to read a career with 100 championships, and the allocations per frame with 50 leaderboards.</summary>
public sealed class CareerRecord : IMeasurement
{
    private const int Championships = 100;
    private const int Races = 10;
    private const int Boards = 50;

    public IEnumerable<Figure> Measure()
    {
        var career = new QuorPlayerProfile();
        for (int i = 0; i < Championships; i++)
        {
            var championship = new QuorEventProgressionProfile(i);
            for (int race = 0; race < Races; race++)
                championship.AddRace(new QuorRaceProgressionProfile(i * Races + race, 2));
            if (i % 10 == 0)
                career.Progression.Add(new QuorZoneProgressionProfile(i / 10));
            career.Progression[^1].AddEvent(championship);
        }
        string saved = career.ProgressionToJSONString().ToString();
        yield return new Figure(
            "read a career with 100 championships",
            Measuring.Milliseconds(() => career.SetProgressionFromJSON(JSONNode.Parse(saved) as JSONArray)),
            "ms"
        );

        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(DataAsset.Create<MapElementCatalog>());
        var boards = new SceneObject("Boards").AddComponent<LeaderBoardManager>();
        for (int i = 0; i < Boards; i++)
            boards.GetEventBoardAsync(i, "TimeAttack", new IBoardAsyncCallback(null, null, null), IBoard.BoardType.EventClassic);
        for (int i = 0; i < Boards; i++)
        {
            string rows = $$"""
                { "leaderBoards": [{ "race": {{i}}, "leaderBoard": [{ "nickname": "Ada", "value": 3 }] }], "hasLimitDate": "True", "expiration": "" }
                """;
            boards.GetEventBoard(i)?.SetFromJSON(JSONNode.Parse(rows));
        }
        yield return new Figure(
            "allocated per frame with 50 loaded leaderboards",
            Measuring.AllocatedBytes(() => GameLoop.Step()),
            "bytes"
        );
    }
}
