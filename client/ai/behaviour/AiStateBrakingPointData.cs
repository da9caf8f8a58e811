namespace Zorvik.Ai;

/// <summary>How a state drives the bends behind braking points: factors for their speed and their radius.</summary>
public struct AiStateBrakingPointData(float baseVelocityCoef, float baseCurvatureRadiusCoef)
{
    private float _baseVelocityCoef = baseVelocityCoef;
    private float _baseCurvatureRadiusCoef = baseCurvatureRadiusCoef;

    public readonly float TotalVelocityCoef => _baseVelocityCoef;
    public readonly float TotalCurvatureRadiusCoef => _baseCurvatureRadiusCoef;

    public void UpdateBaseVelocityCoef(float baseVelocityCoef) => _baseVelocityCoef = baseVelocityCoef;
    public void UpdateBaseCurvatureRadiusCoef(float baseCurvatureRadiusCoef) => _baseCurvatureRadiusCoef = baseCurvatureRadiusCoef;
}
