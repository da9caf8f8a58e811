using System.Collections;
using System.Text;

namespace Zorvik.Common.Tools;

/// <summary>Writes log lines with the name of a class. Debug mode writes more of them.</summary>
public sealed class BasicLogger(string tagName, bool debugMode)
{
    private const string FirstLine = "Dictionary values *****************************";
    private const string LastLine = "***************************************";

    public void Debug(string message, bool isHighlighted)
    {
        if (!debugMode)
            return;
        message += " (Set debug mode to false if you do not want this message)";
        if (isHighlighted)
            Logger.LogWarning(tagName, message);
        else
            Logger.Log(tagName, message);
    }

    /// <summary>Writes the message in every mode.</summary>
    public void Verbose(string message) => Logger.Log(tagName, message);

    public void Warning(string message)
    {
        if (debugMode)
            Logger.LogWarning(tagName, message);
    }

    /// <summary>Writes the error in every mode.</summary>
    public void Error(string message) => Logger.LogError(tagName, message);

    /// <summary>Returns the entries as a block of lines for a log.</summary>
    public static string LogDictionnaryAsString(IDictionary<string, object?> dictionary)
    {
        var text = new StringBuilder(FirstLine);
        foreach ((string key, object? value) in dictionary)
            text.Append(Environment.NewLine).Append(">>> ").Append(key).Append(": ").Append(Describe(value));
        return text.Append(Environment.NewLine).Append(LastLine).ToString();

        static string? Describe(object? value) =>
            value switch
            {
                IDictionary<string, object?> inner => LogDictionnaryAsString(inner),
                IList list => string.Concat(list.Cast<object?>().Select(static element => $"{element},")),
                _ => value?.ToString(),
            };
    }
}
