namespace Engine;

/// <summary>
/// Renders one camera once. A hook may change the camera, so the camera's values are only read when they are needed. A hook may also render another
/// camera, so each pass has its own lists.
/// </summary>
internal sealed class CameraPass
{
    public const string DepthTextureName = "_CameraDepthTexture";

    private const string DepthPass = "Depth";
    private const int QueueShift = 51;

    /// <summary>
    /// Objects smaller than this fraction of the view's height aren't drawn. Only applies if distant scenery is simplified for a software renderer.
    /// </summary>
    private const float MinVisibleSize = 0.004f;

    private const ulong FirstTransparent = (ulong)(RenderQueue.LastOpaque + 1) << QueueShift;

    /// <summary>The highest sort key in the default queue. An object with this key is drawn after the ground.</summary>
    private const ulong LastGroundKey = ((ulong)(RenderQueue.Geometry + 1) << QueueShift) - 1;

    private static readonly PropertyId _depthTexture = DepthTextureName;
    private static readonly PropertyId _planes = "_CameraPlanes";
    private static readonly Stack<CameraPass> _pool = new();

    private readonly List<ICameraHooks> _hooks = [];
    private readonly Plane[] _frustum = new Plane[6];
    private Renderer[] _seen = new Renderer[256];
    private int _seenCount;
    private DrawCall[] _calls = new DrawCall[256];
    private ulong[] _keys = new ulong[256];
    private int[] _order = new int[256];
    private int _count;
    private Camera _camera = null!;
    private Vector3 _eye;
    private Vector3 _forward;
    private bool _usesDistantMeshes;

    /// <summary>Renders a camera into its own target. If <paramref name="wholeTarget"/> is true, fills <paramref name="target"/> instead.</summary>
    public static void Render(Camera camera, DrawTarget target, bool wholeTarget = false)
    {
        CameraPass pass = _pool.TryPop(out CameraPass? spare) ? spare : new CameraPass();
        Camera? before = Camera.Current;
        Camera.Current = camera;
        try
        {
            pass.Run(camera, target, wholeTarget);
        }
        finally
        {
            Camera.Current = before;
            pass.Reset();
            _pool.Push(pass);
        }
    }

    private void Run(Camera camera, DrawTarget target, bool wholeTarget)
    {
        _camera = camera;
        camera.SceneObject.GetComponents(_hooks);
        Call(static (hook, camera) => hook.BeforeCull(camera));
        Cull();
        Call(static (hook, camera) => hook.BeforeRender(camera));
        for (int i = 0; i < _seenCount; i++)
            CallDrawHooks(_seen[i]);

        for (int i = 0; i < _seenCount; i++)
            Collect(_seen[i]);
        Sort();

        if (!wholeTarget)
            target = camera.Target;
        Rect pixels = wholeTarget ? new Rect(0f, 0f, target.Width, target.Height) : camera.PixelRect;
        int x = (int)MathF.Round(pixels.X);
        int y = (int)MathF.Round(pixels.Y);
        int width = (int)MathF.Round(pixels.XMax) - x;
        int height = (int)MathF.Round(pixels.YMax) - y;
        if (width <= 0 || height <= 0)
            return;

        Matrix4x4 view = camera.WorldToCamera;
        Matrix4x4 projection = camera.Projection;
        Shader.Globals.SetVector(_planes, new Vector4(camera.NearPlane, camera.FarPlane, 1f / camera.NearPlane, 1f / camera.FarPlane));
        DrawingStage.UploadSunDirection();
        RenderTexture? depths = camera.NeedsDepthTexture || HasSoftParticles() ? DrawDepths(width, height, view, projection) : null;
        // Remove the depth texture of another camera. Without a depth texture, shaders treat everything as far away.
        if (depths is null)
            Shader.Globals.Remove(_depthTexture);
        RenderTexture? small =
            target.IsScreen && camera.SeesWorld && camera.Clear is CameraClear.Color && DynamicResolution.Scale < 1f
                ? GetScaledTexture(width, height)
                : null;
        if (small is null)
            Drawing.SetTarget(target, x, y, width, height);
        else
            Drawing.SetTarget(small);
        Drawing.SetViewProjection(view, projection);
        if (camera.Clear is not CameraClear.Nothing)
            Drawing.Clear(camera.Clear is CameraClear.Color, depth: true, camera.BackgroundColor);

        int next = Draw(0, FirstTransparent);
        camera.RunLists(CameraPoint.AfterOpaque);
        if (small is null)
            Draw(next, ulong.MaxValue);
        else
            DrawTransparentExcept(next, signs: true);
        camera.RunLists(CameraPoint.AfterTransparent);
        camera.EndLists();
        if (small is not null)
        {
            DrawingStage.WaitForDevice();
            Drawing.SetTarget(target, x, y, width, height);
            Drawing.DrawFull(small, null, 0);
            if (HasUi(next))
            {
                GraphicsDevice.Current.CopyDepths(small, x, y, width, height);
                DrawTransparentExcept(next, signs: false);
            }
            RenderTexture.ReleaseTemporary(small);
        }

        // Release the depths after the hooks, because post-processing may need them.
        Call(static (hook, camera) => hook.AfterRender(camera));
        if (depths is not null)
            RenderTexture.ReleaseTemporary(depths);
    }

