/*
 * Builds one mapping for each of 20 axes and 20 buttons on the first frame, then polls them all in
 * each later pass of OnFrame. A value is reduced to -1, 0 or 1 and logged when it changes to
 * something other than 0.
 */
namespace Zorvik.Inputs;

/// <summary>Logs the number of each button or axis that moves on a gamepad.</summary>
public sealed class TestInputSource : Component
{
    private const int Sources = 20;
    private const float Moved = 0.5f;

    [Authored]
    internal int _joystickId = 3;

    /// <summary>
    /// Last reduced value of each mapping, at the same index as in _mappings: axes at 0 to 19,
    /// buttons at 20 to 39.
    /// </summary>
    private readonly int[] _before = new int[Sources * 2];
    private InputControlMapping[] _mappings = [];

    public EngineInputDevice Device { get; } = new();

    protected override void OnFirstFrame()
    {
        Device.Setup(null, _joystickId, "Test");
        _mappings =
        [
            .. Enumerable
                .Range(0, Sources)
                .Select(static i => new InputControlMapping
                {
                    Handle = $"Analog {i}",
                    Source = new EngineAnalogSource(i),
                    Target = InputControlType.Analog0 + i,
                }),
            .. Enumerable
                .Range(0, Sources)
                .Select(static i => new InputControlMapping
                {
                    Handle = $"Button {i}",
                    Source = new EngineButtonSource(i),
                    Target = InputControlType.Button0 + i,
                }),
        ];
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < _mappings.Length; i++)
        {
            float value = _mappings[i].Source.GetValue(Device);
            int now = MathF.Abs(value) > Moved ? MathF.Sign(value) : 0;
            // A held control is logged once and its release not at all, but a jump from 1 to -1
            // is.
            if (now != _before[i] && now != 0)
                Log.Info($"{_mappings[i].Handle} : {now}");
            _before[i] = now;
        }
    }
}
