/*
 * Holds a table for each family of controllers that gives the text tag of each control. A subclass
 * fills its table in its constructor: AddInputStyle marks the input styles it serves, and Add and
 * AddSticks enter the icons. MultiplatformInputsUIManager keeps the tables in a list, takes the
 * first whose HasInputStyle matches the device's style, and looks the control up in its
 * dictionary. A control without an entry is shown by its name instead.
 */
using static TextIcon;
using static Zorvik.Inputs.InputControlType;

namespace Zorvik.Inputs;

/// <summary>The control icons of one family of devices, as tags for texts.</summary>
public class IconInputTypeDictionary
{
    public Dictionary<InputControlType, string> dictionary = [];

    /// <summary>The input styles to which the icons belong, one bit for each.</summary>
    public int inputTypes;

    /// <summary>
    /// Sets the bit at the style's numeric value and keeps the earlier ones, so values 1 and 3 give
    /// 2 + 8 = 10. The shift count of an int wraps at 32, so a style of 32 would share its bit with
    /// 0.
    /// </summary>
    public void AddInputStyle(InputStyle inputType) => inputTypes |= 1 << (int)inputType;

    public bool HasInputStyle(InputStyle inputType) => (inputTypes & (1 << (int)inputType)) != 0;

    /// <summary>
    /// Gives the listed controls one icon. The indexer replaces an earlier entry, where
    /// Dictionary.Add would throw, so the last call for a control wins.
    /// </summary>
    protected void Add(string icon, params ReadOnlySpan<InputControlType> controls)
    {
        foreach (InputControlType control in controls)
            dictionary[control] = icon;
    }

    /// <summary>Adds the sticks and the directional pad, which look the same on most devices.</summary>
    protected void AddSticks()
    {
        // Pressing the stick and tilting it share one icon here. The Switch tables have separate
        // icons for the two, so they enter the sticks themselves.
        Add(CONTROLLER_LEFT_STICK, LeftStickButton, LeftStickUp, LeftStickDown, LeftStickLeft, LeftStickRight);
        Add(CONTROLLER_RIGHT_STICK, RightStickButton, RightStickUp, RightStickDown, RightStickLeft, RightStickRight);
        Add(CONTROLLER_DPAD, DPadUp, DPadDown, DPadLeft, DPadRight);
    }
}

/// <summary>
/// Serves InputStyle.Unknown, and a second instance in the manager is the fallback for styles that
/// no table claims.
/// </summary>
public sealed class DefaultIconInputTypeDictionary : IconInputTypeDictionary
{
    public DefaultIconInputTypeDictionary()
    {
        AddInputStyle(InputStyle.Unknown);
        AddSticks();
        Add(GENERIC_CONTROLLER_A_BUTTON, Action1);
        Add(GENERIC_CONTROLLER_B_BUTTON, Action2);
        Add(GENERIC_CONTROLLER_X_BUTTON, Action3);
        Add(GENERIC_CONTROLLER_Y_BUTTON, Action4);
        Add(GENERIC_CONTROLLER_L2_TRIGGER, LeftTrigger);
        Add(GENERIC_CONTROLLER_R2_TRIGGER, RightTrigger);
        Add(CONTROLLER_L1_BUTTON, LeftBumper);
        Add(CONTROLLER_R1_BUTTON, RightBumper);
        Add(GENERIC_CONTROLLER_START_BUTTON, Start);
        Add(CONTROLLER_VIEW_BUTTON, Back);
    }
}

public sealed class PS4IconInputTypeDictionary : IconInputTypeDictionary
{
    public PS4IconInputTypeDictionary()
    {
        // The manager stops at the first match in its list, so a style claimed by two tables would
        // only ever use the earlier one.
        AddInputStyle(InputStyle.PS4);
        AddInputStyle(InputStyle.PS3);
        AddSticks();
        Add(PLAYSTATION_CROSS_BUTTON, Action1);
        Add(PLAYSTATION_CIRCLE_BUTTON, Action2);
        Add(PLAYSTATION_SQUARE_BUTTON, Action3);
        Add(PLAYSTATION_TRIANGLE_BUTTON, Action4);
        Add(PLAYSTATION_L2_TRIGGER, LeftTrigger);
        Add(PLAYSTATION_R2_TRIGGER, RightTrigger);
        Add(CONTROLLER_L1_BUTTON, LeftBumper);
        Add(CONTROLLER_R1_BUTTON, RightBumper);
        Add(PLAYSTATION_START_BUTTON, Start);
        Add(CONTROLLER_SHARE_BUTTON, Back);
    }
}

