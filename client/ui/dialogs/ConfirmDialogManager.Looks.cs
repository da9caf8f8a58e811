namespace MessageBoard;

// What the board asks about its look.
public sealed partial class ConfirmDialogManager
{
    private const string Sprites = "Kivo/Sprites/MessageBoard/";

    private static readonly Dictionary<ButtonBackground, (string Normal, string Pressed)> _buttonBackgrounds = new()
    {
        [ButtonBackground.Default] = ("", ""),
    };

    private static readonly Dictionary<BodyIcon, string> _bodyIcons = new()
    {
        [BodyIcon.None] = "",
        [BodyIcon.Alert] = "Kivo_Settings",
        [BodyIcon.Info] = "Kivo_Info",
        [BodyIcon.KivoTickets] = "Kivo_Tickets",
        [BodyIcon.KivoResourcePoints] = "Kivo_ResourcePoints",
    };

    public static int GetLeftPadding(ButtonBackground background) => 0;

    public static bool IsButtonVisible(MessageBoardButton button) =>
        (button.Visibility & (PlatformVisibility.Standalone | PlatformVisibility.Everything)) != 0;

    // None keeps what is there; empty, with a warning, means that nobody has drawn it.

    public static string? GetButtonBackgroundSpritePath(ButtonBackground background) =>
        FindBackground(background, "normal", static known => known.Normal);

    public static string? GetButtonBackgroundPressedSpritePath(ButtonBackground background) =>
        FindBackground(background, "pressed", static known => known.Pressed);

    public static string? GetBodyIconSpritePath(BodyIcon icon) => icon == BodyIcon.None ? null
        : _bodyIcons.TryGetValue(icon, out string? name) ? $"{Sprites}BodyIcons/{name}" : Miss("No body icon path found for icon : ", icon);

    private static string? FindBackground(ButtonBackground background, string state, Func<(string Normal, string Pressed), string> choose)
    {
        if (background == ButtonBackground.Default) return null;
        return _buttonBackgrounds.TryGetValue(background, out (string, string) known) ? $"{Sprites}ButtonBackgrounds/{choose(known)}"
            : Miss($"No background sprite ({state}) path found for background : ", background);
    }

    private static string Miss(string message, Enum kind)
    {
        Logger.LogWarning(nameof(ConfirmDialogManager), message + kind);
        return "";
    }
}
