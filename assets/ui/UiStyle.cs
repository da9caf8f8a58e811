namespace Zorvik.Assets.Ui;

/// <summary>Colours, fonts and measures of all screens, for a canvas of 1920 x 1080 units.</summary>
public static class UiStyle
{
    /// <summary>Slant of panels and buttons in degrees.</summary>
    public const float Slant = 12f;

    public const float Width = 1920f, Height = 1080f, Gap = 24f, SmallGap = 12f, Margin = 72f;
    public const float ButtonHeight = 76f, RowHeight = 64f, FactHeight = 52f;
    public const float ButtonWidth = 340f, AnswerWidth = 290f, DialogWidth = 1000f, WindowWidth = 1240f, WindowHeight = 760f;

    /// <summary>Opacity of the shade behind a screen.</summary>
    public const float SideShade = 0.55f, DialogShade = 0.72f, PageShade = 0.94f;

    /// <summary>Duration of a menu's fade in or out.</summary>
    public const float FadeSeconds = 0.15f;

    /// <summary>Duration in which a list scrolls to an item.</summary>
    public const float GlideSeconds = 0.2f;

    public static readonly Color
        Ink = Color.FromHex(0x0B1020), Panel = Color.FromHex(0x141B31, 0.92f),
        Raised = Color.FromHex(0x232D4D), Line = Color.FromHex(0x3A466E),
        Text = Color.FromHex(0xF7F8FC), Muted = Color.FromHex(0x9AA6C8),
        Accent = Color.FromHex(0xF2432F), AccentBright = Color.FromHex(0xFF6A4D), Gold = Color.FromHex(0xFFC23D),
        Good = Color.FromHex(0x3DD68C), Sky = Color.FromHex(0x38B6E8);

    // Only use the heaviest weight of Inter Display. In Debian's version, half of the slanted K is missing in the other weights.
    public static readonly Font
        Display = Font.Make("Inter Display, Inter", 900, slanted: true, letterSpacing: -0.01f),
        Strong = Font.Make("Inter", 800, slanted: true, letterSpacing: -0.015f),
        Body = Font.Make("Inter", 500),
        Digits = Font.Make("Inter", 800, slanted: true, letterSpacing: -0.015f, equalDigits: true);

    /// <summary>`Heading` is for the titles of panels, and `Action` for buttons.</summary>
    public static readonly TypeStyle
        Title = new(Display, 84f), WindowTitle = new(Display, 56f), Heading = new(Strong, 40f), Action = new(Strong, 30f),
        Plain = new(Body, 26f), Small = new(Body, 21f), Number = new(Digits, 34f);
}

public sealed record TypeStyle(Font Font, float Size);
