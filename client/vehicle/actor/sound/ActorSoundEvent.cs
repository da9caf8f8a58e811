namespace Vehicle;

/// <summary>The sounds of a car. They have the same names in the content.</summary>
public enum ActorSoundEvent
{
    Aero = 0,
    Collision = 1,
    Engine = 2,
    GearBox_Shifting = 3,
    Rolling = 4,
    Skid = 5,
    Starter = 6,
    Suspension_Bump = 7,
    Count = 8,
}
