namespace Zorvik.Rendering.Sticker;

/// <summary>Draws liveries into textures.</summary>
public interface IStickerGenerator
{
    /// <param name="keepOpened">More will be drawn over it, until <see cref="Close"/>.</param>
    /// <param name="body">Wears the texture. Pictures that are thrown onto the car need it.</param>
    /// <param name="car">The car from whose own places they are thrown.</param>
    void Generate(IStickerDescription description, RenderTexture texture, bool keepOpened, IReadOnlyList<Renderer>? body = null, Transform? car = null);

    /// <summary>Draws more over a copy of a finished livery.</summary>
    void AppendOperations(IReadOnlyList<IStickerOperation> operations, IStickerDescription description, RenderTexture? source, RenderTexture? destination);

    bool IsOpened();
    void Close();
}
