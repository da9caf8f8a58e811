using System.Collections;
using Zorvik.DownloadableData;
using Zorvik.Localization;

namespace Zorvik.UI.DownloadableData;

/// <summary>Asks whether to download, and shows the progress and errors.</summary>
public class UIDownloadableDataMenu : IMenu
{
    public enum Status
    {
        Inactive = 0,
        Question = 1,
        Downloading = 2,
        Error = 3,
    }

    // In seconds. The menu fades in slowly, so that short downloads are hardly visible.
    private const float FadeStartSeconds = 0.05f;
    private const float FadeEndSeconds = 0.25f;

    private const int Mebibyte = 1024 * 1024;

    /// <summary>Seconds between updates of the numbers.</summary>
    [Authored]
    internal float _interval = 0.2f;

    [Authored]
    internal Image? _progressBar;

    [Authored]
    internal Label? _downloadedSizeText;

    [Authored]
    internal Label? _percentText;

    // Active in one state each.
    [Authored]
    internal SceneObject[] _downloading = [];

    [Authored]
    internal SceneObject[] _question = [];

    [Authored]
    internal SceneObject[] _error = [];

    [Authored]
    internal Button? _buttonCancelDownload;

    [Authored]
    internal Button? _buttonCrossCancel;

    [Authored]
    internal Button? _buttonDownloadAll;

    [Authored]
    internal LocalizedRichText? _questionLocalizedText;

    [Authored]
    internal LocalizedRichText _downloadingLocalizedText = null!;

    [Authored]
    internal LocalizedRichText? _errorLocalizedText;

    private RoutineEx? _downloadingMenuRoutine;
    private DownloadableDataParallelAsyncOperations? _dowloadableDataOperations;
    private bool _buttonDownloadAllPressed;
    private MenuContext? _menuDownloadableDataContext;
    private Listeners<Action<bool>> _callbackAnswer;
    private Listeners<Action> _callbackCancel;
    private Listeners<Action> _callbackClose;
    private Listeners<Action> _callbackRetry;
    private Status _status;

    public LocalizedRichText? QuestionLocalizedText => _questionLocalizedText;
    public LocalizedRichText DownloadingLocalizedText => _downloadingLocalizedText;
    internal Status CurrentStatus => _status;

    protected DownloadableDataParallelAsyncOperations? Operations => _dowloadableDataOperations;

    /// <param name="callbackAnswer">Called with true if the player wants to download, otherwise with false.</param>
    public void ShowQuestion(Action<bool> callbackAnswer, Action callbackClose)
    {
        if (_status != Status.Inactive)
            return;
        SetStatus(Status.Question);
        EnableUI(true);
        _callbackAnswer.Add(callbackAnswer);
        _callbackClose.Add(callbackClose);
        RefreshSelection();
    }

    public void ShowDownloading(
        Action callbackCancel,
        Action callbackClose,
        Action callbackRetry,
        DownloadableDataParallelAsyncOperations loadOperations
    )
    {
        if (_status == Status.Downloading)
            return;
        if (_status == Status.Inactive)
            EnableUI(true);
        SetStatus(Status.Downloading);
        if (_downloadedSizeText is { } size)
            size.Text = "";
        if (_percentText is { } percent)
            percent.Text = "";
        if (_progressBar is { } bar)
            bar.FillAmount = 0f;
        _callbackRetry.Add(callbackRetry);
        _callbackCancel.Add(callbackCancel);
        _callbackClose.Add(callbackClose);
        _dowloadableDataOperations = loadOperations;
        if (_downloadingMenuRoutine is null or { IsDone: true })
        {
            _buttonDownloadAllPressed = false;
            _downloadingMenuRoutine = RoutineManager.Start(DownloadingMenuRoutine());
        }
        RefreshSelection();
    }

    public override void EnableUI(bool enable)
    {
        MenuContextManager contexts = MenuContext.MenuContextManager;
        if (enable && !IsEnabled())
        {
            _menuDownloadableDataContext ??= new MenuContext(
                this,
                null,
                MenuContext.ContextFlags.Modal | MenuContext.ContextFlags.GameDriven
            );
            contexts.PushContextIfNotPushed(_menuDownloadableDataContext);
        }
        else if (!enable && IsEnabled() && _menuDownloadableDataContext is { } context && contexts.IsContextInCurrentBranch(context))
            contexts.RemoveContext(context, searchAllHierarchy: false);
        base.EnableUI(enable);
        if (!enable)
            StopRefresh();
    }

    // Bound to the buttons.

