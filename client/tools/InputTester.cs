/*
 * Polls a fixed set of named joystick inputs in each frame and lists the active ones in two
 * labels. The names are built once; each frame collects the held buttons and moved axes, then
 * writes both texts through one shared StringBuilder. Show therefore has to run before the builder
 * is cleared for the next label.
 */
using System.Text;

/// <summary>Lists the active buttons and axes of all joysticks. The names are the same as in device profiles.</summary>
public sealed class InputTester : Component
{
    private const int Joysticks = 10;
    private const int Controls = 20;

    /// <summary>
    /// An axis has to exceed this in either direction to be listed, which hides small movements:
    /// -0.5 is listed, 0.05 isn't.
    /// </summary>
    private static readonly float EPSILON = 0.09f;
    private static readonly string[] _buttonNames = NameAll("button");
    private static readonly string[] _axisNames = NameAll("analog");

    [Authored]
    internal Label _buttonsTxt = null!;

    [Authored]
    internal Label _axesTxt = null!;

    private readonly List<string> _pressedButtons = [];
    private readonly List<(string Name, float Value)> _activeAxes = [];
    private readonly StringBuilder _text = new();

    protected override void OnFrame()
    {
        _pressedButtons.Clear();
        _activeAxes.Clear();
        foreach (string name in _buttonNames)
            if (NamedInputs.IsHeld(name))
                _pressedButtons.Add(name);
        foreach (string name in _axisNames)
        {
            float value = NamedInputs.GetAxis(name);
            if (MathF.Abs(value) > EPSILON)
                _activeAxes.Add((name, value));
        }

        _text.Clear().Append("Pressed keys : \n");
        foreach (string name in _pressedButtons)
            _text.Append(" - ").Append(name).Append('\n');
        Show(_buttonsTxt);
        _text.Clear().Append("Active axes : \n");
        foreach ((string name, float value) in _activeAxes)
            _text.Append(" - ").Append(name).Append('(').Append(value).Append(")\n");
        Show(_axesTxt);
    }

    /// <summary>
    /// Joysticks count from 1 and controls from 0, so the 200 names run from "joystick 1 button 0"
    /// to "joystick 10 button 19".
    /// </summary>
    private static string[] NameAll(string kind) =>
        Enumerable
            .Range(1, Joysticks)
            .SelectMany(joystick => Enumerable.Range(0, Controls).Select(control => $"joystick {joystick} {kind} {control}"))
            .ToArray();

    private void Show(Label label)
    {
        // Compares the characters in place, so an unchanged text costs neither a new string nor an
        // update of the label.
        if (!_text.Equals(label.Text))
            label.Text = _text.ToString();
    }
}
