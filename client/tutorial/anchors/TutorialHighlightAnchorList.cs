/*
 * Lets tutorials look up the highlight anchor of a given type on the screens that are enabled.
 * Each list adds itself to the shared Active list while enabled and fills its own lookup on the
 * first frame.
 */
namespace Zorvik.Kivo.Tutorial;

/// <summary>The anchors of a screen that tutorials can highlight.</summary>
public sealed class TutorialHighlightAnchorList : Component
{
    private static readonly List<TutorialHighlightAnchorList> _active = [];

    [Authored]
    internal List<TutorialHighlightAnchor?>? _anchorList;

    private readonly Dictionary<TutorialHighlightAnchorType, TutorialHighlightAnchor> _sceneHighlights = [];

    /// <summary>
    /// The static list can outlive a run of the game loop, so it is emptied when the loop ends.
    /// </summary>
    static TutorialHighlightAnchorList() => GameLoop.Ended += _active.Clear;

    /// <summary>Anchors of all active screens.</summary>
    public static IReadOnlyList<TutorialHighlightAnchorList> Active => _active;

    /// <summary>
    /// Returns null for an unlisted type and until OnFirstFrame has filled the lookup.
    /// </summary>
    public TutorialHighlightAnchor? GetHighlightAnchor(TutorialHighlightAnchorType typeKey) =>
        _sceneHighlights.GetValueOrDefault(typeKey) is { } anchor && anchor != null ? anchor : null;

    protected override void OnEnable() => _active.Add(this);

    protected override void OnDisable() => _active.Remove(this);

    protected override void OnFirstFrame()
    {
        foreach (TutorialHighlightAnchor? anchor in _anchorList ?? [])
        {
            // The first anchor of a type wins; a second one is only logged.
            if (anchor == null)
                Logger.Log(nameof(TutorialHighlightAnchorList), "Missing tutorial keys in HighlightList");
            else if (!_sceneHighlights.TryAdd(anchor.AnchorType, anchor))
                Logger.LogWarning(nameof(TutorialHighlightAnchorList), $"Try to add key: {anchor.AnchorType} but already present");
        }
    }
}
