/*
 * Shows an animated wait text, a name and a percentage while an asynchronous operation runs. The
 * base class keeps the operation and runs Follow, which updates the texts through abstract methods
 * and finishes with the End of the derived class. Each derived menu supplies its labels and a
 * Watch routine that shows it. EnableUI starts and stops Follow through BeginLoading and
 * EndLoading, so a menu must be enabled for the callback to be reached.
 */
using System.Collections;
using System.Globalization;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Odr;

/// <summary>Asks the player to wait while an operation is running.</summary>
public abstract class PleaseWaitMenu : IMenu
{
    /// <summary>
    /// Follow advances the index before it reads a text, so the first caption has one dot, then
    /// two, three and none.
    /// </summary>
    private static readonly string[] _texts = ["", ".", "..", "..."];

    [Authored]
    internal StandaloneLocalizedText? _loc;

    /// <summary>Seconds between updates of the texts.</summary>
    [Authored]
    internal float _interval = 1f;

    private int _currentIndex;
    private RoutineEx? _loadODRRoutine;
    private Action? _endOfODRLoadEvent;

    protected IAsyncOperation? Operation { get; private set; }

    /// <param name="endOfLoadEvent">Called when the operation has ended, successfully or not.</param>
    public virtual void InitializeMenu(Action? endOfLoadEvent, IAsyncOperation loadOperation)
    {
        _endOfODRLoadEvent = endOfLoadEvent;
        Operation = loadOperation;
        // The menu starts hidden, and the Watch routine of the derived class shows it.
        EnableUI(false);
    }

    protected abstract void WriteName(string name);
    protected abstract void WritePercent(string percent);
    protected abstract void WriteCaption(string caption);
    protected abstract string FormatProgress(IAsyncOperation operation);
    protected abstract IEnumerator End(Action? tellEnd);

    /// <summary>
    /// Writes two decimals in the format of the current culture: 0.4567 becomes 45.67 % or 45,67 %.
    /// </summary>
    protected static string FormatPercent(float progress) => $"{(progress * 100f).ToString("0.00", CultureInfo.CurrentCulture)} %";

    protected void BeginLoading()
    {
        // The Watch routines call Show repeatedly, and this keeps each call from starting another
        // Follow.
        if (_loadODRRoutine is { IsDone: false })
            return;
        WriteName("");
        WritePercent("");
        _loadODRRoutine = RoutineManager.Start(Follow());
    }

    protected void EndLoading()
    {
        RoutineManager.Stop(_loadODRRoutine);
        _loadODRRoutine = null;
    }

    private IEnumerator Follow()
    {
        // Starts full, so the texts are written on the first pass.
        float timer = _interval;
        // Reads the operation anew in each pass and ends when it is done or null. Success and
        // failure aren't told apart.
        while (Operation is { IsDone: false } operation)
        {
            timer += Clock.FrameTime;
            if (timer >= _interval)
            {
                _currentIndex = (_currentIndex + 1) % _texts.Length;
                // Without the localized text, the caption consists of the dots alone.
                WriteCaption($"{(_loc != null ? _loc.LocalizedText : "")}{_texts[_currentIndex]} ");
                WriteName(operation.FormatName);
                WritePercent($" {FormatProgress(operation)}");
                timer = 0f;
            }
            yield return null;
        }
        // End runs as a part of Follow. Hiding the menu stops Follow, so each End must do that as
        // its last step.
        yield return End(_endOfODRLoadEvent);
    }
}

/// <summary>Shown while the game loads content that it needs.</summary>
public sealed class UIODRPleaseWaitMenu : PleaseWaitMenu
{
    // Seconds until the menu appears, and seconds until it disappears after the operation.
    private const float DisplayDelay = 0.2f;
    private const float FinalDisplaySeconds = 1f;

    [Authored]
    internal Label? _text;

    [Authored]
    internal Label? _textBank;

    [Authored]
    internal Label? _textPercent;

    private RoutineEx? _checkForODRLoad;

