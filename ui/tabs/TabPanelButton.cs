/*
 * Reports presses to the tab controller instead of selecting itself. Press, reached by pointer or
 * submit, calls NotifyEnabled; SetSelected and TurnOn store the state in isOn and notify the
 * listeners.
 */
using System.Collections;

namespace Zorvik.UI;

/// <summary>A tab button. Pressing or submitting it opens its panel and closes the others.</summary>
public class TabPanelButton : Selectable, ISubmitHandler
{
    [Authored]
    internal TabPanelController? tabPanelController;

    /// <summary>
    /// Writing this directly raises no event; use SetSelected to update the listeners too.
    /// </summary>
    [Authored]
    public bool isOn;

    private Listeners<Action> _buttonPressedEvent;

    /// <summary>Raised on every tab whenever one is selected, so that each can update its look.</summary>
    public event Action ButtonPressedEvent
    {
        add => _buttonPressedEvent.Add(value);
        remove => _buttonPressedEvent.Remove(value);
    }

    public void SetSelected(bool selected)
    {
        isOn = selected;
        // Resets the look at once, as a deselected tab could otherwise stay highlighted or
        // pressed.
        if (!selected && IsInteractable())
            DoStateTransition(SelectionState.Normal, instant: true);
        _buttonPressedEvent.Alive?.Invoke();
    }

    public void SetInteractable(bool interactable)
    {
        Interactable = interactable;
        // Keeps the selection, but refreshes the look and notifies the listeners.
        SetSelected(isOn);
    }

    public virtual void Press()
    {
        if (IsActiveAndEnabled && IsInteractable() && tabPanelController != null)
            tabPanelController.NotifyEnabled(this);
    }

    public override void OnPointerDown(PointerEventData data)
    {
        base.OnPointerDown(data);
        if (data.Button == PointerButton.Left)
            Press();
    }

    public virtual void OnSubmit(EventData data)
    {
        Press();
        // Checked again, because Press runs the controller, which may change this button, and a
        // routine needs an active component.
        if (!IsActiveAndEnabled || !IsInteractable())
            return;
        DoStateTransition(SelectionState.Pressed, instant: false);
        StartRoutine(OnFinishSubmit());
    }

    internal void TurnOn()
    {
        isOn = true;
        _buttonPressedEvent.Alive?.Invoke();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // A tab that is already on announces itself to the controller whenever it is enabled.
        if (!isOn)
            return;
        if (tabPanelController != null)
            tabPanelController.NotifyEnabled(this);
        DoStateTransition(SelectionState.Highlighted, instant: true);
    }

    protected override void OnDestroy()
    {
        tabPanelController = null;
        _buttonPressedEvent = default;
        base.OnDestroy();
    }

    /// <summary>
    /// A submit has no release that would end the pressed look, so this returns to the current
    /// state after the fade time.
    /// </summary>
    private IEnumerator OnFinishSubmit()
    {
        yield return new WaitSeconds(Colors.FadeSeconds, real: true);
        DoStateTransition(CurrentState, instant: false);
    }
}
