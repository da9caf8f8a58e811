namespace Zorvik.Ai;

/// <summary>How a driver steers. Radii are in metres, above zero to the right; the largest number is straight ahead.</summary>
public sealed class AiSteeringData
{
    private readonly AiSteeringController _steeringController = new();
    private float _previousRawPathCurvatureRadius, _rawPathCurvatureRadius;

    public AiSteeringData(int steeringFilterOrder) => Reset(steeringFilterOrder);

    public float PreviousRawPathCurvatureRadius => _previousRawPathCurvatureRadius;

    /// <summary>The radius of the path's bend at the steering target.</summary>
    public float RawPathCurvatureRadius
    {
        get => _rawPathCurvatureRadius;
        set => (_previousRawPathCurvatureRadius, _rawPathCurvatureRadius) = (_rawPathCurvatureRadius, value);
    }

    public float PathCurvatureRadius { get; set; }

    /// <summary>How far the active state steers, from -1 to 1.</summary>
    public float PathSteering { get; set; }

    /// <summary>The angle to the steering target, which led to it.</summary>
    public float PathSteeringTargetAngle { get; set; }

    public void Reset(int steeringFilterOrder)
    {
        _previousRawPathCurvatureRadius = _rawPathCurvatureRadius = PathCurvatureRadius = float.MaxValue;
        PathSteering = 0f;
        _steeringController.Reset(steeringFilterOrder);
    }

    public float SmoothSteering(float steeringCommand, float steeringSpeed, float deltaTime) =>
        _steeringController.SmoothSteering(steeringCommand, steeringSpeed, deltaTime);

    public void Delete() => _steeringController.Delete();
}
