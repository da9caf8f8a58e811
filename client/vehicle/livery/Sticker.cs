using Zorvik.Graphics;
using Zorvik.Racing.Rendering.Sticker;
using Zorvik.Rendering;
using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>Draws a livery and the stickers that the player is placing, and applies them to all renderers that match the filters.</summary>
public class Sticker : ISticker
{
    private const int SizeWithoutProfile = 1024;

    protected static readonly PropertyId _tatooTex = "_TatooTex";

    // A renderer gets the livery if its name contains all words of either filter. An empty filter matches all names.
    [Authored]
    internal string _receiverFilter = "";

    [Authored]
    internal string _generatorFilter = "";

    private readonly List<Renderer> _receiverRenderers = [];
    private readonly PropertyBlock _propertyBlock = new();

    // The stickers that the player is placing. They are drawn over the livery in each frame.
    private readonly List<IStickerOperation> _pendingOperations = [];
    private RenderTexture? _pendingTexture;

    public string ReceiverFilter
    {
        get => _receiverFilter;
        set => _receiverFilter = value;
    }

    public string GeneratorFilter
    {
        get => _generatorFilter;
        set => _generatorFilter = value;
    }

    /// <summary>The renderers with this livery.</summary>
    public IReadOnlyList<Renderer> Receivers => _receiverRenderers;

    public override void GenerateSticker() => InternalGenerateSticker(inEdition: false);

    public override void UpdateGraphics()
    {
        _receiverRenderers.Clear();
        foreach (Renderer renderer in GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            foreach (Material? material in renderer.SharedMaterials)
                if (material != null && MatchFilter(renderer, material, _generatorFilter, _receiverFilter, out _))
                    _receiverRenderers.Add(renderer);
        }
        if (!IsDescriptionGenerated)
            return;
        // Also apply the livery to new parts. Hidden cars release their texture, so they need a new one.
        if (Target is { } texture)
            Show(texture);
        else
            GenerateSticker();
    }

    public override void Clear()
    {
        base.Clear();
        _pendingOperations.Clear();
        ReleasePendingTexture();
        _receiverRenderers.Clear();
    }

    /// <summary>Returns the width and height of a livery's texture in pixels.</summary>
    public static int GetTextureSize()
    {
        if (QuorGraphicsQualityHelper.CurrentProfile is { } profile)
            return profile.StickersTextureSize;
        Logger.LogWarning(nameof(Sticker), "Cannot find quality profile. Enabled by default.");
        return SizeWithoutProfile;
    }

    public bool HasPendingOperation() => _pendingOperations.Count > 0;

    public void AddPendingOperation(IStickerOperation operation)
    {
        _pendingOperations.Add(operation);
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

    /// <summary>Shows a test livery. With it, developers check whether liveries are displayed on the car.</summary>
    public void DebugGenerateSticker()
    {
        UpdateGraphics();
        SetDescription(CreateDebugDescription());
        GenerateSticker();
    }

    public static IStickerDescription CreateDebugDescription()
    {
        var operation = new StickerOperation
        {
            Resource = new StickerResource(
                StickerChoices.Resources[0],
                Color.Magenta,
                Color.Black,
                Color.White,
                new Rect(0f, 0f, 0.5f, 0.5f)
            ),
        };
        operation.Position.Rect = new Rect(0.2f, 0.2f, 0.2f, 0.2f);
        IStickerDescription description = StickerHelper.CreateStickerDescription();
        description.Operations.Add(operation);
        return description;
    }

    /// <param name="inEdition">Whether more stickers will be drawn over the livery.</param>
    protected virtual void InternalGenerateSticker(bool inEdition)
    {
        if (Target == null)
        {
            int size = GetTextureSize();
            Target = RenderTextureAllocator.GetTemporary(size, size, 0, RenderTextureFormat.Rgba8);
            Target.Filter = FilterMode.Linear;
            IsAutoCreated = true;
        }
        if (_receiverRenderers.Exists(static renderer => renderer == null))
            UpdateGraphics();
        Generator.Generate(Description, Target, inEdition, _receiverRenderers, Transform);
        Show(Target);
        IsDescriptionGenerated = true;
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

    private void Show(Texture livery)
    {
        foreach (Renderer renderer in _receiverRenderers)
        {
            if (renderer == null)
                continue;
            renderer.GetPropertyBlock(_propertyBlock);
            _propertyBlock.SetTexture(_tatooTex, livery);
            renderer.SetPropertyBlock(_propertyBlock);
        }
    }

    private void EndEdition()
    {
        _pendingOperations.Clear();
        if (Generator.IsOpened())
            Generator.Close();
        ReleasePendingTexture();
        GenerateSticker();
    }

    private void ReleasePendingTexture()
    {
        RenderTextureAllocator.ReleaseTemporary(_pendingTexture);
        _pendingTexture = null;
    }
}

/// <summary>The livery of a car. Applied to its painted parts, except the steering wheel.</summary>
public sealed class VehicleSticker : Sticker
{
    private const string SteeringWheel = "SteeringWheel";

    public override bool MatchFilter(Renderer renderer, Material material, string casterFilter, string receiverFilter, out bool addRenderer)
    {
        addRenderer = false;
        return material.Shader.Name.Contains(GameShaders.CarBody, StringComparison.Ordinal)
            && !renderer.Name.Contains(SteeringWheel, StringComparison.Ordinal)
            && base.MatchFilter(renderer, material, casterFilter, receiverFilter, out addRenderer);
    }

    /// <summary>Returns the base texture from the car's material. The livery replaces it on the renderers.</summary>
    public Texture? GetFirstTatooTexture() => Receivers is [var first, ..] ? first.SharedMaterial?.GetTexture(_tatooTex) : null;
}
