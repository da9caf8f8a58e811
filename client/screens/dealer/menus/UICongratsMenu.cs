using Vehicle;

namespace Zorvik.UI;

/// <summary>Congratulates the player during the purchase cinematic, and offers the next steps afterwards.</summary>
public sealed class UICongratsMenu : IMenu
{
    public enum MenuState
    {
        Uninitialized = 0,

        /// <summary>The cinematic is playing.</summary>
        Congratulation = 1,
        End = 2,
    }

    [Authored]
    internal SceneObject _notificationPurchase = null!;

    /// <summary>Text with the placeholder "%%carName%%".</summary>
    [Authored]
    internal LocalizedRichText _carDescriptionText = null!;

    [Authored]
    internal SceneObject? _goToPerfShopButtonGroup;

    [Authored]
    internal SceneObject? _goToMapButtonGroup;

    // The first is shown for keys and gamepads, the second for touch.
    [Authored]
    internal SceneObject? _continueButtonGroup;

    [Authored]
    internal SceneObject? _tapToContinueTextGroup;

    [Authored]
    internal SoundClip? _music;

    private Actor? _purchasedVehicle;
    private MenuState _menuState;
    private Action? _onSkippedButtonPressed;
    private bool _isMusicPushed;

    private static bool HasPerformanceShop =>
        GameManager.TryGetInstance?.HasPermissions(GamePermissionFlags.MapPerformanceShopIcon) == true;

    public MenuState State
    {
        get => _menuState;
        set
        {
            if (value == _menuState)
                return;
            ChangeState(value);
            _menuState = value;
        }
    }

    /// <param name="onSkippedButtonPressed">Called when the player continues.</param>
    public void Initialize(Actor purchasedVehicle, Action onSkippedButtonPressed)
    {
        _purchasedVehicle = purchasedVehicle;
        _onSkippedButtonPressed = onSkippedButtonPressed;
        State = MenuState.Congratulation;
        if (
            GameManager.TryGetInstance?.CurrentGameMode?.GetMusicAudioMixerGroup() is not { } mixer
            || MusicManager.TryGetInstance is not { } music
            || _isMusicPushed
        )
            return;
        _isMusicPushed = true;
        music.PushMusic(_music, shouldLoop: true, mixer);
    }

    public void Terminate()
    {
        _purchasedVehicle = null;
        _onSkippedButtonPressed = null;
        if (_isMusicPushed)
            MusicManager.TryGetInstance?.PopMusic();
        _isMusicPushed = false;
    }

    // Bound to the buttons.

    public void OnSkipButtonPressed() => _onSkippedButtonPressed?.Invoke();

    public void OnContinueButtonPressed() => _onSkippedButtonPressed?.Invoke();

    public void OnGoToMapButtonPressed() => VehicleDealer.Current?.ExitMode();

    /// <summary>Does nothing, because the game has no performance shop.</summary>
    public void OnGoToPerfShopButtonPressed() { }

    public bool CanGoToPerfshop() => State == MenuState.End && HasPerformanceShop;

    public bool CanGoToMap() => CanGoToPerfshop() && DeviceHelper.IsGamePadConnected();

    /// <summary>Opens the performance shop. Nothing calls this, because the game has no such shop.</summary>
    public void OnDownloadPerformanceShopElementsFinished(bool cancelLoad, string sceneName, IGameModeData gameModeData)
    {
        if (!cancelLoad)
            GameManager.Instance.ReplaceGameMode(sceneName, GameManager.DunvikGameModes.DeduzazovudIrad, gameModeData);
    }

    protected override void OnDestroy()
    {
        Terminate();
        base.OnDestroy();
    }

    private void ChangeState(MenuState state)
    {
        bool isOver = state == MenuState.End;
        bool usesKeys = DeviceHelper.IsGamePadConnected();
        _notificationPurchase.SetActive(state == MenuState.Congratulation);
        // The game has no performance shop, so this button is always hidden.
        Show(_goToPerfShopButtonGroup, isOver && HasPerformanceShop);
        Show(_goToMapButtonGroup, isOver && usesKeys && !QuorPlayerHelper.IsInTutorial());
        Show(_continueButtonGroup, isOver && usesKeys);
        Show(_tapToContinueTextGroup, isOver && !usesKeys);
        if (isOver && usesKeys && _continueButtonGroup != null)
            SetCurrentSelectable(_continueButtonGroup.GetComponentInChildren<Selectable>()?.SceneObject);
        if (state == MenuState.Congratulation)
            _carDescriptionText.AddReplacementString("%%carName%%", _purchasedVehicle?.ModelDescription?.GetLocalizedName() ?? "");

        static void Show(SceneObject? group, bool isShown)
        {
            if (group != null)
                group.SetActive(isShown);
        }
    }
}
