/*
 * Creates the driving actions of one player, each with an id and a name. They get their default
 * controls afterwards, from CarControllerActionSetCreator.CreateCarActionSet. That method destroys
 * the old set when it builds a new one, so code must not hold on to single actions across such a
 * change.
 */
namespace Zorvik.Inputs;

/// <summary>The driving actions of a player.</summary>
public sealed class CarControllerActionSet : PlayerActionSet
{
    public readonly PlayerAction steerLeft;
    public readonly PlayerAction steerRight;
    public readonly PlayerOneAxisAction steering;
    public readonly PlayerAction steerTiltLeft;
    public readonly PlayerAction steerTiltRight;
    public readonly PlayerOneAxisAction steeringTilt;
    public readonly PlayerAction accel;
    public readonly PlayerAction brake;
    public readonly PlayerAction handbrake;
    public readonly PlayerAction shiftUp;
    public readonly PlayerAction shiftDown;

    /// <summary>One button for the clutch on the grid and DRS on the track.</summary>
    public readonly PlayerAction clutch_DRS;

    public readonly PlayerAction gearBoxMode;
    public readonly PlayerAction backOnTrack;

    public CarControllerActionSet(InputDevice? device)
        : base(device)
    {
        steerLeft = Create(InputActionType.SteerLeft, "SteerLeft");
        steerRight = Create(InputActionType.SteerRight, "SteerRight");
        // The axis is built from the left and right actions, so they have to exist first. Controls
        // are bound to those two, not to the axis.
        steering = CreateOneAxisPlayerAction((int)InputActionType.Steer, "Steer", steerLeft, steerRight);
        steerTiltLeft = Create(InputActionType.SteerTiltLeft, "SteerTiltLeft");
        steerTiltRight = Create(InputActionType.SteerTiltRight, "SteerTiltRight");
        // A separate axis, so that tilting the device doesn't feed into steering.
        steeringTilt = CreateOneAxisPlayerAction((int)InputActionType.SteerTilt, "SteerTilt", steerTiltLeft, steerTiltRight);
        accel = Create(InputActionType.Accel, "Accel");
        brake = Create(InputActionType.Brake, "Brake");
        handbrake = Create(InputActionType.Handbrake, "Handbrake");
        shiftUp = Create(InputActionType.ShiftUp, "shiftUp");
        shiftDown = Create(InputActionType.ShiftDown, "shiftDown");
        // DRS has no id of its own here. The shared button is known by the id and name of the
        // clutch.
        clutch_DRS = Create(InputActionType.Clutch, "clutch");
        gearBoxMode = Create(InputActionType.GearBoxMode, "gearBoxMode");
        backOnTrack = Create(InputActionType.BackOnTrack, "backOnTrack");
    }

    public static bool IsSiriRemoteTouching() => ZorvikStandaloneInputModule.IsSiriRemoteTouching();

    private PlayerAction Create(InputActionType action, string name) => CreatePlayerAction((int)action, name);
}
