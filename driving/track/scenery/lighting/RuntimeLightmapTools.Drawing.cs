/*
 * Supplies textures and bounds for computing lightmaps. Render textures are borrowed from an
 * allocator, and the caller clears them and hands them back as needed. To see a world box from the
 * sun, its eight corners are rotated into the light's axes and enclosed again.
 */
using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

// Textures and bounds for computing lightmaps.
public static partial class RuntimeLightmapTools
{
    private static Texture? _white;
    private static Texture? _black;

    /// <summary>A shared texture of a single texel.</summary>
    public static Texture WhiteTexture => _white ??= MakeTexel(Color.White);
    public static Texture BlackTexture => _black ??= MakeTexel(Color.Black);

    public static RenderTexture GetTemporaryRenderTexture(
        int width,
        int height,
        int depthBuffer,
        RenderTextureFormat format,
        FilterMode filterMode
    )
    {
        RenderTexture texture = RenderTextureAllocator.GetTemporary(width, height, depthBuffer, format);
        texture.Anisotropy = 1;
        texture.Filter = filterMode;
        // Clamping keeps samples at one edge from blending with texels of the opposite edge.
        texture.Wrap = WrapMode2D.Clamp;
        return texture;
    }

    public static void ReleaseTemporaryRenderTexture(RenderTexture texture) => RenderTextureAllocator.ReleaseTemporary(texture);

    public static void ClearRenderTexture(RenderTexture texture)
    {
        // The active target is global state, so it is restored after the clear for whatever draws
        // next.
        RenderTexture? before = RenderTexture.Active;
        RenderTexture.Active = texture;
        Drawing.Clear(color: true, depth: true, Color.Black);
        RenderTexture.Active = before;
    }

    /// <summary>Returns the bounds of all meshes in a lightmap. The size is 0 if there are none.</summary>
    public static Bounds CalculateBounds(Lightmap lightmap)
    {
        // Null until a mesh is found, so that the first one's bounds are taken alone and the world
        // origin isn't included.
        Bounds? bounds = null;
        foreach (Renderer renderer in lightmap.Renderers)
        {
            if (renderer.GetComponent<MeshFilter>() is not { SharedMesh: not null })
                continue;
            Bounds own = renderer.Bounds;
            if (bounds is { } all)
                own.Encapsulate(all);
            bounds = own;
        }
        return bounds ?? default;
    }

    public static Vector3[] GetCorners(Bounds bounds)
    {
        var corners = new Vector3[8];
        for (int i = 0; i < corners.Length; i++)
        {
            // The bits of i choose the sides, so i = 5 gives minimum X, maximum Y and maximum Z.
            corners[i] = new Vector3(
                (i & 2) == 0 ? bounds.Min.X : bounds.Max.X,
                (i & 1) == 0 ? bounds.Min.Y : bounds.Max.Y,
                (i & 4) == 0 ? bounds.Min.Z : bounds.Max.Z
            );
        }
        return corners;
    }

    /// <summary>Returns a rotation whose z axis points in a direction, which must not be vertical.</summary>
    public static Matrix4x4 ComputeMatrix(Vector3 zAxis)
    {
        Vector3 x = Vector3.Cross(Vector3.Up, zAxis).Normalized;
        // Already has length 1 if zAxis does, because x is a unit vector perpendicular to it.
        Vector3 y = Vector3.Cross(zAxis, x);
        return new Matrix4x4(
            new Vector4(x.X, x.Y, x.Z, 0f),
            new Vector4(y.X, y.Y, y.Z, 0f),
            new Vector4(zAxis.X, zAxis.Y, zAxis.Z, 0f),
            new Vector4(0f, 0f, 0f, 1f)
        );
    }

    /// <summary>Returns the bounds in the light's space.</summary>
    public static Bounds GetBoundsInLight(Light light, Bounds bounds)
    {
        // The transpose of a rotation is its inverse, so this turns world directions into the
        // light's axes. The light's position plays no part.
        Matrix4x4 axes = ComputeMatrix(light.Transform.Forward).Transposed;
        Vector3[] corners = GetCorners(bounds);
        var seen = new Bounds(axes.MultiplyVector(corners[0]), Vector3.Zero);
        foreach (Vector3 corner in corners)
            seen.Encapsulate(axes.MultiplyVector(corner));
        return seen;
    }

    private static Texture MakeTexel(Color color)
    {
        var texel = new Texture(1, 1);
        texel.SetPixels([color]);
        return texel;
    }
}
