namespace Engine;

/// <summary>
/// Has the canvas go on drawing its object after that fell asleep, as it looked last, for as long as it takes to leave the screen. For everything
/// else it is gone: nothing there runs, is selected or takes a press.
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
