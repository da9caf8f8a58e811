namespace Zorvik.Inputs;

/// <summary>The controls that every gamepad has, by their place. Settings store these numbers.</summary>
public enum InputControlType
{
    None = 0,
    LeftStickUp = 1,
    LeftStickDown = 2,
    LeftStickLeft = 3,
    LeftStickRight = 4,
    LeftStickButton = 5,
    RightStickUp = 6,
    RightStickDown = 7,
    RightStickLeft = 8,
    RightStickRight = 9,
    RightStickButton = 10,
    DPadUp = 11,
    DPadDown = 12,
    DPadLeft = 13,
    DPadRight = 14,

    /// <summary>The lower one of the four buttons on the right; then the right, the left and the upper one.</summary>
    Action1 = 15,
    Action2 = 16,
    Action3 = 17,
    Action4 = 18,
    LeftTrigger = 19,
    RightTrigger = 20,
    LeftBumper = 21,
    RightBumper = 22,
    Back = 24,
    Start = 25,
}
