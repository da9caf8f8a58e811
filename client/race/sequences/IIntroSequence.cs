/// <summary>Counts down to the start.</summary>
public interface IIntroSequence
{
    /// <summary>Raised with true when the player may rev the engine, with false when the minigame ends.</summary>
    event Action<bool> StartMinigameEnabledEvent;

    /// <summary>The whole length, in seconds.</summary>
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
