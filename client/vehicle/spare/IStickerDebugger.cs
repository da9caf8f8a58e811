namespace Zorvik.Racing.Rendering.Sticker;

/// <summary>A development tool that displays a livery.</summary>
public abstract class IStickerDebugger : Component
{
    public abstract void SetSticker(ISticker sticker);
}
