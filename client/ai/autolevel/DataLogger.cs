using System.Diagnostics;

/// <summary>Writes values to text files, for tuning the game. Only builds with the symbol DATA_ANALYSIS write them.</summary>
public sealed class DataLogger : TrueSingleton<DataLogger>
{
    private const string Symbol = "DATA_ANALYSIS";
    private const string DefaultFileName = "log";
    private const string DefaultExtension = ".txt";

    /// <summary>The folder for logs, in the working directory.</summary>
    internal static readonly string Folder = $"DataAnalysis{Path.DirectorySeparatorChar}";

    [Conditional(Symbol)]
    public void LogValue<T>(T value) => Write(value, DefaultFileName, DefaultExtension);

    [Conditional(Symbol)]
    public void LogValue<T>(T value, string filename) => Write(value, filename, DefaultExtension);

    [Conditional(Symbol)]
    public void LogValue<T>(T value, string filename, string ext) => Write(value, filename, ext);

    [Conditional(Symbol)]
    public void LogValues<T>(T[] values, string filename) => WriteAll(values, filename);

    internal static void WriteAll<T>(T[] values, string filename) =>
        Write(string.Concat(values.Select(static value => $"{value},")), filename, DefaultExtension);

    private static void Write<T>(T value, string filename, string ext)
    {
        Directory.CreateDirectory(Folder);
        File.AppendAllText($"{Folder}{filename}{ext}", $"{value}{Environment.NewLine}");
    }
}
