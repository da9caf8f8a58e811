/*
 * Maps a kind of level to its post effect settings and answers whether effects are enabled there.
 * ArePostEffectsEnabled goes through GetSettings, so both depend on the dictionary having an entry
 * for the level.
 */
namespace Zorvik.Graphics;

/// <summary>The settings for post effects by kind of level.</summary>
public sealed class PostEffectsGraphicsProfile : DataAsset
{
    /// <summary>
    /// Gives these kinds of level separate default settings, so editing one leaves the others
    /// alone.
    /// </summary>
    [Authored]
    internal LevelPostEffectSettingsCollection _postEffectsSettings = new()
    {
        [GraphicsLevelType.Dealer] = new(),
        [GraphicsLevelType.Map] = new(),
        [GraphicsLevelType.DeduzazovudIrad] = new(),
        [GraphicsLevelType.Track] = new(),
    };

    public LevelPostEffectSettingsCollection PostEffectsSettings
    {
        get => _postEffectsSettings;
        set => _postEffectsSettings = value;
    }

    /// <summary>
    /// Uses the indexer without a fallback, so levelType needs an entry.
    /// </summary>
    public PostEffectsGraphicsSettings GetSettings(GraphicsLevelType levelType) => _postEffectsSettings[levelType];

    public bool ArePostEffectsEnabled(GraphicsLevelType levelType) => GetSettings(levelType).EnablePostEffects;
}

public sealed class LevelPostEffectSettingsCollection : SerializableDictionary<GraphicsLevelType, PostEffectsGraphicsSettings>;
