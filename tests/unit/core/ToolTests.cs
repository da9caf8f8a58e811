/*
 * Checks the TGA loader, the program search and the profiling timer through their visible results:
 * pixels, paths and a log line. The tests are independent, but two of them change state shared by
 * the whole process, the PATH variable and the log event, and put it back at the end.
 */
namespace Zorvik.Tests.Core;

public class ToolTests : EngineTest
{
    /// <summary>
    /// Builds the 18-byte header with little-endian sizes, followed by the pixels. Sizes are cast
    /// to a byte, so they must stay below 256.
    /// </summary>
    private static byte[] Picture(int width, int height, int depth, params byte[] pixels) =>
        [.. new byte[12], (byte)width, 0, (byte)height, 0, (byte)depth, 0, .. pixels];

    [Fact]
    public void TgaPicturesAreLoaded()
    {
        // Pixels are stored as blue, green, red, so 255, 0, 0 is blue; without an alpha byte the
        // result is opaque.
        Texture texture = TGALoader.LoadTGA(new MemoryStream(Picture(2, 1, 24, 255, 0, 0, 255, 255, 255)));
        Assert.Equal([new Color32(0, 0, 255, 255), new Color32(255, 255, 255, 255)], texture.GetPixels32());

        string file = Path.Combine(DataFolder, "helmet.tga");
        File.WriteAllBytes(file, Picture(1, 2, 32, 1, 2, 3, 4, 5, 6, 7, 8));
        Assert.Equal([new Color32(3, 2, 1, 4), new Color32(7, 6, 5, 8)], TGALoader.LoadTGA(file).GetPixels32());

        Assert.Equal(
            "TGA texture had non 32/24 bit depth.",
            Assert.Throws<InvalidDataException>(() => TGALoader.LoadTGA(new MemoryStream(Picture(1, 1, 16, 0, 0)))).Message
        );
        // 200 x 200 pixels need 120,000 bytes but only one follows; the next stream ends within
        // the header.
        Assert.Throws<EndOfStreamException>(() => TGALoader.LoadTGA(new MemoryStream(Picture(200, 200, 24, 0))));
        Assert.Throws<EndOfStreamException>(() => TGALoader.LoadTGA(new MemoryStream(new byte[5])));
    }

    [Fact]
    public void ProgramsAreFoundAlongTheSearchPath()
    {
        string before = Environment.GetEnvironmentVariable("PATH")!;
        string tool = Path.Combine(DataFolder, "kivo-tool");
        File.WriteAllText(tool, "");
        // The first folder doesn't exist, so the search must carry on to the second.
        Environment.SetEnvironmentVariable("PATH", $"/nowhere{Path.PathSeparator}{DataFolder}");
        Assert.Equal(tool, WindowsTools.FindExePath("kivo-tool"));
        Assert.Equal(tool, WindowsTools.FindExePath(tool));
        // Null deletes the variable, and the search must then return null instead of throwing.
        Environment.SetEnvironmentVariable("PATH", null);
        Assert.Null(WindowsTools.FindExePath("kivo-tool"));
        Environment.SetEnvironmentVariable("PATH", before);
    }

    [Fact]
    public void PerfTimerLogsItsDuration()
    {
        string line = "";
        void Read(string message, string stackTrace, LogLevel level) => line = message;
        Log.Written += Read;
        using (new SLPerfTimer("Loading"))
            Thread.Sleep(5);
        // Unsubscribes only after the using block, because the timer writes its line when it is
        // disposed.
        Log.Written -= Read;
        Assert.Matches(@"^\[\[PROFILING\]\] Loading : \d+ ms$", line);
    }
}