    /// <summary>Calls a hook of all components. An exception in one component is logged and doesn't stop the others.</summary>
    private void Call(Action<ICameraHooks, Camera> hook)
    {
        for (int i = 0; i < _hooks.Count; i++)
        {
            if (_hooks[i] is not Component { IsActiveAndEnabled: true } component)
                continue;
            try
            {
                hook(_hooks[i], _camera);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
    }

    private void Cull()
    {
        Matrix4x4 toWorld = _camera.CameraToWorld;
        _eye = toWorld.Position;
        _forward = -(Vector3)toWorld.GetColumn(2);
        Frustum.Extract(_camera.CullingMatrix, _frustum);
        int mask = _camera.CullingMask;
        Matrix4x4 projection = _camera.Projection;
        float lodFactor = projection.M11 * 0.5f;
        bool isFlat = projection.M32 == 0f;
        _usesDistantMeshes = QualitySettings.UsesDistantMeshes && !isFlat;

        ReadOnlySpan<Renderer> all = Renderer.AllEnabled;
        if (_seen.Length < all.Length)
            _seen = new Renderer[Math.Max(all.Length, _seen.Length * 2)];
        foreach (Renderer renderer in all)
        {
            int layer = renderer.SceneObject.Layer;
            if (((mask >> layer) & 1) == 0)
                continue;
            if (renderer.OnlyCamera is not null && !ReferenceEquals(renderer.OnlyCamera, _camera))
                continue;
            if (renderer.DrawnMesh is null || (_camera.IsSunShadowCamera && !renderer.CastsSunShadow))
                continue;
            Bounds bounds = renderer.Bounds;
            if (!Frustum.Intersects(_frustum, bounds))
                continue;
            if (_camera.DistanceOf(layer) is > 0f and float most && IsFartherThan(bounds, most))
                continue;
            if (_usesDistantMeshes && bounds.Extents.Length * 2f * lodFactor < MinVisibleSize * Vector3.Distance(bounds.Center, _eye))
                continue;
            if (renderer.LodGroup is { IsActiveAndEnabled: true } group)
            {
                int level = group.LevelFor(_eye, lodFactor, isFlat);
                if (level < 0 || ((renderer.LodLevels >> level) & 1) == 0)
                    continue;
            }
            renderer.MarkSeen();
            _seen[_seenCount++] = renderer;
        }
    }

    private bool IsFartherThan(in Bounds bounds, float most)
    {
        Vector3 way = bounds.Center - _eye;
        return _camera.HasSphericalLayerDistances
            ? way.Length - bounds.Extents.Length > most
            : Vector3.Dot(way, _forward) - Frustum.GetExtent(bounds.Extents, _forward) > most;
    }

    private void CallDrawHooks(Renderer renderer)
    {
        List<Component> components = renderer.SceneObject.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is IDrawHook hook && components[i].IsActiveAndEnabled)
                hook.BeforeDraw(_camera);
    }

    private void Collect(Renderer renderer)
    {
        if (renderer.IsDestroyed || renderer.DrawnMesh is not { } mesh)
            return;
        Material?[] materials = renderer._materials;
        int parts = mesh.SubMeshCount;
        if (parts == 0)
            return;
        Matrix4x4 world = renderer.Placement;
        Bounds bounds = renderer.Bounds;
        Vector3 way = bounds.Center - _eye;
        int farStep = _usesDistantMeshes ? DistantMesh.StepAt((bounds.ClosestPoint(_eye) - _eye).SquareLength) + 1 : 0;
        float distance = _camera.SortsByDistance ? way.Length : Vector3.Dot(way, _forward);
        for (int i = 0; i < materials.Length; i++)
        {
            Material? material = materials[i];
            if (material is null || material.IsDestroyed)
                continue;
            Shader shader = material.Shader;
            int pass = 0;
            if (_camera.ReplacementShader is { } replacement)
            {
                if (
                    _camera.ReplacementTag.Length > 0
                    && material.GetTag(_camera.ReplacementTag) != replacement.GetTag(_camera.ReplacementTag)
                )
                    continue;
                shader = replacement;
            }
            if (_camera.PassName is { } name && (pass = shader.FindPass(name)) < 0)
                continue;
            // Additional materials draw the last part once more.
            int part = Math.Min(i, parts - 1);
            // On slow machines, draw the sky after the ground, to skip the pixels that the ground hides.
            ulong key =
                _usesDistantMeshes && ReferenceEquals(shader, BuiltInShaders.Sky)
                    ? LastGroundKey
                    : KeyOf(material, mesh, distance, renderer.SortingOrder);
            Add(key, mesh, part, material, shader, pass, renderer.BlockFor(i), world, farStep);
            if (shader.Definition.Underlay >= 0 && _camera.PassName is null)
            {
                Add(
                    (ulong)QueueOf(material) << QueueShift,
                    mesh,
                    part,
                    material,
                    shader,
                    shader.Definition.Underlay,
                    renderer.BlockFor(i),
                    world,
                    farStep
                );
            }
        }
    }

    private void Add(
        ulong key,
        Mesh mesh,
        int part,
        Material material,
        Shader shader,
        int pass,
        PropertyBlock? block,
        in Matrix4x4 world,
        int farStep
    )
    {
        if (_count == _calls.Length)
            Grow();
        _keys[_count] = key;
        _order[_count] = _count;
        ref DrawCall call = ref _calls[_count++];
        call.Mesh = mesh;
        call.SubMesh = part;
        call.Material = material;
        call.Shader = shader;
        call.Pass = pass;
        call.Block = block;
        call.World = world;
        call.DistantMeshStep = farStep;
    }

    /// <summary>
    /// Returns the key that sorts draw calls by queue. Within a queue, opaque objects are drawn roughly front to back, with equal materials and
    /// meshes in a row. Transparent objects are drawn by sorting order, then back to front.
    /// </summary>
    private static ulong KeyOf(Material material, Mesh mesh, float distance, int sortingOrder)
    {
        int queue = QueueOf(material);
        uint depth = BitConverter.SingleToUInt32Bits(MathF.Max(0f, distance));
        ulong key = (ulong)queue << QueueShift;
        if (queue > RenderQueue.LastOpaque)
            return key | ((ulong)(uint)(Math.Clamp(sortingOrder, short.MinValue, short.MaxValue) - short.MinValue) << 32) | ~depth;
        ulong step = depth >> 23;
        return key | (step << 40) | ((ulong)(material.SortNumber & 0xfffff) << 20) | ((uint)mesh.InstanceId & 0xfffff);
    }

    private static int QueueOf(Material material) => Math.Clamp(material.Queue, 0, (1 << 13) - 1);

    private void Sort()
    {
        Span<ulong> keys = _keys.AsSpan(0, _count);
        Span<int> order = _order.AsSpan(0, _count);
        keys.Sort(order);
        // Keep the collection order of transparent objects with equal keys, so that parts of one canvas never swap.
        for (int i = keys.Length - 1; i > 0 && keys[i] >= FirstTransparent; i--)
        {
            for (int k = i; k < keys.Length && keys[k - 1] == keys[k] && order[k - 1] > order[k]; k++)
                (order[k - 1], order[k]) = (order[k], order[k - 1]);
        }
    }

    private int Draw(int from, ulong end)
    {
        GraphicsDevice device = GraphicsDevice.Current;
        int i = from;
        for (; i < _count && _keys[i] < end; i++)
            device.Draw(_calls[_order[i]]);
        return i;
    }

    private static RenderTexture GetScaledTexture(int width, int height)
    {
        (width, height) = DynamicResolution.GetSize(width, height);
        return RenderTexture.GetTemporary(width, height, 24);
    }

    /// <summary>Draws transparent objects: all except UI if <paramref name="signs"/> is true, otherwise only UI.</summary>
    private void DrawTransparentExcept(int from, bool signs)
    {
        for (int i = from; i < _count; i++)
            if (IsUi(i) != signs)
                GraphicsDevice.Current.Draw(_calls[_order[i]]);
    }

    private bool HasUi(int from)
    {
        for (int i = from; i < _count; i++)
            if (IsUi(i))
                return true;
        return false;
    }

    /// <summary>Returns whether the draw call is UI in the world, such as the names above cars.</summary>
    private bool IsUi(int place) => ReferenceEquals(_calls[_order[place]].Shader, BuiltInShaders.Ui);

    /// <summary>
    /// Returns whether soft particles are in view and the quality settings allow them. Soft particles fade where they touch other surfaces.
    /// </summary>
    private bool HasSoftParticles()
    {
        if (!QualitySettings.HasSoftParticles || _camera.PassName is not null || _camera.ReplacementShader is not null)
            return false;
        for (int i = _count - 1; i >= 0 && _keys[i] >= FirstTransparent; i--)
            if (_calls[_order[i]].Shader.ReadsDepths)
                return true;
        return false;
    }

    /// <summary>Draws the depth texture. This happens first, because opaque surfaces may read it too.</summary>
    private RenderTexture DrawDepths(int width, int height, in Matrix4x4 view, in Matrix4x4 projection)
    {
        RenderTexture depths = RenderTexture.GetTemporary(width, height, 24, RenderTextureFormat.Depth);
        Drawing.SetTarget(depths);
        Drawing.SetViewProjection(view, projection);
        Drawing.Clear(color: false, depth: true);
        for (int i = 0; i < _count && _keys[i] < FirstTransparent; i++)
        {
            DrawCall call = _calls[_order[i]];
            call.Pass = call.Shader.FindPass(DepthPass);
            if (call.Pass >= 0)
                GraphicsDevice.Current.Draw(call);
        }
        Shader.Globals.SetTexture(_depthTexture, depths);
        return depths;
    }

    private void Grow()
    {
        Array.Resize(ref _calls, _count * 2);
        Array.Resize(ref _keys, _count * 2);
        Array.Resize(ref _order, _count * 2);
    }

    private void Reset()
    {
        Array.Clear(_seen, 0, _seenCount);
        Array.Clear(_calls, 0, _count);
        _seenCount = 0;
        _count = 0;
        _hooks.Clear();
        _camera = null!;
    }
}
