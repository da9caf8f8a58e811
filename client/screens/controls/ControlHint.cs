using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Shows the player's keys for some actions. While a gamepad is used, shows its controls instead.</summary>
public sealed class ControlHint : Component
{
    [Authored]
    internal InputActionType[] _actions = [];

    [Authored]
    internal Label _label = null!;

    private InputDevice? _device;

    /// <summary>Shows the controls of this device, for screens with several players.</summary>
    public void Follow(InputDevice device)
    {
        _device = device;
        Show();
    }

    protected override void OnEnable()
    {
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

    private void Show() => _label.Text = string.Join("  ", _actions.Select(GetControlName));

    private string GetControlName(InputActionType action) =>
        _device is null ? ControlNames.GetName(action, ControlBindings.ActiveSlot) : ControlNames.GetName(action, _device);
}
