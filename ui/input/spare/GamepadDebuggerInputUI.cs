using Zorvik.UI;

namespace Zorvik.Inputs;

/// <summary>Shows a button or an axis of a gamepad with its mapping. Lights up while the control is used.</summary>
public sealed class GamepadDebuggerInputUI : Component
{
    private static readonly Color _pressed = Color.FromHex(0x3DD68C);

    /// <summary>Text field in which the tester can describe a control that has no mapping.</summary>
    [Authored]
    internal TextField _targetInput = null!;

    /// <summary>Labels for the mapping of the control, and for its number on the device.</summary>
    [Authored]
    internal Label _target = null!;

    [Authored]
    internal Label _buttonId = null!;

    [Authored]
    internal Slider _slider = null!;

    [Authored]
    internal SceneObject _sliderContainer = null!;

    private readonly List<string> _pressedKey = [];
    private bool _isButton;

    public InputControlMapping? Mapping { get; private set; }

    public void Initialise(InputControlMapping buttonMapping)
    {
        _pressedKey.Clear();
        Mapping = buttonMapping;
        _target.Text = buttonMapping.Target.ToString();
        bool isKnown = buttonMapping.Target != InputControlType.None;
        _target.SceneObject.SetActive(isKnown);
        _targetInput.SceneObject.SetActive(!isKnown);
        _isButton = buttonMapping.Source is EngineButtonSource;
        _buttonId.Text = buttonMapping.Source switch
        {
            EngineButtonSource button => button.ButtonId.ToString(System.Globalization.CultureInfo.InvariantCulture),
            EngineAnalogSource axis => axis.AnalogId.ToString(System.Globalization.CultureInfo.InvariantCulture),
            _ => "Undefined",
        };
        _sliderContainer.SetActive(!_isButton);
    }

    /// <summary>Adds another mapping of the same button or axis.</summary>
    public void AddMapping(InputControlMapping buttonMapping) => _target.Text += $" \n{buttonMapping.Target}";

    /// <param name="handle">The control's name from its mapping.</param>
    public void SetPressed(float value, string handle)
    {
        if (value == 0f)
            _pressedKey.Remove(handle);
        else if (!_pressedKey.Contains(handle))
            _pressedKey.Add(handle);
        if (!_isButton)
            _slider.Value = value;
        Color color = _pressedKey.Count > 0 ? _pressed : Color.White;
        if (color == _buttonId.Color)
            return;
        _buttonId.Color = color;
        _target.Color = color;
        _targetInput.Colors = _targetInput.Colors with { Normal = color };
    }
}
