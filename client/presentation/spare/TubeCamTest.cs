/*
 * Sets up a close-up camera once, on the first frame, from the references authored on this
 * component. Both limits, which may be null, are handed over first so that they are in place when
 * LookAtTarget runs.
 */
namespace DeduzazovudIrad;

/// <summary>Tests a close-up camera between two limiting shapes.</summary>
public sealed class TubeCamTest : Component
{
    [Authored]
    internal Transform _target = null!;

    [Authored]
    internal CameraCloseUp _cam = null!;

    [Authored]
    internal OrbitalCamLimitsExtern? _camLimitsExtern;

    [Authored]
    internal OrbitalCamLimitsIntern? _camLimitsIntern;

    protected override void OnFirstFrame()
    {
        _cam.SetCamLimitsExtern(_camLimitsExtern);
        _cam.SetCamLimitsIntern(_camLimitsIntern);
        _cam.LookAtTarget(_target, Vector3.Forward, distanceRatio: 0.5f);
    }
}
