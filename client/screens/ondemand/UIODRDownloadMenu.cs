/*
 * Follows on-demand downloads with two routines. Watch is started by InitializeMenu and shows the
 * menu when a visible operation is running. EnableUI then starts Follow through Begin, which
 * updates the numbers until the downloads end or fail. After a success Follow hides the menu;
 * after a failure it shows the error and a retry button, and hides the menu when the error is
 * gone. Both read the current operations from a shared field.
 */
using System.Collections;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Odr;

/// <summary>Shows the progress of on-demand downloads. Never appears, because the game's resources don't contain this menu.</summary>
public sealed class UIODRDownloadMenu : IMenu
{
    private const int Mebibyte = 1024 * 1024;

    /// <summary>Seconds between updates of the numbers.</summary>
    [Authored]
    internal float _interval = 1f;

    [Authored]
    internal Image? _progressBar;

    [Authored]
    internal Label? _downloadedSizeText;

    [Authored]
    internal Label? _percentText;

    [Authored]
    internal Button? _buttonCancel;

    [Authored]
    internal Button? _buttonCrossCancel;

    [Authored]
    internal Button? _buttonRetry;

    [Authored]
    internal Button? _buttonDownloadAll;

    [Authored]
    internal Label? _downloadingText;

    [Authored]
    internal Label? _errorTextDefault;

    [Authored]
    internal Label? _errorText;

    [Authored]
    internal Label? _bankText;

    private RoutineEx? _loadODRRoutine;
    private RoutineEx? _checkForODRLoad;
    private OdrParallelAsyncOperations? _odrOperations;
    /// <summary>
    /// Set by the first press and reset by Begin.
    /// </summary>
    private bool _buttonDownloadAllPressed;
    private MenuContext? _menuOdrContext;

    public static bool HasError() => OdrManager.Instance?.HasOdrOperationError() == true;

    /// <param name="endOfLoadEvent">Never called, because the menu keeps waiting for further downloads.</param>
    public void InitializeMenu(Action? endOfLoadEvent, OdrParallelAsyncOperations loadOperation)
    {
        // Watch and Follow read this field on each pass, so new operations are picked up without a
        // restart.
        _odrOperations = loadOperation;
        // Hides the parent, so anything placed beside the text disappears with it.
        if (_bankText != null && _bankText.Transform.Parent is { } bank)
            bank.SceneObject.SetActive(false);
        _menuOdrContext = new MenuContext(this, null, MenuContext.ContextFlags.Modal | MenuContext.ContextFlags.GameDriven);
        // One Watch is enough, and a second would show the menu twice.
        if (_checkForODRLoad is null or { IsDone: true })
            _checkForODRLoad = RoutineManager.Start(Watch());
    }

    public bool MustEnableMenu() => _odrOperations is { IsDone: false, IsRunning: true } operations && operations.HasOneOperationVisible();

    /// <summary>
    /// False after success and after failure. Follow uses it to leave its progress loop and then
    /// asks HasError which of them it was.
    /// </summary>
    public bool MustShowProgressionUpdate() => MustEnableMenu() && !HasError();

    public override void EnableUI(bool enable)
    {
        MenuContextManager contexts = MenuContext.MenuContextManager;
        if (enable)
        {
            // The state must be read before the base call changes it. The context is pushed only
            // when the menu goes from hidden to shown.
            if (!IsEnabled() && _menuOdrContext is { } shown)
                contexts.PushContextIfNotPushed(shown);
            base.EnableUI(true);
            // Showing the menu again while Follow is running doesn't restart it.
            if (_loadODRRoutine is null or { IsDone: true })
                Begin();
            return;
        }
        // Also read before the base call. The context is removed only if the menu was shown and
        // the context belongs to the current branch.
        if (IsEnabled() && _menuOdrContext is { } context && contexts.IsContextInCurrentBranch(context))
            contexts.RemoveContext(context, searchAllHierarchy: false);
        _odrOperations?.ClearOdrOperationsAlreadyDownloaded();
        base.EnableUI(false);
        RoutineManager.Stop(_loadODRRoutine);
        _loadODRRoutine = null;
    }

    // Bound to the buttons.

    public void OnButtonCancelPressed()
    {
        // Follow treats an empty error as unknown and then shows the default error text.
        _odrOperations?._SetError("");
        OdrManager.Instance?.CancelRequests(onlySilent: false);
        Progression?.CancelLoadFromMapElement();
    }

    public void OnButtonRetryPressed()
    {
        OdrManager.Instance?.RetryErrorRequests();
        Progression?.RetryLoadFromMapElement();
    }

    /// <summary>Downloads all on-demand content. Works once each time the screen is shown.</summary>
    public void OnButtonDownloadAllPressed()
    {
        if (_buttonDownloadAllPressed)
            return;
        _buttonDownloadAllPressed = true;
        _odrOperations?.ClearOdrOperationsAlreadyDownloaded();
        OdrManager.Instance?.LoadAllOdr(priority: 1f, silent: false, canCancel: true);
    }

