namespace Zorvik.Ai;

/// <summary>Factors that a driving state applies to the speed and the radius of bends.</summary>
public struct AiStateBrakingPointData(float baseVelocityCoef, float baseCurvatureRadiusCoef)
{
    private float _baseVelocityCoef = baseVelocityCoef;
    private float _baseCurvatureRadiusCoef = baseCurvatureRadiusCoef;

    public readonly float TotalVelocityCoef => _baseVelocityCoef;
    public readonly float TotalCurvatureRadiusCoef => _baseCurvatureRadiusCoef;

    public void UpdateBaseVelocityCoef(float baseVelocityCoef) => _baseVelocityCoef = baseVelocityCoef;

    public void UpdateBaseCurvatureRadiusCoef(float baseCurvatureRadiusCoef) => _baseCurvatureRadiusCoef = baseCurvatureRadiusCoef;
}
