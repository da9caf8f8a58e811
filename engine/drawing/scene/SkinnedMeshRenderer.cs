/*
 * Bends a private copy of the shared mesh on demand and hands that copy to the base renderer.
 * Reading DrawnMesh drives the work: it reads a newly assigned mesh, adds up the transform
 * versions and skins again if the sum has changed. LocalBounds and ShapeVersion go through the
 * same getter, so asking for the bounds can skin the mesh too. Each pass starts from the arrays
 * read from the source, not from the last result.
 */
namespace Engine;

/// <summary>Draws a mesh that is moved by bones, up to four per vertex. Skinning runs on the processor, and only after a bone has moved.</summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    [Authored]
    internal Mesh? _sharedMesh;

    [Authored]
    internal Transform?[] _bones = [];

    [Authored]
    internal Transform? _rootBone;

    private Mesh? _skinnedMesh;
    private Mesh? _source;
    private Vector3[] _vertices = [];
    private Vector3[] _normals = [];
    private Vector4[] _tangents = [];
    private BoneWeight[] _weights = [];
    private Matrix4x4[] _bindPoses = [];
    private Matrix4x4[] _boneMatrices = [];

    /// <summary>Sum of the transform versions of the object and its bones when the mesh was last skinned.</summary>
    private long _skinnedVersion = -1;

    /// <summary>The mesh in its bind pose.</summary>
    public Mesh? SharedMesh
    {
        get => _sharedMesh.Alive;
        set => _sharedMesh = value;
    }

    /// <summary>The bones, in the order of the mesh's bind poses.</summary>
    public Transform?[] Bones
    {
        get => [.. _bones];
        set
        {
            _bones = [.. value];
            // The versions of the new bones may add up to the old sum, as 3 + 5 and 4 + 4 do, so
            // skinning is forced.
            _skinnedVersion = -1;
        }
    }

    /// <summary>Only used when meshes are merged: this bone then moves the meshes that have no bones.</summary>
    public Transform? RootBone
    {
        get => _rootBone.Alive;
        set => _rootBone = value;
    }

    internal override Mesh? DrawnMesh
    {
        get
        {
            if (SharedMesh is not { } mesh)
                return null;
            if (!ReferenceEquals(mesh, _source))
                Read(mesh);
            long moves = Transform.Version;
            foreach (Transform? bone in _bones)
                if (bone != null)
                    moves += bone.Version;
            if (moves != _skinnedVersion)
                UpdateSkin();
            // Stored even if UpdateSkin returned early, so it isn't tried again until the sum
            // changes or is reset.
            _skinnedVersion = moves;
            return _skinnedMesh;
        }
    }

    internal override Bounds LocalBounds => DrawnMesh is { } mesh ? mesh.Bounds : default;
    /// <summary>
    /// The cast to uint keeps a negative version from overwriting the mesh's id in the upper half
    /// with ones.
    /// </summary>
    internal override long ShapeVersion => DrawnMesh is { } mesh ? ((long)mesh.InstanceId << 32) | (uint)mesh.BoundsVersion : 0;

    protected override void OnDestroy()
    {
        Destroy(_skinnedMesh);
        _skinnedMesh = null;
        _source = null;
    }

    private void Read(Mesh mesh)
    {
        Destroy(_skinnedMesh);
        _source = mesh;
        _skinnedMesh = mesh.Copy();
        // The new copy is still in its bind pose and needs skinning even if nothing has moved.
        _skinnedVersion = -1;
        _skinnedMesh.MarkDynamic();
        _vertices = mesh.Vertices;
        _normals = mesh.Normals;
        _tangents = mesh.Tangents;
        _weights = mesh.BoneWeights;
        _bindPoses = mesh.BindPoses;
    }

    private void UpdateSkin()
    {
        int bones = Math.Min(_bones.Length, _bindPoses.Length);
        // Without a usable bone or a weight for each vertex, the copy keeps its present shape.
        if (bones == 0 || _weights.Length < _vertices.Length)
            return;
        if (_boneMatrices.Length != bones)
            _boneMatrices = new Matrix4x4[bones];
        Matrix4x4 home = Transform.WorldToLocal;
        // Read the product from right to left: mesh to bone space, to the world, then back to this
        // object's space, because the renderer's placement is applied later. A missing bone leaves
        // its vertices where the mesh has them.
        for (int i = 0; i < bones; i++)
            _boneMatrices[i] = _bones[i] is { } bone && bone != null ? home * bone.LocalToWorld * _bindPoses[i] : Matrix4x4.Identity;

        Mesh bent = _skinnedMesh!;
        Span<Vector3> vertices = bent[Channel.Position].Rewrite<Vector3>(_vertices.Length);
        Span<Vector3> normals = _normals.Length > 0 ? bent[Channel.Normal].Rewrite<Vector3>(_normals.Length) : default;
        Span<Vector4> tangents = _tangents.Length > 0 ? bent[Channel.Tangent].Rewrite<Vector4>(_tangents.Length) : default;
        for (int i = 0; i < _vertices.Length; i++)
        {
            ref readonly BoneWeight weight = ref _weights[i];
            vertices[i] = default;
            Vector3 normal = default;
            Vector3 along = default;
            Add(weight.Bone0, weight.Weight0, vertices);
            Add(weight.Bone1, weight.Weight1, vertices);
            Add(weight.Bone2, weight.Weight2, vertices);
            Add(weight.Bone3, weight.Weight3, vertices);
            if (normals.Length > 0)
                normals[i] = normal.Normalized;
            if (tangents.Length > 0)
            {
                along = along.Normalized;
                tangents[i] = new Vector4(along.X, along.Y, along.Z, _tangents[i].W);
            }

            void Add(int bone, float share, Span<Vector3> into)
            {
                // As uint, a bone index of -1 becomes 4294967295, so one comparison rejects
                // negative and too large indices.
                if (share == 0f || (uint)bone >= (uint)bones)
                    return;
                ref readonly Matrix4x4 move = ref _boneMatrices[bone];
                // Sums the weighted positions: x = 2 with share 0.75 and x = 6 with share 0.25
                // give 1.5 + 1.5 = 3.
                into[i] += move.MultiplyPoint3x4(_vertices[i]) * share;
                if (_normals.Length > 0)
                    normal += move.MultiplyVector(_normals[i]) * share;
                if (_tangents.Length > 0)
                    along += move.MultiplyVector(new Vector3(_tangents[i].X, _tangents[i].Y, _tangents[i].Z)) * share;
            }
        }
        bent.RecalculateBounds();
    }
}
