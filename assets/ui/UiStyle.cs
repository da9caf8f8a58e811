namespace Zorvik.Assets.Ui;

/// <summary>Colours, fonts and measures of all screens, for a canvas of 1920 x 1080 units.</summary>
public static class UiStyle
{
    /// <summary>Slant of panels and buttons in degrees.</summary>
    public const float Slant = 12f;

    public const float Width = 1920f;
    public const float Height = 1080f;
    public const float Gap = 24f;
    public const float SmallGap = 12f;
    public const float Margin = 72f;
    public const float ButtonHeight = 76f;
    public const float RowHeight = 64f;
    public const float FactHeight = 52f;
    public const float ButtonWidth = 340f;
    public const float AnswerWidth = 290f;
    public const float DialogWidth = 1000f;
    public const float WindowWidth = 1240f;
    public const float WindowHeight = 760f;

    // Opacity of the shade behind a screen.
    public const float SideShade = 0.55f;
    public const float DialogShade = 0.72f;
    public const float PageShade = 0.94f;

    /// <summary>Duration of a menu's fade in or out.</summary>
    public const float FadeSeconds = 0.15f;

    /// <summary>Duration in which a list scrolls to an item.</summary>
    public const float GlideSeconds = 0.2f;

    public static readonly Color Ink = Color.FromHex(0x0B1020);
    public static readonly Color Panel = Color.FromHex(0x141B31, 0.92f);
    public static readonly Color Raised = Color.FromHex(0x232D4D);
    public static readonly Color Line = Color.FromHex(0x3A466E);
    public static readonly Color Text = Color.FromHex(0xF7F8FC);
    public static readonly Color Muted = Color.FromHex(0x9AA6C8);
    public static readonly Color Accent = Color.FromHex(0xF2432F);
    public static readonly Color AccentBright = Color.FromHex(0xFF6A4D);
    public static readonly Color Gold = Color.FromHex(0xFFC23D);
    public static readonly Color Good = Color.FromHex(0x3DD68C);
    public static readonly Color Sky = Color.FromHex(0x38B6E8);

    // Only use the heaviest weight of Inter Display. In Debian's version, half of the slanted K is missing in the other weights.
    public static readonly Font Display = Font.Make("Inter Display, Inter", 900, slanted: true, letterSpacing: -0.01f);
    public static readonly Font Strong = Font.Make("Inter", 800, slanted: true, letterSpacing: -0.015f);
    public static readonly Font Body = Font.Make("Inter", 500);
    public static readonly Font Digits = Font.Make("Inter", 800, slanted: true, letterSpacing: -0.015f, equalDigits: true);

    // `Heading` is for the titles of panels, and `Action` for buttons.
    public static readonly TypeStyle Title = new(Display, 84f);
    public static readonly TypeStyle WindowTitle = new(Display, 56f);
    public static readonly TypeStyle Heading = new(Strong, 40f);
    public static readonly TypeStyle Action = new(Strong, 30f);
    public static readonly TypeStyle Plain = new(Body, 26f);
    public static readonly TypeStyle Small = new(Body, 21f);
    public static readonly TypeStyle Number = new(Digits, 34f);
}

public sealed record TypeStyle(Font Font, float Size);
