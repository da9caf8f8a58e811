namespace Engine;

/// <summary>A finger as the input modules see it.</summary>
public struct UiTouch
{
    public int Id;
    public Vector2 Position;
    public bool Began;

    /// <summary>Lifted or cancelled in this frame.</summary>
    public bool Ended;

    /// <summary>The system took it away, so it means nothing more.</summary>
    public bool Canceled;

    /// <summary>The finger moves on a surface that isn't the screen.</summary>
    public bool IsIndirect;
}

/// <summary>The devices as an input module reads them. Tests feed it by hand.</summary>
public abstract class UiInput
{
    public abstract bool HasMouse { get; }
    public abstract bool HasTouch { get; }
    public abstract Vector2 MousePosition { get; }
    public abstract Vector2 MouseScroll { get; }

    /// <summary>The button went down in this frame: 0 left, 1 right, 2 middle.</summary>
    public abstract bool IsMousePressed(int button);
    public abstract bool IsMouseReleased(int button);
    public abstract int TouchCount { get; }
    public abstract UiTouch GetTouch(int index);

    /// <summary>Arrow keys, direction pad or stick, each axis from -1 to 1.</summary>
    public abstract Vector2 Move { get; }
    public abstract bool IsSubmitPressed { get; }
    public abstract bool IsCancelPressed { get; }
}
