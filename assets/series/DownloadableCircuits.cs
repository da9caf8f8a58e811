using Zorvik.DownloadableData;

namespace Zorvik.Assets.Series;

/// <summary>Lists the circuits that have to be downloaded, and their bundles.</summary>
internal sealed class DownloadableCircuits : ContentPiece
{
    public static IEnumerable<CircuitDesign> All =>
        SeriesCircuits
            .All.Select(static plan => plan.Design)
            .Where(static design => design.Arrival != DownloadableDataDownloadType.PreInstalled);

    public override void Build(ContentOutput content) =>
        content.Resource(
            LevelList.LevelListFileName,
            content.Data<LevelList>(LevelList.LevelListFileName, static list => list._levelsTaggedAssetBundle = DescribeLevels())
        );

    private static List<LevelList.Level> DescribeLevels() =>
        All.Select(static design => new LevelList.Level
            {
                Name = design.LevelName.ToLowerInvariant(),
                Path = design.LevelPath.ToLowerInvariant(),
                Enabled = true,
            })
            .ToList();
}
