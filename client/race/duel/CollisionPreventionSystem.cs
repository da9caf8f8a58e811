using Zorvik.Serialization;

/// <summary>Lets two duelling cars pass through each other before one can spoil the other's race.</summary>
public static partial class CollisionPreventionSystem
{
    /// <summary>How the limits change with the radius of the curve.</summary>
    public record struct CurvatureRadiusScale
    {
        [DtdSerializeField] internal float _curvatureRadius;
        [DtdSerializeField] internal float _scaleToVelocityDiffLongitudinal;
        [DtdSerializeField] internal float _scaleToVelocityDiffLateral;

        public readonly float CurvatureRadius => _curvatureRadius;
        public readonly float ScaleToVelocityDiffLongitudinal => _scaleToVelocityDiffLongitudinal;
        public readonly float ScaleToVelocityDiffLateral => _scaleToVelocityDiffLateral;
    }
}
