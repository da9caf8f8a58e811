using MessageBoard;
using Zorvik.Missions;
using static GameManager;

/// <summary>The actions of the header's buttons as a menu, for players without mouse or touch.</summary>
public sealed class UIHeaderSubMenu : Zorvik.UI.IMenu
{
    [Authored]
    internal List<Button> _buttons = [];

    [Authored]
    internal Button? _achievementsButton;

    [Authored]
    internal Button? _missionsButton;

    [Authored]
    internal Button? _missionsDisabledButton;

    [Authored]
    internal Button? _socialButton;

    private Zorvik.UI.UIHeaderMenu? _header;
    private bool _startsAtAchievements;

    public void Initialize(Zorvik.UI.UIHeaderMenu header, bool startAtAchievementButton)
    {
        _header = header;
        _startsAtAchievements = startAtAchievementButton;
        ShowMissionsButtons();
        Zorvik.UI.UIHeaderMenu.ShowSocialButton(_socialButton);
        RefreshSelection();
    }

    public override SceneObject? GetFirstSelectable()
    {
        ShowMissionsButtons();
        if (_startsAtAchievements && UINavigationUtils.CanBeSelected(_achievementsButton))
            return _achievementsButton!.SceneObject;
        return _buttons.Find(static button => UINavigationUtils.CanBeSelected(button))?.SceneObject ?? base.GetFirstSelectable();
    }

    // Bound to the buttons.

    public void OnMissionsButtonPressed() => _header?.OnMissionsButtonPressed();

    public void OnAchievementsButtonPressed() => _header?.OnAchievementsButtonPressed();

    public void OnSocialButtonPressed() => _header?.OnSocialButtonPressed();

    public void OnAddGoldButtonPressed() => _header?.OnAddGoldButtonPressed();

    public void OnParametersButtonPressed() => _header?.OnParametersButtonPressed();

    /// <summary>Returns to the title screen. Asks for a confirmation if a race is still running.</summary>
    public void OnTitleScreenButtonPressed()
    {
        if (_header == null || ConfirmDialogManager.TryGetInstance is not { } dialogs || dialogs.HaveCurrentMessage)
            return;
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { IsFinished: false })
            dialogs.QueueDialog("RETURN_TITLE_SCREEN", OnReturnAnswered, false, false, true);
        else
            ReturnToTitleScreen();
    }

    protected override void OnDestroy()
    {
        _header = null;
        base.OnDestroy();
    }

    private static void OnReturnAnswered(MessageBoardButton answer)
    {
        if (answer.Result == DialogButtonResult.Confirm)
            ReturnToTitleScreen();
    }

    private static void ReturnToTitleScreen() => GameManager.TryGetInstance?.PopToSpecificMode("MainMenuLevel", DunvikGameModes.MainMenu);

    private void ShowMissionsButtons()
    {
        bool areAvailable = MissionsManager.Instance?.IsAvailable == true;
        if (_missionsButton != null)
            _missionsButton.SceneObject.SetActive(areAvailable);
        if (_missionsDisabledButton == null)
            return;
        _missionsDisabledButton.SceneObject.SetActive(!areAvailable);
        _missionsDisabledButton.Interactable = false;
    }
}
