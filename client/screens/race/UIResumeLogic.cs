using System.Globalization;

namespace Zorvik.UI;

/// <summary>Counts down after a pause, so that hands are back in place when the race runs again. Others act on its end.</summary>
public sealed class UIResumeLogic : IMenu
{
    private static Listeners<Action<bool>> _resumeLogicStarted;

    /// <summary>Seconds.</summary>
    [Authored] internal float _countDownDuration = 1f;

    /// <summary>The number at the start.</summary>
    [Authored] internal int _countDown = 3;
    [Authored] internal Label _counter = null!;

    private float _remaining;
    private int _shown;

    /// <summary>Told true when a countdown starts, false when it is over.</summary>
    public static event Action<bool> ResumeLogicStartedEvent
    {
        add => _resumeLogicStarted.Add(value);
        remove => _resumeLogicStarted.Remove(value);
    }

    static UIResumeLogic() => GameLoop.Ended += static () => _resumeLogicStarted = default;

    public void StartLogic()
    {
        (_remaining, _shown) = (_countDownDuration, 0);
        Show();
        ShowNumber();
        Tell(started: true);
    }

    /// <summary>The race goes on at once.</summary>
    public static void SkipCountdown()
    {
        Tell(started: true);
        Tell(started: false);
    }

    protected override void OnFrame()
    {
        if (_remaining <= 0f) return;
        _remaining -= Clock.UnscaledFrameTime;
        if (_remaining > 0f)
        {
            ShowNumber();
            return;
        }
        Hide();
        Tell(started: false);
    }

    private void ShowNumber()
    {
        int number = (int)MathF.Ceiling(_remaining / _countDownDuration * _countDown);
        if (number == _shown) return;
        _shown = number;
        _counter.Text = number.ToString(CultureInfo.InvariantCulture);
    }

    private static void Tell(bool started)
    {
        _resumeLogicStarted.Alive?.Invoke(started);
    }
}
