/*
 * Checks the helpers that write numbers and times into an existing character buffer. Show copies a
 * model text into a buffer, lets a helper write to it and returns the result, so characters that
 * should stay untouched are checked as well. The last test runs the helpers in a loop and expects
 * no allocation.
 */
using static Zorvik.Common.NoAllocStringHelper;

namespace Zorvik.Tests.Core;

public sealed class NoAllocStringTests : EngineTest
{
    /// <summary>Returns the text of a buffer after it was written to.</summary>
    private static string Show(string model, Action<char[]> write)
    {
        char[] buffer = model.ToCharArray();
        write(buffer);
        return new string(buffer);
    }

    private static TimeSpan Milliseconds(int count) => TimeSpan.FromMilliseconds(count);

    [Fact]
    public void NumbersAreWrittenIntoAnExistingTextBuffer()
    {
        int length = 0;
        Assert.Equal("  7", Show("xxx", buffer => length = FormatNumber(buffer, 7)));
        Assert.Equal(1, length);
        // Whole numbers are aligned to the right, and digits that don't fit are dropped on the
        // left. The returned length still counts all five digits.
        Assert.Equal("345", Show("xxx", buffer => length = FormatNumber(buffer, 12345)));
        Assert.Equal(5, length);
        // Numbers with decimals start on the left, and further decimals are cut off: 123.45
        // becomes 123.4.
        Assert.Equal("123.4  ", Show("       ", buffer => length = FormatNumber(buffer, 123.45f, 1)));
        Assert.Equal(5, length);
        Assert.Equal("0.05m", Show("    m", buffer => FormatNumber(buffer, 0.05f, 2)));
        // The speed always takes three digits and is limited to the range from 0 to 999.
        Assert.Equal(
            ["087 km/h", "000 km/h", "999 km/h"],
            new[] { 87, -5, 1234 }.Select(speed => Show("xxx km/h", buffer => FormatSpeedCounter(buffer, speed, 0)))
        );
    }

    [Fact]
    public void TimeCountersAreWrittenIntoTheLayoutOfATextBuffer()
    {
        // The last three arguments are the positions of minutes, seconds and hundredths. Here
        // 59.995 seconds stay at 59.99, so the display doesn't jump to 60.
        Assert.Equal("00:59.99", Show("xx:xx.xx", buffer => FormatTimeCounter(buffer, Milliseconds(59995), 0, 3, 6)));
        // The hour is left out, as the layout has no place for it.
        Assert.Equal("02:03.04", Show("xx:xx.xx", buffer => FormatTimeCounter(buffer, new TimeSpan(0, 1, 2, 3, 40), 0, 3, 6)));
        Assert.Equal("-00:01.99", Show("xxx:xx.xx", buffer => FormatUnsignedTimeCounter(buffer, -1f, Milliseconds(1999), 0, 1, 4, 7)));
        var tool = new NoAllocStringTool();
        Assert.Equal("00:05.02", Show("xx:xx?xx", buffer => tool.FormatTimeCounterDot(buffer, Milliseconds(5015), 0, 3, 6)));
        // Positions outside of the buffer are skipped.
        Assert.Equal("0", Show("x", buffer => FormatTimeCounter(buffer, Milliseconds(59995), 0, 3, -6)));

        // The last argument is the number of places for the seconds. 65 seconds don't fit into one
        // place and are shown as 9, while the hundredths stay.
        Assert.Equal(
            ["  9.43", " 65.43", "065.43"],
            new[] { 1, 2, 3 }.Select(digits => Show("xxxxxx", buffer => FormatPartialTimeCounter(buffer, Milliseconds(65430), digits)))
        );
        Assert.Equal(
            [" -05.02", "-005.02", "0005.02"],
            new[] { 2, 3, 4 }.Select(digits =>
                Show("xxxxxxx", buffer => FormatUnsignedPartialTimeCounter(buffer, -1f, Milliseconds(5015), digits))
            )
        );
        // A sign value of zero gives a plus. This method shows 5015 milliseconds as 05.01, whereas
        // the static one above gives 05.02.
        Assert.Equal(
            " +05.01",
            Show("xxxxxxx", buffer => Assert.Same(buffer, tool.FormatUnsignedPartialTimeCounter(buffer, 0f, Milliseconds(5015), 2)))
        );
    }

    [Fact]
    public void TimeFormattingAllocatesNothing()
    {
        char[] buffer = "00:00.00".ToCharArray();
        var tool = new NoAllocStringTool();
        // The first run takes care of one-time work such as initialising classes, which would
        // otherwise be counted as allocations.
        Run();
        Assert.Equal(0, Allocations.Of(Run));

        void Run()
        {
            for (int i = 0; i < 100; i++)
            {
                tool.FormatTimeCounterDot(buffer, Milliseconds(i * 977), 0, 3, 6);
                tool.FormatUnsignedPartialTimeCounter(buffer, 1f, Milliseconds(i * 977), 2);
                FormatNumber(buffer, i * 1.5f, 2);
                FormatNumber(buffer, i);
            }
        }
    }
}
