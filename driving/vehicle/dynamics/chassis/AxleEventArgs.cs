using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>How the tyres of an axle roll and slide, for example for sounds. The axle uses the same object for all its events.</summary>
public sealed class AxleEventArgs() : BaseEventArgs(EventType.Skid)
{
    private TrackMaterialData? _groundMaterialData;
    private TrackMaterialData? _roadSideMaterialData;
    private TrackMaterialData? _rumbleMaterialData;
    private bool _previousLandingState;
    private bool _landingState;

    public bool IsFrontAxle { get; set; }

    /// <summary>The road surface below the wheels. Set if both are on a road.</summary>
    public TrackMaterialData? GroundMaterialData
    {
        set => _groundMaterialData = value;
    }

    /// <summary>The roadside surface below the wheels. Set if at least one of them is there.</summary>
    public TrackMaterialData? RoadSideMaterialData
    {
        set => _roadSideMaterialData = value;
    }

    public TrackMaterialData? RumbleMaterialData
    {
        set => _rumbleMaterialData = value;
    }

    public TrackMaterialData? MaterialData => _groundMaterialData ?? _roadSideMaterialData ?? _rumbleMaterialData;
    public string MaterialName => MaterialData?.MaterialName ?? "";

    public Vector3 Position { get; set; }
    public float Rpm { get; set; }
    public float LateralFrictionLevel { get; set; }
    public float LateralVelocityInKmph { get; set; }
    public float SlipAngleInDeg { get; set; }
    public float DriftCoefficient => SlipAngleInDeg / 90f;
    public float LateralSlippingCoefficient { get; set; }
    public bool IsSlippingLaterally { get; set; }
    public float LongitudinalFrictionLevel { get; set; }
    public float LongitudinalVelocityInKmph { get; set; }
    public float SlipRatio { get; set; }
    public float LongitudinalSlippingCoefficient { get; set; }
    public bool IsSlippingLongitudinally { get; set; }
    public float BrakingLevel { get; set; }

    /// <summary>In m/s².</summary>
    public float BrakingAcceleration { get; set; }

    /// <summary>Whether the vehicle is landing after a jump.</summary>
    public bool LandingState
    {
        get => _landingState;
        set
        {
            _previousLandingState = _landingState;
            _landingState = value;
        }
    }

    public bool HasLandingStateChanged => _previousLandingState != _landingState;

    /// <summary>Speed at which the landing compresses the springs.</summary>
    public float LandingVelocityInKmph { get; set; }

    public override void Clear()
    {
        base.Clear();
        _landingState = false;
        _previousLandingState = false;
        IsSlippingLongitudinally = false;
        IsSlippingLaterally = false;
        IsFrontAxle = false;
        DropMaterials();
        Position = Vector3.Zero;
        LateralSlippingCoefficient = 0f;
        SlipAngleInDeg = 0f;
        LateralVelocityInKmph = 0f;
        LateralFrictionLevel = 0f;
        Rpm = 0f;
        LongitudinalSlippingCoefficient = 0f;
        SlipRatio = 0f;
        LongitudinalVelocityInKmph = 0f;
        LongitudinalFrictionLevel = 0f;
        LandingVelocityInKmph = 0f;
        BrakingAcceleration = 0f;
        BrakingLevel = 0f;
    }

    public override void Destroy()
    {
        base.Destroy();
        DropMaterials();
    }

    private void DropMaterials() => _groundMaterialData = _roadSideMaterialData = _rumbleMaterialData = null;
}
