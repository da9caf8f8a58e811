using System.Text.RegularExpressions;

namespace Zorvik.Common;

/// <summary>Hides passwords, tokens and keys in texts that leave the device with a log file.</summary>
public static partial class LogSecrets
{
    private const string Value = """((?:password|passwd|secret|token|api_?key|private_?key|session_?id)["']?\s*[:=]\s*["']?)[^\s"'&;,}]+""";
    private const string Header = """((?:authorization|cookie)["']?\s*[:=]\s*)[^\r\n]+""";

    public static string Mask(string text) => SecretHeader().Replace(SecretValue().Replace(text, "$1***"), "$1***");

    [GeneratedRegex(Value, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex SecretValue();

    [GeneratedRegex(Header, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex SecretHeader();
}
