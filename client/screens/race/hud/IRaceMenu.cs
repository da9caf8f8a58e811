namespace Zorvik.UI;

/// <summary>A menu that belongs to the race that is on.</summary>
public abstract class IRaceMenu : IMenu
{
    public IRaceMode? RaceMode { get; protected set; }

    protected override void OnEnable()
    {
        RaceMode = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        base.OnEnable();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        RaceMode = null;
    }
}
