/*
 * Holds the authored controls for the actions of a StandaloneActionSet.
 * StandaloneActionSet.CreateActionSet turns each array into default bindings of one action.
 * Several controls in an array are alternatives, of which the strongest counts, and an empty array
 * leaves the action without a default control.
 */
namespace Zorvik.Inputs;

/// <summary>Defines which controls of a device belong to the actions of a set.</summary>
public abstract class ActionSetBindings : DataAsset;

/// <summary>The controls for menus, and for pausing and rewinding a race.</summary>
public sealed class StandaloneActionSetBindings : ActionSetBindings
{
    /// <summary>
    /// The order matters for display: FirstInputControlType reports the first control in the list
    /// that the device supports.
    /// </summary>
    [Authored]
    internal InputControlType[] _primaryLeft = [];

    [Authored]
    internal InputControlType[] _primaryRight = [];

    [Authored]
    internal InputControlType[] _primaryUp = [];

    [Authored]
    internal InputControlType[] _primaryDown = [];

    [Authored]
    internal InputControlType[] _secondaryLeft = [];

    [Authored]
    internal InputControlType[] _secondaryRight = [];

    [Authored]
    internal InputControlType[] _secondaryUp = [];

    [Authored]
    internal InputControlType[] _secondaryDown = [];

    /// <summary>
    /// These controls also drive the two hold actions, which measure how long submit is pressed.
    /// </summary>
    [Authored]
    internal InputControlType[] _submit = [];

    [Authored]
    internal InputControlType[] _cancel = [];

    [Authored]
    internal InputControlType[] _resume = [];

    [Authored]
    internal InputControlType[] _pause = [];

    [Authored]
    internal InputControlType[] _menu = [];

    [Authored]
    internal InputControlType[] _rewind = [];

    [Authored]
    internal InputControlType[] _interact = [];

    /// <summary>
    /// The positive side of the combined zoom action; _zoomOut is the negative side.
    /// </summary>
    [Authored]
    internal InputControlType[] _zoomIn = [];

    [Authored]
    internal InputControlType[] _zoomOut = [];

    /// <summary>
    /// The negative side of the combined tabMove action; _tabNext is the positive side.
    /// </summary>
    [Authored]
    internal InputControlType[] _tabPrevious = [];

    [Authored]
    internal InputControlType[] _tabNext = [];

    [Authored]
    internal InputControlType[] _alternativeMenu = [];

    [Authored]
    internal InputControlType[] _alternativeMenu2 = [];

    [Authored]
    internal InputControlType[] _alternativeMenu3 = [];

    [Authored]
    internal InputControlType[] _alternativeAxisRight = [];

    [Authored]
    internal InputControlType[] _alternativeAxisLeft = [];

    [Authored]
    internal InputControlType[] _rewindForward = [];

    [Authored]
    internal InputControlType[] _rewindBackward = [];

    [Authored]
    internal InputControlType[] _debugMenu = [];
}
