namespace Engine;

/// <summary>Text with formatting tags and inline pictures.</summary>
public class Label : TextGraphic
{
    protected override bool IsRich => true;

    /// <summary>Replaces the brackets of tags in external text, such as names, before it is inserted into rich text.</summary>
    public static string WithoutTags(string text) => text.Replace('<', '\u2039').Replace('>', '\u203A');
}
