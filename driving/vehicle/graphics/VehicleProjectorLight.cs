/*
 * Adds a real spotlight to the road light of the base class. Initialize creates it as a child of
 * the car's front node, or of the car if that node is missing, and UpdatePosition copies the
 * current parameters to it. SetActive switches it, and Clear destroys it. The variant for tracks
 * also listens to tunnel events between Initialize and Clear, and overrides ProjectorOn so that a
 * tunnel counts like night.
 */
using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.Racing.Rendering;

/// <summary>The light that the player's car casts on the road, and a spotlight at its front that also lights the scenery.</summary>
public class VehicleProjectorLight : VehicleProjectorBlob
{
    public const string FrontLightHotSpot = "H_FrontSpot";

    /// <summary>The initial downward angle of the light, in degrees.</summary>
    private const float FirstPitch = 20f;

    private SceneObject? _localLightObject;
    private LocalLight? _localLight;
    private Transform? _frontLightHotSpot;

    public override void Initialize(VehicleProjectorManager manager, Transform vehicle, int indexInMesh, bool isMainVehicle)
    {
        // Must come first: the base stores the vehicle, measures it and calls RetrieveHotSpots,
        // which finds the parent node used below. The spotlight doesn't exist yet at that point,
        // so there is nothing to move.
        base.Initialize(manager, vehicle, indexInMesh, isMainVehicle);
        _localLightObject = new SceneObject($"[{vehicle.SceneObject.Name}] Front HeadLight")
        {
            HideFlags = HideFlags.DontSave,
            Tag = DontSave.TagName,
        };
        Transform light = _localLightObject.Transform;
        light.SetParent(_frontLightHotSpot ?? vehicle);
        light.LocalPosition = Vector3.Zero;
        light.LocalRotation = Quaternion.Euler(FirstPitch, 0f, 0f);
        _localLight = _localLightObject.AddComponent<LocalLight>();
        _localLight.LightType = LightType.Spot;
        // Stays dark until SetActive(true) is called.
        _localLight.Enabled = false;
    }

    public override void UpdatePosition(VehicleProjectorManager.UpdatableMesh blob, VehicleProjectorParameters parameters)
    {
        base.UpdatePosition(blob, parameters);
        if (_localLight == null)
            return;
        Transform place = _localLight.Transform;
        // A node already marks the right place. Without one, the light is put at the front using
        // the car's half sizes: extents of (0.9, 0.6, 2.2) give (0, 0.6, 2.2).
        place.LocalPosition = _frontLightHotSpot is null ? new Vector3(0f, VehicleBounds.Extents.Y, VehicleBounds.Extents.Z) : Vector3.Zero;
        place.LocalRotation = Quaternion.Euler(parameters.LightPitchAngle, 0f, 0f);
        _localLight.Range = parameters.LightRange;
        _localLight.QuadraticFallOff = parameters.LightRangeQuadraticFallOff;
        _localLight.Angle = parameters.LightAngle;
        _localLight.AngleFallOff = parameters.LightAngleFalloff;
        _localLight.Intensity = parameters.LightIntensity;
        _localLight.Waxiness = parameters.LightWaxiness;
        _localLight.Color = parameters.LightColor;
    }

    public override void SetActive(bool active)
    {
        if (_localLight != null)
            _localLight.Enabled = active;
    }

    public override void Clear()
    {
        base.Clear();
        // The spotlight is a child of the car, so it may already have been destroyed along with
        // it.
        if (_localLightObject != null)
            DestroyNow(_localLightObject);
        _localLightObject = null;
        _localLight = null;
        _frontLightHotSpot = null;
    }

    protected override void RetrieveHotSpots()
    {
        base.RetrieveHotSpots();
        // After a rebuild, the existing spotlight moves to the node found here. If there is none,
        // it keeps its parent.
        _frontLightHotSpot = FindHotSpot(FrontLightHotSpot);
        if (_localLightObject != null && _frontLightHotSpot is not null)
            _localLightObject.Transform.SetParent(_frontLightHotSpot);
    }
}

/// <summary>The light of the player's car on a track. It is on at night and while the camera is in a tunnel.</summary>
public sealed class TrackVehicleProjectorLight : VehicleProjectorLight
{
    private bool _insideTunnel;

    public override void Initialize(VehicleProjectorManager manager, Transform vehicle, int indexInMesh, bool isMainVehicle)
    {
        base.Initialize(manager, vehicle, indexInMesh, isMainVehicle);
        CurrentTrack.EnterTunnelEvent += EnterTunnel;
    }

    public void EnterTunnel(bool enter) => _insideTunnel = enter;

    /// <summary>
    /// UpdateFade asks this method, so the light on the road also appears in a tunnel by day.
    /// </summary>
    public override bool ProjectorOn() => _insideTunnel || base.ProjectorOn();

    public override void Clear()
    {
        base.Clear();
        // Otherwise the track's event would keep calling this object. OnDestroy removes the
        // handler as well, and removing it twice has no effect.
        CurrentTrack.EnterTunnelEvent -= EnterTunnel;
    }

    /// <summary>Unsubscribes from the track, in case the car is destroyed before <see cref="Clear"/> is called.</summary>
    protected override void OnDestroy() => CurrentTrack.EnterTunnelEvent -= EnterTunnel;
}
