/*
 * Joins the vertices of several meshes into shared arrays and writes each group's triangles with
 * shifted indices. PreCombine counts and allocates, CombineGroups transforms and copies, and
 * PostCombine hands the arrays to the caller. They have to run in this order, once each and with
 * the same groups, because _merged and the offsets carry the state from one phase to the next. An
 * instance can therefore work on only one combination at a time.
 */
namespace Zorvik.TrackCommon;

/// <summary>Combines groups of submeshes into one mesh, with one submesh for each group. CombineGroups may run on a worker thread.</summary>
public sealed class MeshCombineUtility
{
    /// <summary>
    /// For meshes without colors that are merged with colored ones. Multiplying by white changes
    /// nothing.
    /// </summary>
    private static readonly Color32 _white = new(255, 255, 255, 255);

    private MeshData _merged = new();
    /// <summary>
    /// The first merged vertex of the current source mesh. It runs on across groups, because all
    /// submeshes share one set of vertices.
    /// </summary>
    private int _vertexOffset;
    private int _boneOffset;
    /// <summary>
    /// The position of RootBone among the merged bones, or 0 if no mesh contains it.
    /// </summary>
    private int _rootBoneIndex;

    /// <summary>The bone for meshes without bones of their own.</summary>
    public Transform? RootBone { get; set; }
    public bool HasBones { get; set; }
    public bool IgnoreTangents { get; set; }

    /// <summary>
    /// Whether the arrays come from pools. Such arrays are valid only until the next reset of the pools, and may be longer than needed.
    /// </summary>
    public bool UsePool { get; set; }

    /// <typeparam name="Owner">The owner of the pools.</typeparam>
    public void Combine<Owner>(MeshData meshData, IReadOnlyList<CombineGroup> groups)
        where Owner : class
    {
        PreCombine<Owner>(groups);
        CombineGroups(groups);
        PostCombine(meshData, groups);
    }

    /// <summary>Allocates the arrays for all groups.</summary>
    public void PreCombine<Owner>(IReadOnlyList<CombineGroup> groups)
        where Owner : class
    {
        _vertexOffset = 0;
        _boneOffset = 0;
        _rootBoneIndex = 0;
        int vertexCount = 0;
        int boneCount = 0;
        int bindposeCount = 0;
        bool normals = false;
        bool tangents = false;
        bool colors = false;
        bool uv = false;
        bool uv2 = false;
        bool uv3 = false;
        bool uv4 = false;
        foreach (CombineGroup group in groups)
        {
            foreach (MeshCombineData combine in group.Combines)
            {
                MeshData data = combine.data;
                // Has to precede the change of boneCount, which is still the number of bones
                // before this mesh. If earlier meshes have 4 bones and RootBone is at position 2
                // here, the index is 6. If several meshes contain it, the last one counts.
                if (HasBones && data.bones is not null && Array.IndexOf(data.bones, RootBone) is >= 0 and var root)
                    _rootBoneIndex = boneCount + root;
                vertexCount += data.vertexCount;
                boneCount += data.bones?.Length ?? 0;
                bindposeCount += data.bindposes.Length;
                // One mesh with a channel is enough to allocate it for all vertices. AddGroup
                // fills the ranges of meshes that lack it.
                normals |= data.normals.Length > 0;
                tangents |= data.tangents.Length > 0;
                colors |= data.colors.Length > 0;
                uv |= data.uv.Length > 0;
                uv2 |= data.uv2.Length > 0;
                uv3 |= data.uv3.Length > 0;
                uv4 |= data.uv4.Length > 0;
            }
            // indiceCount has to cover the indices of all meshes in the group, because AddGroup
            // writes them one after another into this array.
            group.triangles = NewTriangles<Owner>(group.indiceCount);
        }
        _merged = new MeshData
        {
            vertexCount = vertexCount,
            vertices = NewArray<Vector3, Owner>(vertexCount),
            normals = NewArray<Vector3, Owner>(normals ? vertexCount : 0),
            tangents = NewArray<Vector4, Owner>(tangents && !IgnoreTangents ? vertexCount : 0),
            colors = NewArray<Color32, Owner>(colors ? vertexCount : 0),
            uv = NewArray<Vector2, Owner>(uv ? vertexCount : 0),
            uv2 = NewArray<Vector2, Owner>(uv2 ? vertexCount : 0),
            uv3 = NewArray<Vector2, Owner>(uv3 ? vertexCount : 0),
            uv4 = NewArray<Vector2, Owner>(uv4 ? vertexCount : 0),
            boneWeights = NewArray<BoneWeight, Owner>(HasBones ? vertexCount : 0),

            // Not pooled: the length of these two arrays is used as the number of bones.
            bindposes = HasBones ? new Matrix4x4[bindposeCount] : [],
            bones = HasBones ? new Transform[boneCount] : [],
        };
    }

