using System.Globalization;
using Vehicle;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Race.Sandbox;

/// <summary>Finds the cars and writes the results for rules that measure AI drivers.</summary>
public static class SandboxRulesHelpers
{
    public static bool IsRacerAI(Racer racer) => racer is { Type: ActorType.RaceAI, Actor.Controller: not null };

    /// <summary>Returns the measured cars. Their order doesn't change during a race.</summary>
    public static List<Racer> GetAiRacers(IRaceMode raceMode) => raceMode.Racers.FindAll(IsRacerAI);

    /// <summary>Finds the racer's best lap time. Returns false if the racer hasn't completed a lap.</summary>
    public static bool TryGetBestLapTime(Racer racer, out float time)
    {
        time = racer.Progression?.BestLapTime ?? float.MaxValue;
        return time != float.MaxValue;
    }

    /// <summary>Returns the default folder for results. The folder's name contains the current time.</summary>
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

    /// <param name="directory">Set to the fallback if that had to be used.</param>
    public static bool TryCreateDirectory(ref string directory, string fallbackDirectory)
    {
        if (TryCreateDirectory(directory))
            return true;
        if (directory == fallbackDirectory)
            return false;
        Log.Info($"The output directory can't be used : {directory}. Using fallback directory : {fallbackDirectory}");
        directory = fallbackDirectory;
        if (TryCreateDirectory(fallbackDirectory))
            return true;
        Log.Info($"Can't use the fallback directory ({fallbackDirectory}) either");
        return false;
    }

    /// <summary>Creates the folder for results, or the default folder if the given one can't be used.</summary>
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

    /// <summary>Returns the path of the written file.</summary>
    public static string WriteFile(string text, string outputDirectory, string fileName)
    {
        string path = Path.Combine(outputDirectory, fileName);
        File.WriteAllText(path, text);
        return path;
    }

    /// <summary>Writes the table to a file named after the race's track.</summary>
    internal static bool TryWriteTable(IRaceMode raceMode, string table, string directory, string defaultName)
    {
        if (!TryChooseDirectory(ref directory, defaultName))
            return false;
        string track = raceMode.GetRace() is { } race
            ? DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.GetTrackName(race.TrackUID)
            : "";
        Log.Info($"Data Saved at: {WriteFile(table, directory, $"{track} sandboxData.csv")}");
        return true;
    }

    /// <summary>Formats a number for spreadsheets, in this machine's culture.</summary>
    internal static string Format(float number) => number.ToString("G7", CultureInfo.CurrentCulture);
}
