namespace Engine;

/// <summary>
/// Keeps an inactive object visible on its canvas, as it looked last, while it leaves the screen. Nothing on it runs, can be selected or receives
/// pointer events.
/// </summary>
public sealed class Afterimage : UiBehaviour
{
    private bool _isShown;

    public bool IsShown
    {
        get => _isShown;
        set
        {
            if (_isShown == value) return;
            _isShown = value;
            Canvas.MarkChanged(Transform);
        }
    }

    internal static bool IsShownAt(SceneObject sleeper) =>
        sleeper.MayHave(ComponentTraits.Afterimage) && sleeper.GetComponent<Afterimage>() is { _isShown: true };
}
