namespace Map;

/// <summary>How the map's camera travels. Distances are in metres, times in seconds.</summary>
public sealed class MapParameters : DataAsset
{
    /// <summary>From its first place.</summary>
    [Authored] internal float _initCamStartDistance = 4f;

    /// <summary>From here on a way takes its full time; 0 for any.</summary>
    [Authored] internal float _camTravelMaxDistanceFullDuration = 2f;

    /// <summary>A shorter travel is a cut.</summary>
    [Authored] internal float _camTravelClampDuration = 0.05f;

    /// <summary>The share of the full time over the share of that way.</summary>
    [Authored] internal AnimationCurve _camTravelDurationForDistanceCurve = new();

    /// <summary>What the camera looks at where the map has no place to begin with.</summary>
    [Authored] internal Vector3 _defautCameraInitPosition = new(-59.29f, 1.12f, -44f);

    public float InitCamStartDistance { get => _initCamStartDistance; set => _initCamStartDistance = value; }
    public float CamTravelMaxDistanceFullDuration { get => _camTravelMaxDistanceFullDuration; set => _camTravelMaxDistanceFullDuration = value; }
    public float CamTravelClampDuration { get => _camTravelClampDuration; set => _camTravelClampDuration = value; }
    public AnimationCurve CamTravelDurationForDistanceCurve { get => _camTravelDurationForDistanceCurve; set => _camTravelDurationForDistanceCurve = value; }
    public Vector3 DefautCameraInitPosition { get => _defautCameraInitPosition; set => _defautCameraInitPosition = value; }
}
