using Zorvik.Inputs;
using Zorvik.Localization;
using Zorvik.UI;

/// <summary>How the gamepads of a handheld console are held.</summary>
public enum InputSetup
{
    Handheld = 0,
    Dual = 1,
    Pro = 2,
    Plus = 3,
    Minus = 4,
}

public static class InputSetups
{
    /// <summary>Returns how the player holds the gamepad. Most gamepads count as <see cref="InputSetup.Handheld"/>.</summary>
    public static InputSetup ToSetup(this InputStyle style) =>
        style switch
        {
            InputStyle.SwitchDual => InputSetup.Dual,
            InputStyle.SwitchPro => InputSetup.Pro,
            InputStyle.SwitchJoyconLeft => InputSetup.Minus,
            InputStyle.SwitchJoyconRight => InputSetup.Plus,
            _ => InputSetup.Handheld,
        };
}

/// <summary>An option of a control. The text may be the id of a localised text.</summary>
[Storable]
public sealed class ControlItemState
{
    [Authored]
    internal string _textIdentifier = "";

    [Authored]
    internal Sprite? _background;

    public string TextIdentifier => _textIdentifier;
    public Sprite? Background => _background;
}

/// <summary>Selects the next option with each press, and shows how the player's gamepad is held.</summary>
public sealed class MultiplayerVehicleSelectorControlItem : Selectable, ISubmitHandler
{
    /// <summary>One for each <see cref="InputSetup"/>.</summary>
    [Authored]
    internal Sprite[] _icons = [];

    [Authored]
    internal List<ControlItemState> _states = [];

    [Authored]
    internal Image _icon = null!;

    [Authored]
    internal Label _text = null!;

    [Authored]
    internal int _initialStateIndex;

    private int _currentStateIndex = -1;

    /// <summary>Index of the selected option. Wraps around at both ends.</summary>
    public int CurrentStateIndex
    {
        get => _currentStateIndex;
        set => SetCurrentState(value);
    }

    public void SetCurrentState(int stateIndex)
    {
        if (stateIndex == _currentStateIndex)
            return;
        _currentStateIndex =
            stateIndex >= _states.Count ? 0
            : stateIndex < 0 ? _states.Count - 1
            : stateIndex;
        ControlItemState state = _states[_currentStateIndex];
        if (DatabaseManager.TryGetInstance?.GetCatalog<LocalizationCatalog>() is { } texts)
            _text.Text = texts.HasString(state.TextIdentifier) ? texts.GetString(state.TextIdentifier) : state.TextIdentifier;
        if (Image is { } ground)
            ground.Sprite = state.Background;
    }

    public void SetInitialState()
    {
        if (_currentStateIndex < 0)
            SetCurrentState(_initialStateIndex);
    }

    public void SetInputSetup(InputSetup inputSetup) => _icon.Sprite = _icons[(int)inputSetup];

    public void OnSubmit(EventData data) => SetCurrentState(_currentStateIndex + 1);

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        SetInitialState();
    }
}
