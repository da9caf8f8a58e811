using System.Collections;

namespace Zorvik.DownloadableData;

// Downloads content automatically, one bundle at a time, and only over connections that cost the player nothing.
public partial class DownloadableDataProgressionManager
{
    private const float MinRetryDelay = 2f;
    private const float MaxRetryDelay = 60f;

    private readonly List<DownloadableDataTag> _listDownloadableDataTagsPredictive = [];
    private IAsyncOperation? _operationPredictiveDownload;
    private DownloadableDataTag? _predictiveDownloadingTag;
    private RoutineEx? _updatePredictiveDownloadRoutine;
    private float _pause = MinRetryDelay;

    /// <summary>Updates the list of tags that the player will need, and starts to download them.</summary>
    public void UpdatePredictiveDownloadableDataTags()
    {
        _listDownloadableDataTagsPredictive.Clear();
        FillListDownloadableDataTagsPredictive(_listDownloadableDataTagsPredictive);
        if ((_updatePredictiveDownloadRoutine is null or { IsDone: true }) && _listDownloadableDataTagsPredictive.Count > 0)
            _updatePredictiveDownloadRoutine = RoutineManager.Start(UpdatePredictiveDownloadRoutine());
    }

    /// <param name="tags">Null means all. A running download continues.</param>
    public void StopPredictiveDownload(List<DownloadableDataTag>? tags)
    {
        if (tags is null)
            _listDownloadableDataTagsPredictive.Clear();
        else
            _listDownloadableDataTagsPredictive.RemoveAll(tags.Contains);
        if (_listDownloadableDataTagsPredictive.Count == 0)
        {
            RoutineManager.Stop(_updatePredictiveDownloadRoutine);
            _updatePredictiveDownloadRoutine = null;
            ClearPredictiveDownload();
        }
        UpdateBackgroundDownloadMenu();
    }

    protected virtual bool CanLaunchPredictiveDownload() =>
        Data?.DownloadableDataVersioningDone() == true
        && GameManager.TryGetInstance?.PlayerProfile is { } player
        && player.IsSigned()
        && (Network.ServiceAddress.IsOwn || Device.NetworkReach == NetworkReach.Local);

    private IEnumerator UpdatePredictiveDownloadRoutine()
    {
        while (_listDownloadableDataTagsPredictive.Count > 0)
        {
            if (_operationPredictiveDownload is { IsDone: true } && _predictiveDownloadingTag is { } tag)
            {
                bool isThere = IsDownloadableDataTagOnDevice(tag);
                bool isWanted = _listDownloadableDataTagsPredictive.Remove(tag);
                ClearPredictiveDownload();
                if (isThere)
                    _pause = MinRetryDelay;
                else
                {
                    // Try the other tags first.
                    if (isWanted)
                        _listDownloadableDataTagsPredictive.Add(tag);
                    yield return _pause;
                    _pause = Math.Min(_pause * 2f, MaxRetryDelay);
                }
                continue;
            }
            if (_predictiveDownloadingTag is null && CanLaunchPredictiveDownload())
            {
                ReportInterfaceStart(GameManager.DunvikGameModes.None);
                _predictiveDownloadingTag = _listDownloadableDataTagsPredictive[0];
                _operationPredictiveDownload = CreateDownloadableDataTagsOperation(
                    _predictiveDownloadingTag,
                    silent: true,
                    canCancel: true
                );
                _operationPredictiveDownload.Execute();
                UpdateBackgroundDownloadMenu();
            }
            yield return null;
        }
        ClearPredictiveDownload();
        UpdateBackgroundDownloadMenu();
    }

    private void ClearPredictiveDownload()
    {
        _operationPredictiveDownload = null;
        _predictiveDownloadingTag = null;
    }
}