    public void CombineGroups(IReadOnlyList<CombineGroup> groups)
    {
        foreach (CombineGroup group in groups)
            AddGroup(group);
    }

    public void PostCombine(MeshData meshData, IReadOnlyList<CombineGroup> groups)
    {
        meshData.CopyReferences(_merged);
        meshData.bones = _merged.bones;
        meshData.subMeshes = [.. groups.Select(static group => group.triangles)];
        // Drops the references, because the arrays now belong to the caller.
        _merged = new MeshData();
    }

    public static void MultiplyPoints(in Matrix4x4 transform, Vector3[] source, Vector3[] target, int length, int targetOffset)
    {
        for (int i = 0; i < length; i++)
            target[targetOffset + i] = transform.MultiplyPoint(source[i]);
    }

    /// <summary>Transforms vectors and normalizes the results.</summary>
    public static void MultiplyVectors(in Matrix4x4 transform, Vector3[] source, Vector3[] target, int length, int targetOffset)
    {
        for (int i = 0; i < length; i++)
            target[targetOffset + i] = transform.MultiplyVector(source[i]).Normalized;
    }

    /// <summary>Transforms tangents. Their w component stays unchanged, but is included in the length for normalization.</summary>
    public static void MultiplyVectors(in Matrix4x4 transform, Vector4[] source, Vector4[] target, int length, int targetOffset)
    {
        for (int i = 0; i < length; i++)
        {
            Vector4 turned = transform * source[i];
            float size = MathF.Sqrt(turned.X * turned.X + turned.Y * turned.Y + turned.Z * turned.Z + turned.W * turned.W);
            // A zero vector gets the scale 0, which avoids a division by zero. With an identity
            // transform, (1, 0, 0, 1) has the length 1.414 and becomes (0.707, 0, 0, 1).
            float scale = size > 0f ? 1f / size : 0f;
            target[targetOffset + i] = new Vector4(turned.X * scale, turned.Y * scale, turned.Z * scale, source[i].W);
        }
    }

    /// <param name="tilingOffset">The scale, then the offset.</param>
    public static void TilingOffset(Vector4 tilingOffset, Vector2[] source, Vector2[] target, int length, int targetOffset)
    {
        for (int i = 0; i < length; i++)
        {
            // With the scale (0.5, 0.5) and the offset (0.25, 0), the point (1, 1) becomes (0.75,
            // 0.5).
            Vector2 place = source[i];
            target[targetOffset + i] = new Vector2(place.X * tilingOffset.X + tilingOffset.Z, place.Y * tilingOffset.Y + tilingOffset.W);
        }
    }

    /// <summary>
    /// The source [0, 1, 2] with targetOffset 6 and vertexOffset 100 puts 100, 101 and 102 at
    /// positions 6 to 8.
    /// </summary>
    public static void OffsetIndices(int[] source, int[] target, int targetOffset, int vertexOffset)
    {
        for (int i = 0; i < source.Length; i++)
            target[targetOffset + i] = source[i] + vertexOffset;
    }

    /// <summary>Rounds up the length of a triangle list, so that pooled lists can be reused more often. The result is a multiple of 3.</summary>
    public static int AjustIndicesSize(int size) => (MemoryTools.NextPowerOfTwoMax(size) + 2) / 3 * 3;

