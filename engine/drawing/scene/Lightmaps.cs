namespace Engine;

/// <summary>A baked lightmap: colour, main direction and amount of baked shadow.</summary>
public sealed record Lightmap(Texture? Color, Texture? Direction = null, Texture? ShadowMask = null);

/// <summary>The scene's lightmaps, to which renderers refer by index.</summary>
public static class Lightmaps
{
    // Names of the shader properties for the lightmap and for the renderer's area on the lightmap.
    public const string TextureName = "_Lightmap";
    public const string ScaleOffsetName = "_LightmapScaleOffset";

    private static readonly PropertyId _texture = TextureName;
    private static readonly PropertyId _direction = "_LightmapDirection";
    private static readonly PropertyId _shadowMask = "_LightmapShadowMask";
    private static readonly PropertyId _scaleOffset = ScaleOffsetName;
    private static Lightmap[] _all = [];

    public static IReadOnlyList<Lightmap> All
    {
        get => _all;
        set
        {
            _all = [.. value];
            foreach (Renderer renderer in Renderer.AllEnabled)
                renderer.ResetLightmap();
        }
    }

    internal static void Fill(PropertyBlock block, int index, Vector4 scaleOffset)
    {
        block.SetVector(_scaleOffset, scaleOffset);
        if (index >= _all.Length)
            return;
        block.SetTexture(_texture, _all[index].Color);
        block.SetTexture(_direction, _all[index].Direction);
        block.SetTexture(_shadowMask, _all[index].ShadowMask);
    }
}
