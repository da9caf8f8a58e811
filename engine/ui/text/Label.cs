namespace Engine;

/// <summary>Text with formatting tags and inline pictures.</summary>
public class Label : TextGraphic
{
    protected override bool IsRich => true;

    /// <summary>Replaces angle brackets, so that inserted text can't contain formatting tags.</summary>
    public static string WithoutTags(string text) => text.Replace('<', '\u2039').Replace('>', '\u203A');
}
