namespace Zorvik.Rendering.Sticker;

/// <summary>Draws liveries into textures.</summary>
public interface IStickerGenerator
{
    /// <param name="keepOpened">More will be drawn over it, until <see cref="Close"/>.</param>
    void Generate(IStickerDescription description, RenderTexture texture, bool keepOpened);

    /// <summary>Draws more over a copy of a finished livery.</summary>
    void AppendOperations(IReadOnlyList<IStickerOperation> operations, IStickerDescription description, RenderTexture? source, RenderTexture? destination);

    bool IsOpened();
    void Close();
}
