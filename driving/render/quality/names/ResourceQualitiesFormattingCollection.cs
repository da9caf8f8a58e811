/*
 * Looks up the formatting for a combination of quality mode, graphic paradigm and multiplayer mode
 * in one authored dictionary. Reads, writes and existence checks build their key through the same
 * helper, so they agree on which field holds which argument. Reading an absent combination gives
 * ResourceQualitiesFormatting.Empty instead of failing.
 */
using Zorvik.Graphics;

/// <summary>The naming rules for scenes and bundles by quality, kind of rendering and number of players.</summary>
public sealed class ResourceQualitiesFormattingCollection : SingletonDataAsset<ResourceQualitiesFormattingCollection>
{
    /// <summary>
    /// Being a record struct, it compares by the values of its three fields, so a newly built key
    /// finds the entry that was stored under an equal one.
    /// </summary>
    [Storable]
    public record struct ResourceQualitiesKey
    {
        [Authored]
        internal GraphicsQualityMode QualityMode;

        [Authored]
        internal GraphicParadigm GraphicParadigm;

        [Authored]
        internal MultiPlayerMode MultiplayerMode;
    }

    public sealed class ResourceQualitiesFormattingDictionary : SerializableDictionary<ResourceQualitiesKey, ResourceQualitiesFormatting>;

    [Authored]
    internal ResourceQualitiesFormattingDictionary _qualityFormatting = new();

    public ResourceQualitiesFormattingDictionary QualityFormatting => _qualityFormatting;

    public ResourceQualitiesFormatting this[GraphicsQualityMode mode, GraphicParadigm paradigm, MultiPlayerMode multiPlayerMode]
    {
        get =>
            _qualityFormatting.TryGetValue(KeyOf(mode, paradigm, multiPlayerMode), out ResourceQualitiesFormatting? formatting)
                ? formatting
                : ResourceQualitiesFormatting.Empty;
        set => _qualityFormatting[KeyOf(mode, paradigm, multiPlayerMode)] = value;
    }

    /// <summary>
    /// Tells a missing entry from a stored one that happens to be empty, which the indexer's result
    /// can't show.
    /// </summary>
    public bool Exists(GraphicsQualityMode mode, GraphicParadigm paradigm, MultiPlayerMode multiPlayerMode) =>
        _qualityFormatting.ContainsKey(KeyOf(mode, paradigm, multiPlayerMode));

    private static ResourceQualitiesKey KeyOf(GraphicsQualityMode mode, GraphicParadigm paradigm, MultiPlayerMode multiPlayerMode) =>
        new()
        {
            QualityMode = mode,
            GraphicParadigm = paradigm,
            MultiplayerMode = multiPlayerMode,
        };
}
