/*
 * Turns the live particles into a mesh of quads for one camera at a time. BeforeDraw makes room
 * with Grow, ranks the particles by depth with Sort and writes their corners with Fill. The order
 * matters, because Sort and Fill index arrays that Grow sizes. Reading DrawnMesh or MeshToWarmUp
 * creates the mesh, so one of them has to come before BeforeDraw. The cameras share this mesh,
 * which is therefore sorted for the latest one only.
 */
namespace Engine;

public sealed partial class ParticleSystem : IDrawHook
{
    private const int VerticesPerParticle = 4;

    // Apparent sizes at which the merging of particles starts and is complete: half a particle's width, divided by its distance.
    private const float MergeStartSize = 0.07f;
    private const float MergeEndSize = 0.15f;

    private static Material? _plain;

    private Mesh? _mesh;
    private int _capacity;
    private int _drawnCount;
    private int _drawnVersion = -1;
    private int _drawnFrame;
    private Camera? _drawnFor;
    private float[] _distances = [];
    private int[] _order = [];
    /// <summary>
    /// Depth of the camera along its own view, on the scale of the sort keys: -_distances[i] - _eye
    /// is how far a particle lies ahead of it.
    /// </summary>
    private float _eye;

    internal override Mesh? DrawnMesh => ParticleCount > 0 ? _mesh ??= MakeMesh() : null;

    /// <summary>
    /// Fills in whatever order the last Sort left. It leaves _drawnVersion alone, so this does not
    /// count as a draw for BeforeDraw.
    /// </summary>
    internal override Mesh? MeshToWarmUp
    {
        get
        {
            _mesh ??= MakeMesh();
            Grow();
            Fill();
            return _mesh;
        }
    }

    /// <summary>
    /// World particles are already stored in world coordinates, so the emitter's matrix must not
    /// move them again.
    /// </summary>
    internal override Matrix4x4 Placement => _space is ParticleSpace.Local ? Transform.LocalToWorld : Matrix4x4.Identity;
    internal override Bounds LocalBounds => _localBounds;
    internal override long ShapeVersion => _version;

    /// <summary>Fills the mesh for the camera, with the farthest particles first.</summary>
    public void BeforeDraw(Camera camera)
    {
        if (camera.PassName is { } pass && SharedMaterial is { } material && material.FindPass(pass) < 0)
            return;
        // The frame matters too: a paused system keeps its version while the camera may move.
        if (_drawnVersion == _version && _drawnFrame == Clock.FrameCount && ReferenceEquals(_drawnFor, camera))
            return;
        _drawnVersion = _version;
        _drawnFrame = Clock.FrameCount;
        _drawnFor = camera;
        Grow();
        Sort(camera);
        Fill();
    }

    protected override void OnWake()
    {
        if (_materials.Length == 0)
            SharedMaterial = _plain ??= new Material(BuiltInShaders.Particles);
    }

    protected override void OnDestroy() => DestroyNow(_mesh);

    private Mesh MakeMesh()
    {
        var mesh = new Mesh("Particles");
        mesh.MarkDynamic();
        return mesh;
    }

