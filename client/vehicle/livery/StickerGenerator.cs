/*
 * Records the drawing of a livery in a command list and runs it at once. Generate draws all
 * operations of a description into a temporary map and copies the result to the target, keeping
 * the list if it is to stay open. AppendOperations reuses that list to draw more operations over a
 * copy of the livery, as often as needed until Close. Both map the car's body only if a symmetry
 * operation is among those drawn, and both take their temporary textures in Begin and give them
 * back in Finish.
 */
using Zorvik.Graphics;
using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>Draws liveries into textures.</summary>
public sealed class StickerGenerator : IStickerGenerator
{
    private static readonly PropertyId _temporaryMap = "_TemporaryMap";
    private static readonly PropertyId _smoothedMap = "_SmoothedMap";
    private static readonly PropertyId _bodyMap = "_BodyMap";

    /// <summary>
    /// Also tells whether the generator is open: null means closed.
    /// </summary>
    private CommandList? _buffer;
    /// <summary>
    /// Kept from the last Generate, so that AppendOperations can map the same body without being
    /// given it.
    /// </summary>
    private IReadOnlyList<Renderer> _body = [];
    private Transform? _car;
    /// <summary>
    /// Stays true after Close, which lets AppendOperations tell a closed generator from one that
    /// has drawn nothing yet.
    /// </summary>
    private bool _initialized;

    /// <summary>Whether to skip antialiasing. It would take a software renderer a second.</summary>
    private static bool IsSmoothingSkipped => GraphicsCard.IsSoftwareRenderer && QualitySettings.Tier == 1;

    public bool IsOpened() => _buffer is not null;

    public void Generate(
        IStickerDescription description,
        RenderTexture texture,
        bool keepOpened,
        IReadOnlyList<Renderer>? body = null,
        Transform? car = null
    )
    {
        _body = body ?? [];
        _car = car;
        var buffer = new CommandList(nameof(StickerGenerator));
        // MapBody sets its own render target, so it must come before Begin, which selects the one
        // for the operations.
        if (description.Operations.Exists(IsSymmetry))
            MapBody(buffer, texture);
        Begin(buffer, texture);
        foreach (IStickerOperation operation in description.Operations)
            operation.Apply(buffer);
        // Don't smooth the edges while more operations can be added.
        Finish(buffer, keepOpened ? _temporaryMap : ApplyAntialiasing(buffer, description, texture), texture);
        buffer.Run();
        // Create the mipmaps now to avoid a delay in the first frame.
        texture.Upload();
        // Generating without keepOpened also closes a generator that was open.
        _buffer = keepOpened ? buffer : null;
        _initialized = true;
    }

