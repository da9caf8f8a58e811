using System.Collections;
using MessageBoard;
using Transitions;
using Zorvik.DownloadableData;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;

/// <summary>What the player is told first when several things want the screen.</summary>
public enum ModalWindowOrder
{
    Lesson,
    Level,
    League,
    Season,
    Prize,
    Message,
}

/// <summary>A window that wants the screen for itself, and says when it has closed.</summary>
public interface IModalWindow
{
    event Action<IModalWindow> WindowClosedEvent;

    ModalWindowOrder Order => ModalWindowOrder.Message;

    /// <summary>Who went with its scene never says that it has closed.</summary>
    bool IsDestroyed => this is EngineObject known && known == null;

    /// <summary>The window puts itself into the queue.</summary>
    void Enqueue();

    void Show();
    void Hide();
}

/// <summary>
/// Shows what comes by itself, one window after the other and the weightiest first. It waits until the player sees the game and has closed
/// what he opened himself. Races are never disturbed. Windows that come with a delay wait for each other too.
/// </summary>
public sealed class ModalWindowQueue : TrueSingleton<ModalWindowQueue>
{
    /// <summary>Real seconds in which nothing can be pressed. Whoever presses once too often must not press what comes next.</summary>
    private const float InputPauseSeconds = 0.3f;

    private readonly List<IModalWindow> _windowQueue = [];

    // Windows that wait, with the frames that are left. Only the first counts down.
    private readonly Queue<(IModalWindow Window, int Frames)> _delayedQueue = [];
    private IModalWindow? _currentWindow;
    private bool _paused, _isRunning = true;
    private int _framesWaited;

    /// <summary>Hears nothing until the rest is over.</summary>
    private ZorvikStandaloneInputModule? _pausedModule;
    private float _lastEnd = float.MinValue;

    public IModalWindow? CurrentWindow => _currentWindow;

    private static bool IsScreenFree => TransitionManager.TryGetInstance is not { IsInTransition: true }
        && GameManager.TryGetInstance is not { CurrentGameMode: IRaceMode }
        && ConfirmDialogManager.TryGetInstance is not { HaveCurrentMessage: true }
        && PopupManager.TryGetInstance is not { CurrentPopupWidget: not null }
        && DownloadableDataProgressionManager.TryGetInstance is not { IsBusy: true };

    public void Enqueue(IModalWindow window, int frameDelay)
    {
        if (frameDelay < 1) _Enqueue(window, insertInFront: false);
        else _delayedQueue.Enqueue((window, frameDelay));
    }

    /// <summary>Comes next.</summary>
    public void InsertInFront(IModalWindow window) => _Enqueue(window, insertInFront: true);

    /// <summary>The window on the screen stays.</summary>
    public void Pause() => _paused = true;

    public void Unpause()
    {
        _paused = false;
        TryDequeue();
    }

    /// <summary>The player has pressed his way through something, and may press once more.</summary>
    public void IgnoreInputBriefly()
    {
        _lastEnd = Clock.RealTime;
        _pausedModule ??= ZorvikStandaloneInputModule.Module();
        _pausedModule?.AddModulePreventer(this);
    }

    /// <summary>A double click must not press what comes up below it. Keys press nothing that has only just been selected, and may go on.</summary>
    public void IgnoreClicksBriefly()
    {
        if (InputManager.IsPointing) IgnoreInputBriefly();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        RoutineManager.Start(FollowFrames());
    }

    protected override void OnNullify()
    {
        _isRunning = false;
        _pausedModule = null;
        base.OnNullify();
    }

    private void _Enqueue(IModalWindow window, bool insertInFront)
    {
        int place = insertInFront ? 0 : _windowQueue.FindIndex(other => other.Order > window.Order);
        _windowQueue.Insert(place < 0 ? _windowQueue.Count : place, window);
        TryDequeue();
    }

    private void TryDequeue()
    {
        while (_currentWindow is null && _windowQueue.Count > 0 && !_paused && IsScreenFree)
        {
            IModalWindow window = _windowQueue[0];
            _windowQueue.RemoveAt(0);
            if (window.IsDestroyed) continue;
            _currentWindow = window;
            // The window may close at once.
            window.WindowClosedEvent += OnCurrentWindowClosed;
            try
            {
                window.Show();
            }
            catch (Exception error)
            {
                // It would never say that it has closed, and all others would wait for it.
                Log.Exception(error, window as EngineObject);
                if (ReferenceEquals(_currentWindow, window)) OnCurrentWindowClosed(window);
            }
        }
    }

    private void OnCurrentWindowClosed(IModalWindow currentWindow)
    {
        if (_currentWindow is { } window) window.WindowClosedEvent -= OnCurrentWindowClosed;
        _currentWindow = null;
        _lastEnd = Clock.RealTime;
        TryDequeue();
        if (_currentWindow is not null) IgnoreInputBriefly();
    }

    private void ResumeInput()
    {
        if (_pausedModule != null) _pausedModule.RemoveModulePreventer(this);
        _pausedModule = null;
    }

    private IEnumerator FollowFrames()
    {
        while (_isRunning)
        {
            if (Clock.RealTime - _lastEnd > InputPauseSeconds) ResumeInput();
            if (_currentWindow is { IsDestroyed: true } window) OnCurrentWindowClosed(window);
            if (_delayedQueue.TryPeek(out (IModalWindow Window, int Frames) next) && ++_framesWaited >= next.Frames)
            {
                _framesWaited = 0;
                _delayedQueue.Dequeue();
                _Enqueue(next.Window, insertInFront: false);
            }
            else TryDequeue();
            yield return null;
        }
    }
}