    public override void InitializeMenu(Action? endOfLoadEvent, IAsyncOperation loadOperation)
    {
        base.InitializeMenu(endOfLoadEvent, loadOperation);
        // This Watch outlives single operations and reads the current one from the property, so
        // later calls needn't start another.
        if (_checkForODRLoad is null or { IsDone: true })
            _checkForODRLoad = RoutineManager.Start(Watch());
    }

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (enable)
            BeginLoading();
        else
            EndLoading();
    }

    protected override void OnDestroy()
    {
        // Watch loops without an end and must be stopped here.
        RoutineManager.Stop(_checkForODRLoad);
        _checkForODRLoad = null;
        base.OnDestroy();
    }

    protected override void WriteName(string name)
    {
        // An empty name gets no leading space, so the label is really empty.
        if (_textBank != null)
            _textBank.Text = name.Length > 0 ? $" {name}" : "";
    }

    protected override void WritePercent(string percent)
    {
        if (_textPercent != null)
            _textPercent.Text = percent;
    }

    protected override void WriteCaption(string caption)
    {
        if (_text != null && _loc != null)
            _text.Text = caption;
    }

    protected override string FormatProgress(IAsyncOperation operation) => FormatPercent(operation.Progress);

    protected override IEnumerator End(Action? tellEnd)
    {
        // Follow also ends if there is no operation, and 100 % would be wrong then.
        if (Operation is { IsDone: true })
            WritePercent(" 100 %");
        // The callback comes before the pause, so the caller doesn't wait for the final display.
        tellEnd?.Invoke();
        yield return FinalDisplaySeconds;
        EnableUI(false);
    }

    private IEnumerator Watch()
    {
        yield return null;
        while (true)
        {
            // While nothing is running, looks again in each frame. During an operation, Show is
            // called after each delay, and BeginLoading ignores the repeats.
            if (Operation is not { IsDone: false, IsRunning: true })
            {
                yield return null;
                continue;
            }
            yield return DisplayDelay;
            Show();
        }
    }
}

/// <summary>The menu for the first scene, in which the game's fonts aren't loaded yet.</summary>
public sealed class UIODRPreStartPleaseWaitMenu : PleaseWaitMenu
{
    [Authored]
    internal PlainText? _text;

    [Authored]
    internal PlainText? _textBank;

    [Authored]
    internal PlainText? _textPercent;

    public override void InitializeMenu(Action? endOfLoadEvent, IAsyncOperation loadOperation)
    {
        base.InitializeMenu(endOfLoadEvent, loadOperation);
        WriteName("");
        WritePercent("");
        // This Watch ends together with its operation, so each call starts a new one.
        RoutineManager.Start(Watch());
    }

    public override void EnableUI(bool enable)
    {
        // Must be read before the base call changes it. Watch calls Show in each frame, and only a
        // real change may start or stop Follow.
        bool hasChanged = enable != IsEnabled();
        base.EnableUI(enable);
        if (!hasChanged)
            return;
        if (enable)
            BeginLoading();
        else
            EndLoading();
    }

    protected override void WriteName(string name)
    {
        if (_textBank != null)
            _textBank.Text = $" {name}";
    }

    protected override void WritePercent(string percent)
    {
        if (_textPercent != null)
            _textPercent.Text = percent;
    }

    protected override void WriteCaption(string caption)
    {
        if (_text != null)
            _text.Text = caption;
    }

    /// <summary>
    /// Operations that can't tell their progress show no figure here, whereas the other menu
    /// formats the value in any case.
    /// </summary>
    protected override string FormatProgress(IAsyncOperation operation) => operation.HasProgress ? FormatPercent(operation.Progress) : "";

    protected override IEnumerator End(Action? tellEnd)
    {
        // The menu disappears right after the callback, without a final percentage or pause.
        tellEnd?.Invoke();
        EnableUI(false);
        yield break;
    }

    private IEnumerator Watch()
    {
        // Ends by itself when the menu is destroyed or the operation is done.
        while (this != null && Operation is { IsDone: false })
        {
            // Without a delay, so the menu appears at once and comes back if something hides it
            // during the operation.
            Show();
            yield return null;
        }
    }
}
