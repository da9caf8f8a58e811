namespace Zorvik.UI;

/// <summary>Takes the place of the pause menu's contents for a while.</summary>
public sealed class UIPauseSubMenu : Component
{
    [Authored(Optional = true)] internal UIPauseMenu? _pauseMenu;

    // Bound to buttons.

    public void Show() => Exchange(isShown: true);

    public void Hide()
    {
        Exchange(isShown: false);
        StoredPrefsHelper.Save();
    }

    protected override void OnEnable() => SceneObject.EnableChildren(false);

    private void Exchange(bool isShown)
    {
        if (_pauseMenu != null) _pauseMenu.SceneObject.EnableChildren(!isShown);
        SceneObject.EnableChildren(isShown);
    }
}
