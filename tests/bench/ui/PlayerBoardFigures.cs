/*
 * Measures two parts of the interface in turn: a season's leaderboard and the reward bar of a
 * grand prix. Measure sets up the database, a reduced game manager and the event manager, then
 * loads boards of 100 and 10,000 generated players into one list. The larger board stays loaded
 * for the figures at rest and while scrolling. The list is then destroyed, so that the frames of
 * the reward bar don't include it. The local function Scroll keeps its position between calls, so
 * warm-up and measurements continue down the same board.
 */
using Database;
using SeasonalContent;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.GameManagement;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;

namespace Zorvik.Benchmarks;

/// <summary>Measures a season's leaderboard, and the points of a grand prix while they count up.</summary>
public sealed class PlayerBoardFigures : IMeasurement
{
    private const int MaxSentRows = 100;
    private const int Many = 10_000;

    /// <summary>Scroll speed in rows per frame, as fast as a player drags.</summary>
    private const float Speed = 0.35f;

    public IEnumerable<Figure> Measure()
    {
        AssetsBuilder.Build(Device.ReadOnlyFolder);
        var managers = new SceneObject("Managers");
        StartData.AddManagers(managers);
        DatabaseManager data = managers.GetComponent<DatabaseManager>()!;
        data._database = global::Database.Database._Deserialize(
            File.ReadAllBytes(Path.Combine(Device.ReadOnlyFolder, "Configs", "Database", "Database.db")),
            data.Catalogs
        )!;
        GameManager game = new SceneObject("Game", typeof(NicknameManager)).AddComponent<GameManager>();
        // Keeps only the contexts for the player's profile and for errors, so the game manager
        // runs without the rest of the game.
        game._gameContexts.RemoveAll(static context => context is not (IPlayerProfileGameContext or IErrorGameContext));
        // The same identifier marks one row in MakeBoard, so each board contains the local player.
        game.PlayerProfile!.ServerUID = "me";
        GPEventManager events = GPEventManager.TryGetInstance ?? new SceneObject("Events").AddComponent<GPEventManager>();
        GPEventSeasonDescription season = events.SeasonalContentCatalog.GetContentDescriptions<GPEventSeasonDescription>()[0];
        events.SetCurSeason(season);

        KivoUIGPSeasonLeaderboard list = GrandPrixBoards.Season(UiKit.Column(UiKit.Screen()).Sized(1200f, 900f));
        list._scrollRect.At(UiAnchor.TopLeft, 0f, 0f, 1200f, 800f);
        GameLoop.Step();
        // The order matters: the later figures use the board that was loaded last, and Scroll
        // computes its steps for 10,000 rows.
        foreach (int count in new[] { MaxSentRows, Many })
        {
            // The board is made outside the timed call, so that generating and parsing its text
            // doesn't count as opening it.
            KivoLeaderBoardGPSeason board = MakeBoard(season, count);
            yield return new Figure(
                $"open a leaderboard of {count} players",
                Measuring.ProcessorMilliseconds(
                    () =>
                    {
                        list.LoadLeaderboardFinished(season, board);
                        GameLoop.Step();
                    },
                    60
                ),
                "ms"
            );
        }
        // Lets the list settle after loading, so that the next figure shows only frames at rest.
        for (int i = 0; i < 120; i++)
            GameLoop.Step();
        yield return new Figure(
            "that board without scrolling",
            Measuring.ProcessorMilliseconds(static () => GameLoop.Step(), 600),
            "ms a frame"
        );
        float place = 0f;
        // Scrolls about 700 rows before measuring, 2000 calls of 0.35 rows each, so that the list
        // has already created and reused rows.
        for (int i = 0; i < 2000; i++)
            Scroll();
        yield return new Figure("that board while scrolling", Measuring.ProcessorMilliseconds(Scroll, 600), "ms a frame");
        yield return new Figure("allocated by that", Measuring.AllocatedBytes(Scroll, 600), "bytes a frame");
        EngineObject.DestroyNow(list.SceneObject);

        GPEventRewardFrieze band = RewardBand
            .Add(UiKit.Screen(), 1200f)
            .At(UiAnchor.TopLeft, 0f, 0f, 1200f, RewardBand.Height)
            .GetComponent<GPEventRewardFrieze>()!;
        // The bar starts at a sum of zero and then gets its highest value as the target, which
        // gives the animation the longest way to count.
        band.Init(events.SeasonalContentCatalog.GetContentDescriptions<GPEventDescription>()[0], new GPEventProfile(), sum: 0f);
        GameLoop.Step();
        band.ChangeValue(band.MaxValue, GPEventRewardFrieze.SumCursor);
        // Keeps the points counting for longer than the measurement.
        band.NbValueIncrementSec = band.MaxValue / 60f;
        band.StartAnimationPoints();
        yield return new Figure(
            "points that count up on their bar",
            Measuring.ProcessorMilliseconds(static () => GameLoop.Step(), 600),
            "ms a frame"
        );
        yield return new Figure("allocated by that", Measuring.AllocatedBytes(static () => GameLoop.Step(), 600), "bytes a frame");

        // Moves the list by a fixed number of rows and runs one frame. The position is a fraction
        // of the board, so 0.35 rows of 10,000 are 0.000035, and it falls from 1 as the list moves
        // on.
        void Scroll()
        {
            place += Speed / Many;
            list.ScrollRect.VerticalNormalizedPosition = 1f - place;
            GameLoop.Step();
        }
    }

    /// <summary>
    /// Builds the board through the JSON that it parses, with rows in order of rank. Values fall as
    /// the rank rises: rank 1 has 99,999 and rank 10,000 has 90,000. The local player is the row in
    /// the middle, rank 50 of 100 or 5000 of 10,000, and the other rows have an empty identifier.
    /// </summary>
    private static KivoLeaderBoardGPSeason MakeBoard(GPEventSeasonDescription season, int count)
    {
        var board = new KivoLeaderBoardGPSeason(season.UniqueID, tier: 0);
        IEnumerable<string> rows = Enumerable
            .Range(1, count)
            .Select(rank =>
                $$"""{"UID":"{{(rank == count / 2 ? "me" : "")}}","value":{{100_000 - rank}},"nickname":"Player {{rank}}","ranking":{{rank}},"xp":{{rank * 7}},"count":3,"flagCountryCode":"GB","helmet":{{25627 + rank % 2}},"carUID":29031}"""
            );
        board.SetFromJSON(JSONNode.Parse($$"""{"leaderboard":[{{string.Join(',', rows)}}]}"""));
        return board;
    }
}
