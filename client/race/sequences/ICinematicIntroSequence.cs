using Vehicle;

/// <summary>Flies over the grid.</summary>
public interface ICinematicIntroSequence
{
    /// <summary>The button that skips it was made, or is gone.</summary>
    event Action<CinematicSkipButton?> ButtonCreated;

    CinematicSkipButton? SkipButton { get; }
    bool SkipButtonEnable { get; set; }

    /// <summary>Prepares the sequence before it is pushed.</summary>
    void Initialize(IntroCamera? introCameraTemplate, Actor? playerVehicle, bool playMusic);
    void PreSkip();
    void Skip();
}
