/*
 * Scrolls a board of 100 players and one of 10,000 with the same input for 90 frames and expects
 * both to travel equally far. Only the long board is then scrolled on, to show that its frames
 * allocate next to nothing.
 */
using Hand = Zorvik.Tests.ScrolledBoard.Hand;

namespace Zorvik.Tests.Ui;

/// <summary>A leaderboard with ten thousand players, scrolled with each device.</summary>
public sealed class LongBoardTests : EngineTest
{
    [Theory]
    [InlineData((int)Hand.Mouse)]
    [InlineData((int)Hand.Wheel)]
    [InlineData((int)Hand.Keys)]
    [InlineData((int)Hand.Pad)]
    public void LongLeaderboardScrollsLikeAShortOneWithoutAllocating(int hand)
    {
        Screen.SetSize(1920, 1080);
        float[] ways = new float[2];
        for (int i = 0; i < 2; i++)
        {
            var board = new ScrolledBoard(i == 0 ? 100 : 10_000, (Hand)hand);
            for (int frame = 0; frame < 90; frame++)
                board.ScrollDown();
            ways[i] = board.Place;
            if (i == 0)
            {
                // The second board gets a fresh game with the same screen size, so nothing of the
                // first one can influence it.
                GameLoop.Stop();
                GameLoop.Start(new GameOptions { DataFolder = DataFolder });
                Screen.SetSize(1920, 1080);
                continue;
            }
            // These frames warm up the board, so that one-time allocations are over before
            // counting starts.
            for (int frame = 0; frame < 300; frame++)
                board.ScrollDown();
            int allocating = 0;
            for (int frame = 0; frame < 120; frame++)
            {
                long before = GC.GetAllocatedBytesForCurrentThread();
                board.ScrollDown();
                // A new press of the mouse may allocate, because the game stores it.
                if (!board.IsGripChanging && GC.GetAllocatedBytesForCurrentThread() > before)
                    allocating++;
            }
            // The runtime itself may allocate something.
            Assert.InRange(allocating, 0, 2);
            // The board must still have moved while it was measured; otherwise the count would
            // prove nothing.
            Assert.True(board.Place > ways[1] + 5f);
        }
        // Rules out that the two ways are equal just because neither board moved.
        Assert.True(ways[0] > 0.5f);
        Assert.Equal(ways[0], ways[1], 0.1f);
    }
}