    /// <summary>
    /// Starts from the source again in each call. A sticker that is moved between two frames
    /// therefore leaves no trace at its old place.
    /// </summary>
    public void AppendOperations(
        IReadOnlyList<IStickerOperation> operations,
        IStickerDescription description,
        RenderTexture? source,
        RenderTexture? destination
    )
    {
        if (!_initialized)
            ReportError("You must call Generate method with a stickerDescription before trying to add operation.");
        else if (_buffer is null)
            ReportError("The sticker generator is closed. Have set the KeepOpened flag to true when calling the Generate method?");
        else if (source == null || destination == null)
            ReportError("Either source or destination texture is null. We cannot append operation in this case.");
        else
        {
            // The list still holds the commands of its last run, which would otherwise run again.
            _buffer.Clear();
            if (operations.Any(IsSymmetry))
                MapBody(_buffer, source);
            Begin(_buffer, source);
            _buffer.Copy((Texture)source, _temporaryMap);
            // Selected again so that the operations draw into the temporary map, whatever target
            // the copy has left.
            _buffer.SetTarget(_temporaryMap);
            _buffer.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Identity);
            foreach (IStickerOperation operation in operations)
                operation.Apply(_buffer);
            // A livery that was generated with keepOpened is not smoothed yet, so old and new
            // stickers are smoothed together here, just once.
            Finish(_buffer, ApplyAntialiasing(_buffer, description, destination), destination);
            _buffer.Run();
        }
    }

    /// <summary>
    /// Closing twice logs an error, which is why Sticker asks IsOpened first.
    /// </summary>
    public void Close()
    {
        if (_buffer is null)
            ReportError("Cannot close a null command buffer.");
        _buffer = null;
    }

    /// <summary>
    /// With identity matrices, no camera affects where the operations draw.
    /// </summary>
    private static void Begin(CommandList buffer, RenderTexture like)
    {
        buffer.GetTemporary(_temporaryMap, GetDescriptionWithoutMipMaps(like));
        buffer.SetTarget(_temporaryMap);
        buffer.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Identity);
        buffer.ClearTarget(color: true, depth: true, Color.Clear);
    }

    private static void Finish(CommandList buffer, PropertyId drawn, RenderTexture target)
    {
        // Must come before the releases, because the drawn texture is one of these maps.
        buffer.Copy(drawn, target);
        buffer.ReleaseTemporary(_temporaryMap);
        buffer.ReleaseTemporary(_smoothedMap);
        buffer.ReleaseTemporary(_bodyMap);
    }

    private static bool IsSymmetry(IStickerOperation operation) => operation.GetOperationType() == StickerOperationType.Symmetry;

    /// <summary>
    /// Renders the position on the car's body for each texel of the livery. Symmetry operations need it to project images onto the car.
    /// </summary>
    private void MapBody(CommandList buffer, RenderTexture like)
    {
        // Without a car, a manager or a material there is no map, but the operations are still
        // drawn.
        if (
            _car == null
            || !StickerResourceManager.HasInstance
            || StickerResourceManager.Instance.GetMaterial(GameShaders.BodyMap) is not { } material
        )
            return;
        material.SetMatrix("_WorldToCar", _car.WorldToLocal);
        // Positions can be negative or above 1, which a format with 8 bits per channel could not
        // hold.
        buffer.GetTemporary(_bodyMap, new RenderTextureDescription(like.Width, like.Height, RenderTextureFormat.Rgba16Float));
        buffer.SetTarget(_bodyMap);
        buffer.ClearTarget(color: true, depth: false, Color.Clear);
        foreach (Renderer part in _body)
            if (part != null)
                buffer.DrawRenderer(part, material);
    }

    /// <summary>Smooths the edges by copying between two textures. Returns the texture with the result.</summary>
    private static PropertyId ApplyAntialiasing(CommandList buffer, IStickerDescription description, RenderTexture target)
    {
        // In each of these cases the caller gets the map as it was drawn and copies it without
        // smoothing.
        if (
            !description.AASettings.Enabled
            || IsSmoothingSkipped
            || !StickerResourceManager.HasInstance
            || StickerResourceManager.Instance.GetMaterial(GameShaders.FXAA) is not { } material
        )
            return _temporaryMap;
        description.AASettings.BindSettings(material);
        PropertyId drawn = _temporaryMap;
        PropertyId next = _smoothedMap;
        int passes = description.AASettings.PassCount;
        // With no passes the loop below is skipped too, and the first map is returned.
        if (passes > 0)
            buffer.GetTemporary(_smoothedMap, GetDescriptionWithoutMipMaps(target));
        // Each pass reads what the last one wrote. After 1 pass the result is in the smoothed map,
        // after 2 in the temporary map, after 3 in the smoothed map again.
        for (int i = 0; i < passes; i++)
        {
            buffer.Copy(drawn, next, material);
            (drawn, next) = (next, drawn);
        }
        return drawn;
    }

    /// <summary>Returns a texture's description without mipmaps. Mipmaps are slow to create, and only the finished texture needs them.</summary>
    private static RenderTextureDescription GetDescriptionWithoutMipMaps(RenderTexture like) =>
        like.Description with
        {
            HasMipMaps = false,
        };

    private static void ReportError(string message) => Logger.LogError(nameof(StickerGenerator), message);
}
