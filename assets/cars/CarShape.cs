namespace Zorvik.Assets.Cars;

/// <summary>The dimensions of a car, in metres. In the car's space, z points forward and y up.</summary>
internal sealed record CarShape
{
    public const float FrontAxle = 1.78f;
    public const float RearAxle = -1.82f;
    public const float FrontHalfTrack = 0.842f;
    public const float RearHalfTrack = 0.792f;
    public const float TyreRadius = 0.36f;
    public const float FrontTyreWidth = 0.3f;
    public const float RearTyreWidth = 0.4f;

    /// <summary>Where the nose ends, how high its tip is, and half of its width.</summary>
    public float NoseEnd { get; init; } = 2.62f;
    public float NoseHeight { get; init; } = 0.23f;
    public float NoseHalfWidth { get; init; } = 0.105f;

    /// <summary>Sidepods: height of the shoulders, depth of the undercut, and how far they slope down to the rear.</summary>
    public float PodHeight { get; init; } = 0.62f;
    public float PodUndercut { get; init; } = 0.16f;
    public float PodDrop { get; init; } = 0.5f;

    /// <summary>Top of the fin behind the air box.</summary>
    public float FinHeight { get; init; } = 0.9f;

    public int FrontFlaps { get; init; } = 3;

    /// <summary>How far each half of the front wing curves upwards, and how far the rear wing sags in the middle.</summary>
    public float FrontWingRise { get; init; } = 0.05f;
    public float RearWingDip { get; init; } = 0.07f;
}
