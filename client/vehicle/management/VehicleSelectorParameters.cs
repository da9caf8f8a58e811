/// <summary>Positions of the cars in the vehicle selector. Angles are in degrees, distances in metres.</summary>
public sealed class VehicleSelectorParameters : DataAsset
{
    [Authored]
    internal float _vehicleSelectorBeginTurnAngle = 180f;

    [Authored]
    internal float _vehicleSelectorEndTurnAngle = 145f;

    [Authored]
    internal float _vehicleSelectorbonusDistance = 1f;

    [Authored]
    internal float _vehicleSelectorBaseCarDistance = 4f;

    [Authored]
    internal float _vehicleSelectorUISnapSize = 200f;

    public float VehicleSelectorBeginTurnAngle
    {
        get => _vehicleSelectorBeginTurnAngle;
        set => _vehicleSelectorBeginTurnAngle = value;
    }

    public float VehicleSelectorEndTurnAngle
    {
        get => _vehicleSelectorEndTurnAngle;
        set => _vehicleSelectorEndTurnAngle = value;
    }

    /// <summary>Additional distance between the selected car and the next one.</summary>
    public float VehicleSelectorbonusDistance
    {
        get => _vehicleSelectorbonusDistance;
        set => _vehicleSelectorbonusDistance = value;
    }

    public float VehicleSelectorBaseCarDistance
    {
        get => _vehicleSelectorBaseCarDistance;
        set => _vehicleSelectorBaseCarDistance = value;
    }

    /// <summary>How far to scroll for one metre of camera movement, in points.</summary>
    public float VehicleSelectorUISnapSize
    {
        get => _vehicleSelectorUISnapSize;
        set => _vehicleSelectorUISnapSize = value;
    }
}
