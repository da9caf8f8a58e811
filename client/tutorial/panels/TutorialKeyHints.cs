using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Inserts the names of the current controls into a tutorial's text.</summary>
public sealed class TutorialKeyHints : Component
{
    private static readonly (string Placeholder, InputActionType[] Actions)[] _names =
    [
        ("%%clutch%%", [InputActionType.Clutch]),
        ("%%throttle%%", [InputActionType.Accel]),
        ("%%brake%%", [InputActionType.Brake]),
        ("%%wheel%%", [InputActionType.SteerLeft, InputActionType.SteerRight]),
    ];

    private LocalizedRichText? _text;

    protected override void OnEnable()
    {
        _text = GetComponent<LocalizedRichText>();
        ControlBindings.Changed += Show;
        InputManager.MainInputStyleChangedEvent += OnStyleChanged;
        Show();
    }

    protected override void OnDisable()
    {
        ControlBindings.Changed -= Show;
        InputManager.MainInputStyleChangedEvent -= OnStyleChanged;
    }

    private void OnStyleChanged(InputStyle old, InputStyle now) => Show();

    private void Show()
    {
        foreach ((string placeholder, InputActionType[] actions) in _names)
        {
            _text?.AddReplacementString(
                placeholder,
                string.Join(" ", actions.Select(static action => ControlNames.GetName(action, ControlBindings.ActiveSlot)))
            );
        }
    }
}
