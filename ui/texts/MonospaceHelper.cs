/// <summary>Tags that give all characters the same width, for numbers that change.</summary>
public static class MonospaceHelper
{
    /// <summary>Width of a character as a fraction of the font size.</summary>
    public const float MONO_SPACE_RATIO = 0.5f;
    public const string END_MONO_SPACE = "</mspace>";

    public static float ComputeSpacing(Label text) => ComputeSpacing(text.FontSize);

    public static float ComputeSpacing(float fontSize) => MONO_SPACE_RATIO * fontSize;

    public static string Begin(Label text) => Begin(text.FontSize);

    public static string Begin(float fontSize) => $"<mspace={ComputeSpacing(fontSize)}>";

    public static string End() => END_MONO_SPACE;
}
