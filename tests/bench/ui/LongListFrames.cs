using Zorvik.Tests;

namespace Zorvik.Benchmarks;

/// <summary>Measures how long a frame takes while a player scrolls a leaderboard.</summary>
public sealed class LongListFrames : IMeasurement
{
    public IEnumerable<Figure> Measure()
    {
        foreach (ScrolledBoard.Hand hand in Enum.GetValues<ScrolledBoard.Hand>())
        {
            foreach (int count in new[] { 100, 10_000 })
            {
                var board = new ScrolledBoard(count, hand);
                // Scrolls the board for one frame. Near its end, returns to the top.
                void Read()
                {
                    board.ScrollDown();
                    if (board.Place > count - 30)
                        board.List.CenterToItem(0);
                }

                for (int i = 0; i < 900; i++)
                    Read();
                yield return new Figure($"{count} players scrolled by {hand}", Measuring.Milliseconds(Read), "ms a frame");
                if (hand != ScrolledBoard.Hand.Mouse)
                    yield return new Figure("allocated by that", Measuring.AllocatedBytes(Read), "bytes a frame");
                GameLoop.Stop();
                GameLoop.Start(new GameOptions());
            }
        }
    }
}
