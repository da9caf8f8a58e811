/*
 * Holds one read-only table that gives the input action for each placeholder, so that code filling
 * in a text can look up which action's button to show.
 */
namespace Zorvik.Inputs;

/// <summary>Placeholders for button icons in texts.</summary>
public static class StaticInputCommandReservedStrings
{
    /// <summary>
    /// Keys are compared exactly, including case and the percent signs, and the indexer throws for
    /// an unknown key. Several placeholders share an action: "%%backCancelCommand%%" and
    /// "%%exitCommand%%" both give Cancel, so an action can't be traced back to a single
    /// placeholder. A new key must be unique, because a repeated one replaces the earlier entry
    /// without an error.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, InputActionType> ALL = new Dictionary<string, InputActionType>
    {
        ["%%backCancelCommand%%"] = InputActionType.Cancel,
        ["%%applyCommand%%"] = InputActionType.Resume,
        ["%%exitCommand%%"] = InputActionType.Cancel,
        ["%%resumeCommand%%"] = InputActionType.Resume,
        ["%%menuCommand%%"] = InputActionType.Menu,
        ["%%alternativeMenuCommand%%"] = InputActionType.AlternativeMenu,
        ["%%alternativeMenu2Command%%"] = InputActionType.AlternativeMenu2,
        ["%%alternativeMenu3Command%%"] = InputActionType.AlternativeMenu3,
        ["%%interactCommand%%"] = InputActionType.Interact,
        ["%%turnCommand%%"] = InputActionType.AlternativeAxisLeft,
        ["%%axisCommand%%"] = InputActionType.Move,
        ["%%alternativeAxisLeft%%"] = InputActionType.AlternativeAxisLeft,
        ["%%alternativeAxisRight%%"] = InputActionType.AlternativeAxisRight,
        ["%%zoomInCommand%%"] = InputActionType.ZoomIn,
        ["%%zoomOutCommand%%"] = InputActionType.ZoomOut,
        ["%%cursorMovementCommand%%"] = InputActionType.Move,
        ["%%wheelAxisCommand%%"] = InputActionType.WheelAxis,
        ["%%accelerationCommand%%"] = InputActionType.Accel,
        ["%%brakeCommand%%"] = InputActionType.Brake,
        ["%%handBrakeCommand%%"] = InputActionType.Handbrake,
        ["%%rewindCommand%%"] = InputActionType.Rewind,
        ["%%mirrorCommand%%"] = InputActionType.RearCam,
        ["%%pauseCommand%%"] = InputActionType.Pause,
        ["%%cameraCommand%%"] = InputActionType.ChangeCam,
        ["%%forwardCommand%%"] = InputActionType.RewindForward,
        ["%%backwardCommand%%"] = InputActionType.RewindBackward,
    };
}
