namespace Zorvik.Rendering.Sticker;

/// <summary>Draws liveries into textures.</summary>
public interface IStickerGenerator
{
    /// <param name="keepOpened">Whether more will be drawn over the livery, until <see cref="Close"/>.</param>
    /// <param name="body">The renderers that use the texture. Required for projected images.</param>
    /// <param name="car">The car in whose local space the images are projected.</param>
    void Generate(
        IStickerDescription description,
        RenderTexture texture,
        bool keepOpened,
        IReadOnlyList<Renderer>? body = null,
        Transform? car = null
    );

    /// <summary>Draws more operations over a copy of a finished livery.</summary>
    void AppendOperations(
        IReadOnlyList<IStickerOperation> operations,
        IStickerDescription description,
        RenderTexture? source,
        RenderTexture? destination
    );

    bool IsOpened();
    void Close();
}
