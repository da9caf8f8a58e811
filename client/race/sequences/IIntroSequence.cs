/// <summary>Counts down to the start.</summary>
public interface IIntroSequence
{
    /// <summary>The player may warm the engine up, with true, or no longer.</summary>
    event Action<bool> StartMinigameEnabledEvent;

    /// <summary>Seconds, from the start on.</summary>
    int CountDown { get; }
    bool IsCountDownStarted { get; }

    /// <summary>Seconds left; -1 before the first countdown.</summary>
    float CurrentCountDownValue { get; }
    bool StartMinigameEnabled { get; }
    bool IsInReplay { get; }

    void Initialize(RaceModeGameStatus gameStatus);
    void OverrideCountdown(int countdownValue);
    void SetPauseCountdown(bool isPaused);
}
