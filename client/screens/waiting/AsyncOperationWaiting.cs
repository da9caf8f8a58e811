/// <summary>Position of the icon on the screen.</summary>
public enum IconPosition
{
    Center = 0,
    TopRight = 1,
    TopLeft = 2,
    BottomRight = 3,
    BottomLeft = 4,

    /// <summary>No icon. Input may still be blocked.</summary>
    Invisible = 5,
}

/// <summary>
/// An indicator for a slow operation. The caller must remove the indicator with <see cref="AsyncOperationWaitingManager.RemoveWaiter"/>.
/// </summary>
public sealed class AsyncOperationWaiting
{
    /// <summary>The displayed icon; null until the indicator is displayed.</summary>
    public Image? LoadingIcon { get; set; }
    public IconPosition IconPosition { get; set; }

    /// <summary>The icon is centred on this rectangle. If it is null, <see cref="IconPosition"/> applies.</summary>
    public UiRect? TargetTransform { get; set; }
    public Button[]? ButtonsToDisable { get; set; }

    /// <summary>One per button, set when the indicator is displayed.</summary>
    public CanvasGroup[]? ButtonsCanvasGroup { get; set; }

    /// <summary>Whether all input is blocked.</summary>
    public bool IsModal { get; set; }

    /// <summary>Whether the screen is dimmed.</summary>
    public bool UseAlpha { get; set; }

    /// <summary>Whether the indicator has already been displayed or removed. False while it waits to be displayed.</summary>
    public bool IsInit { get; set; }

    /// <summary>The context that blocks keys for the screens below; null if there is none.</summary>
    internal MenuContext? Context { get; set; }
}
