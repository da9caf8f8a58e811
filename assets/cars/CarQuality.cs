using Vehicle;

namespace Zorvik.Assets.Cars;

/// <summary>Levels of detail for cars. The cars of AI drivers and ghosts also have smaller livery textures.</summary>
internal sealed class CarQuality
{
    /// <summary>Minimum height of the car on the screen, as a fraction, for each level of detail.</summary>
    private static readonly float[] _heights = [0.2f, 0.07f, 0.004f];

    /// <summary>
    /// Nodes whose meshes are merged separately, so that each node can still move. "Bundle" contains the other nodes. It comes last, so that only the
    /// remaining meshes are merged there.
    /// </summary>
    private static readonly string[] _pieces = [.. CarHierarchy.Moving, CarHierarchy.Cover, "Bundle"];

    private readonly ActorQualityProfile _own;
    private readonly ActorQualityProfile _other;

    public CarQuality()
    {
        var pieces = new ActorMergeSettings
        {
            Name = "Pieces of cars",
            _orderedMergeChunks = _pieces
                .Select(static piece => new ActorMergeSettings.ActorMergeChunk { _chunkName = $" {piece}", _rootTransformName = piece })
                .ToList(),
        };
        _own = Make("Cars", liveries: "", pieces);
        _other = Make("Cars of others", liveries: "_small", pieces);
    }

    public ActorQualityProfile Of(ActorType type) =>
        type is ActorType.RaceAI or ActorType.RaceGhost or ActorType.LocalMultiplayer ? _other : _own;

    private static ActorQualityProfile Make(string name, string liveries, ActorMergeSettings pieces) =>
        new()
        {
            Name = name,
            _graphicFx = true,
            _soundFx = true,
            _tattoosBundleFormatting = liveries,
            _mergeSettings = pieces,
            _lodSettings =
            [
                .. _heights.Select(
                    static (height, level) =>
                        new ActorQualityProfile.LODSetting
                        {
                            _onScreenRatio = height,
                            _bundlesPathFormatting = $"_res{level}",
                            // The steering wheel is only visible from close up.
                            _steeringWheelOverride = new() { _hasDomain = level == 0, _domainBundlePathFormatting = $"_res{level}" },
                        }
                ),
            ],
        };
}
