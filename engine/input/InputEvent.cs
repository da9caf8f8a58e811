namespace Engine;

internal enum InputKind
{
    KeyDown, KeyRepeat, KeyUp, Text,
    MouseMove, MouseDown, MouseUp, Wheel,
    FingerDown, FingerMove, FingerUp, FingerCancel,
    PadAdded, PadRemoved, PadButton, PadAxis,
    Tilt,
    FocusLost,
}

/// <summary>
/// An event reported by a device. Positions are in pixels from the bottom left. Depending on the kind, `Code` is for example a key, a button or an
/// axis.
/// </summary>
internal readonly record struct InputEvent(
    InputKind Kind, int Code = 0, Vector3 Place = default, float Value = 0f, long Source = 0, string? Text = null)
{
    public Vector2 Position => Place;
}
