using System.Text.RegularExpressions;

namespace Zorvik.Common;

/// <summary>Masks passwords, tokens, keys and the user's home folder in texts that leave the device with a log file.</summary>
public static partial class LogSecrets
{
    // Logins are masked too, because a login is enough to play as its owner. "Session" alone is also an everyday word, so it only matches before a
    // quote.
    private const string Names =
        """password|passwd|secret|token|api_?key|private_?key|auth_?login|user_?name|session(?:_?id|(?=\\*["']))""";

    // A quoted value ends at its closing quote or with the line. JSON inside JSON has backslashes before its quotes.
    private const string Value = $$"""((?:{{Names}})(?:\\*["'])?\s*[:=]\s*)(?:(\\*["']).*?(?:(?<!\\)\2|(?=[\r\n]|$))|[^\s"'&;,}]+)""";

    private const string Header = """((?:authorization|cookies?)(?:\\*["'])?\s*[:=]\s*)[^\r\n]+""";

    /// <summary>Replaced by "~", because the path of the home folder contains the name of the user.</summary>
    private static readonly string _home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    public static string Mask(string text)
    {
        if (_home.Length > 1)
            text = text.Replace(_home, "~");
        return SecretHeader().Replace(SecretValue().Replace(text, "$1$2***$2"), "$1***");
    }

    [GeneratedRegex(Value, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex SecretValue();

    [GeneratedRegex(Header, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex SecretHeader();
}
