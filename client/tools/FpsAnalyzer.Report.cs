using System.Globalization;
using System.Text;
using VSyncMode = Zorvik.Graphics.IGraphicsQualityProfile.VSyncMode;

// The report about a race.
public sealed partial class FpsAnalyzer
{
    private static readonly string FOLDER = "Benchmarks";
    private static readonly string[] FPS_RANGES_LABELS =
    [
        "0-10 fps : ",
        "10-20 fps : ",
        "20-30 fps : ",
        "30-40 fps : ",
        "40-50 fps : ",
        "50-60 fps : ",
        "60+ fps : ",
    ];

    private static VSyncMode VSync => (VSyncMode)QualitySettings.VSyncCount;

    /// <summary>Writes the report to the log and to a file of its own.</summary>
    public void WriteLog()
    {
        DateTime now = ZorvikTime.UtcNow;
        string report = MakeReport(now);
        Log.Info(report);
        try
        {
            string path = FileManager.GetPersistentDataFilePath(FOLDER, GenerateFileName(Device.Model, now));
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.AppendAllText(path, report);
            Logger.Log(nameof(FpsAnalyzer), $"Benchmark log saved in : {path}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(FpsAnalyzer), $"Error while writing the benchmark log : {error.Message}", error);
        }
    }

    /// <summary>Returns the name of the report file. Characters that are invalid in file names become underscores.</summary>
    internal string GenerateFileName(string model, DateTime now) =>
        string.Join(
            '_',
            string.Create(
                    CultureInfo.InvariantCulture,
                    $"{model}_{now.Year}-{now.Month}-{now.Day}_{now.Hour}-{now.Minute}-{now.Second}_{ToWholeNumber(_minFps)}-{ToWholeNumber(_averageFps)}-{ToWholeNumber(_maxFps)}.txt"
                )
                .Split(Path.GetInvalidFileNameChars())
        );

    /// <summary>Returns a frame rate as a whole number, or 0 before the first measurement.</summary>
    private int ToWholeNumber(float rate) => _ticks == 0 ? 0 : (int)rate;

    private string MakeReport(DateTime now)
    {
        var text = new StringBuilder();
        text.Append($"Date : {now.Date}\n")
            .Append($"Time : {now.TimeOfDay}\n")
            .Append($"Race : {_raceMode?.GetRace()?.GetName() ?? "none"}\n");
        text.Append("\nSYSTEM SPECS : \n").Append($"Device name : {Environment.MachineName}\n").Append($"Model : {Device.Model}\n");
        text.Append($"CPU : {Device.ProcessorCount} {Device.ProcessorName}\n").Append($"CPU frequency : {Device.ProcessorMegahertz} Mhz\n");
        text.Append($"System memory : {Device.MemoryMegabytes} mb\n").Append($"Graphics API : {GraphicsCard.Api}\n");
        text.Append($"Graphics device vendor : {GraphicsCard.Vendor}\n")
            .Append($"Graphics memory : {GraphicsCard.MemoryMegabytes} mb\n")
            .Append($"VSync mode : {VSync}\n");
        text.Append("\nPERFS : \n")
            .Append($"Average : {Write(_averageFps)} fps\n")
            .Append($"Min : {Write(_ticks == 0 ? 0f : _minFps)} fps\n");
        text.Append($"Max : {Write(_ticks == 0 ? 0f : _maxFps)} fps\n").Append($"Total time : {Write(_timeSampled)} sec\n");
        for (FpsRange range = 0; range < FpsRange._count; range++)
            text.Append($"{FPS_RANGES_LABELS[(int)range]}{Write(GetRatio(range) * 100f)} %\n");
        return text.ToString();
    }
}
