namespace Zorvik.Race;

/// <summary>The start lights: one more turns red in each of the last seconds. When all go out, the race starts.</summary>
public sealed class StartLights : Component
{
    /// <summary>The shining part of each lamp, in the order in which they are lit.</summary>
    [Authored] internal SceneObject[] _lamps = [];

    private int _lit;

    protected override void OnEnable() => Show(0);

    protected override void OnFrame()
    {
        int lit = CountLit(GameManager.TryGetInstance?.CurrentGameMode as IRaceMode);
        if (lit != _lit) Show(lit);
    }

    /// <summary>
    /// Returns the number of red lights. 0 for rolling starts, and for players who drive alone: they stand right below the lights and see them in the
    /// HUD.
    /// </summary>
    private int CountLit(IRaceMode? race) =>
        race is { RollingStartEnabled: false, Opponents: not OpponentsMode.Ghosts, Sequencer.CurrentSequence: IIntroSequence { CurrentCountDownValue: > 0f and float left } }
            ? Math.Max(0, (int)(_lamps.Length + 1 - left)) : 0;

    private void Show(int lit)
    {
        _lit = lit;
        for (int i = 0; i < _lamps.Length; i++) _lamps[i].SetActive(i < lit);
    }
}
