/*
 * Checks that RacingLineEnumerator walks a line in both directions between optional limit items,
 * counts laps and can start again. The test binds four items to a chain, optionally closes it, and
 * compares the visited positions as text.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class RacingLineEnumeratorTests
{
    [Theory]
    [InlineData(false, null, null, "0 1 2 3", "3 2 1 0")]
    [InlineData(false, 1, 2, "1 2", "2 1")]
    [InlineData(true, 2, 1, "2 3 1", "1 0 2")]
    public void EnumeratorStaysWithinItsLimitsInBothDirections(bool isClosed, int? first, int? last, string forwards, string backwards)
    {
        var line = new RacingLine();
        for (int i = 0; i < 4; i++)
        {
            line.Add(new RacingLineItem());
            if (i > 0)
                RacingLine.BindItems(line.Item(i - 1), line.Item(i));
        }
        line.IsClosed = isClosed;
        var walk = new RacingLineEnumerator<RacingLineItem>(line, At(first), At(last));
        Assert.Equal(forwards, Walk(walk.MoveNext));
        // Only crossing the seam counts as a lap, with +1 forwards and -1 backwards. An open line
        // stays at 0.
        Assert.Equal(isClosed ? 1 : 0, walk.LapCount);
        // False if the walk has simply run off the end of the open line, because there was no
        // limit to reach.
        Assert.Equal(last is not null, walk.IsAtLimitItem);
        walk.Reset();
        Assert.Equal(backwards, Walk(walk.MovePrevious));
        Assert.Equal(isClosed ? -1 : 0, walk.LapCount);
        // The walk stands at its backward end here, and no Reset is called, so enumerating has to
        // begin anew at the first limit.
        Assert.Equal(forwards, string.Join(' ', walk.Select(Number)));

        RacingLineItem? At(int? number) => number is { } index ? line.Item(index) : null;
        // Compares references, because the four items are created alike and only identity tells
        // them apart.
        int Number(RacingLineItem item) => Array.FindIndex(line.Items, other => ReferenceEquals(other, item));

        string Walk(Func<bool> move)
        {
            var visited = new List<int>();
            while (move())
                visited.Add(Number(walk.Current!));
            return string.Join(' ', visited);
        }
    }
}
