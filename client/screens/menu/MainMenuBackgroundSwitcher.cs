namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>What lies behind the main menu: one picture for its pages, another for the search for a rival.</summary>
public sealed class MainMenuBackgroundSwitcher : Component
{
    [Authored] internal SceneObject _default = null!, _matchMaker = null!;

    public void ShowDefaultBackground() => Show(_default, _matchMaker);
    public void ShowMatchMakerBackground() => Show(_matchMaker, _default);

    private static void Show(SceneObject shown, SceneObject hidden)
    {
        shown.SetActive(true);
        hidden.SetActive(false);
    }
}
