/// <summary>Temporarily tints the controls of developer panels: their backgrounds and their texts.</summary>
public static class InspectorColors
{
    /// <summary>
    /// Holds the color from before the push, and has meaning only while IsBackgroundColorPushed is
    /// true.
    /// </summary>
    private static Color _savedBackground = Color.White;
    private static Color _savedText = Color.White;

    /// <summary>
    /// Runs before the first use of the class, so the handler is in place before any push. It
    /// restores colors that are still pushed when the game loop ends.
    /// </summary>
    static InspectorColors() => GameLoop.Ended += PopAllColors;

    public static bool IsBackgroundColorPushed { get; private set; }
    public static bool IsTextColorPushed { get; private set; }

    public static void PushBackgroundColor(Color color)
    {
        // There is one saved color, not a stack. If white is saved and red is pushed, a second
        // push would save red, and the pop could no longer restore white.
        if (IsBackgroundColorPushed)
        {
            Logger.LogError(
                nameof(InspectorColors),
                "A BACKGROUND color has already been pushed. You probably forgot to pop the background color."
            );
            return;
        }
        _savedBackground = DeveloperOverlay.BackgroundColor;
        DeveloperOverlay.BackgroundColor = color;
        IsBackgroundColorPushed = true;
    }

    public static void PopBackgroundColor()
    {
        // Without a push this does nothing, so PopAllColors can call it in any state.
        if (IsBackgroundColorPushed)
        {
            DeveloperOverlay.BackgroundColor = _savedBackground;
            IsBackgroundColorPushed = false;
        }
    }

    public static void PushTextColor(Color color)
    {
        // Refuses a second push for the same reason as the background, but the two colors are
        // independent and can be pushed together.
        if (IsTextColorPushed)
        {
            Logger.LogError(nameof(InspectorColors), "A TEXT color has already been pushed. You probably forgot to pop the text color.");
            return;
        }
        _savedText = DeveloperOverlay.ContentColor;
        DeveloperOverlay.ContentColor = color;
        IsTextColorPushed = true;
    }

    public static void PopTextColor()
    {
        if (IsTextColorPushed)
        {
            DeveloperOverlay.ContentColor = _savedText;
            IsTextColorPushed = false;
        }
    }

    public static void PopAllColors()
    {
        PopTextColor();
        PopBackgroundColor();
    }
}
