using System.Text.RegularExpressions;

namespace Zorvik.Common;

/// <summary>Hides passwords, tokens and keys in texts that leave the device with a log file, and what the player is called on it.</summary>
public static partial class LogSecrets
{
    // Whoever knows a player's login can play as them. "Session" is also an everyday word, so there the quote counts.
    private const string Names =
        """password|passwd|secret|token|api_?key|private_?key|auth_?login|user_?name|session(?:_?id|(?=\\*["']))""";

    // A quoted value ends at its quote, whatever it holds, or with the line. JSON inside JSON has backslashes before its quotes.
    private const string Value =
        $$"""((?:{{Names}})(?:\\*["'])?\s*[:=]\s*)(?:(\\*["']).*?(?:(?<!\\)\2|(?=[\r\n]|$))|[^\s"'&;,}]+)""";

    private const string Header = """((?:authorization|cookies?)(?:\\*["'])?\s*[:=]\s*)[^\r\n]+""";

    /// <summary>Most paths begin with it.</summary>
    private static readonly string _home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    public static string Mask(string text)
    {
        if (_home.Length > 1) text = text.Replace(_home, "~");
        return SecretHeader().Replace(SecretValue().Replace(text, "$1$2***$2"), "$1***");
    }

    [GeneratedRegex(Value, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex SecretValue();

    [GeneratedRegex(Header, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex SecretHeader();
}
