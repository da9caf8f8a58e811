using System.Globalization;
using Vehicle;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Race.Sandbox;

/// <summary>What rules that measure have in common: who is measured, and where results go.</summary>
public static class SandboxRulesHelpers
{
    public static bool IsRacerAI(Racer racer) => racer is { Type: ActorType.RaceAI, Actor.Controller: not null };

    /// <summary>The measured cars, always in this order.</summary>
    public static List<Racer> GetAiRacers(IRaceMode raceMode) => raceMode.Racers.FindAll(IsRacerAI);

    /// <summary>The racer's best lap; false for who has driven none.</summary>
    public static bool TryGetBestLapTime(Racer racer, out float time)
    {
        time = racer.Progression?.BestLapTime ?? float.MaxValue;
        return time != float.MaxValue;
    }

    /// <summary>The folder for results in the game's own folder, one for each minute.</summary>
    public static string GetDefaultDirectory(string directoryName) =>
        Path.Combine(Device.PersistentFolder, directoryName, DateTime.UtcNow.ToString("d-M-yyyy - H-m", CultureInfo.InvariantCulture));

    public static bool TryCreateDirectory(string directory)
    {
        try
        {
            Directory.CreateDirectory(directory);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            return false;
        }
    }

    /// <param name="directory">Is the other one afterwards, if that had to serve.</param>
    public static bool TryCreateDirectory(ref string directory, string fallbackDirectory)
    {
        if (TryCreateDirectory(directory)) return true;
        if (directory == fallbackDirectory) return false;
        Log.Info($"The output directory can't be used : {directory}. Using fallback directory : {fallbackDirectory}");
        directory = fallbackDirectory;
        if (TryCreateDirectory(fallbackDirectory)) return true;
        Log.Info($"Can't use the fallback directory ({fallbackDirectory}) either");
        return false;
    }

    /// <summary>Finds a place for results. Without a folder of their own they go to the default one.</summary>
    public static bool TryChooseDirectory(ref string directory, string defaultName)
    {
        string fallback = GetDefaultDirectory(defaultName);
        if (directory.Length == 0)
        {
            directory = fallback;
            Log.Info($"Using a default path : {fallback}");
        }
        return TryCreateDirectory(ref directory, fallback);
    }

    /// <summary>Answers the whole path.</summary>
    public static string WriteFile(string text, string outputDirectory, string fileName)
    {
        string path = Path.Combine(outputDirectory, fileName);
        File.WriteAllText(path, text);
        return path;
    }

    /// <summary>Named after the race's track.</summary>
    internal static bool TryWriteTable(IRaceMode raceMode, string table, string directory, string defaultName)
    {
        if (!TryChooseDirectory(ref directory, defaultName)) return false;
        string track = raceMode.GetRace() is { } race ? DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.GetTrackName(race.TrackUID) : "";
        Log.Info($"Data Saved at: {WriteFile(table, directory, $"{track} sandboxData.csv")}");
        return true;
    }

    /// <summary>Writes a number as the sheets of this machine expect it.</summary>
    internal static string Format(float number) => number.ToString("G7", CultureInfo.CurrentCulture);
}
