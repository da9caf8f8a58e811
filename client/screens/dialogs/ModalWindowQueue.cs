using System.Collections;
using MessageBoard;
using Transitions;
using Zorvik.DownloadableData;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;

/// <summary>The order in which waiting windows are shown.</summary>
public enum ModalWindowOrder
{
    Lesson,
    Level,
    League,
    Season,
    Prize,
    Message,
}

/// <summary>A window that is shown alone and reports when it has closed.</summary>
public interface IModalWindow
{
    event Action<IModalWindow> WindowClosedEvent;

    ModalWindowOrder Order => ModalWindowOrder.Message;

    /// <summary>Whether the window was destroyed with its scene. Such a window doesn't report that it has closed.</summary>
    bool IsDestroyed => this is EngineObject window && window == null;

    void Enqueue();

    void Show();
    void Hide();
}

/// <summary>Shows windows one at a time, the most important first. Never interrupts a race.</summary>
public sealed class ModalWindowQueue : TrueSingleton<ModalWindowQueue>
{
    /// <summary>Real seconds in which input is ignored, so that an extra press doesn't affect the next window.</summary>
    private const float InputPauseSeconds = 0.3f;

    private readonly List<IModalWindow> _windowQueue = [];

    // Windows with their delay in frames. Only the first one counts down.
    private readonly Queue<(IModalWindow Window, int Frames)> _delayedQueue = [];
    private IModalWindow? _currentWindow;
    private bool _paused;
    private bool _isRunning = true;
    private int _framesWaited;

    /// <summary>The input module that is ignoring input; null otherwise.</summary>
    private ZorvikStandaloneInputModule? _pausedModule;
    private float _lastEnd = float.MinValue;

    public IModalWindow? CurrentWindow => _currentWindow;

    private static bool IsScreenFree =>
        TransitionManager.TryGetInstance is not { IsInTransition: true }
        && GameManager.TryGetInstance is not { CurrentGameMode: IRaceMode }
        && ConfirmDialogManager.TryGetInstance is not { HaveCurrentMessage: true }
        && PopupManager.TryGetInstance is not { CurrentPopupWidget: not null }
        && DownloadableDataProgressionManager.TryGetInstance is not { IsBusy: true };

    public void Enqueue(IModalWindow window, int frameDelay)
    {
        if (frameDelay < 1)
            _Enqueue(window, insertInFront: false);
        else
            _delayedQueue.Enqueue((window, frameDelay));
    }

    /// <summary>Shows a window before all others in the queue.</summary>
    public void InsertInFront(IModalWindow window) => _Enqueue(window, insertInFront: true);

    /// <summary>Stops showing further windows. The current one stays.</summary>
    public void Pause() => _paused = true;

    public void Unpause()
    {
        _paused = false;
        TryDequeue();
    }

    /// <summary>Ignores input for a moment, in case the player presses once too often.</summary>
    public void IgnoreInputBriefly()
    {
        _lastEnd = Clock.RealTime;
        _pausedModule ??= ZorvikStandaloneInputModule.Module();
        _pausedModule?.AddModulePreventer(this);
    }

    /// <summary>Prevents a double click from pressing the control that appears next. Keys don't need this.</summary>
    public void IgnoreClicksBriefly()
    {
        if (InputManager.IsPointing)
            IgnoreInputBriefly();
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
            if (window.IsDestroyed)
                continue;
            _currentWindow = window;
            // Subscribe first, because the window may close immediately.
            window.WindowClosedEvent += OnCurrentWindowClosed;
            try
            {
                window.Show();
            }
            catch (Exception error)
            {
                // The window would never report that it has closed, and would block the queue.
                Log.Exception(error, window as EngineObject);
                if (ReferenceEquals(_currentWindow, window))
                    OnCurrentWindowClosed(window);
            }
        }
    }

    private void OnCurrentWindowClosed(IModalWindow currentWindow)
    {
        if (_currentWindow is { } window)
            window.WindowClosedEvent -= OnCurrentWindowClosed;
        _currentWindow = null;
        _lastEnd = Clock.RealTime;
        TryDequeue();
        if (_currentWindow is not null)
            IgnoreInputBriefly();
    }

    private void ResumeInput()
    {
        if (_pausedModule != null)
            _pausedModule.RemoveModulePreventer(this);
        _pausedModule = null;
    }

    private IEnumerator FollowFrames()
    {
        while (_isRunning)
        {
            if (Clock.RealTime - _lastEnd > InputPauseSeconds)
                ResumeInput();
            if (_currentWindow is { IsDestroyed: true } window)
                OnCurrentWindowClosed(window);
            if (_delayedQueue.TryPeek(out (IModalWindow Window, int Frames) next) && ++_framesWaited >= next.Frames)
            {
                _framesWaited = 0;
                _delayedQueue.Dequeue();
                _Enqueue(next.Window, insertInFront: false);
            }
            else
                TryDequeue();
            yield return null;
        }
    }
}
