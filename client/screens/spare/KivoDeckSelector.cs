/*
 * Shows a countdown while the deck selection of a duel is running and hides it afterwards.
 * OnFirstFrame subscribes to the game manager, whose event hands over the duel, and OnFrame then
 * polls the duel's selection operation and copies its state to the panel. A pressed deck button
 * only changes the label and writes to the log.
 */
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>For testing: shows how much time is left to choose a deck of car parts before a duel. The choice has no effect on the race.</summary>
public sealed class KivoDeckSelector : Component
{
    private const int NoDeck = -1;

    [Authored]
    internal Label _selectedLabel = null!;

    [Authored]
    internal Label _remainingTimeLabel = null!;

    [Authored]
    internal SceneObject _root = null!;

    private int _selectedDeck = NoDeck;
    /// <summary>
    /// The number last written to the label, so that the text is rebuilt only when the second
    /// changes.
    /// </summary>
    private int _remainingSeconds;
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

    public void Show() => SetShown(true);

    public void Hide() => SetShown(false);

    /// <summary>
    /// A mode that isn't a duel gives null, which also ends the polling of an earlier duel.
    /// </summary>
    internal void OnPrestartQueued(IGameMode gameMode, QueuedAsyncOperations operations) => _duel = gameMode as DuelRaceMode;

    protected override void OnFirstFrame()
    {
        UpdateSelectedLabel();
        Hide();
        if (GameManager.TryGetInstance is { } game)
            game.GameModePreStartOperationsQueued += OnPrestartQueued;
    }

    protected override void OnFrame()
    {
        if (_duel == null || _duel.DeckSelectionOperation is not { } choice)
            return;
        // Acts only on a change of state. While an operation exists, this overrides Show and Hide
        // in the next frame.
        if (choice.IsRunning != _isShown)
            SetShown(choice.IsRunning);
        if (_isShown)
            UpdateRemainingTime(choice.RemainingTime);
    }

    protected override void OnDestroy()
    {
        _duel = null;
        if (GameManager.TryGetInstance is { } game)
            game.GameModePreStartOperationsQueued -= OnPrestartQueued;
    }

    private void UpdateSelectedLabel()
    {
        string deck = _selectedDeck == NoDeck ? "none" : $"Deck #{_selectedDeck}";
        _selectedLabel.Text = $"Selected : {deck}";
    }

    private void UpdateRemainingTime(float remainingTime)
    {
        // Rounds up, so 2.1 seconds are shown as "3s" and "0s" appears only when no time is left.
        int seconds = (int)MathF.Ceiling(remainingTime);
        if (seconds == _remainingSeconds)
            return;
        _remainingSeconds = seconds;
        _remainingTimeLabel.Text = $"{seconds}s";
    }

    private void SetShown(bool isShown)
    {
        _isShown = isShown;
        _root.SetActive(isShown);
    }
}
