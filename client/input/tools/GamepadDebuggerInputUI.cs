using Zorvik.UI;

namespace Zorvik.Inputs;

/// <summary>One button or axis of a gamepad, with what it stands for: it lights up while it is moved.</summary>
public sealed class GamepadDebuggerInputUI : Component
{
    private static readonly Color _pressed = Color.FromHex(0x3DD68C);

    /// <summary>Stands in the place of the next while the control stands for nothing yet: the tester may write what it is.</summary>
    [Authored] internal TextField _targetInput = null!;

    /// <summary>Labels for what the control stands for, and its number on the device.</summary>
    [Authored] internal Label _target = null!;
    [Authored] internal Label _buttonId = null!;
    [Authored] internal Slider _slider = null!;
    [Authored] internal SceneObject _sliderContainer = null!;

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

    /// <summary>Adds something else that the same button or axis stands for.</summary>
    public void AddMapping(InputControlMapping buttonMapping) => _target.Text += $" \n{buttonMapping.Target}";

    /// <param name="handle">What is printed on the control.</param>
    public void SetPressed(float value, string handle)
    {
        if (value == 0f) _pressedKey.Remove(handle);
        else if (!_pressedKey.Contains(handle)) _pressedKey.Add(handle);
        if (!_isButton) _slider.Value = value;
        Color color = _pressedKey.Count > 0 ? _pressed : Color.White;
        if (color == _buttonId.Color) return;
        _target.Color = _buttonId.Color = color;
        _targetInput.Colors = _targetInput.Colors with { Normal = color };
    }
}