    protected override void OnDestroy()
    {
        // Watch has no end of its own, so it must be stopped here.
        RoutineManager.Stop(_checkForODRLoad);
        _checkForODRLoad = null;
        base.OnDestroy();
    }

    /// <summary>
    /// Searched for at each use, and null if the scenes contain none.
    /// </summary>
    private static OdrProgressionManager? Progression => Scenes.FindComponent<OdrProgressionManager>();

    private static void SetVisible(Component? part, bool isSeen)
    {
        // Compares first because Follow calls this for three buttons in each frame, mostly without
        // a change.
        if (part != null && part.SceneObject.ActiveSelf != isSeen)
            part.SceneObject.SetActive(isSeen);
    }

    private static void Write(Label? label, string text)
    {
        if (label != null)
            label.Text = text;
    }

    private IEnumerator Watch()
    {
        while (true)
        {
            yield return null;
            // Checked once per frame. Without the test for the enabled state, Show would be called
            // again in each frame of a download.
            if (!IsEnabled() && MustEnableMenu())
                Show();
        }
    }

    private void Begin()
    {
        // Must come before Follow starts, because Follow can write its first numbers at once and
        // this would erase them.
        ShowProgressValues(areSeen: true);
        _buttonDownloadAllPressed = false;
        _loadODRRoutine = null;
        RoutineEx routine = RoutineManager.Start(Follow());
        // The routine may have ended and hidden the screen already.
        _loadODRRoutine = routine.IsDone ? null : routine;
    }

    private void ShowProgressValues(bool areSeen)
    {
        // Clears the figures whether they are shown or hidden, so old numbers don't reappear. The
        // error texts are only touched when progress is shown, which lets Follow hide the figures
        // and keep its error visible.
        foreach (Label? figure in new Label?[] { _downloadedSizeText, _percentText })
        {
            SetVisible(figure, areSeen);
            Write(figure, "");
        }
        SetVisible(_downloadingText, areSeen);
        if (areSeen)
        {
            SetVisible(_errorText, false);
            SetVisible(_errorTextDefault, false);
        }
        if (_progressBar != null)
            _progressBar.FillAmount = 0f;
    }

    private IEnumerator Follow()
    {
        // Starts full, so the first pass writes the numbers without waiting for an interval.
        float timer = _interval;
        SetVisible(_buttonRetry, false);
        while (MustShowProgressionUpdate())
        {
            timer += Clock.FrameTime;
            // Checked in each frame, unlike the numbers. All three buttons, including the one to
            // download everything, depend on whether an operation can be cancelled.
            bool canCancel = _odrOperations!.HasOneOperationCancelable();
            foreach (Button? button in new Button?[] { _buttonCancel, _buttonCrossCancel, _buttonDownloadAll })
                SetVisible(button, canCancel);
            if (timer >= _interval)
            {
                // Sizes are cut to whole mebibytes before the division: 3.5 of 7.9 becomes 3 of 7,
                // which is shown as 42 %. A total below one mebibyte becomes 0, and the share is
                // then set to 0 to avoid dividing by zero.
                int total = (int)(_odrOperations.GetOdrTagsVisibleSize() / Mebibyte);
                int done = (int)(_odrOperations.GetOdrTagsVisibleDownloadedSize() / Mebibyte);
                float part = total >= 1 ? (float)done / total : 0f;
                if (_progressBar != null)
                    _progressBar.FillAmount = part;
                Write(_percentText, $"{(int)(part * 100f)} %");
                Write(_downloadedSizeText, $"[{done}/{total}{LocalizationTools.GetLocalizedMb()}]");
                timer = 0f;
            }
            yield return null;
        }
        yield return null;

        if (!HasError())
        {
            // The last update may be up to one interval old, so the end values are written
            // explicitly.
            if (IsEnabled())
            {
                if (_progressBar != null)
                    _progressBar.FillAmount = 1f;
                Write(_percentText, "100 %");
            }
            Hide();
            yield break;
        }
        SetVisible(_buttonRetry, true);
        SetVisible(_buttonDownloadAll, false);
        // The specific error needs both a text and a label to hold it. Otherwise the default error
        // text is shown.
        bool isKnown = !string.IsNullOrEmpty(_odrOperations?.Error) && _errorText != null;
        SetVisible(isKnown ? _errorText : _errorTextDefault, true);
        if (isKnown)
            Write(_errorText, _odrOperations!.Error!);
        // Passing false hides the figures but leaves the error text that was just made visible.
        ShowProgressValues(areSeen: false);
        // Waits until the manager reports no more error, for example after a retry.
        while (HasError())
            yield return null;
        SetVisible(_buttonRetry, false);
        SetVisible(_buttonDownloadAll, true);
        // Hide the screen. If content is still loading, the Watch routine shows it again.
        if (!MustEnableMenu())
        {
            Log.Info(
                $"MustEnableMenu is false after an error : _odrOperations.IsDone : {_odrOperations?.IsDone}_odrOperations.IsRunning : {_odrOperations?.IsRunning}"
                    + $"_odrOperations.HasOneOperationVisible() : {_odrOperations?.HasOneOperationVisible()}"
            );
        }
        Hide();
    }
}