    /// <summary>Grows the capacity in large steps. It never shrinks; unused particles have zero size.</summary>
    private void Grow()
    {
        if (ParticleCount <= _capacity && _mesh!.SubMeshCount > 0)
            return;
        _capacity = Math.Max(16, (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)ParticleCount));
        _distances = new float[_capacity];
        _order = new int[_capacity];
        _mesh!.SetVertices(new Vector3[_capacity * VerticesPerParticle]);
        int[] corners = new int[_capacity * VerticesPerParticle];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = i;
        _mesh.SetIndices(corners, MeshTopology.Quads, updateBounds: false);
        // Claims that the whole capacity was drawn, so that the next Fill clears all corners
        // beyond the live particles.
        _drawnCount = _capacity;
    }

    private void Sort(Camera camera)
    {
        Matrix4x4 toWorld = camera.CameraToWorld;
        Vector3 forward = -(Vector3)toWorld.GetColumn(2);
        _eye = Vector3.Dot(toWorld.Position, forward);
        if (_space is ParticleSpace.Local)
        {
            _eye -= Vector3.Dot(Transform.Position, forward);
            forward = Transform.InverseTransformVector(forward);
        }
        for (int i = 0; i < ParticleCount; i++)
        {
            _order[i] = i;
            _distances[i] = -Vector3.Dot(_particles[i].Position, forward);
        }
        // Sorts _order along with the keys. Depths of 2, 9 and 5 give the keys -2, -9 and -5, and
        // ascending order yields 1, 2, 0: farthest first.
        _distances.AsSpan(0, ParticleCount).Sort(_order.AsSpan(0, ParticleCount));
    }

    private void Fill()
    {
        int corners = _capacity * VerticesPerParticle;
        Span<Vector3> positions = _mesh![Channel.Position].Rewrite<Vector3>(corners);
        Span<Vector4> shapes = _mesh[Channel.Uv0].Rewrite<Vector4>(corners);
        Span<Color32> colors = _mesh[Channel.Color].Rewrite<Color32>(corners);
        Span<Vector4> ways = default;
        if (_stretch > 0f)
            ways = _mesh[Channel.Uv1].Rewrite<Vector4>(corners);
        else
            _mesh[Channel.Uv1].Clear();
        bool canMerge = QualitySettings.UsesDistantMeshes && _stretch == 0f;
        for (int i = 0; i < ParticleCount; i++)
        {
            ref readonly Particle particle = ref _particles[_order[i]];
            float age = particle.Age;
            float half = particle.StartSize * 0.5f;
            float turn = particle.Rotation * Maths.ToRadians;
            if (_sizeOverLife is not null)
                half *= _sizeOverLife.Evaluate(age);
            Color32 color = _colorOverLife is null ? particle.StartColor : (Color)particle.StartColor * _colorOverLife.At(age);
            // Compares without dividing, so a particle level with the camera or behind it, at a
            // distance of zero or less, needs no case of its own.
            if (canMerge && half > MergeStartSize * (-_distances[i] - _eye))
                Merge(ref color, ref half, particle.RandomSeed, -_distances[i] - _eye);
            int at = i * VerticesPerParticle;
            // All four corners sit at the particle's centre; only the signs in their shapes tell
            // them apart.
            positions.Slice(at, VerticesPerParticle).Fill(particle.Position);
            colors.Slice(at, VerticesPerParticle).Fill(color);
            shapes[at] = new Vector4(-1f, -1f, half, turn);
            shapes[at + 1] = new Vector4(-1f, 1f, half, turn);
            shapes[at + 2] = new Vector4(1f, 1f, half, turn);
            shapes[at + 3] = new Vector4(1f, -1f, half, turn);
            if (_stretch > 0f)
                ways.Slice(at, VerticesPerParticle).Fill(particle.Velocity * _stretch);
        }
        // Only the particles that were drawn last time have to be cleared.
        if (_drawnCount > ParticleCount)
            shapes[(ParticleCount * VerticesPerParticle)..(_drawnCount * VerticesPerParticle)].Clear();
        _drawnCount = ParticleCount;
    }

    /// <summary>
    /// Fades out about half of the large particles, and makes the rest denser. Software renderers are slow at drawing many layers of smoke.
    /// </summary>
    private static void Merge(ref Color32 color, ref float half, uint seed, float distance)
    {
        // With half a width of 0.5 at a distance of 5, the ratio is 0.1, which is 0.375 of the way
        // from start to end.
        float merged = Maths.SmoothStep(0f, 1f, (half / MathF.Max(distance, 0.01f) - MergeStartSize) / (MergeEndSize - MergeStartSize));
        float alpha = color.A / 255f;
        // One bit of the seed picks the group, so a particle stays in it for life. Fully merged,
        // an alpha of 0.5 becomes either 0.75, as dense as two layers of 0.5, or 0.
        alpha = ((seed >> 8) & 1) == 0 ? 1f - MathF.Pow(1f - alpha, 1f + merged) : alpha * (1f - merged);
        color.A = (byte)(alpha * 255f + 0.5f);
        // A quad without size covers no pixels.
        if (color.A == 0)
            half = 0f;
    }
}
