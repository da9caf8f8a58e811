using System.Collections;
using Analytics;
using Zorvik.Catalogs;
using Zorvik.GameManagement;
using Zorvik.Odr;

namespace Zorvik.DownloadableData;

// What the player waits for. One request at a time: whoever comes second is sent away.
public partial class DownloadableDataProgressionManager
{
    private const float FinalDisplaySeconds = 0.25f;

    private bool _goToBackgroundDownloadDataTags, _cancelDownloadDataTags, _retryDownloadDataTags;
    private int _requests;

    /// <summary>The player is being asked, or watches a download.</summary>
    public bool IsBusy => _requests > 0;

    private static DownloadableDataParallelAsyncOperations? Operations => Data?.ParallelOperations;

    protected virtual void StartRaceRoutineDownloadData(List<DownloadableDataTag> tags, IRace race, string levelName, IGameModeData gameModeData, RaceContentLoaded loadFinished) =>
        RoutineManager.Start(DownloadDataTagsFromListRoutine(tags, cancelled => loadFinished(cancelled, race, levelName, gameModeData)));

    /// <summary>Downloads with a page that shows how far it is.</summary>
    /// <param name="loadFinished">Hears whether it was broken off or left to itself.</param>
    protected IEnumerator DownloadDataTagsFromListRoutine(List<DownloadableDataTag> tags, Action<bool>? loadFinished)
    {
        bool isLeft;
        using (BeginRequest())
        {
            (_goToBackgroundDownloadDataTags, _cancelDownloadDataTags, _retryDownloadDataTags) = (false, false, false);
            if (tags.Count > 0) yield return Show(tags);
            if (_cancelDownloadDataTags)
            {
                Operations?._SetError("");
                Data?.CancelRequests(tags);
                _downloadableDataService?.CancelDownloadingData(IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                    new DownloadableDataCancelDownloadParameters { DataTags = tags });
            }
            if (_goToBackgroundDownloadDataTags) Operations?.SetSilent(true);
            isLeft = _cancelDownloadDataTags || _goToBackgroundDownloadDataTags;
            if (!isLeft) yield return FinalDisplaySeconds;
            UnloadDownloadableDataMenu();
            if (_goToBackgroundDownloadDataTags) UpdatePredictiveDownloadableDataTags();
        }
        loadFinished?.Invoke(isLeft);
    }

    /// <summary>Others are sent away until it is disposed of.</summary>
    protected IDisposable BeginRequest()
    {
        _requests++;
        return new Request(this);
    }

    protected static IAsyncOperationGroup CreateDownloadableDataTagsOperationGroup(List<DownloadableDataTag> tags, bool silent, bool canCancel)
    {
        IAsyncOperationGroup group = silent ? new QueuedAsyncOperations() : new ParallelAsyncOperations();
        foreach (DownloadableDataTag tag in tags) group.AddOperation(CreateDownloadableDataTagsOperation(tag, silent, canCancel));
        return group;
    }

    protected static IAsyncOperation CreateDownloadableDataTagsOperation(DownloadableDataTag tag, bool silent, bool canCancel) =>
        new(Data!.LoadDownloadableData(tag, silent, canCancel), nameof(DownloadableDataManager.LoadDownloadableData));

    // What the player does on the page.

    protected virtual void OnDownloadingMenuAnswer(bool downloading)
    {
    }

    protected void OnDownloadingMenuCancel() => _cancelDownloadDataTags = true;

    /// <summary>After a failure nothing is left that could go on.</summary>
    protected void OnDownloadingMenuClose()
    {
        if (Operations is { IsDone: true } && HasError()) _cancelDownloadDataTags = true;
        else _goToBackgroundDownloadDataTags = true;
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
        // The world map has races of its own, of which only the level is known.
        if (tags.Count == 0 && FindTag(levelName) is { } tag) AddDownloadableDataTagToList(tags, tag);
        if (tags.Count == 0 || IsBusy) loadFinished(tags.Count > 0, race, levelName, gameModeData);
        else StartRaceRoutineDownloadData(tags, race, levelName, gameModeData, loadFinished);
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
            // Nobody could break it off.
            _goToBackgroundDownloadDataTags = true;
            yield break;
        }
        ShowDownloading();
        while ((!group.IsDone || _retryDownloadDataTags || HasError() || Operations.HasOneOperationCancelable())
            && !_goToBackgroundDownloadDataTags && !_cancelDownloadDataTags)
        {
            if (_retryDownloadDataTags)
            {
                _retryDownloadDataTags = false;
                group = CreateDownloadableDataTagsOperationGroup(tags.FindAll(static tag => !IsDownloadableDataTagOnDevice(tag)), silent: false, canCancel: true);
                group.Execute();
                ShowDownloading();
            }
            yield return null;
        }
    }

    private void ShowDownloading() =>
        DownloadableDataMenu?.ShowDownloading(OnDownloadingMenuCancel, OnDownloadingMenuClose, OnDownloadingMenuRetry, Operations!);

    private sealed class Request(DownloadableDataProgressionManager manager) : IDisposable
    {
        public void Dispose() => manager._requests--;
    }
}
