using Zorvik.Race;

namespace Zorvik.UI;

/// <summary>On which the player takes the race back in time, and pays for it.</summary>
public sealed class UIRewind : IMenu
{
    [Authored] internal Button _validateButton = null!;

    /// <summary>Offers rewinds to who has none left.</summary>
    [Authored] internal SceneObject _shopPopUp = null!;

    public SceneObject ShopPopUp => _shopPopUp;

    // Bound to the buttons.

    public void OnCancelButtonPressed() => Rewind.TryGetInstance?.CancelRewind();
    public void OnDefaultButtonPressed() => Rewind.TryGetInstance?.EndRewind();
    public void OnBuyRewindButtonPressed() => Rewind.TryGetInstance?.ShowShop();
    public void OnFastRewindButtonPressed() => Rewind.TryGetInstance?.FastRewind();
    public void OnFastForwardButtonPressed() => Rewind.TryGetInstance?.FastForward();

    public void OnValidateButtonPressed()
    {
        if (_validateButton.IsInteractable()) Rewind.TryGetInstance?.EndRewind();
    }

    public void OnBuyCancel() => _shopPopUp.SetActive(false);
    public void OnBuyButton() => _shopPopUp.SetActive(false);

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Rewind.TryGetInstance is not { } rewind) return;
        rewind.RewindStartEndEvent += OnRewindStarted;
        rewind.RewindUnlockedEvent += OnRewindUnlocked;
        rewind.RewindBuyNeededEvent += OnBuyNeeded;
        OnRewindStarted(false, 0, false);
    }

    protected override void OnDisable()
    {
        if (Rewind.TryGetInstance is { } rewind)
        {
            rewind.RewindStartEndEvent -= OnRewindStarted;
            rewind.RewindUnlockedEvent -= OnRewindUnlocked;
            rewind.RewindBuyNeededEvent -= OnBuyNeeded;
        }
        base.OnDisable();
    }

    private void OnRewindStarted(bool started, int rewindsLeft, bool rewindConsumed)
    {
        SceneObject.EnableChildren(started);
        _shopPopUp.SetActive(false);
        OnRewindUnlocked(Rewind.Instance.IsUnlocked);
    }

    private void OnRewindUnlocked(bool unlocked) => _validateButton.Interactable = unlocked;
    private void OnBuyNeeded() => _shopPopUp.SetActive(true);
}
