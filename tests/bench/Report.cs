using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zorvik.Benchmarks;

/// <summary>Prints a benchmark's figures, and how much each has changed since the last run. The last figures are stored beside the program.</summary>
internal static class Report
{
    private static readonly JsonSerializerOptions _options = new()
    {
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        WriteIndented = true,
    };

    public static void Print(string benchmark, IEnumerable<Figure> figures)
    {
        List<Figure> last = ReadLast(benchmark);
        var printed = new List<Figure>();
        foreach (Figure figure in figures)
        {
            string change = "";
            // Some names occur several times, always in the same order.
            int match = last.FindIndex(other => other.Name == figure.Name);
            if (match >= 0)
            {
                change = DescribeChange(last[match].Value, figure.Value);
                last.RemoveAt(match);
            }
            Console.WriteLine(
                string.Create(CultureInfo.InvariantCulture, $"{figure.Name, -66} {change, 7} {figure.Value, 12:0.###} {figure.Unit}")
            );
            printed.Add(figure);
        }
        SafeFile.Write(GetNewFile(benchmark), JsonSerializer.SerializeToUtf8Bytes(printed, _options));
    }

    /// <summary>Compares the next run to this one. Called at the end, so that a run that was interrupted changes nothing.</summary>
    public static void Keep(IEnumerable<string> benchmarks)
    {
        foreach (string benchmark in benchmarks)
            SafeFile.Replace(GetNewFile(benchmark), GetLastFile(benchmark));
    }

    private static string GetLastFile(string benchmark) => Path.Combine(AppContext.BaseDirectory, "figures", $"{benchmark}.json");

    private static string GetNewFile(string benchmark) => $"{GetLastFile(benchmark)}.new";

    private static List<Figure> ReadLast(string benchmark)
    {
        string file = GetLastFile(benchmark);
        if (!File.Exists(file))
            return [];
        try
        {
            return JsonSerializer.Deserialize<List<Figure>>(File.ReadAllBytes(file), _options) ?? [];
        }
        catch (JsonException)
        {
            Console.WriteLine($"The last figures of {benchmark} are damaged. The next run has new ones to compare with.");
            return [];
        }
    }

    private static string DescribeChange(double before, double now)
    {
        if (now == before)
            return "same";
        if (before == 0.0)
            return "was 0";
        double change = (now - before) / Math.Abs(before);
        return change.ToString("+0%;-0%;same", CultureInfo.InvariantCulture);
    }
}
