namespace Zorvik.Race;

/// <summary>The start lights. Before the start, one more lamp turns red each second. All lamps go out when the race starts.</summary>
public sealed class StartLights : Component
{
    /// <summary>The shining part of each lamp, in the order in which they are lit.</summary>
    [Authored]
    internal SceneObject[] _lamps = [];

    private int _lit;

    protected override void OnEnable() => Show(0);

    protected override void OnFrame()
    {
        int lit = CountLit(GameManager.TryGetInstance?.CurrentGameMode as IRaceMode);
        if (lit != _lit)
            Show(lit);
    }

    /// <summary>
    /// Returns the number of red lights. It is 0 in time attack, where the player starts right below the lights and sees them only in the HUD.
    /// </summary>
    private int CountLit(IRaceMode? race)
    {
        if (race is not { RollingStartEnabled: false, Opponents: not OpponentsMode.Ghosts })
            return 0;
        if (race.Sequencer?.CurrentSequence is not IIntroSequence { CurrentCountDownValue: > 0f and float left })
            return 0;
        return Math.Max(0, (int)(_lamps.Length + 1 - left));
    }

    private void Show(int lit)
    {
        _lit = lit;
        for (int i = 0; i < _lamps.Length; i++)
            _lamps[i].SetActive(i < lit);
    }
}
