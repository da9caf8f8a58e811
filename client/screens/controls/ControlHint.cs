using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Names the keys of some actions as the player has chosen them, or the gamepad's controls once that is used.</summary>
public sealed class ControlHint : Component
{
    [Authored] internal InputActionType[] _actions = [];
    [Authored] internal Label _label = null!;

    protected override void OnEnable()
    {
        ControlBindings.Changed += Show;
        if (MultiplatformInputsUIManager.TryGetInstance is { } inputs) inputs.MainInputStyleChangedEvent += Show;
        Show();
    }

    protected override void OnDisable()
    {
        ControlBindings.Changed -= Show;
        if (MultiplatformInputsUIManager.TryGetInstance is { } inputs) inputs.MainInputStyleChangedEvent -= Show;
    }

    private void Show()
    {
        int place = MultiplatformInputsUIManager.TryGetInstance is { UsesGamepad: true } ? ControlBindings.PadPlace : 0;
        _label.Text = string.Join("  ", _actions.Select(action => ControlNames.Of(action, place)));
    }
}
