using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

// All cables of a type share one mesh. It is one metre long and stretched to fit. The sag stays the same.
public partial class ElectricalPolesDeformer
{
    public void CreateCable(BlockModel model, ElectricalPoleCache cache, Vector3 va, Vector3 vb)
    {
        Vector3 way = vb - va;
        float length = way.Length;
        if (length == 0f)
            return;
        MeshRendererData data = FrameObjectPool<MeshRendererData, Track>.New(frame: true);
        data.Materials = cache.Materials;
        data.MeshData = cache.Mesh;
        data.LocalToWorld = Matrix4x4.Compose(
            va - Block.Transform!.Position,
            Quaternion.LookRotation(way / length, Vector3.Up),
            new Vector3(1f, 1f, length)
        );
        Attach(model, data).DisabledLightmapping = true;
    }

    /// <summary>Returns the vertical offset of a cable: 0 at both ends, negative in between.</summary>
    /// <param name="scale">The sag in the middle.</param>
    public static float Curve(float time, float scale)
    {
        float side = 8f * time - 4f;
        return (side * side * 0.125f - 2f) * scale * 0.5f;
    }

    /// <summary>Creates a tube along the z axis. All its normals are the same, because thin cables don't need exact lighting.</summary>
    public static MeshData CreateCable(
        float radius,
        float gravity,
        Vector4 uvTileOffset,
        float length,
        int radialSegments,
        int heightSegments
    )
    {
        int around = radialSegments + 1;
        int count = heightSegments * around;
        Vector3 normal = TrackTools.EditorMode ? Vector3.Zero : Climates.GetCurrentSunRotation() * Vector3.Forward;
        var mesh = new MeshData
        {
            vertexCount = count,
            vertices = new Vector3[count],
            normals = new Vector3[count],
            uv = new Vector2[count],
        };
        var triangles = new List<int>(6 * radialSegments * (heightSegments - 1));
        for (int i = 0; i < count; i++)
        {
            (int ring, int at) = Math.DivRem(i, around);
            float along = ring / (heightSegments - 1f);
            float turn = at / (float)radialSegments;
            (float sin, float cos) = MathF.SinCos(turn * MathF.Tau);
            mesh.vertices[i] = new Vector3(cos * radius, Curve(along, gravity) + sin * radius, along * length);
            mesh.normals[i] = normal;
            mesh.uv[i] = new Vector2(uvTileOffset.Z + uvTileOffset.X * turn, 1f - (uvTileOffset.W + uvTileOffset.Y * along));
            if (ring < heightSegments - 1 && at < radialSegments)
                triangles.AddRange([i, i + 1, i + around, i + 1, i + around + 1, i + around]);
        }
        mesh.subMeshes =
        [
            [.. triangles],
        ];
        return mesh;
    }
}
