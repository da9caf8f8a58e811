namespace Zorvik.UI;

/// <summary>Temporarily replaces the content of the pause menu.</summary>
public sealed class UIPauseSubMenu : Component
{
    [Authored]
    internal UIPauseMenu? _pauseMenu;

    // Bound to buttons.

    public void Show() => SetShown(isShown: true);

    public void Hide()
    {
        SetShown(isShown: false);
        StoredPrefsHelper.Save();
    }

    protected override void OnEnable() => SceneObject.EnableChildren(false);

    private void SetShown(bool isShown)
    {
        if (_pauseMenu != null)
            _pauseMenu.SceneObject.EnableChildren(!isShown);
        SceneObject.EnableChildren(isShown);
    }
}
