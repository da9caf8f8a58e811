namespace Zorvik.Vehicle;

/// <summary>How a vehicle is tuned: levels between 0 and 1 move its values between a start and an end.</summary>
public abstract partial class Dynamics
{
    private readonly DynamicSettings _dynamicSettings = new(0f);
    private readonly DynamicSettings _currentDynamicSettings = new(0f);

    public float LevelCoefficient { get; set; }
    public DynamicSettings DynamicSettings => _dynamicSettings;
    public DynamicSettings CurrentDynamicSettings => _currentDynamicSettings;
    public virtual void ApplyDynamicSettings(DynamicSettings settings) { }
    public virtual void UpdateLevelingDataRange(LevelingDataRange levelingDataRange) { }
    public virtual float ComputeAeroLoadInKg(float velocityInKmph) => 0f;
}