    private void AddGroup(CombineGroup group)
    {
        int index = 0;
        foreach (MeshCombineData combine in group.Combines)
        {
            MeshData data = combine.data;
            int count = data.vertexCount;
            MultiplyPoints(combine.transform, data.vertices, _merged.vertices, count, _vertexOffset);
            // The inverse transpose keeps normals perpendicular to their surfaces under uneven
            // scale. If x is stretched by 2, a normal along (1, 1, 0) points along (0.5, 1, 0)
            // afterwards.
            Matrix4x4 turn = combine.transform.Inverse.Transposed;
            if (data.normals.Length > 0)
                MultiplyVectors(turn, data.normals, _merged.normals, count, _vertexOffset);
            else
                Fill(_merged.normals, default, count);
            // IgnoreTangents has to be tested because the target array is empty then. Copy returns
            // at once in that case.
            if (data.transformTangents && data.tangents.Length > 0 && !IgnoreTangents)
                MultiplyVectors(turn, data.tangents, _merged.tangents, count, _vertexOffset);
            else
                Copy(data.tangents, _merged.tangents, default, count);
            Copy(data.colors, _merged.colors, _white, count);
            Copy(data.uv, _merged.uv, default, count);
            // The lightmap tiling is baked into the coordinates, because it can differ between
            // meshes that will share one renderer.
            if (data.uv2.Length > 0)
                TilingOffset(combine.lightmapTilingOffset, data.uv2, _merged.uv2, count, _vertexOffset);
            else
                Fill(_merged.uv2, default, count);
            Copy(data.uv3, _merged.uv3, default, count);
            Copy(data.uv4, _merged.uv4, default, count);
            if (HasBones)
                AddBones(data, combine.transform.Inverse);
            int[] indices = data.subMeshes[combine.subMeshIndex];
            OffsetIndices(indices, group.triangles, index, _vertexOffset);
            index += indices.Length;
            // Comes last, because the steps above write at the old offset.
            _vertexOffset += count;
        }
    }

    /// <param name="back">Transforms from the merged mesh to the original mesh. Bind poses are relative to the original mesh.</param>
    private void AddBones(MeshData data, in Matrix4x4 back)
    {
        for (int i = 0; i < data.vertexCount; i++)
        {
            // A mesh without weights hangs entirely on the root bone, whose index already counts
            // merged bones. Only a mesh's own indices are shifted below: with _boneOffset 4, bone
            // 1 becomes 5.
            BoneWeight weight =
                data.boneWeights.Length == 0 ? new BoneWeight { Bone0 = _rootBoneIndex, Weight0 = 1f } : data.boneWeights[i];
            if (data.boneWeights.Length > 0)
            {
                weight.Bone0 += _boneOffset;
                weight.Bone1 += _boneOffset;
                weight.Bone2 += _boneOffset;
                weight.Bone3 += _boneOffset;
            }
            _merged.boneWeights[_vertexOffset + i] = weight;
        }
        if (data.bones is null)
            return;
        data.bones.CopyTo(_merged.bones!, _boneOffset);
        // The same offset places bones and bind poses, so a mesh needs equal numbers of both. The
        // product leads from the merged mesh back to the original one, and from there to the bone.
        for (int i = 0; i < data.bindposes.Length; i++)
            _merged.bindposes[_boneOffset + i] = data.bindposes[i] * back;
        _boneOffset += data.bones.Length;
    }

    private void Copy<T>(T[] source, T[] target, T missing, int count)
    {
        if (target.Length == 0)
            return;
        // Copies only count elements, because a source array may be longer than its vertexCount.
        if (source.Length > 0)
            Array.Copy(source, 0, target, _vertexOffset, count);
        else
            Fill(target, missing, count);
    }

    /// <summary>
    /// Writes one value for all vertices of a source mesh. Default values are written, too, because pooled arrays contain old data.
    /// </summary>
    private void Fill<T>(T[] target, T value, int count)
    {
        if (target.Length > 0)
            Array.Fill(target, value, _vertexOffset, count);
    }

    private int[] NewTriangles<Owner>(int count)
        where Owner : class
    {
        if (!UsePool)
            return new int[count];
        // If the power of two is 128, the length becomes (128 + 2) / 3 * 3 = 129.
        int[] triangles = FrameArrayPool<int, Owner>.NewFixed(AjustIndicesSize(count));
        // ToMesh passes the whole array, so old indices after count would appear as stray
        // triangles. Zeros give triangles without area.
        Array.Clear(triangles, count, triangles.Length - count);
        return triangles;
    }

    private T[] NewArray<T, Owner>(int length)
        where Owner : class
    {
        // An empty array tells Copy and Fill that the channel isn't needed.
        if (length == 0)
            return [];
        return UsePool ? FrameArrayPool<T, Owner>.New(length) : new T[length];
    }
}
