using System.Collections;

namespace Engine;

/// <summary>Raises <see cref="Clicked"/> when it is clicked or submitted.</summary>
public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    [Authored]
    internal EngineEvent _clicked = new();

    /// <summary>Raised when the button is clicked or submitted. Setting a new event replaces all listeners.</summary>
    public EngineEvent Clicked
    {
        get => _clicked;
        set => _clicked = value;
    }

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            Press();
    }

    public virtual void OnSubmit(EventData data)
    {
        Press();
        // A listener may have disabled the button.
        if (!IsActiveAndEnabled || !IsInteractable())
            return;
        DoStateTransition(SelectionState.Pressed, instant: false);
        StartRoutine(ReleaseLater());
    }

    private void Press()
    {
        if (IsActiveAndEnabled && IsInteractable())
            _clicked.Invoke();
    }

    private IEnumerator ReleaseLater()
    {
        yield return new WaitSeconds(Colors.FadeSeconds, real: true);
        DoStateTransition(CurrentState, instant: false);
    }
}
