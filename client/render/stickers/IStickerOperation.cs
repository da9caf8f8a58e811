namespace Zorvik.Rendering.Sticker;

/// <summary>Liveries are stored with these names.</summary>
public enum StickerOperationType
{
    Base = 0,

    /// <summary>The picture is drawn on both sides of the car.</summary>
    Symmetry = 1,
}

/// <summary>One thing that is drawn into a livery.</summary>
public interface IStickerOperation
{
    StickerOperationType GetOperationType();
    string GetOperationName();

    /// <summary>Adds the drawing to a list that runs later.</summary>
    void Apply(CommandList commandBuffer);

    void _SetDirty();
    void _CleanDirty();
    bool IsDirty();
    IStickerOperation Clone();
    string _Serialize();
    void Deserialize(string text);
}
