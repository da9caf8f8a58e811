namespace Zorvik.UI.RaceHUD;

/// <summary>The part of the HUD that depends on the type of race.</summary>
public abstract class ISpecializedHud : IMenu
{
    private static readonly TimeSpan LapTimeWithoutChrono = TimeSpan.FromSeconds(10);

    public IRaceMode? RaceMode { get; private set; }
    public Racer? Racer { get; private set; }

    public virtual void Init(Racer racer)
    {
        Racer = racer;
        RaceMode = racer.RaceMode;
    }

    /// <summary>Called in every frame in which the HUD is shown.</summary>
    public virtual void UpdateValues() { }

    /// <summary>Returns the time since the racer's start, or 10 seconds if the race has no clock.</summary>
    public TimeSpan GetLapTime() =>
        RaceMode?.RaceModeSettings?.Chrono is null || Racer?.Progression is not { } progression
            ? LapTimeWithoutChrono
            : progression.EffectiveTotalTime;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        RaceMode = null;
        Racer = null;
    }
}
