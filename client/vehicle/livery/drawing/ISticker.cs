using Vehicle;
using Zorvik.Graphics;
using Zorvik.Rendering.Sticker;

namespace Zorvik.Racing.Rendering.Sticker;

/// <summary>An object with a generated livery.</summary>
public abstract class ISticker : Component
{
    private IStickerDescription _description = StickerHelper.CreateStickerDescription();
    private IStickerGenerator? _generator;

    public IStickerDescription Description
    {
        get => _description;
        set => _description = value;
    }

    protected RenderTexture? Target { get; set; }

    /// <summary>Whether the texture contains the livery.</summary>
    protected bool IsDescriptionGenerated { get; set; }

    /// <summary>Whether this component created the texture and has to release it.</summary>
    protected bool IsAutoCreated { get; set; }

    /// <summary>The generator that draws the livery. <see cref="Clear"/> releases it if it is open.</summary>
    protected IStickerGenerator Generator => _generator ??= StickerHelper.CreateStickerGenerator();

    /// <summary>Sets another livery. It becomes visible when <see cref="GenerateSticker"/> is called.</summary>
    public void SetDescription(IStickerDescription description)
    {
        _description = description;
        IsDescriptionGenerated = false;
    }

    /// <summary>Sets the texture for the livery. This component doesn't release it.</summary>
    public void SetTextureTarget(RenderTexture? texture)
    {
        ReleaseOwnTexture();
        Target = texture;
        IsAutoCreated = false;
    }

    public abstract void GenerateSticker();

    /// <summary>Finds the renderers that use the livery.</summary>
    public abstract void UpdateGraphics();

    public virtual void RegisterToUpdater()
    {
        if (GetComponentInParent<Actor>(includeInactive: true) is { } actor)
            actor.UpdateGraphics += OnUpdateGraphics;
    }

    public virtual void UnregisterFromUpdater()
    {
        if (GetComponentInParent<Actor>(includeInactive: true) is { } actor)
            actor.UpdateGraphics -= OnUpdateGraphics;
    }

    public virtual void Clear()
    {
        if (_generator is { } generator && generator.IsOpened())
        {
            generator.Close();
            _generator = null;
        }
        ReleaseOwnTexture();
    }

    /// <summary>Returns whether a renderer gets the livery. Its name must match one of the filters.</summary>
    /// <param name="addRenderer">Whether the name matches the caster filter. Nothing reads this value.</param>
    public virtual bool MatchFilter(Renderer renderer, Material material, string casterFilter, string receiverFilter, out bool addRenderer)
    {
        addRenderer = MatchFilters(casterFilter, renderer.Name, material.Name);
        return addRenderer || MatchFilters(receiverFilter, renderer.Name, material.Name);
    }

    public static bool MatchFilters(string filter, string objectName, string materialName) => MatchFilter(filter, objectName);

    /// <summary>Returns whether a name contains all words of the filter, ignoring case.</summary>
    public static bool MatchFilter(string filter, string text) =>
        string.IsNullOrWhiteSpace(filter)
        || Array.TrueForAll(filter.Split(' '), word => text.Contains(word, StringComparison.OrdinalIgnoreCase));

    protected override void OnEnable()
    {
        UpdateGraphics();
        RegisterToUpdater();
    }

    protected override void OnDisable()
    {
        UnregisterFromUpdater();
        Clear();
    }

    private void OnUpdateGraphics() => UpdateGraphics();

    private void ReleaseOwnTexture()
    {
        if (!IsAutoCreated)
            return;
        RenderTextureAllocator.ReleaseTemporary(Target);
        Target = null;
        IsAutoCreated = false;
    }
}
