using Vehicle;
using Zorvik.Graphics;
using Zorvik.Rendering.Sticker;

namespace Zorvik.Racing.Rendering.Sticker;

/// <summary>A thing with a livery that is drawn by the game: what is on it, the texture with it, and who wears that texture.</summary>
public abstract class ISticker : Component
{
    private IStickerDescription _description = StickerHelper.CreateStickerDescription();
    private IStickerGenerator? _generator;

    public IStickerDescription Description { get => _description; set => _description = value; }

    protected RenderTexture? Target { get; set; }

    /// <summary>The texture shows the livery.</summary>
    protected bool IsDescriptionGenerated { get; set; }

    /// <summary>Nobody else has the texture, so it goes with this component.</summary>
    protected bool IsAutoCreated { get; set; }

    /// <summary>A closed one is thrown away with the rest.</summary>
    protected IStickerGenerator Generator => _generator ??= StickerHelper.CreateStickerGenerator();

    /// <summary>Takes another livery, which is seen from the next drawing on.</summary>
    public void SetDescription(IStickerDescription description) => (_description, IsDescriptionGenerated) = (description, false);

    /// <summary>Draws into a texture of somebody else's.</summary>
    public void SetTextureTarget(RenderTexture? texture)
    {
        ReleaseOwnTexture();
        (Target, IsAutoCreated) = (texture, false);
    }

    public abstract void GenerateSticker();

    /// <summary>Finds out anew who wears the livery.</summary>
    public abstract void UpdateGraphics();

    public virtual void RegisterToUpdater()
    {
        if (GetComponentInParent<Actor>(includeInactive: true) is { } actor) actor.UpdateGraphics += OnUpdateGraphics;
    }

    public virtual void UnregisterFromUpdater()
    {
        if (GetComponentInParent<Actor>(includeInactive: true) is { } actor) actor.UpdateGraphics -= OnUpdateGraphics;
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

    /// <summary>Whether a renderer wears the livery.</summary>
    /// <param name="addRenderer">Its shape also counts where the livery is drawn.</param>
    public virtual bool MatchFilter(Renderer renderer, Material material, string casterFilter, string receiverFilter, out bool addRenderer)
    {
        addRenderer = MatchFilters(casterFilter, renderer.Name, material.Name);
        return addRenderer || MatchFilters(receiverFilter, renderer.Name, material.Name);
    }

    public static bool MatchFilters(string filter, string objectName, string materialName) => MatchFilter(filter, objectName);

    /// <summary>A name has to contain all words of the filter, in capitals or not.</summary>
    public static bool MatchFilter(string filter, string text) => string.IsNullOrWhiteSpace(filter)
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
        if (!IsAutoCreated) return;
        RenderTextureAllocator.ReleaseTemporary(Target);
        (Target, IsAutoCreated) = (null, false);
    }
}
