/*
 * Checks the general helpers for event handlers, dates, byte arrays and text output. Most tests
 * pass literal input and compare the result; those for handlers use Listener objects that are
 * destroyed while still subscribed. The text test also switches the thread's culture for a while
 * and writes to the data folder.
 */
using System.Globalization;
using System.Text;

namespace Zorvik.Tests.Core;

public class UtilsTests : EngineTest
{
    private const string ServerFormat = "dd-MM-yyyy HH:mm:ss.fff";

    /// <summary>
    /// Offers one handler bound to an object that can be destroyed and one static handler without a
    /// target, which must survive the removal.
    /// </summary>
    private sealed class Listener(List<string> calls) : DataAsset
    {
        public Listener()
            : this([]) { }

        public void Hear() => calls.Add(Name);

        public static void HearNothing() { }
    }

    [Fact]
    public void HandlersOfDestroyedObjectsAreRemoved()
    {
        var calls = new List<string>();
        Action? raised = null;
        Assert.False(Utils.IsActionValid(ref raised));

        var listeners = "abcd".Select(name => new Listener(calls) { Name = name.ToString() }).ToArray();
        foreach (Listener listener in listeners)
            raised += listener.Hear;
        raised += Listener.HearNothing;
        // Destroys "a" and "c" while they are subscribed. The check below must drop just these two
        // through the ref parameter, leaving "b", "d" and the static handler.
        EngineObject.DestroyNow(listeners[0]);
        EngineObject.DestroyNow(listeners[2]);

        Assert.True(Utils.IsActionValid(ref raised));
        raised();
        Assert.Equal(["b", "d"], calls);

        // Without the static handler only those of destroyed objects remain, so the check must
        // return false and set the delegate to null.
        raised -= Listener.HearNothing;
        EngineObject.DestroyNow(listeners[1]);
        EngineObject.DestroyNow(listeners[3]);
        Assert.False(Utils.IsActionValid(ref raised));
        Assert.Null(raised);
    }

    [Fact]
    public void IsActionValidAllocatesNothing()
    {
        Action? raised = Listener.HearNothing;
        raised += new Listener([]).Hear;
        // Called once before measuring, so that work done only on a first call isn't counted.
        Utils.IsActionValid(ref raised);
        Assert.Equal(
            0,
            Allocations.Of(() =>
            {
                for (int i = 0; i < 100; i++)
                    Utils.IsActionValid(ref raised);
            })
        );
    }

    /// <summary>
    /// The day comes first, so 05-03 is 5 March. The format must match exactly: a leading space
    /// already leads to the epoch. A parsed UTC date ends in Z, but the fallback doesn't, as its
    /// kind is unspecified.
    /// </summary>
    [Theory]
    [InlineData("05-03-2019 14:07:09.120", "2019-03-05T14:07:09.1200000", "2019-03-05T14:07:09.1200000Z")]
    [InlineData("2019-03-05", "1970-01-01T00:00:00.0000000", "1970-01-01T00:00:00.0000000")]
    [InlineData(" 05-03-2019 14:07:09.120", "1970-01-01T00:00:00.0000000", "1970-01-01T00:00:00.0000000")]
    [InlineData(null, "1970-01-01T00:00:00.0000000", "1970-01-01T00:00:00.0000000")]
    public void ServerDatesAreParsedOrReplacedByTheEpoch(string? text, string expected, string expectedUtc)
    {
        Assert.Equal(expected, Utils.TryParseDate(text, ServerFormat, CultureInfo.InvariantCulture).ToString("O"));
        Assert.Equal(expectedUtc, Utils.TryParseDateUTC(text, ServerFormat, CultureInfo.InvariantCulture).ToString("O"));
    }

    /// <summary>
    /// Four dashes are two separators with an empty piece between them. A separator at the start or
    /// end also yields an empty piece.
    /// </summary>
    [Theory]
    [InlineData("a--b----c", "a|b||c")]
    [InlineData("--a", "|a")]
    [InlineData("a--", "a|")]
    [InlineData("abc", "abc")]
    public void BytesAreSplitAtTheSeparator(string source, string pieces) =>
        Assert.Equal(
            pieces,
            string.Join('|', Utils.Separate(Encoding.ASCII.GetBytes(source), "--"u8.ToArray()).Select(Encoding.ASCII.GetString))
        );

    [Fact]
    public void BytesBeyondTheEndOfAnArrayNeverMatch()
    {
        byte[] bytes = [1, 2, 3];
        Assert.True(Utils.Equals(bytes, [2, 3], 1));
        // Comparing starts at index 2, where 3 matches but 4 would lie past the end. That must
        // give false, not an exception, as must a start equal to the length.
        Assert.False(Utils.Equals(bytes, [3, 4], 2));
        Assert.False(Utils.Equals(bytes, [1], 3));
    }

    [Fact]
    public void NumbersVectorsAndCurvesAreWrittenAsText()
    {
        CultureInfo culture = CultureInfo.CurrentCulture;
        // Makes 1.5 come out with a point whatever the machine's language is.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        // The second round must replace the file of the first, or there would be sixteen lines. No
        // folder is created here, so CreateTextWriter has to do it.
        for (int i = 0; i < 2; i++)
        {
            using StreamWriter writer = Utils.CreateTextWriter("desc.txt", Path.Combine(DataFolder, "a", "b"));
            Utils.Write(writer, "Mass", 1.5f, " Kg");
            Utils.Write(writer, "Size", new Vector3(1f, 2.5f, 3f));
            Utils.Write(writer, "Torque", new AnimationCurve(new Keyframe(0f, 2f)) { PostWrapMode = WrapMode.Loop });
        }
        // Restored before the comparison, so a mismatch in the file can't leave the culture
        // changed.
        CultureInfo.CurrentCulture = culture;
        Assert.Equal(
            [
                "Mass: 1.5 Kg",
                "Size: x: 1, y: 2.5, z: 3",
                "----- Start Torque -----",
                "Key 0: Time: 0",
                "Key 0: Value: 2",
                "PostWrapMode: Loop",
                "PreWrapMode: Default",
                "------ End Torque ------",
            ],
            File.ReadAllLines(Path.Combine(DataFolder, "a", "b", "desc.txt"))
        );
    }
}
