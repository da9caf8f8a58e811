namespace Engine;

/// <summary>Keeps an inactive object visible as it last looked, while it leaves the screen. The object doesn't run or react to input.</summary>
public sealed class Afterimage : UiBehaviour
{
    private bool _isShown;

    public bool IsShown
    {
        get => _isShown;
        set
        {
            if (_isShown == value)
                return;
            _isShown = value;
            Canvas.MarkChanged(Transform);
        }
    }

    internal static bool IsShownAt(SceneObject sleeper) =>
        sleeper.MayHave(ComponentTraits.Afterimage) && sleeper.GetComponent<Afterimage>() is { _isShown: true };
}
