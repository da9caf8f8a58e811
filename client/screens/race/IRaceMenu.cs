namespace Zorvik.UI;

/// <summary>A menu that opens over a race and has access to it.</summary>
public abstract class IRaceMenu : IMenu
{
    private IRaceMode? _raceMode;
    private GameManager? _gameMgr;

    public IRaceMode? RaceMode
    {
        get => _raceMode;
        set => _raceMode = value;
    }

    public GameManager? GameMgr => _gameMgr;

    protected override void OnEnable()
    {
        _gameMgr = GameManager.TryGetInstance;
        if (_gameMgr?.CurrentGameMode is IRaceMode race)
            _raceMode = race;
        base.OnEnable();
    }

    protected override void OnDestroy()
    {
        _raceMode = null;
        _gameMgr = null;
        base.OnDestroy();
    }
}
