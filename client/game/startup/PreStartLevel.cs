using System.Collections;
using Transitions;
using Zorvik.Localization;

namespace Zorvik.GameManagement;

/// <summary>The game's first scene. It checks that the game can save, shows the splash, and loads the game's managers.</summary>
public sealed partial class PreStartLevel : Component
{
    [Authored]
    internal string _startLevel = SceneNames.StartLevel;

    [Authored]
    internal CanvasGroup _globalUICanvasGroup = null!;

    /// <summary>Handles input until the first game mode loads.</summary>
    [Authored]
    internal EventSystem _eventSystem = null!;

    /// <summary>Real seconds.</summary>
    [Authored]
    internal float _canvasGroupFadingDuration = 1f;

    /// <summary>The opacity, by the fraction of `_canvasGroupFadingDuration` that has passed.</summary>
    [Authored]
    internal AnimationCurve _canvasGroupFadingCurve = AnimationCurve.Linear((0f, 1f), (1f, 0f));

    [Authored]
    internal CustomSplashElement[] _customSplashElements = [];

    [Authored]
    internal SceneObject _loadingIcon = null!;

    /// <summary>Shows the number of game-data files arriving from the servers.</summary>
    [Authored]
    internal Label _nfisUpdateText = null!;

    /// <summary>The window that is shown when the game's managers can't be loaded.</summary>
    [Authored]
    internal SceneObject _failurePopup = null!;

    private static Listeners<Action> _prefetchFinishedEvent;

    private bool _customSplashDone;

    /// <summary>Raised when the prefetch of the expansion file has ended. Not raised if the game has no such file.</summary>
    public static event Action PrefetchFinishedEvent
    {
        add => _prefetchFinishedEvent.Add(value);
        remove => _prefetchFinishedEvent.Remove(value);
    }

    /// <summary>Bound to the failure popup's button.</summary>
    public void OnFailurePopupClosed()
    {
        _failurePopup.SetActive(false);
        StartRoutine(LoadStartLevel(_startLevel));
    }

    internal static void RaisePrefetchFinished() => _prefetchFinishedEvent.Alive?.Invoke();

    protected override void OnWake()
    {
        _warningPopup.SetActive(false);
        _finalPopup.SetActive(false);
        _failurePopup.SetActive(false);
        _globalUICanvasGroup.Alpha = 1f;
        _loadingIcon.SetActive(false);
        _nfisUpdateText.SceneObject.SetActive(false);
        if (StorageAccess.Check())
            StartDownload();
        else
        {
            _needsWritePermission = true;
            _state = StorageAccess.IsForbidden ? State.ShowFinalPopup : State.ShowWarningPopup;
        }
        StartRoutine(CustomSplashRoutine());
        StaticConstructorAttribute.Prepare();
        Scenes.Prepare(_startLevel);
    }

    protected override void OnFrame()
    {
        if (_needsWritePermission)
            CheckState();
    }

    protected override void OnDestroy()
    {
        LoadingFrameRate.End(this);
        if (GameManager.HasInstance)
            GameManager.Instance.GameModeLoadingStartedEvent -= AnyGameModeLoadingStarted;
        if (FileManager.TryGetInstance is not { } files)
            return;
        files.StartUpdatingFilesFromServer -= OnStartUpdatingFilesFromServer;
        files.FileUpdatedFromServer -= OnFileUpdatedFromServer;
    }

    private void StartDownload()
    {
        if (_state == State.End)
            return;
        _state = State.End;
        StartRoutine(LoadStartLevel(_startLevel));
    }

    /// <summary>Shows the splash images one after the other. Earlier ones stay below the next.</summary>
    private IEnumerator CustomSplashRoutine()
    {
        foreach (CustomSplashElement element in _customSplashElements)
            element.Container.SetActive(false);
        while (_state != State.End)
            yield return null;
        foreach (CustomSplashElement element in _customSplashElements)
        {
            element.Container.SetActive(true);
            for (float timer = 0f; timer < element.DisplayTime; timer += Clock.FrameTime)
                yield return null;
        }
        _loadingIcon.SetActive(true);
        _customSplashDone = true;
    }

    private IEnumerator LoadStartLevel(string startLevel)
    {
        while (!_customSplashDone)
            yield return null;
        LoadingFrameRate.Begin(this);
        StaticConstructorAttribute.Initialize();
        // Only Android has expansion files. On other platforms, `ObbManager` would load its settings for nothing.
        if (Device.Platform == Engine.Platform.Android && ObbManager.Instance.IsActive)
        {
            RoutineEx prefetch = RoutineManager.Start(ObbManager.Instance.PrefetchRoutine());
            while (!prefetch.IsDone)
                yield return null;
            RaisePrefetchFinished();
        }
        ILevelAsyncOperation loading = LevelManager.Instance.LoadLevelAsync(startLevel, LevelLoaded);
        while (!loading.IsDone)
            yield return null;
        if (loading.IsSuccessFull && GameManager.HasInstance)
            yield break;
        LoadingFrameRate.End(this);
        _failurePopup.SetActive(true);
    }

    private void LevelLoaded(IAsyncOperation operation)
    {
        if (!GameManager.HasInstance)
        {
            Logger.LogError(nameof(PreStartLevel), "GameManager should now have an instance. A severe problem occurred !");
            return;
        }
        GameManager.Instance.GameModeLoadingStartedEvent += AnyGameModeLoadingStarted;
        // The splash fades directly into the loading screen of the first game mode, without a fade to black.
        TransitionManager.TryGetInstance?.SkipNextFadeToBlack();
        if (FileManager.TryGetInstance is not { } files)
        {
            Logger.LogError(nameof(PreStartLevel), "FileManager should now have an instance. A severe problem occurred !");
            return;
        }
        files.StartUpdatingFilesFromServer += OnStartUpdatingFilesFromServer;
        files.FileUpdatedFromServer += OnFileUpdatedFromServer;
    }

    private void OnStartUpdatingFilesFromServer()
    {
        _nfisUpdateText.SceneObject.SetActive(true);
        ShowFileCount();
    }

    private void OnFileUpdatedFromServer()
    {
        if (FileManager.Instance.UpdatingFilesFromServer)
            ShowFileCount();
        else
            _nfisUpdateText.SceneObject.SetActive(false);
    }

    private void ShowFileCount()
    {
        FileManager files = FileManager.Instance;
        _nfisUpdateText.Text = LocalizationTools.GetNFIsUpdateText(files.CurrentUpdatedFile, files.UpdatingFilesFromServerCount);
    }

    private void AnyGameModeLoadingStarted(GameModeRuntimeData runtimeData)
    {
        GameManager.Instance.GameModeLoadingStartedEvent -= AnyGameModeLoadingStarted;
        // The game's own event system takes over. Don't wait until this scene is unloaded: a click at that moment would be lost, and keys would
        // operate the new screen behind the loading screen.
        _eventSystem.Enabled = false;
        StartRoutine(FadeOutGlobalUICanvasGroup());
    }

    private IEnumerator FadeOutGlobalUICanvasGroup()
    {
        float timer = 0f;
        while (timer < _canvasGroupFadingDuration)
        {
            timer += Clock.UnscaledFrameTime;
            _globalUICanvasGroup.Alpha = _canvasGroupFadingCurve.Evaluate(timer / _canvasGroupFadingDuration);
            yield return null;
        }
        _globalUICanvasGroup.Alpha = 0f;
        Scenes.UnloadInBackground(SceneObject.Scene);
    }
}
