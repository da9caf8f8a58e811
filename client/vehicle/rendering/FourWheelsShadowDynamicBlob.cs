/*
 * Keeps a car's blob shadow on the ground with the help of a FourWheelsShadowPlacer, which exists
 * from OnEnable to OnDisable. Each geometry update sets the far plane of the shadow map, lets the
 * base class do its work and then has the placer move the corners. GetShadowMeshes fills the list
 * of renderers with merged parts, and ComputeShadowMap goes through that list to refresh their
 * matrices before the base class computes the map.
 */
using Zorvik.Graphics;
using Zorvik.Racing.Rendering.VehiclePartsMerger;
using static Zorvik.Rendering.GraphicsQualityProfile;

namespace Zorvik.Racing.Rendering;

/// <summary>The shadow of a car on the ground under its wheels.</summary>
public sealed class FourWheelsShadowDynamicBlob : ShadowDynamicBlob
{
    private const string VehicleShadowMap = "_VehicleShadowMap";

    // Factors for the far plane of the shadow map. A flying car is farther away from its shadow.
    private const float GroundDepth = 2f;
    private const float AirDepth = 10f;

    [Authored]
    internal bool _smartPlacement = true;

    /// <summary>Renderers with merged parts that cast the shadow.</summary>
    private readonly List<VehiclePartsMergerRenderer> _partsMergerRenderers = [];

    private FourWheelsShadowPlacer? _placer;
    private Material? _partsMaterial;

    /// <summary>Whether each corner of the shadow follows the ground below its wheel.</summary>
    public bool SmartPlacement
    {
        get => _smartPlacement;
        // The placer receives this value when it is created, so a change takes effect the next
        // time the component is enabled.
        set => _smartPlacement = value;
    }

    public bool IsInTunnel() => _placer is { IsInTunnel: true };

    public void OnEnterTunnel(bool entering) => _placer?.OnEnterTunnel(entering);

    protected override void OnEnable()
    {
        base.OnEnable();
        // The placer subscribes to a static track event in its constructor, so it is only created
        // while this component still exists.
        if (this != null)
            _placer = new FourWheelsShadowPlacer(this, _smartPlacement);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // Ends the placer's subscription to the static event, which would otherwise keep it alive
        // and go on calling it.
        _placer?.Release();
        _placer = null;
        _partsMergerRenderers.Clear();
    }

    protected override bool UpdateShadowGeometry()
    {
        // Set before the base update, so that the update can already use it. IsOnGround is true
        // until the car's dynamics are known, which gives the factor 2 at first.
        if (Mode == ActorShadowMode.Realtime && ShadowMap is { } map && _placer is not null)
            map.ShadowFarPlaneFactor = _placer.IsOnGround ? GroundDepth : AirDepth;
        if (!base.UpdateShadowGeometry())
            return false;
        _placer?.Update();
        return true;
    }

    protected override void UpdateLightReceived()
    {
        if (ShadowProbesReceiver is not { } receiver || _placer is null)
            return;
        // UpdateTunnelLight adds a sample to its own filter of 15 steps, so call it just once
        // here. With a filter full of ones, three updates in a tunnel give 12 / 15 = 0.8. The
        // product is then smoothed again by LightReceivedFilter.
        LightReceivedFilter!.Add(receiver.CurrentShadowParam.X * _placer.UpdateTunnelLight());
        LightReceived = LightReceivedFilter.Mean;
    }

    protected override List<ShadowMap.ShadowMesh> GetShadowMeshes()
    {
        // Cleared before the early return, so that ComputeShadowMap has no parts to refresh when a
        // shadow mesh is used.
        _partsMergerRenderers.Clear();
        List<ShadowMap.ShadowMesh> meshes = base.GetShadowMeshes();
        if (UseShadowMesh)
            return meshes;
        for (int i = 0; i < meshes.Count; i++)
        {
            if (meshes[i].Renderer?.GetComponent<VehiclePartsMergerRenderer>() is not { } parts)
                continue;
            _partsMergerRenderers.Add(parts);
            // Only meshes without a material of their own get the shared one. If the shader isn't
            // found, the field stays null and the next mesh tries again.
            if (meshes[i].Material is null)
                meshes[i] = meshes[i] with { Material = _partsMaterial ??= MakePartsMaterial() };
        }
        return meshes;
    }

    protected override void ComputeShadowMap()
    {
        // The map may be computed before a camera draws the car, so the matrices are set here. A
        // renderer that is already up to date in this frame returns at once.
        foreach (VehiclePartsMergerRenderer parts in _partsMergerRenderers)
            if (parts != null)
                parts.OnWillRenderObject();
        base.ComputeShadowMap();
    }

    protected override string GetShadowShader() => GameShaders.VehicleDepths;

    protected override ShadowMap.ShadowUniforms CreateShadowMapUniforms() => new() { ShadowMapProperty = VehicleShadowMap };

    private static Material? MakePartsMaterial()
    {
        if (GraphicsManager.FindShader(GameShaders.VehicleDepths) is not { } shader)
            return null;
        var material = new Material(shader);
        material.EnableKeyword(GameShaders.MergedPartsKeyword);
        return material;
    }
}
