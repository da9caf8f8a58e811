using System.Collections;
using Analytics;
using Zorvik.Catalogs;
using Zorvik.GameManagement;
using Zorvik.Odr;

namespace Zorvik.DownloadableData;

// Downloads that the player waits for. Only one request is accepted at a time.
public partial class DownloadableDataProgressionManager
{
    private const float FinalDisplaySeconds = 0.25f;

    private bool _goToBackgroundDownloadDataTags;
    private bool _cancelDownloadDataTags;
    private bool _retryDownloadDataTags;
    private int _requests;

    /// <summary>Whether the player is being asked about a download, or is watching one.</summary>
    public bool IsBusy => _requests > 0;

    private static DownloadableDataParallelAsyncOperations? Operations => Data?.ParallelOperations;

    protected virtual void StartRaceRoutineDownloadData(
        List<DownloadableDataTag> tags,
        IRace race,
        string levelName,
        IGameModeData gameModeData,
        RaceContentLoaded loadFinished
    ) => RoutineManager.Start(DownloadDataTagsFromListRoutine(tags, cancelled => loadFinished(cancelled, race, levelName, gameModeData)));

    /// <summary>Downloads tags, with a page that displays the progress.</summary>
    /// <param name="loadFinished">Called with true if the download was cancelled or continues in the background.</param>
    protected IEnumerator DownloadDataTagsFromListRoutine(List<DownloadableDataTag> tags, Action<bool>? loadFinished)
    {
        bool isLeft;
        using (BeginRequest())
        {
            _goToBackgroundDownloadDataTags = false;
            _cancelDownloadDataTags = false;
            _retryDownloadDataTags = false;
            if (tags.Count > 0)
                yield return Show(tags);
            if (_cancelDownloadDataTags)
            {
                Operations?._SetError("");
                Data?.CancelRequests(tags);
                _downloadableDataService?.CancelDownloadingData(
                    IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                    new DownloadableDataCancelDownloadParameters { DataTags = tags }
                );
            }
            if (_goToBackgroundDownloadDataTags)
                Operations?.SetSilent(true);
            isLeft = _cancelDownloadDataTags || _goToBackgroundDownloadDataTags;
            if (!isLeft)
                yield return FinalDisplaySeconds;
            UnloadDownloadableDataMenu();
            if (_goToBackgroundDownloadDataTags)
                UpdatePredictiveDownloadableDataTags();
        }
        loadFinished?.Invoke(isLeft);
    }

    /// <summary>Rejects other requests until the result is disposed.</summary>
    protected IDisposable BeginRequest()
    {
        _requests++;
        return new Request(this);
    }

    protected static IAsyncOperationGroup CreateDownloadableDataTagsOperationGroup(
        List<DownloadableDataTag> tags,
        bool silent,
        bool canCancel
    )
    {
        IAsyncOperationGroup group = silent ? new QueuedAsyncOperations() : new ParallelAsyncOperations();
        foreach (DownloadableDataTag tag in tags)
            group.AddOperation(CreateDownloadableDataTagsOperation(tag, silent, canCancel));
        return group;
    }

    protected static IAsyncOperation CreateDownloadableDataTagsOperation(DownloadableDataTag tag, bool silent, bool canCancel) =>
        new(Data!.LoadDownloadableData(tag, silent, canCancel), nameof(DownloadableDataManager.LoadDownloadableData));

    // The player's actions on the page.

    protected virtual void OnDownloadingMenuAnswer(bool downloading) { }

    protected void OnDownloadingMenuCancel() => _cancelDownloadDataTags = true;

    /// <summary>Continues the download in the background, or cancels it if it has failed.</summary>
    protected void OnDownloadingMenuClose()
    {
        if (Operations is { IsDone: true } && HasError())
            _cancelDownloadDataTags = true;
        else
            _goToBackgroundDownloadDataTags = true;
    }

    protected void OnDownloadingMenuRetry()
    {
        Data?.RetryErrorRequests();
        _retryDownloadDataTags = true;
    }

    private void DownloadDataTagsFromIRace(IRace race, string levelName, IGameModeData gameModeData, RaceContentLoaded loadFinished)
    {
        List<DownloadableDataTag> tags = [];
        AddDownloadableDataTagListFromRace(race, gameModeData, tags);
        // The world map has its own races, of which only the level is known.
        if (tags.Count == 0 && FindTag(levelName) is { } tag)
            AddDownloadableDataTagToList(tags, tag);
        if (tags.Count == 0 || IsBusy)
            loadFinished(tags.Count > 0, race, levelName, gameModeData);
        else
            StartRaceRoutineDownloadData(tags, race, levelName, gameModeData, loadFinished);
    }

    private IEnumerator Show(List<DownloadableDataTag> tags)
    {
        StopPredictiveDownload(tags);
        Operations!.ClearDownloadableDataOperationsAlreadyDownloaded();
        IAsyncOperationGroup group = CreateDownloadableDataTagsOperationGroup(tags, silent: false, canCancel: true);
        group.Execute();
        yield return LoadDownloadableDataMenuAsync();
        if (DownloadableDataMenu is null)
        {
            // Without the page, the player couldn't cancel the download. It continues in the background.
            _goToBackgroundDownloadDataTags = true;
            yield break;
        }
        ShowDownloading();
        while (IsUnfinished(group) && !_goToBackgroundDownloadDataTags && !_cancelDownloadDataTags)
        {
            if (_retryDownloadDataTags)
            {
                _retryDownloadDataTags = false;
                group = CreateDownloadableDataTagsOperationGroup(
                    tags.FindAll(static tag => !IsDownloadableDataTagOnDevice(tag)),
                    silent: false,
                    canCancel: true
                );
                group.Execute();
                ShowDownloading();
            }
            yield return null;
        }
    }

    private bool IsUnfinished(IAsyncOperationGroup group) =>
        !group.IsDone || _retryDownloadDataTags || HasError() || Operations!.HasOneOperationCancelable();

    private void ShowDownloading() =>
        DownloadableDataMenu?.ShowDownloading(OnDownloadingMenuCancel, OnDownloadingMenuClose, OnDownloadingMenuRetry, Operations!);

    private sealed class Request(DownloadableDataProgressionManager manager) : IDisposable
    {
        public void Dispose() => manager._requests--;
    }
}
