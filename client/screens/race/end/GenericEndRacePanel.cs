namespace Zorvik.Kivo.Race.UI;

/// <summary>The result panel of one type of race.</summary>
public abstract class GenericEndRacePanel : Component
{
    public IKivoRaceMode? RaceMode { get; private set; }

    public virtual void Initialize(IKivoRaceMode? raceMode) => RaceMode = raceMode;

    public virtual void Show(FinishState state)
    {
        UpdateUI(state);
        SceneObject.SetActive(true);
    }

    public virtual void Hide() => SceneObject.SetActive(false);

    public virtual void UpdateUI(FinishState state) { }

    /// <summary>Called when the race restarts.</summary>
    public virtual void Reset() { }

    protected override void OnDestroy() => RaceMode = null;
}
