/// <summary>Where on the screen the icon of a wait turns.</summary>
public enum IconPosition
{
    Center = 0,
    TopRight = 1,
    TopLeft = 2,
    BottomRight = 3,
    BottomLeft = 4,

    /// <summary>Presses may be kept back all the same.</summary>
    Invisible = 5,
}

/// <summary>One wait for something slow. Whoever began it hands it back to the manager in the end.</summary>
public sealed class AsyncOperationWaiting
{
    /// <summary>None before the wait is shown.</summary>
    public Image? LoadingIcon { get; set; }
    public IconPosition IconPosition { get; set; }

    /// <summary>The icon turns in the middle of this; null for the whole screen.</summary>
    public UiRect? TargetTransform { get; set; }
    public Button[]? ButtonsToDisable { get; set; }

    /// <summary>One for each button, once the wait is shown.</summary>
    public CanvasGroup[]? ButtonsCanvasGroup { get; set; }

    /// <summary>Nothing can be pressed meanwhile.</summary>
    public bool IsModal { get; set; }

    /// <summary>The screen is dimmed.</summary>
    public bool UseAlpha { get; set; }

    /// <summary>The wait has been shown, or was over before.</summary>
    public bool IsInit { get; set; }

    /// <summary>What keeps the keys from the screens below on behalf of this wait.</summary>
    internal MenuContext? Context { get; set; }
}
