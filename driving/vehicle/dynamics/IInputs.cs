namespace Zorvik.Vehicle;

/// <summary>The player's controls. Pedals, handbrake and clutch are from 0 to 1, steering is from -1 to 1.</summary>
public interface IInputs
{
    bool IsEngineControlEnabled();
    float GetEnginePedalPosition();

    /// <summary>
    /// Returns whether the car accelerates automatically. If so, the AI controls both pedals while the car is held in place, for example on the grid.
    /// </summary>
    bool IsEngineAutomaticallyControlled();

    bool IsBrakingControlEnabled();
    float GetBrakingControlPedalPosition();
    float GetHandBrakePosition();
    float GetSteeringControlPosition();

    /// <summary>Returns whether the player may shift gears in this step.</summary>
    bool IsGearBoxControlEnabled();

    GearBoxType GetGearBoxType();
    bool ShiftDown();
    bool ShiftUp();
    GearBoxRatio ShiftTo();
    float GetClutchPosition();
}
