using System.Text.RegularExpressions;

namespace Zorvik.Common;

/// <summary>Hides passwords, tokens and keys in texts that leave the device with a log file.</summary>
public static partial class LogSecrets
{
    public static string Mask(string text) => Secret().Replace(text, "$1***");

    [GeneratedRegex("""((?:password|passwd|secret|token|cookie|authorization|api_?key|private_?key|session_?id)["']?\s*[:=]\s*(?:Bearer\s+|Basic\s+)?["']?)[^\s"'&;,}]+""", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Secret();
}
