/*
 * Adds a press and a release event to Button, each raised after the base class has handled the
 * pointer and only if the button is active, enabled and interactable at that moment, so disabling
 * it in between suppresses the release event.
 */
namespace Zorvik.UI;

public sealed class ButtonDownEvent : EngineEvent;

public sealed class ButtonUpEvent : EngineEvent;

/// <summary>A button with additional events for pressing and releasing.</summary>
public class ButtonExtended : Button
{
    [Authored]
    internal ButtonDownEvent _onDown = new();

    [Authored]
    internal ButtonUpEvent _onUp = new();

    public ButtonDownEvent OnDown => _onDown;
    public ButtonUpEvent OnUp => _onUp;

    public override void OnPointerDown(PointerEventData data)
    {
        base.OnPointerDown(data);
        if (IsActiveAndEnabled && IsInteractable())
            _onDown.Invoke();
    }

    public override void OnPointerUp(PointerEventData data)
    {
        base.OnPointerUp(data);
        if (IsActiveAndEnabled && IsInteractable())
            _onUp.Invoke();
    }
}
