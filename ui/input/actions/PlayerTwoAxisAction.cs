/*
 * Builds a two-dimensional value from four single actions, which must be updated first in the same
 * tick. Update combines each opposed pair into an axis, then lets a value from TriggerWithValue
 * replace the result for one tick. A missing action counts as 0, so a partial stick is possible.
 */
namespace Zorvik.Inputs;

/// <summary>A stick that combines four actions.</summary>
public sealed class PlayerTwoAxisAction : TwoAxisInputControl, IPlayerAction
{
    // Indices of the actions.
    private const int NegativeX = 0;
    /// <summary>
    /// These indices must match the order in which the constructor fills _actions.
    /// </summary>
    private const int PositiveX = 1;
    private const int NegativeY = 2;
    private const int PositiveY = 3;

    private readonly PlayerAction?[] _actions;

    private bool _shouldTriggerValue;
    private bool _shouldResetTriggerValue;
    /// <summary>
    /// The value to set, and after that the value to restore in the next tick.
    /// </summary>
    private Vector2 _triggerValue;

    public PlayerTwoAxisAction(
        int id,
        string name,
        PlayerAction? negativeXAction,
        PlayerAction? positiveXAction,
        PlayerAction? negativeYAction,
        PlayerAction? positiveYAction
    )
    {
        Id = id;
        Name = name;
        Raw = true;
        _actions = [negativeXAction, positiveXAction, negativeYAction, positiveYAction];
    }

    public int Id { get; }
    public string Name { get; }
    public bool InvertYAxis { get; set; }

    /// <summary>
    /// Asks the first action that exists, even if that action has no control.
    /// </summary>
    public InputControlType FirstInputControlType =>
        Array.Find(_actions, static action => action is not null)?.FirstInputControlType ?? InputControlType.None;

    public InputControlType[] AllInputControlsType => [.. _actions.SelectMany(static action => action?.AllInputControlsType ?? [])];

    /// <summary>Sets the action's value for one tick, as if a stick had done so.</summary>
    public void TriggerWithValue(Vector2 value)
    {
        _shouldTriggerValue = true;
        _triggerValue = value;
    }

    public void TriggerWithValue(float x, float y) => TriggerWithValue(new Vector2(x, y));

    public void Update(ulong updateTick, float deltaTime)
    {
        float x = Utility.ValueFromSides(ValueOf(NegativeX), ValueOf(PositiveX));
        // Either flag inverts the axis. If both are set, it is still inverted once and not turned
        // back.
        float y = Utility.ValueFromSides(ValueOf(NegativeY), ValueOf(PositiveY), InputManager.InvertYAxis || InvertYAxis);
        UpdateWithAxes(x, y, updateTick, deltaTime);
        if (_shouldTriggerValue)
        {
            Vector2 before = Value;
            // Overrides the axes computed above. The triggered value is taken as given, without Y
            // inversion.
            UpdateWithAxes(_triggerValue.X, _triggerValue.Y, updateTick, deltaTime);
            _shouldTriggerValue = false;
            _shouldResetTriggerValue = true;
            _triggerValue = before;
        }
        else if (_shouldResetTriggerValue)
        {
            _shouldResetTriggerValue = false;
            // Restores the value from before the trigger for this tick, whatever the actions say.
            // From the next tick on, they decide again.
            UpdateWithAxes(_triggerValue.X, _triggerValue.Y, updateTick, deltaTime);
        }
    }

    private float ValueOf(int action) => _actions[action]?.Value ?? 0f;
}
