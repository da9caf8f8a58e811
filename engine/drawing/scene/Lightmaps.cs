namespace Engine;

/// <summary>One baked lighting picture: colour, main direction and the share of baked shadow.</summary>
public sealed record Lightmap(Texture? Color, Texture? Direction = null, Texture? ShadowMask = null);

/// <summary>The scene's baked lighting, which renderers choose from by number.</summary>
public static class Lightmaps
{
    /// <summary>The names under which shaders read a renderer's lightmap and its place in it.</summary>
    public const string TextureName = "_Lightmap", ScaleOffsetName = "_LightmapScaleOffset";

    private static readonly PropertyId _texture = TextureName, _direction = "_LightmapDirection", _shadowMask = "_LightmapShadowMask", _scaleOffset = ScaleOffsetName;
    private static Lightmap[] _all = [];

    public static IReadOnlyList<Lightmap> All
    {
        get => _all;
        set
        {
            _all = [.. value];
            foreach (Renderer renderer in Renderer.AllEnabled) renderer.ResetLightmap();
        }
    }

    internal static void Fill(PropertyBlock block, int index, Vector4 scaleOffset)
    {
        block.SetVector(_scaleOffset, scaleOffset);
        if (index >= _all.Length) return;
        block.SetTexture(_texture, _all[index].Color);
        block.SetTexture(_direction, _all[index].Direction);
        block.SetTexture(_shadowMask, _all[index].ShadowMask);
    }
}
