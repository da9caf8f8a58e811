using Zorvik.UI;

namespace Zorvik.Inputs;

/// <summary>One button or axis of a gamepad, with what it stands for: it lights up while it is moved.</summary>
public sealed class GamepadDebuggerInputUI : Component
{
    private static readonly Color _pressed = Color.FromHex(0x3DD68C);

    /// <summary>What it stands for, and its number on the device.</summary>
    [Authored] internal Label _target = null!;
    [Authored] internal Label _buttonId = null!;
    [Authored] internal Slider _slider = null!;

    private readonly List<string> _pressedKey = [];

    public InputControlMapping? Mapping { get; private set; }

    public void Initialise(InputControlMapping mapping)
    {
        _pressedKey.Clear();
        Mapping = mapping;
        _target.Text = mapping.Target.ToString();
        _buttonId.Text = mapping.Source switch
        {
            EngineButtonSource button => button.ButtonId.ToString(System.Globalization.CultureInfo.InvariantCulture),
            EngineAnalogSource axis => axis.AnalogId.ToString(System.Globalization.CultureInfo.InvariantCulture),
            _ => "Undefined",
        };
        _slider.SceneObject.SetActive(mapping.Source is not EngineButtonSource);
    }

    /// <summary>The same button or axis stands for something else too.</summary>
    public void AddMapping(InputControlMapping mapping) => _target.Text += $" \n{mapping.Target}";

    /// <param name="handle">What is printed on the control.</param>
    public void SetPressed(float value, string handle)
    {
        if (value == 0f) _pressedKey.Remove(handle);
        else if (!_pressedKey.Contains(handle)) _pressedKey.Add(handle);
        _slider.Value = value;
        _target.Color = _buttonId.Color = _pressedKey.Count > 0 ? _pressed : Color.White;
    }
}
