using Zorvik.UI;

namespace MessageBoard;

// The sprites and texts that the message board requests for a dialog.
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

    // These methods return null for the default background and for no icon. Unknown values have an empty path.

    public static string? GetButtonBackgroundSpritePath(ButtonBackground background) =>
        FindBackground(background, "normal", static paths => paths.Normal);

    public static string? GetButtonBackgroundPressedSpritePath(ButtonBackground background) =>
        FindBackground(background, "pressed", static paths => paths.Pressed);

    public static string? GetBodyIconSpritePath(BodyIcon icon)
    {
        if (icon == BodyIcon.None)
            return null;
        return _bodyIcons.TryGetValue(icon, out string? name)
            ? $"{Sprites}BodyIcons/{name}"
            : LogMissing("No body icon path found for icon : ", icon);
    }

    /// <summary>Sets the texts of the board and fills in their placeholders.</summary>
    internal static void Fill(UIMessageBoard board, MessageBoardDialogContainer container)
    {
        UnlocalizedDialogContainer? plain = container.Plain;
        if (board.LocTextTitle is { } title)
        {
            Say(title, plain?.BodyTitle);
            title.SceneObject.SetActive((plain?.BodyTitle ?? container.Dialog.LocalizedTitle.Identifier).Length > 0);
        }
        if (board.LocTextBody is { } body)
            Say(body, plain?.BodyMessage);
        string[] words = plain is null ? [] : [.. plain.Buttons.Select(static button => button.Text)];
        for (int i = 0; i < board.DialogButtons.Count; i++)
        {
            UIMessageBoardButton slot = board.DialogButtons[i];
            if (slot.LocalizedText is { } text)
                Say(text, null);
            if (i >= words.Length)
                continue;
            if (slot.LocalizedText is { } covered)
                covered.Enabled = false;
            slot.SetUnlocalizedText(words[i]);
        }
        foreach ((DialogTextPart part, string placeholder, string text) in container.Data.Replacements)
        {
            if (part == DialogTextPart.Title)
                board.LocTextTitle?.AddReplacementString(placeholder, text);
            else if (part == DialogTextPart.Body)
                board.LocTextBody?.AddReplacementString(placeholder, text);
            else
                foreach (UIMessageBoardButton slot in board.DialogButtons)
                    slot.LocalizedText?.AddReplacementString(placeholder, text);
        }
        if (container.Data.BodyIconOverride is { } icon)
            board.SetBodyIcon(icon);

        static void Say(LocalizedRichText text, string? plain)
        {
            text.ClearReplacementStrings();
            text.Enabled = plain is null;
            if (plain is not null)
                text.GetLabel()!.Text = plain;
        }
    }

    private static string? FindBackground(ButtonBackground background, string state, Func<(string Normal, string Pressed), string> choose)
    {
        if (background == ButtonBackground.Default)
            return null;
        return _buttonBackgrounds.TryGetValue(background, out (string, string) paths)
            ? $"{Sprites}ButtonBackgrounds/{choose(paths)}"
            : LogMissing($"No background sprite ({state}) path found for background : ", background);
    }

    private static string LogMissing(string message, Enum kind)
    {
        Logger.LogWarning(nameof(ConfirmDialogManager), message + kind);
        return "";
    }
}
