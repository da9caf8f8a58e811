/*
 * Lists the device controls for the driving actions. CarControllerActionSetCreator adds each array
 * to the matching action as default bindings, so an empty array adds no control.
 */
namespace Zorvik.Inputs;

/// <summary>The controls for the car.</summary>
public sealed class CarControllerActionSetBindings : ActionSetBindings
{
    [Authored]
    internal InputControlType[] _leftSteeringControls = [];

    [Authored]
    internal InputControlType[] _rightSteeringControls = [];

    [Authored]
    internal InputControlType[] _accelControls = [];

    [Authored]
    internal InputControlType[] _brakeControl = [];

    [Authored]
    internal InputControlType[] _handbrakeControl = [];

    [Authored]
    internal InputControlType[] _shiftUpControl = [];

    [Authored]
    internal InputControlType[] _shiftDownControl = [];

    /// <summary>
    /// Bound to the tilt actions, which feed steeringTilt and not steering.
    /// </summary>
    [Authored]
    internal InputControlType[] _tiltLeft = [];

    [Authored]
    internal InputControlType[] _tiltRight = [];

    [Authored]
    internal InputControlType[] _clutchControl = [];
}
