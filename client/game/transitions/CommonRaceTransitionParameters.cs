/*
 * Looks up tips and image paths by road type, on top of the values inherited from
 * TransitionParameters. A road type without an entry is valid: it gets just the inherited tips and
 * path.
 */
namespace Transitions;

/// <summary>The content that the loading screens of all races share, by road type.</summary>
public sealed class CommonRaceTransitionParameters : TransitionParameters
{
    [Authored]
    internal List<RoadTypeParameters> _roadTypeParameters = [];

    public RoadTypeParameters? GetRoadTypeParameter(RoadType roadType) => _roadTypeParameters.Find(road => road.RoadType == roadType);

    /// <summary>
    /// Builds a new list, so callers can change it without changing the content.
    /// </summary>
    public List<TransitionTip> GetRaceTips(RoadType roadType) => [.. GetTips(), .. GetRoadTypeParameter(roadType)?.Tips ?? []];

    /// <summary>
    /// An inherited tip wins over a road tip with the same id.
    /// </summary>
    public TransitionTip? GetRaceTip(string tipId) =>
        GetTip(tipId)
        ?? _roadTypeParameters.SelectMany(static road => road.Tips).FirstOrDefault(tip => tip.Active && tip.TipUniqueId == tipId);

    /// <summary>
    /// A missing entry and an empty path both lead to the inherited path.
    /// </summary>
    public string GetDefaultContentBundlePath(RoadType roadType) =>
        GetRoadTypeParameter(roadType) is { DefaultContentBundlePath: { Length: > 0 } path } ? path : DefaultContentBundlePath;
}

[Storable]
public sealed class RoadTypeParameters
{
    [Authored]
    internal RoadType _roadType;

    [Authored]
    internal string _defaultContentBundlePath = "";

    [Authored]
    internal List<TransitionTip> _tips = [];

    public RoadType RoadType => _roadType;
    public string DefaultContentBundlePath => _defaultContentBundlePath;
    public List<TransitionTip> Tips => _tips;
}