public sealed class XboxOneIconInputTypeDictionary : IconInputTypeDictionary
{
    public XboxOneIconInputTypeDictionary()
    {
        AddInputStyle(InputStyle.XBox360);
        AddInputStyle(InputStyle.XBoxOne);
        AddSticks();
        Add(XBOX_A_BUTTON, Action1);
        Add(XBOX_B_BUTTON, Action2);
        Add(XBOX_X_BUTTON, Action3);
        Add(XBOX_Y_BUTTON, Action4);
        Add(XBOX_LB_BUTTON, LeftBumper);
        Add(XBOX_RB_BUTTON, RightBumper);
        Add(XBOX_LT_TRIGGER, LeftTrigger);
        Add(XBOX_RT_TRIGGER, RightTrigger);
        Add(XBOX_START_BUTTON, Start);
        Add(CONTROLLER_VIEW_BUTTON, Back);
    }
}

/// <summary>One controller of a pair, held sideways.</summary>
public abstract class SwitchJoyConIconInputTypeDictionary : IconInputTypeDictionary
{
    protected SwitchJoyConIconInputTypeDictionary(InputStyle half, string start)
    {
        AddInputStyle(half);
        // Icons of positions rather than letters, because both halves share this table.
        Add(SWITCH_BUTTON_GLOBAL_RIGHT, Action1);
        Add(SWITCH_BUTTON_GLOBAL_DOWN, Action2);
        Add(SWITCH_BUTTON_GLOBAL_LEFT, Action3);
        Add(SWITCH_BUTTON_GLOBAL_UP, Action4);
        Add(SWITCH_SL, LeftTrigger);
        Add(SWITCH_SR, RightTrigger);
        Add(SWITCH_STICK_NEUTRAL_BUTTON, LeftStickButton);
        Add(SWITCH_STICK_NEUTRAL, LeftStickUp, LeftStickDown, LeftStickLeft, LeftStickRight);
        Add(start, Start);
        // With an entry, the manager's lookup succeeds and returns this text. Without one, it
        // would show the control's name.
        Add(
            "",
            LeftBumper,
            RightBumper,
            Back,
            DPadUp,
            DPadDown,
            DPadLeft,
            DPadRight,
            RightStickButton,
            RightStickUp,
            RightStickDown,
            RightStickLeft,
            RightStickRight
        );
    }
}

public sealed class SwitchJoyConLeftIconInputTypeDictionary()
    : SwitchJoyConIconInputTypeDictionary(InputStyle.SwitchJoyconLeft, SWITCH_MINUS);

public sealed class SwitchJoyConRightIconInputTypeDictionary()
    : SwitchJoyConIconInputTypeDictionary(InputStyle.SwitchJoyconRight, SWITCH_PLUS);

public sealed class SwitchProIconInputTypeDictionary : IconInputTypeDictionary
{
    public SwitchProIconInputTypeDictionary()
    {
        AddInputStyle(InputStyle.SwitchDual);
        AddInputStyle(InputStyle.SwitchPro);
        AddInputStyle(InputStyle.SwitchHandheld);
        Add(SWITCH_A, Action1);
        Add(SWITCH_B, Action2);
        // Y precedes X, unlike in the Xbox table, because Action3 is the left button and Action4
        // the upper one, and Switch pads have Y on the left.
        Add(SWITCH_Y, Action3);
        Add(SWITCH_X, Action4);
        Add(SWITCH_L, LeftBumper);
        Add(SWITCH_R, RightBumper);
        Add(SWITCH_ZL, LeftTrigger);
        Add(SWITCH_ZR, RightTrigger);
        Add(SWITCH_STICK_LEFT_BUTTON, LeftStickButton);
        Add(SWITCH_STICK_RIGHT_BUTTON, RightStickButton);
        Add(SWITCH_MINUS, Back);
        Add(SWITCH_PLUS, Start);
        Add(SWITCH_DPAD_UP, DPadUp);
        Add(SWITCH_DPAD_DOWN, DPadDown);
        Add(SWITCH_DPAD_LEFT, DPadLeft);
        Add(SWITCH_DPAD_RIGHT, DPadRight);
        Add(SWITCH_STICK_LEFT, LeftStickUp, LeftStickDown, LeftStickLeft, LeftStickRight);
        Add(SWITCH_STICK_RIGHT, RightStickUp, RightStickDown, RightStickLeft, RightStickRight);
    }
}
