using Zorvik.Inputs;
using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Assets.Screens;

/// <summary>
/// Default controls for menus and driving. The lists for driving contain only gamepad controls, because <see cref="ControlBindings"/> defines the
/// keys.
/// </summary>
internal static class ControlSheets
{
    public static StandaloneActionSetBindings ForMenus(ContentOutput content) =>
        content.Data<StandaloneActionSetBindings>("Menus", FillMenus);

    /// <summary>
    /// Creates the bindings for the screen on which several players choose their cars. There, left and right also change a player's control settings.
    /// </summary>
    public static StandaloneActionSetBindings ForPlayersCars(ContentOutput content) =>
        content.Data<StandaloneActionSetBindings>("Players' cars", static sheet =>
        {
            FillMenus(sheet);
            sheet._alternativeMenu = [Action4, KeyboardProfile.Extra];
            sheet._alternativeMenu3 = [LeftStickButton];
            sheet._alternativeMenu2 = [Action3, KeyboardProfile.More];
            sheet._alternativeAxisLeft = [RightStickLeft, LeftStickLeft, DPadLeft, KeyboardProfile.Left];
            sheet._alternativeAxisRight = [RightStickRight, LeftStickRight, DPadRight, KeyboardProfile.Right];
        });

    public static CarControllerActionSetBindings ForDriving(ContentOutput content) =>
        content.Data<CarControllerActionSetBindings>("Driving", FillDriving);

    internal static void FillMenus(StandaloneActionSetBindings sheet)
    {
        sheet._primaryLeft = [LeftStickLeft, DPadLeft, KeyboardProfile.Left];
        sheet._primaryRight = [LeftStickRight, DPadRight, KeyboardProfile.Right];
        sheet._primaryUp = [LeftStickUp, DPadUp, KeyboardProfile.Up];
        sheet._primaryDown = [LeftStickDown, DPadDown, KeyboardProfile.Down];
        sheet._secondaryLeft = sheet._alternativeAxisLeft = [RightStickLeft];
        sheet._secondaryRight = sheet._alternativeAxisRight = [RightStickRight];
        sheet._secondaryUp = [RightStickUp];
        sheet._secondaryDown = [RightStickDown];
        // Hints show the first binding. The D-pad has an image for each direction, but a stick has one image for all directions.
        sheet._rewindBackward = [DPadLeft, LeftStickLeft, KeyboardProfile.Left];
        sheet._rewindForward = [DPadRight, LeftStickRight, KeyboardProfile.Right];
        sheet._submit = [Action1, KeyboardProfile.Submit];
        sheet._cancel = [Action2, Back, KeyboardProfile.Cancel];
        sheet._pause = sheet._menu = sheet._resume = [Start];
        sheet._tabPrevious = [LeftBumper, KeyboardProfile.Previous];
        sheet._tabNext = [RightBumper, KeyboardProfile.Next];
        // The keyboard's zoom keys also switch tabs. On screens with tabs, they don't zoom.
        sheet._zoomOut = [LeftTrigger, KeyboardProfile.Next];
        sheet._zoomIn = [RightTrigger, KeyboardProfile.Previous];
        sheet._alternativeMenu = [Action4];
        sheet._alternativeMenu2 = [Action3];
        sheet._alternativeMenu3 = [LeftStickButton, KeyboardProfile.Extra];
    }

    internal static void FillDriving(CarControllerActionSetBindings sheet)
    {
        sheet._leftSteeringControls = [ControlBindings.GetDefaultControl(InputActionType.SteerLeft)];
        sheet._rightSteeringControls = [ControlBindings.GetDefaultControl(InputActionType.SteerRight)];
        sheet._accelControls = [ControlBindings.GetDefaultControl(InputActionType.Accel)];
        sheet._brakeControl = [ControlBindings.GetDefaultControl(InputActionType.Brake)];
        sheet._handbrakeControl = [ControlBindings.GetDefaultControl(InputActionType.Handbrake)];
        sheet._shiftUpControl = [ControlBindings.GetDefaultControl(InputActionType.ShiftUp)];
        sheet._shiftDownControl = [ControlBindings.GetDefaultControl(InputActionType.ShiftDown)];
        sheet._clutchControl = [ControlBindings.GetDefaultControl(InputActionType.Clutch)];
    }
}
