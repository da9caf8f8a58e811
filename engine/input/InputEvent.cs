namespace Engine;

internal enum InputKind
{
    KeyDown,
    KeyRepeat,
    KeyUp,
    Text,
    MouseMove,
    MouseDown,
    MouseUp,
    Wheel,
    FingerDown,
    FingerMove,
    FingerUp,
    FingerCancel,
    PadAdded,
    PadRemoved,
    PadButton,
    PadAxis,
    Tilt,
    FocusLost,
}

/// <summary>An event of an input device. `Code` is for example a key, a button or an axis. Positions are in pixels from the bottom left.</summary>
internal readonly record struct InputEvent(
    InputKind Kind,
    int Code = 0,
    Vector3 Place = default,
    float Value = 0f,
    long Source = 0,
    string? Text = null
)
{
    public Vector2 Position => Place;
}