    public void OnButtonDownloadPressed() => _callbackAnswer.Alive?.Invoke(true);

    public void OnButtonClosePressed()
    {
        _callbackAnswer.Alive?.Invoke(false);
        _callbackClose.Alive?.Invoke();
    }

    public void OnButtonCancelPressed()
    {
        _callbackAnswer.Alive?.Invoke(false);
        _callbackCancel.Alive?.Invoke();
    }

    public void OnButtonRetryPressed() => _callbackRetry.Alive?.Invoke();

    /// <summary>Downloads all remaining content. Works once per download.</summary>
    public void OnButtonDownloadAllPressed()
    {
        if (_buttonDownloadAllPressed)
            return;
        _dowloadableDataOperations?.ClearDownloadableDataOperationsAlreadyDownloaded();
        DownloadableDataManager.Instance?.LoadAllDownloadableData(silent: false, canCancel: true);
        _buttonDownloadAllPressed = true;
    }

    /// <summary>Does nothing: the menu is closed by its opener.</summary>
    public void Close() { }

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowObjects(Status.Inactive);
    }

    protected override void OnDisable()
    {
        _status = Status.Inactive;
        StopRefresh();
        base.OnDisable();
    }

    /// <summary>Called every frame during a download.</summary>
    protected virtual void UpdateDownloading() { }

    private void SetStatus(Status status)
    {
        _status = status;
        ShowObjects(status);
    }

    private void ShowObjects(Status status)
    {
        foreach (SceneObject part in _downloading)
            part.SetActive(status == Status.Downloading);
        foreach (SceneObject part in _error)
            part.SetActive(status == Status.Error);
        foreach (SceneObject part in _question)
            part.SetActive(status == Status.Question);
        if (status != Status.Question)
            _callbackAnswer = default;
    }

    private void StopRefresh()
    {
        RoutineManager.Stop(_downloadingMenuRoutine);
        _downloadingMenuRoutine = null;
    }

    /// <summary>Shows the progress of the download, and an error if there was one.</summary>
    private IEnumerator DownloadingMenuRoutine()
    {
        float intervalTime = _interval;
        float totalTime = 0f;
        if (CanvasGroup is { } hidden)
            hidden.Alpha = 0f;
        while (!_dowloadableDataOperations!.IsDone)
        {
            intervalTime += Clock.UnscaledFrameTime;
            totalTime += Clock.UnscaledFrameTime;
            if (CanvasGroup is { } group)
                group.Alpha = Maths.Clamp01((totalTime - FadeStartSeconds) / (FadeEndSeconds - FadeStartSeconds));
            ShowButtons(_dowloadableDataOperations.HasOneOperationCancelable());
            UpdateDownloading();
            if (intervalTime >= _interval)
            {
                ShowProgressValues(_dowloadableDataOperations);
                intervalTime = 0f;
            }
            yield return null;
        }
        if (DownloadableDataManager.Instance is not { } data || !data.HasDownloadableDataOperationError())
            yield break;
        SetStatus(Status.Error);
        foreach (Button? button in new Button?[] { _buttonCancelDownload, _buttonCrossCancel })
            if (button != null)
                button.SceneObject.SetActive(true);
        if (CanvasGroup is { } shown)
            shown.Alpha = 1f;
        _errorLocalizedText?.SetUniqueId(data.LastError);
        RefreshSelection();
    }

    private void ShowButtons(bool areSeen)
    {
        bool hasChanged = Show(_buttonCancelDownload) | Show(_buttonCrossCancel) | Show(_buttonDownloadAll);
        if (hasChanged && areSeen)
            RefreshSelection();

        bool Show(Button? button)
        {
            if (button == null || button.SceneObject.ActiveSelf == areSeen)
                return false;
            button.SceneObject.SetActive(areSeen);
            return true;
        }
    }

    private void ShowProgressValues(DownloadableDataParallelAsyncOperations operations)
    {
        int total = Math.Max(0, (int)(operations.GetDownloadableDataTagsVisibleSize() / Mebibyte));
        int done = Math.Max(0, (int)(operations.GetDownloadableDataTagsVisibleDownloadedSize() / Mebibyte));
        float fraction = total >= 1 ? (float)done / total : 0f;
        string unit = LocalizationTools.GetLocalizedMb();
        if (_progressBar is { } bar)
            bar.FillAmount = fraction;
        if (_percentText is { } percent)
            percent.Text = $"{(int)(fraction * 100f)} %";
        if (_downloadedSizeText is { } size)
            size.Text = $"{done}{unit} / {total}{unit}";
    }
}
