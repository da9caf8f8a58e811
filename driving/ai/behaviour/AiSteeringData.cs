namespace Zorvik.Ai;

/// <summary>The steering of a driver. Radii are in metres, positive to the right.</summary>
public sealed class AiSteeringData
{
    private readonly AiSteeringController _steeringController = new();
    private float _previousRawPathCurvatureRadius;
    private float _rawPathCurvatureRadius;

    public AiSteeringData(int steeringFilterOrder) => Reset(steeringFilterOrder);

    public float PreviousRawPathCurvatureRadius => _previousRawPathCurvatureRadius;

    /// <summary>The radius of the path at the steering target. Nothing uses it.</summary>
    public float RawPathCurvatureRadius
    {
        get => _rawPathCurvatureRadius;
        set
        {
            _previousRawPathCurvatureRadius = _rawPathCurvatureRadius;
            _rawPathCurvatureRadius = value;
        }
    }

    public float PathCurvatureRadius { get; set; }

    /// <summary>The steering that the driver's current AI state has chosen, from -1 to 1.</summary>
    public float PathSteering { get; set; }

    /// <summary>How far the wheels have to turn to reach the steering target, in degrees.</summary>
    public float PathSteeringTargetAngle { get; set; }

    public void Reset(int steeringFilterOrder)
    {
        PathCurvatureRadius = float.MaxValue;
        _rawPathCurvatureRadius = float.MaxValue;
        _previousRawPathCurvatureRadius = float.MaxValue;
        PathSteering = 0f;
        _steeringController.Reset(steeringFilterOrder);
    }

    public float SmoothSteering(float steeringCommand, float steeringSpeed, float deltaTime) =>
        _steeringController.SmoothSteering(steeringCommand, steeringSpeed, deltaTime);

    public void Delete() => _steeringController.Delete();
}
