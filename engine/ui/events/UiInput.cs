namespace Engine;

/// <summary>The state of a finger for input modules.</summary>
public struct UiTouch
{
    public int Id;
    public Vector2 Position;
    public bool Began;

    /// <summary>Whether the finger was lifted or cancelled in this frame.</summary>
    public bool Ended;

    /// <summary>Whether the system cancelled the touch, so that it mustn't click.</summary>
    public bool Canceled;

    /// <summary>Whether the finger touches a surface other than the screen.</summary>
    public bool IsIndirect;
}

/// <summary>Device input for input modules. Tests supply their own.</summary>
public abstract class UiInput
{
    public abstract bool HasMouse { get; }
    public abstract bool HasTouch { get; }
    public abstract Vector2 MousePosition { get; }
    public abstract Vector2 MouseScroll { get; }

    /// <summary>Returns whether a mouse button was pressed in this frame.</summary>
    /// <param name="button">0 is the left button, 1 the right one and 2 the middle one.</param>
    public abstract bool IsMousePressed(int button);
    public abstract bool IsMouseReleased(int button);
    public abstract int TouchCount { get; }
    public abstract UiTouch GetTouch(int index);

    /// <summary>Arrow keys, direction pad or stick, each axis from -1 to 1.</summary>
    public abstract Vector2 Move { get; }
    public abstract bool IsSubmitPressed { get; }
    public abstract bool IsCancelPressed { get; }
}
