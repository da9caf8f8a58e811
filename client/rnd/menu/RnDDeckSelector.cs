/*
 * Connects the deck buttons to the player's profile. The first frame gives each button its index
 * and subscribes to its clicks; a click runs OnDeckSelected, which stores the choice in the
 * profile, marks the button and then informs the DeckSelected listeners. _currentDeckIndex caches
 * the selected deck and is read again from the profile whenever the component is enabled. A
 * button's position in the list is its deck index, so the order of the list matters.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Switches between the player's decks.</summary>
public class RnDDeckSelector : Component
{
    private const int CurrentDeck = -1;

    /// <summary>One for each deck.</summary>
    [Authored]
    internal List<IRnDDeckSelectorButton> _buttons = [];

    private int _currentDeckIndex;
    private Listeners<Action<int>> _deckSelected;

    public event Action<int> DeckSelected
    {
        add => _deckSelected.Add(value);
        remove => _deckSelected.Remove(value);
    }

    public IReadOnlyList<IRnDDeckSelectorButton> Buttons => _buttons;

    /// <summary>
    /// Does nothing here. Derived classes override it to react to the profile's DeckChangedEvent,
    /// which is subscribed on the first frame.
    /// </summary>
    public virtual void OnDeckChanged(List<PerformanceSlot> slots) { }

    public virtual void OnDeckSelected(int deckIndex)
    {
        UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.Confirm);
        // Set before the profile and the listeners are called, so that a call to
        // OnDeckCategoryChanged with -1 from there already reaches the new deck's button.
        _currentDeckIndex = deckIndex;
        RnDHelpers.GetRnDProfile()?.SelectDeck(deckIndex);
        MarkSelected(deckIndex);
        // Comes last, so listeners find the profile and the buttons already switched.
        _deckSelected.Alive?.Invoke(deckIndex);
    }

    /// <param name="deckIndex">-1 for the current deck.</param>
    public void OnDeckCategoryChanged(Sprite? deckCategoryIcon, int deckIndex) =>
        _buttons.ElementAtOrDefault(deckIndex == CurrentDeck ? _currentDeckIndex : deckIndex)?.SetDeckCategoryIcon(deckCategoryIcon);

    /// <summary>Shows each deck's category.</summary>
    public void InitDeckTypeIcons()
    {
        if (RnDHelpers.GetRnDProfile() is not { } profile)
            return;
        // A category index outside the sprite collection, such as -1, yields the default instead
        // of an exception.
        for (int i = 0; i < _buttons.Count; i++)
            _buttons[i].SetDeckCategoryIcon(RnDHelpers.DeckCategoryIndexToSprite.ElementAtOrDefault(profile.GetDeckCategoryIndex(i)));
    }

    protected override void OnFirstFrame()
    {
        for (int i = 0; i < _buttons.Count; i++)
        {
            _buttons[i].Init(i);
            _buttons[i].ButtonClickedEvent += OnDeckSelected;
        }
        MarkSelected();
        if (RnDHelpers.GetRnDProfile() is { } profile)
            profile.DeckChangedEvent += OnDeckChanged;
    }

    /// <summary>
    /// The selection may have changed while this component was disabled, so it is read again.
    /// </summary>
    protected override void OnEnable() => MarkSelected();

    protected override void OnDestroy()
    {
        if (RnDHelpers.GetRnDProfile() is { } profile)
            profile.DeckChangedEvent -= OnDeckChanged;
        foreach (IRnDDeckSelectorButton button in _buttons)
            if (button != null)
                button.ButtonClickedEvent -= OnDeckSelected;
        _buttons.Clear();
    }

    /// <summary>
    /// Also deselects the other buttons. An index without a button, such as -1, leaves none
    /// selected.
    /// </summary>
    protected void MarkSelected(int deckIndex)
    {
        for (int i = 0; i < _buttons.Count; i++)
            _buttons[i].Select(i == deckIndex);
    }

    private void MarkSelected()
    {
        // Falls back to the first deck while there is no profile.
        _currentDeckIndex = RnDHelpers.GetRnDProfile()?.GetSelectedDeckIndex() ?? 0;
        MarkSelected(_currentDeckIndex);
    }
}

/// <summary>The button of a deck on the research page.</summary>
public sealed class RnDDeckSelectorButton : IRnDDeckSelectorButton
{
    [Authored]
    internal SceneObject _selectionIndicator = null!;

    public override void Select(bool isSelected)
    {
        base.Select(isSelected);
        _selectionIndicator.SetActive(isSelected);
    }
}
