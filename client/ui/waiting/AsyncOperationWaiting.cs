/// <summary>Where on the screen the icon of a wait turns.</summary>
public enum IconPosition
{
    Center = 0,
    TopRight = 1,
    TopLeft = 2,
    BottomRight = 3,
    BottomLeft = 4,
    Invisible = 5,
}

/// <summary>One wait for something slow. Whoever began it hands it back to the manager in the end.</summary>
public sealed class AsyncOperationWaiting
{
    internal Image? LoadingIcon { get; set; }
    internal IconPosition IconPosition { get; init; }

    /// <summary>The icon turns in the middle of this; null for the whole screen.</summary>
    internal UiRect? TargetTransform { get; init; }
    internal Button[] ButtonsToDisable { get; init; } = [];

    /// <summary>Nothing can be pressed meanwhile.</summary>
    internal bool IsModal { get; init; }

    /// <summary>The screen is dimmed.</summary>
    internal bool UseAlpha { get; init; }
}
