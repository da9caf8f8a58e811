using Vehicle;

/// <summary>Plays a cinematic that shows the starting grid before the race.</summary>
public interface ICinematicIntroSequence
{
    /// <summary>Raised with the new skip button, or with null if there is none.</summary>
    event Action<CinematicSkipButton?> ButtonCreated;

    CinematicSkipButton? SkipButton { get; }
    bool SkipButtonEnable { get; set; }

    /// <summary>Prepares the sequence before it is pushed onto the sequencer's stack.</summary>
    void Initialize(IntroCamera? introCameraTemplate, Actor? playerVehicle, bool playMusic);
    void PreSkip();
    void Skip();
}
