/*
 * Lends render textures and keeps returned ones in a shared list for reuse. A borrowed texture
 * leaves the list, so FreePooled can't destroy it until ReleaseTemporary puts it back with the
 * current frame.
 */
namespace Engine;

public sealed partial class RenderTexture
{
    /// <summary>Frames for which an unused pooled texture keeps its memory.</summary>
    private const int PoolFrames = 15;

    private static readonly List<(RenderTexture Texture, int Frame)> _pool = [];

    /// <summary>Returns a temporary texture from a pool. Its content is undefined.</summary>
    public static RenderTexture GetTemporary(
        int width,
        int height,
        int depthBits = 0,
        RenderTextureFormat format = RenderTextureFormat.Default,
        int samples = 1
    ) => GetTemporary(new RenderTextureDescription(width, height, format, depthBits) { Samples = Math.Max(1, samples) });

    public static RenderTexture GetTemporary(in RenderTextureDescription description)
    {
        for (int i = _pool.Count - 1; i >= 0; i--)
        {
            RenderTexture spare = _pool[i].Texture;
            if (spare._description != description)
                continue;
            _pool.RemoveAt(i);
            // Filter and wrap aren't part of the description, so the last borrower's settings
            // would otherwise remain.
            spare.Filter = FilterMode.Linear;
            spare.Wrap = WrapMode2D.Clamp;
            return spare;
        }
        return new RenderTexture(description) { Name = "Temporary" };
    }

    public static void ReleaseTemporary(RenderTexture? texture)
    {
        if (texture == null)
            return;
        // A second entry for the same texture would lend it to two borrowers at once.
        foreach ((RenderTexture spare, _) in _pool)
            if (ReferenceEquals(spare, texture))
                return;
        _pool.Add((texture, Clock.FrameCount));
    }

    internal static void FreePooled(bool all = false)
    {
        // Runs backwards so that RemoveAt doesn't shift entries still to be checked.
        for (int i = _pool.Count - 1; i >= 0; i--)
        {
            // A texture returned in frame 100 is kept up to frame 114 and can be freed from 115.
            if (!all && Clock.FrameCount - _pool[i].Frame < PoolFrames)
                continue;
            DestroyNow(_pool[i].Texture);
            _pool.RemoveAt(i);
        }
    }
}
