using Zorvik.UI;
using Zorvik.UI.EventSystems;

/// <summary>Lets the player skip the cinematic of the grid.</summary>
public sealed class CinematicSkipButton : IMenu, IPauseHandler
{
    [Authored]
    internal Button _button = null!;

    /// <summary>Elements beside the button that <see cref="ShowButtonOnly"/> hides. The game's content doesn't set this.</summary>
    [Authored]
    internal SceneObject? _hideGroup;

    public Button Button => _button;

    /// <summary>Skips the cinematic, because there is nothing to pause yet.</summary>
    public void OnPause(EventData data) => OnCancel(data);

    public override void Show() => SceneObject.EnableChildren(true);

    public void ShowButtonOnly()
    {
        Show();
        if (_hideGroup != null)
            _hideGroup.SetActive(false);
    }
}
