using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Rendering;

namespace Zorvik.DownloadableData;

// Determines which content bundles are needed for races, cars and player levels. Each tag stands for one bundle. Tags of bundles that are already on
// the device aren't added to the lists.
public partial class DownloadableDataProgressionManager
{
    private static Catalog? Cars => DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();

    protected static void AddDownloadableDataTagToList(List<DownloadableDataTag> tags, DownloadableDataTag? tag)
    {
        if (tag is not null && !IsDownloadableDataTagOnDevice(tag) && !tags.Contains(tag))
            tags.Add(tag);
    }

    protected static void AddDownloadableDataTagListFromTrack(ITrack? track, IGameModeData? gameModeData, List<DownloadableDataTag> tags)
    {
        if (FindTag(track) is { } tag)
            AddDownloadableDataTagToList(tags, tag);
    }

    protected static void AddDownloadableDataTagsFromVehcilesUId(List<int> vehicleIds, List<DownloadableDataTag> tags)
    {
        foreach (int vehicle in vehicleIds)
            AddDownloadableDataTagsFromVehcileUId(vehicle, tags);
    }

    protected static void AddDownloadableDataTagsFromVehcileUId(int vehicleId, List<DownloadableDataTag> tags) =>
        AddDownloadableDataTagsFromVehcileModelDescription(Cars?.FindModelDescription(vehicleId), tags);

    protected static void AddDownloadableDataTagsFromVehcileModelDescription(
        ModelDescription? modelDescription,
        List<DownloadableDataTag> tags
    )
    {
        if (modelDescription is not null && Cars?.FindDescriptionFromModelId(modelDescription.UniqueID) is { } car)
            AddDownloadableDataTagToList(tags, Data?.FindDownloadableDataTagByAssetBundleFilePath(car.HierarchyBundlePath));
    }

    protected void AddDownloadableDataTagsByPlayerLevel(uint level, List<DownloadableDataTag> tags)
    {
        foreach (DownloadableDataTagsByLevel entry in _dowloadableDataTagsByLevel)
        {
            if (level < entry.LevelMin)
                continue;
            foreach (string label in entry.DownloadableDataTagLabels)
                if (Data is { } data && data.FindDownloadableDataTagByLabel(label, out DownloadableDataTag tag))
                    AddDownloadableDataTagToList(tags, tag);
        }
    }

    protected static void AddDownloadableDataTagsPrefecthToList(List<DownloadableDataTag> tags)
    {
        foreach (DownloadableDataTag tag in Data?.FindDownloadableDataTagsByDownloadType(DownloadableDataDownloadType.Prefetch) ?? [])
            AddDownloadableDataTagToList(tags, tag);
    }

    /// <summary>Adds the tags that a race needs. Games override this for their own kinds of races.</summary>
    protected virtual void AddDownloadableDataTagListFromRace(IRace? race, IGameModeData? gameModeData, List<DownloadableDataTag> tags) =>
        Logger.LogError(nameof(DownloadableDataProgressionManager), "No implementation of function AddDownloadableDataTagListFromRace");

    /// <summary>Adds the tags to download automatically, including those that the player downloaded before an update.</summary>
    protected virtual void FillListDownloadableDataTagsPredictive(List<DownloadableDataTag> tags)
    {
        AddDownloadableDataTagsPrefecthToList(tags);
        foreach (DownloadableDataTag tag in Data?.ListDownloaded() ?? [])
            AddDownloadableDataTagToList(tags, tag);
    }

    /// <summary>
    /// Returns the tag of a track's own bundle: the default tag if the bundle ships with the game, null if the track has no bundle.
    /// </summary>
    protected static DownloadableDataTag? FindTag(ITrack? track) =>
        track is null ? null : FindTag(GraphicsQualityHelper.ComputeQualityProfiledSceneName(track.LevelName));

    private static DownloadableDataTag? FindTag(string sceneName) =>
        LevelList.Instance.GetLevelPath(sceneName, out string path) ? Data?.FindDownloadableDataTagByAssetBundleFilePath(path) : null;
}
