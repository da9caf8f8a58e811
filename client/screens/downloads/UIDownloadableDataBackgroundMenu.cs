using Zorvik.DownloadableData;

namespace Zorvik.UI.DownloadableData;

/// <summary>Shows that a download is running in the background, and opens its details.</summary>
public class UIDownloadableDataBackgroundMenu : IMenu
{
    private readonly List<DownloadableDataTag> _tmpDataTags = [];
    private DownloadableDataParallelAsyncOperations? _dowloadableDataOperations;

    protected DownloadableDataParallelAsyncOperations? Operations => _dowloadableDataOperations;

    public virtual void ShowMenu(DownloadableDataParallelAsyncOperations operations)
    {
        _dowloadableDataOperations = operations;
        EnableUI(true);
    }

    public void HideMenu()
    {
        _dowloadableDataOperations = null;
        EnableUI(false);
    }

    /// <summary>Shows all current and expected downloads.</summary>
    public virtual void OnButtonPressed()
    {
        if (DownloadableDataManager.Instance is not { } data || DownloadableDataProgressionManager.TryGetInstance is not { } manager)
            return;
        data.ParallelOperations.SetSilent(false);
        data.ParallelOperations.ComputeDataTagsVisibleDownloading(_tmpDataTags);
        _tmpDataTags.AddRange(manager.ListDownloadableDataTagsPredictive.Except(_tmpDataTags).ToArray());
        DownloadableDataProgressionManager.DownloadDataHelper(_tmpDataTags);
    }
}
