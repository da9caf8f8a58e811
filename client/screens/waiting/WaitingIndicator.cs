using System.Collections;
using System.Text;

namespace Zorvik.UI;

/// <summary>
/// Displays an indicator while routines are running, and can block input meanwhile. Both end after a timeout, even if a routine is still running.
/// Callers must lock any button that has to stay locked longer.
/// </summary>
public sealed class WaitingIndicator : Singleton<WaitingIndicator>
{
    private sealed class RoutineData(IEnumerator routineToRun)
    {
        public readonly IEnumerator RoutineToRun = routineToRun;
        public bool IsDone;
    }

    [Authored]
    internal SceneObject _waitingDisplay = null!;

    /// <summary>Blocks pointers for everything below.</summary>
    [Authored]
    internal SceneObject _blockRaycastsPanel = null!;

    /// <summary>In seconds of real time.</summary>
    [Authored]
    internal float _defaultTimeoutDelay = 2f;

    [Authored]
    internal bool _logRoutinesOnTimeout = true;

    private readonly List<RoutineData> _currentRoutines = [];
    private MenuContext? _context;
    private bool _isShown;
    private float _timeoutTimer;

    /// <summary>Runs a routine and shows the indicator until it ends, up to the default timeout.</summary>
    public void DisplayWaiting(IEnumerator routineToRun, bool blockRaycasts)
    {
        Show(blockRaycasts);
        Run(routineToRun);
    }

    /// <summary>Runs a routine and shows the indicator until the routine ends or the timeout has passed.</summary>
    /// <param name="overrideTimeout">Timeout in seconds. If more time is left from the previous call, that time is used.</param>
    public void DisplayWaiting(IEnumerator routineToRun, float overrideTimeout, bool blockRaycasts)
    {
        Show(overrideTimeout, blockRaycasts);
        Run(routineToRun);
    }

    public void Show(bool blockRaycasts) => Show(blockRaycasts, _defaultTimeoutDelay);

    public void Show(float overrideTimeout, bool blockRaycasts) => Show(blockRaycasts, MathF.Max(_timeoutTimer, overrideTimeout));

    /// <summary>Hides the indicator. Its routines continue to run.</summary>
    public void Hide()
    {
        _isShown = false;
        _currentRoutines.Clear();
        _waitingDisplay.SetActive(false);
        Block(false);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        Hide();
    }

    protected override void OnFrame()
    {
        if (!_isShown)
            return;
        _timeoutTimer -= Clock.UnscaledFrameTime;
        if (_timeoutTimer > 0f)
            return;
        Logger.LogError(nameof(WaitingIndicator), DescribeTimeout());
        Hide();
    }

    protected override void OnDestroy()
    {
        _context?.Leave();
        _context = null;
        base.OnDestroy();
    }

    private void Show(bool blockRaycasts, float seconds)
    {
        _isShown = true;
        _timeoutTimer = seconds;
        _waitingDisplay.SetActive(true);
        Block(blockRaycasts);
    }

    /// <summary>Blocks pointers, keys and gamepads, or allows them again.</summary>
    private void Block(bool isBlocked)
    {
        _blockRaycastsPanel.SetActive(isBlocked);
        bool wasBlocked = _context is not null;
        if (isBlocked == wasBlocked)
            return;
        MenuContext? former = _context;
        _context = isBlocked ? new MenuContext(null, null, MenuContext.ContextFlags.Modal | MenuContext.ContextFlags.GameDriven) : null;
        if (_context is not null)
            MenuContext.MenuContextManager.PushContext(_context);
        else
            former?.Leave();
    }

    private void Run(IEnumerator routineToRun)
    {
        var entry = new RoutineData(routineToRun);
        _currentRoutines.Add(entry);
        StartRoutine(Follow(entry));
    }

    private IEnumerator Follow(RoutineData entry)
    {
        yield return entry.RoutineToRun;
        yield return null;
        entry.IsDone = true;
        // After a timeout, the list no longer contains this routine.
        if (_currentRoutines.Contains(entry) && _currentRoutines.TrueForAll(static routine => routine.IsDone))
            Hide();
    }

    private string DescribeTimeout()
    {
        var message = new StringBuilder("Waiting indicator timeout happend: provided coroutine(s) failed or didn't complete yet.");
        for (int i = 0; _logRoutinesOnTimeout && i < _currentRoutines.Count; i++)
        {
            string state = _currentRoutines[i].IsDone ? " (Ended)" : " (OnGoing";
            message.Append($"\nCoroutine {i} : {NameOf(_currentRoutines[i].RoutineToRun)}{state}");
        }
        return message.ToString();
    }

    /// <summary>Returns the name of a routine's method, which the compiler writes between angle brackets.</summary>
    private static string NameOf(IEnumerator routine)
    {
        string name = routine.ToString() ?? "";
        int from = name.IndexOf('<') + 1;
        int to = name.IndexOf('>');
        return from > 0 && to > from ? name[from..to] : name;
    }
}
