/*
 * Keeps the stickers that are being placed apart from the livery until the player accepts or drops
 * them. Adding one marks the livery as not generated, so the next frame redraws it with the
 * generator left open, and each frame then draws the pending stickers over it into a second
 * texture. Validating and cancelling both finish in EndEdition, which goes back to the plain
 * livery texture.
 */
using Zorvik.Graphics;
using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

// Editing of a livery. While the player places a sticker, the sticker is drawn over the livery in each frame.
public partial class Sticker
{
    private readonly List<IStickerOperation> _pendingOperations = [];
    private RenderTexture? _pendingTexture;

    public bool HasPendingOperation() => _pendingOperations.Count > 0;

    public void AddPendingOperation(IStickerOperation operation)
    {
        _pendingOperations.Add(operation);
        // OnFrame appends only to an open generator, and the regeneration that this triggers is
        // what leaves it open.
        IsDescriptionGenerated = false;
    }

    /// <summary>Adds the pending stickers to the livery.</summary>
    public void ValidatePendingOperation()
    {
        if (!HasPendingOperation())
        {
            Logger.LogError(nameof(Sticker), "Cannot validate as there is no pending operation.");
            return;
        }
        // Must come before EndEdition, which empties the pending list and redraws from
        // Description.
        foreach (IStickerOperation operation in _pendingOperations)
            Description.Operations.Add(operation);
        EndEdition();
    }

    public void CancelPendingOperation()
    {
        if (HasPendingOperation())
            EndEdition();
        else
            Logger.LogError(nameof(Sticker), "Cannot cancel as there is no pending operation.");
    }

    public void RemoveOperation(int index)
    {
        Description.Operations.RemoveAt(index);
        // The livery is drawn in the next frame if a sticker is being placed.
        if (HasPendingOperation())
            IsDescriptionGenerated = false;
        else
            GenerateSticker();
    }

    protected override void OnFrame()
    {
        if (!HasPendingOperation())
            return;
        if (!IsDescriptionGenerated)
            InternalGenerateSticker(inEdition: true);
        _pendingTexture ??= RenderTextureAllocator.GetTemporary(Target!.Description);
        if (Generator.IsOpened())
            Generator.AppendOperations(_pendingOperations, Description, Target, _pendingTexture);
        Show(_pendingTexture);
    }

    private void EndEdition()
    {
        _pendingOperations.Clear();
        if (Generator.IsOpened())
            Generator.Close();
        ReleasePendingTexture();
        // The renderers still show the released texture until this puts Target back on them.
        GenerateSticker();
    }

    private void ReleasePendingTexture()
    {
        RenderTextureAllocator.ReleaseTemporary(_pendingTexture);
        _pendingTexture = null;
    }
}
