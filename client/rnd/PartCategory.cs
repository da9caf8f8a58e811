/// <summary>Where a part belongs in the car.</summary>
public enum PartCategory
{
    Aero = 0,
    Chassis = 1,
    BrakesAndStart = 2,
    PowerTrain = 3,
}
