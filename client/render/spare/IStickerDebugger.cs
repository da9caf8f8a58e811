namespace Zorvik.Racing.Rendering.Sticker;

/// <summary>A tool with which developers draw a livery.</summary>
public abstract class IStickerDebugger : Component
{
    public abstract void SetSticker(ISticker sticker);
}
