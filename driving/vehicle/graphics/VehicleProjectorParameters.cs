namespace Zorvik.Racing.Rendering;

/// <summary>The size and brightness of the cars' lights on the road. Lengths and widths are in metres.</summary>
[Storable]
public sealed class VehicleProjectorParameters
{
    [Authored]
    public float PlayerFrontBlobLength = 20f;

    [Authored]
    public float PlayerFrontBlobSpreading = 20f;

    [Authored]
    public float PlayerFrontBlobPower = 1f;

    [Authored]
    public float PlayerBackBlobLength = 5f;

    [Authored]
    public float PlayerBackBlobSpreading = 3f;

    [Authored]
    public float PlayerBackBlobPower = 1f;

    [Authored]
    public float OpponentFrontBlobLength = 20f;

    [Authored]
    public float OpponentFrontBlobSpreading = 20f;

    [Authored]
    public float OpponentFrontBlobPower = 1f;

    [Authored]
    public float OpponentBackBlobLength = 5f;

    [Authored]
    public float OpponentBackBlobSpreading = 3f;

    [Authored]
    public float OpponentBackBlobPower = 1f;

    /// <summary>The fraction of a light's size that may overlap another light.</summary>
    [Authored]
    public float OverlapAllowed = 0.7f;

    /// <summary>In seconds.</summary>
    [Authored]
    public float OverlapFadeTime = 0.3f;

    // The distances from the camera between which the light fades, in metres.
    [Authored]
    public float DistanceStartFade = 50f;

    [Authored]
    public float DistanceEndFade = 70f;

    // The spotlight of the player's car, which also lights the scenery. Angles are in degrees.
    [Authored]
    public float LightPitchAngle = 30f;

    [Authored]
    public float LightRange = 100f;

    [Authored]
    public float LightRangeQuadraticFallOff = 100f;

    [Authored]
    public float LightAngle = 100f;

    [Authored]
    public float LightAngleFalloff = 85f;

    [Authored]
    public Color LightColor = Color.White;

    [Authored]
    public float LightIntensity = 1f;

    [Authored]
    public float LightWaxiness = 0.2f;

    public float GetBlobLength(bool isMainPlayer, bool front) =>
        (isMainPlayer, front) switch
        {
            (true, true) => PlayerFrontBlobLength,
            (true, false) => PlayerBackBlobLength,
            (false, true) => OpponentFrontBlobLength,
            _ => OpponentBackBlobLength,
        };

    public float GetBlobSpreading(bool isMainPlayer, bool front) =>
        (isMainPlayer, front) switch
        {
            (true, true) => PlayerFrontBlobSpreading,
            (true, false) => PlayerBackBlobSpreading,
            (false, true) => OpponentFrontBlobSpreading,
            _ => OpponentBackBlobSpreading,
        };

    public float GetBlobPower(bool isMainPlayer, bool front) =>
        (isMainPlayer, front) switch
        {
            (true, true) => PlayerFrontBlobPower,
            (true, false) => PlayerBackBlobPower,
            (false, true) => OpponentFrontBlobPower,
            _ => OpponentBackBlobPower,
        };
}
