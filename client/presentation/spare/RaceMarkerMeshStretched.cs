/// <summary>A banner as wide as the road. Its texture repeats instead of stretching.</summary>
public sealed class RaceMarkerMeshStretched : IRaceMarkerMesh
{
    /// <summary>
    /// Reused by each call of Stretch, which fills it from the renderer first.
    /// </summary>
    private readonly PropertyBlock _properties = new();

    public MeshFilter? MeshFilter { get; private set; }
    public Renderer? GraphicsRenderer { get; private set; }

    public override void PlaceMesh(float splineTime)
    {
        ResetLocalTransform();
        // There is no mesh filter before OnFirstFrame or after OnDestroy, so a call at those times
        // only resets the transform.
        if (MeshFilter?.SharedMesh is not { } mesh)
            return;
        RoadInfo road = RoadInfoHelper.GetCurrentTrackRoadInfo();
        float meshWidth = mesh.Bounds.Size.X;
        // Both widths must be positive: a mesh width of 0 would divide by zero, and a road width
        // of 0 would flatten the banner.
        if (
            !ComputeRoadWidthAndCenter(splineTime, road.RoadSidesAsRoad, out float width, out Vector3 center)
            || width <= 0f
            || meshWidth <= 0f
        )
            return;
        // A road of 12 m and a mesh of 4 m give a ratio of 3, so the texture appears three times
        // at its normal width.
        Stretch(width / meshWidth);
        if (road.RoadSidesAsRoad)
            Transform.Position = center;
    }

    /// <summary>Stretches the banner and repeats its texture. The material stays the same, because other banners may use it.</summary>
    internal void Stretch(float ratio)
    {
        Transform.LocalScale = new Vector3(ratio, 1f, 1f);
        if (GraphicsRenderer is null)
            return;
        // Reading the block first keeps the renderer's other overrides, which SetPropertyBlock
        // would otherwise replace.
        GraphicsRenderer.GetPropertyBlock(_properties);
        // X and Y hold the tiling, Z and W the offset.
        _properties.SetVector("_MainTex_ST", new Vector4(ratio, 1f, 0f, 0f));
        GraphicsRenderer.SetPropertyBlock(_properties);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        MeshFilter = GetComponent<MeshFilter>();
        GraphicsRenderer = GetComponent<Renderer>();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        MeshFilter = null;
        GraphicsRenderer = null;
    }
}
