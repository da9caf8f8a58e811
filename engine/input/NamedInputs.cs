using System.Collections.Frozen;

namespace Engine;

/// <summary>
/// Inputs by the names that device profiles use: "joystick 1 analog 0", "joystick 3 button 7", "Mouse X". Unknown names are never active.
/// </summary>
public static class NamedInputs
{
    private static readonly FrozenDictionary<string, (int Joystick, int Control)> _axes = ByName("analog", Joysticks.AxisCount);
    private static readonly FrozenDictionary<string, (int Joystick, int Control)> _buttons = ByName("button", Joysticks.ButtonCount);

    public static float GetAxis(string name)
    {
        if (_axes.TryGetValue(name, out (int Joystick, int Control) axis))
            return Joysticks.GetAxis(axis.Joystick, axis.Control);
        return name switch
        {
            "Mouse X" => Mouse.MoveAxes.X,
            "Mouse Y" => Mouse.MoveAxes.Y,
            "Mouse ScrollWheel" => Mouse.WheelAxis,
            _ => 0f,
        };
    }

    public static bool IsHeld(string name) =>
        _buttons.TryGetValue(name, out (int Joystick, int Control) button) && Joysticks.IsHeld(button.Joystick, button.Control);

    private static FrozenDictionary<string, (int, int)> ByName(string kind, int count) =>
        Enumerable
            .Range(1, Joysticks.MaxCount)
            .SelectMany(joystick => Enumerable.Range(0, count).Select(control => (joystick, control)))
            .ToFrozenDictionary(pair => $"joystick {pair.joystick} {kind} {pair.control}");
}
