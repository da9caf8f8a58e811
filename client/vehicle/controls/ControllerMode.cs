/// <summary>How the player controls the car. Settings store these values.</summary>
public enum ControllerMode
{
    TiltA = 0,
    TiltB = 1,
    Buttons = 2,
    GamePadA = 3,
    HorizontalTiltA = 4,
    HorizontalTiltB = 5,
    GamePadB = 6,
    VirtualSteeringWheelAutoL = 7,
    VirtualSteeringWheelAutoR = 8,
    VirtualSteeringWheelManualL = 9,
    VirtualSteeringWheelManualR = 10,
    _count = 11,
}
