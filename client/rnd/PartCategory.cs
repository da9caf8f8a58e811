/// <summary>The area of the car to which a part belongs.</summary>
public enum PartCategory
{
    Aero = 0,
    Chassis = 1,
    BrakesAndStart = 2,
    PowerTrain = 3,
}
