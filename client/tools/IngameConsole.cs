/*
 * Collects log lines and shows them in a scrollable window that a key opens and closes. HandleLog
 * only queues a line, since it can run on any thread; OnFrame moves the queue into the list, trims
 * it and redraws on the main thread. The window has just enough rows to fill its view, and
 * ShowLines moves and refills them as the user scrolls. Changes to the lines or the filter set a
 * stale flag, so several changes in a frame cost one redraw.
 */
using System.Collections.Concurrent;

/// <summary>Shows the last lines of the log over the game.</summary>
public sealed class IngameConsole : Component
{
    private const int MARGIN = 20;
    private const int MaxLines = 1000;

    /// <summary>
    /// ShowLines looks levels up with the indexer, which throws on a missing key, so a new LogLevel
    /// needs an entry here.
    /// </summary>
    private static readonly Dictionary<LogLevel, Color> LOG_TYPE_COLORS = new()
    {
        [LogLevel.Assert] = Color.White,
        [LogLevel.Error] = Color.Red,
        [LogLevel.Exception] = Color.Red,
        [LogLevel.Log] = Color.White,
        [LogLevel.Warning] = Color.Yellow,
    };

    [Authored]
    internal Key _toggleKey = Key.BackQuote;

    [Authored]
    internal bool _showOnStart = true;

    /// <summary>Lines arrive on any thread and are processed in the next frame.</summary>
    private readonly ConcurrentQueue<Log> _pendingLines = new();
    private readonly List<Log> _logs = [];
    private readonly List<Label> _rows = [];
    /// <summary>
    /// Reused by ListShown, so its result is valid only until the next call.
    /// </summary>
    private readonly List<int> _shown = [];
    private SceneObject? _screen;
    private DeveloperWindow _window = null!;
    /// <summary>
    /// Height of the controls above the first line.
    /// </summary>
    private float _top;
    /// <summary>
    /// Position of the topmost drawn line in the filtered list, not in the log.
    /// </summary>
    private int _first;
    private bool _collapse;
    private bool _isStale;

    /// <summary>A line of the log.</summary>
    public readonly record struct Log(string message, string stackTrace, LogLevel type);

    public IReadOnlyList<Log> Logs => _logs;

    /// <summary>Whether consecutive lines with the same message are shown only once.</summary>
    public bool Collapse
    {
        get => _collapse;
        set
        {
            _collapse = value;
            _isStale = true;
        }
    }

    public bool IsShown
    {
        get => _screen != null;
        set
        {
            if (value == IsShown)
                return;
            if (value)
                Open();
            else
            {
                Destroy(_screen);
                // Makes IsShown false at once, so OnFrame no longer touches the destroyed window.
                _screen = null;
            }
        }
    }

    public void Clear()
    {
        _logs.Clear();
        _isStale = true;
    }

    /// <summary>Returns the indices of the log lines that <see cref="Collapse"/> doesn't hide.</summary>
    internal IReadOnlyList<int> ListShown()
    {
        _shown.Clear();
        // Compares neighbors only: the messages A, A, B, A give the indices 0, 2, 3.
        for (int i = 0; i < _logs.Count; i++)
            if (!_collapse || i == 0 || _logs[i].message != _logs[i - 1].message)
                _shown.Add(i);
        return _shown;
    }

    protected override void OnEnable()
    {
        Engine.Log.Written += HandleLog;
        if (_showOnStart)
            IsShown = true;
    }

    protected override void OnFrame()
    {
        if (_toggleKey != Key.None && Keyboard.WasPressed(_toggleKey))
            IsShown = !IsShown;
        // Runs while the window is closed too, so that it opens with the earlier lines.
        while (_pendingLines.TryDequeue(out Log line))
        {
            _logs.Add(line);
            _isStale = true;
        }
        // Drops the oldest lines. This shifts the indices, but the list can only have grown in the
        // loop above, which has already set the stale flag.
        if (_logs.Count > MaxLines)
            _logs.RemoveRange(0, _logs.Count - MaxLines);
        if (IsShown)
            ShowLines();
    }

    protected override void OnDisable()
    {
        Engine.Log.Written -= HandleLog;
        IsShown = false;
    }

    private void HandleLog(string message, string stackTrace, LogLevel type)
    {
        _pendingLines.Enqueue(new Log(message.EndsWith('\n') ? message[..^1] : message, stackTrace, type));
        // Limits the queue while no frame empties it, at the cost of the oldest lines.
        while (_pendingLines.Count > MaxLines)
            _pendingLines.TryDequeue(out _);
    }

    private void Open()
    {
        _screen = DeveloperOverlay.Open("Console");
        _screen.Transform.SetParent(Transform, keepWorldPlace: false);
        _screen.GetComponent<Canvas>()!.SortingOrder = DeveloperDesk.SortingOrder - 1;
        _window = new DeveloperWindow(
            _screen,
            "Console",
            new Vector2(MARGIN, -MARGIN),
            new Vector2(Screen.Width - 2 * MARGIN, Screen.Height - 2 * MARGIN)
        );
        _window.Buttons(("Clear", Clear), ("Close", () => IsShown = false));
        _window.Toggles(("Collapse", _collapse, value => Collapse = value));
        // Has to be read after the controls are added and before the rows are, because the rows
        // add to the height.
        _top = _window.Height;
        _rows.Clear();
        // Only create enough rows to fill the window.
        for (int i = (int)(_window.ViewHeight / DeveloperWindow.LineHeight) + 2; i > 0; i--)
        {
            Label row = _window.Text("");
            row.Wraps = false;
            _rows.Add(row);
        }
        _isStale = true;
    }

    private void ShowLines()
    {
        int first = Math.Max(0, (int)((_window.Content.AnchoredPosition.Y - _top) / DeveloperWindow.LineHeight));
        if (!_isStale && first == _first)
            return;
        _first = first;
        _isStale = false;
        IReadOnlyList<int> lines = ListShown();
        // Gives the content the height of all lines, though only a few rows exist, so that the
        // scroll range fits the whole list.
        _window.Height = _top + lines.Count * DeveloperWindow.LineHeight;
        for (int i = 0; i < _rows.Count; i++)
        {
            int line = first + i;
            var cell = (UiRect)_rows[i].Transform.Parent!;
            cell.SceneObject.SetActive(line < lines.Count);
            if (line >= lines.Count)
                continue;
            // Puts the row where its line belongs in the full list, so the rows follow the view.
            cell.AnchoredPosition = new Vector2(0f, -_top - line * DeveloperWindow.LineHeight);
            Log shown = _logs[lines[line]];
            _rows[i].Text = Label.WithoutTags(shown.message);
            _rows[i].Color = LOG_TYPE_COLORS[shown.type];
        }
    }
}
