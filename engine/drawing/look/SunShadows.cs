namespace Engine;

/// <summary>Provides soft sun shadows for the camera on the same object.</summary>
public sealed class SunShadows : Component, ICameraHooks
{
    /// <summary>Distance in metres up to which objects outside the view still cast shadows into it.</summary>
    private const float CasterReach = 120f;

    private static readonly PropertyId _map = "_SunShadowMap";
    private static readonly PropertyId _matrix = "_SunShadowMatrix";
    private static readonly PropertyId _params = "_SunShadowParams";
    private static readonly Matrix4x4 _toTexture = Matrix4x4.Compose(
        new Vector3(0.5f, 0.5f, 0.5f),
        Quaternion.Identity,
        new Vector3(0.5f, 0.5f, 0.5f)
    );

    [Authored]
    internal float _distance = 70f;

    [Authored]
    internal int _resolution = 2048;

    private Camera? _eye;
    private RenderTexture? _depths;

    /// <summary>Distance from the camera up to which shadows are drawn, in metres. Smaller values give finer shadows.</summary>
    public float Distance
    {
        get => _distance;
        set => _distance = value;
    }

    public void BeforeRender(Camera camera)
    {
        Light? sun = Light.Sun;
        int resolution = QualitySettings.Tier >= 3 ? _resolution : _resolution / 2;
        if (sun == null || !QualitySettings.HasSunShadows)
        {
            Shader.Globals.SetVector(_params, default);
            return;
        }
        Prepare(resolution);
        (Vector3 center, float radius) = SphereAround(camera);
        Quaternion turn = sun.Transform.Rotation;
        float texel = radius * 2f / resolution;

        // Snap to whole texels, so that shadow edges don't flicker when the camera moves.
        Vector3 place = turn.Inverse * center;
        place = new Vector3(MathF.Round(place.X / texel) * texel, MathF.Round(place.Y / texel) * texel, place.Z - radius - CasterReach);
        _eye!.Transform.SetPositionAndRotation(turn * place, turn);
        _eye.OrthographicSize = radius;
        _eye.FarPlane = radius * 2f + CasterReach;
        _eye.CullingMask = camera.CullingMask;
        _eye.Render();

        Shader.Globals.SetTexture(_map, _depths);
        // Bias by one texel towards the sun, to avoid shadow acne.
        Matrix4x4 lift = Matrix4x4.Translate(new Vector3(0f, 0f, -texel / _eye.FarPlane));
        Shader.Globals.SetMatrix(_matrix, lift * _toTexture * _eye.Projection * _eye.WorldToCamera);
        Shader.Globals.SetVector(_params, new Vector4(1f / resolution, _distance * 0.75f, _distance, texel * 1.5f));
    }

    protected override void OnDisable() => Shader.Globals.SetVector(_params, default);

    protected override void OnDestroy()
    {
        DestroyNow(_depths);
        if (_eye != null)
            DestroyNow(_eye.SceneObject);
    }

    private void Prepare(int resolution)
    {
        if (_depths == null || _depths.Width != resolution)
        {
            DestroyNow(_depths);
            _depths = new RenderTexture(resolution, resolution, 24, RenderTextureFormat.ShadowMap) { Name = "Sun shadows" };
        }
        if (_eye == null)
        {
            var holder = new SceneObject("Sun's eye") { HideFlags = HideFlags.HideInHierarchy | HideFlags.DontSave };
            holder.SetActive(false);
            _eye = holder.AddComponent<Camera>();
            _eye.IsSunShadowCamera = true;
            _eye.IsOrthographic = true;
            _eye.NearPlane = 0f;
            _eye.PassName = "Depth";
            _eye.Clear = CameraClear.Depth;
        }
        _eye.TargetTexture = _depths;
    }

    /// <summary>Returns a sphere around the near part of the view. Its size doesn't change when the camera turns.</summary>
    private (Vector3 Center, float Radius) SphereAround(Camera camera)
    {
        Matrix4x4 projection = camera.Projection;
        Vector3 eye = camera.CameraToWorld.Position;
        Vector3 forward = -(Vector3)camera.CameraToWorld.GetColumn(2);
        if (camera.IsOrthographic)
        {
            return (
                eye + forward * (_distance * 0.5f),
                MathF.Max(_distance * 0.5f, camera.OrthographicSize * MathF.Max(1f, camera.Aspect))
            );
        }
        float x = 1f / projection.M00;
        float y = 1f / projection.M11;
        float slope = x * x + y * y;
        float ahead = MathF.Min(_distance, _distance * (1f + slope) * 0.5f);
        float side = _distance * MathF.Sqrt(slope);
        float rest = _distance - ahead;
        return (eye + forward * ahead, MathF.Ceiling(MathF.Sqrt(side * side + rest * rest)));
    }
}
