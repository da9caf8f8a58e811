namespace Engine;

/// <summary>Text whose tags change colour, size and height, and put pictures between the letters.</summary>
public class Label : TextGraphic
{
    protected override bool IsRich => true;

    /// <summary>Takes the meaning from tags in words from outside, such as names, within a text that has tags of its own.</summary>
    public static string WithoutTags(string text) => text.Replace('<', '\u2039').Replace('>', '\u203A');
}
