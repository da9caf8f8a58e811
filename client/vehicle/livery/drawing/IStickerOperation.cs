namespace Zorvik.Rendering.Sticker;

/// <summary>The type of an operation in a livery. Stored liveries contain these names.</summary>
public enum StickerOperationType
{
    Base = 0,

    /// <summary>Draws the image on both sides of the car.</summary>
    Symmetry = 1,
}

/// <summary>One step in drawing a livery.</summary>
public interface IStickerOperation
{
    StickerOperationType GetOperationType();
    string GetOperationName();

    /// <summary>Adds draw commands to a list that is executed later.</summary>
    void Apply(CommandList commandBuffer);

    void _SetDirty();
    void _CleanDirty();
    bool IsDirty();
    IStickerOperation Clone();
    string _Serialize();
    void Deserialize(string text);
}
