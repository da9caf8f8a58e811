namespace Zorvik.UI.RaceHUD;

/// <summary>What only one kind of race shows.</summary>
public abstract class ISpecializedHud : IMenu
{
    private static readonly TimeSpan LapTimeWithoutChrono = TimeSpan.FromSeconds(10);

    public IRaceMode? RaceMode { get; private set; }
    public Racer? Racer { get; private set; }

    public virtual void Init(Racer racer) => (Racer, RaceMode) = (racer, racer.RaceMode);

    /// <summary>Each frame in which the display is shown.</summary>
    public virtual void UpdateValues()
    {
    }

    /// <summary>Since the race began for this racer.</summary>
    public TimeSpan GetLapTime() => RaceMode?.RaceModeSettings?.Chrono is null || Racer?.Progression is not { } progression
        ? LapTimeWithoutChrono : progression.EffectiveTotalTime;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        (RaceMode, Racer) = (null, null);
    }
}
