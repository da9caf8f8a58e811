/*
 * Samples three independent curves at the same time value and combines the results into one
 * vector, so each axis can have its own keys.
 */
namespace Zorvik.Kivo.Cameras;

/// <summary>A position that changes over time.</summary>
[Storable]
public sealed class Animation3DCurve
{
    [Authored]
    internal AnimationCurve _interpolationX = new();

    [Authored]
    internal AnimationCurve _interpolationY = new();

    [Authored]
    internal AnimationCurve _interpolationZ = new();

    public Vector3 GetPosition(float time) =>
        new(_interpolationX.Evaluate(time), _interpolationY.Evaluate(time), _interpolationZ.Evaluate(time));
}
