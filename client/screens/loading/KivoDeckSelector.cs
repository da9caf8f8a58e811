using System.Globalization;
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>Lets the player choose the parts to race with, as long as the duel waits for that.</summary>
public sealed class KivoDeckSelector : Component
{
    private const int None = -1;

    [Authored] internal Label _selectedLabel = null!;
    [Authored] internal Label _remainingTimeLabel = null!;
    [Authored] internal SceneObject _root = null!;

    private int _selectedDeck = None, _remainingSeconds = None;
    private DuelRaceMode? _duel;
    private bool _isShown;

    // Bound to the buttons.

    public void SelectDeck1() => SelectDeck(1);
    public void SelectDeck2() => SelectDeck(2);
    public void SelectDeck3() => SelectDeck(3);

    public void SelectDeck(int deckIndex)
    {
        _selectedDeck = deckIndex;
        UpdateSelectedLabel();
        Logger.Log(nameof(KivoDeckSelector), $"Deck #{deckIndex} selected.");
    }

    protected override void OnFirstFrame()
    {
        UpdateSelectedLabel();
        Show(false);
        GameManager.Instance.GameModePreStartOperationsQueued += OnPrestartQueued;
    }

    protected override void OnFrame()
    {
        if (_duel == null || _duel!.DeckSelectionOperation is not { } choice) return;
        if (choice.IsRunning != _isShown) Show(choice.IsRunning);
        if (_isShown) UpdateRemainingTime(choice.RemainingTime);
    }

    protected override void OnDestroy()
    {
        _duel = null;
        if (GameManager.TryGetInstance is { } game) game.GameModePreStartOperationsQueued -= OnPrestartQueued;
    }

    internal void OnPrestartQueued(IGameMode gameMode, QueuedAsyncOperations operations) => _duel = gameMode as DuelRaceMode;

    private void UpdateRemainingTime(float remainingTime)
    {
        int seconds = (int)MathF.Ceiling(remainingTime);
        if (seconds == _remainingSeconds) return;
        _remainingSeconds = seconds;
        _remainingTimeLabel.Text = string.Create(CultureInfo.InvariantCulture, $"{seconds}s");
    }

    private void UpdateSelectedLabel() =>
        _selectedLabel.Text = $"Selected : {(_selectedDeck == None ? "none" : $"Deck #{_selectedDeck}")}";

    private void Show(bool isShown)
    {
        _isShown = isShown;
        _root.SetActive(isShown);
    }
}
