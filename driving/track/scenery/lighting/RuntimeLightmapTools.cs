using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

/// <summary>Helpers for computing lightmaps.</summary>
public static class RuntimeLightmapTools
{
    public const string LightmapKeyword = "RUNTIME_LIGHTMAP_ON";

    private static Texture? _white;
    private static Texture? _black;

    /// <summary>A shared texture of a single texel.</summary>
    public static Texture WhiteTexture => _white ??= MakeTexel(Color.White);
    public static Texture BlackTexture => _black ??= MakeTexel(Color.Black);

    /// <summary>Enables or disables lightmaps for a renderer's materials, or globally if no renderer is given.</summary>
    public static void EnableRuntimeLightmaps(bool enable, Renderer? renderer = null) => EnableKeyword(enable, LightmapKeyword, renderer);

    public static void EnableKeyword(bool enable, string keyword, Renderer? renderer = null)
    {
        if (renderer == null)
            Shader.GlobalKeywords[keyword] = enable;
        else
            foreach (Material? material in renderer.SharedMaterials)
                if (material != null)
                    material.Keywords[keyword] = enable;
    }

    /// <summary>Enables one of two keywords and disables the other.</summary>
    public static void EnableKeyword(bool enable, string on, string off, Renderer? renderer = null)
    {
        EnableKeyword(false, enable ? off : on, renderer);
        EnableKeyword(true, enable ? on : off, renderer);
    }

    /// <summary>Returns the sun of the level that contains the object, or null if the level has no lights.</summary>
    public static Light? FindLight(SceneObject sceneObject)
    {
        Light[] lights = [.. sceneObject.Transform.Root.GetComponentsInChildren<Light>(includeInactive: true)];
        if (lights.Length == 0)
            return null;
        return Array.Find(lights, static light => light.Type == LightType.Directional) ?? Light.Sun;
    }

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
        texture.Wrap = WrapMode2D.Clamp;
        return texture;
    }

    public static void ReleaseTemporaryRenderTexture(RenderTexture texture) => RenderTextureAllocator.ReleaseTemporary(texture);

    public static void ClearRenderTexture(RenderTexture texture)
    {
        RenderTexture? before = RenderTexture.Active;
        RenderTexture.Active = texture;
        Drawing.Clear(color: true, depth: true, Color.Black);
        RenderTexture.Active = before;
    }

    /// <summary>Returns the scale of a matrix. The result is inexact if the matrix rotates and also scales unevenly.</summary>
    public static Vector3 GetScale(in Matrix4x4 matrix)
    {
        return new Vector3(Length(matrix.GetRow(0)), Length(matrix.GetRow(1)), Length(matrix.GetRow(2)));

        static float Length(Vector4 row) => new Vector3(row.X, row.Y, row.Z).Length;
    }

    public static float Max(Vector3 vector) => MathF.Max(vector.X, MathF.Max(vector.Y, vector.Z));

    /// <summary>Returns the bounds of all points. The size is 0 if there are none.</summary>
    public static Rect GetBounds(ReadOnlySpan<Vector2> points)
    {
        if (points.IsEmpty)
            return default;
        Vector2 low = points[0];
        Vector2 high = low;
        foreach (Vector2 point in points)
        {
            low = Vector2.Min(low, point);
            high = Vector2.Max(high, point);
        }
        return new Rect(low, high - low);
    }

    public static Rect Multiply(Rect rect, float ratio) => new(rect.X * ratio, rect.Y * ratio, rect.Width * ratio, rect.Height * ratio);

    public static Rect Encapsulate(Rect rect1, Rect rect2) =>
        Rect.FromMinMax(
            MathF.Min(rect1.XMin, rect2.XMin),
            MathF.Min(rect1.YMin, rect2.YMin),
            MathF.Max(rect1.XMax, rect2.XMax),
            MathF.Max(rect1.YMax, rect2.YMax)
        );

    /// <summary>Returns the bounds of all meshes in a lightmap. The size is 0 if there are none.</summary>
    public static Bounds CalculateBounds(Lightmap lightmap)
    {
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
