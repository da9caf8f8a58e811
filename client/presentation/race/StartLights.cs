namespace Zorvik.Race;

/// <summary>The lamps over the start line: one more is red for each second of the countdown. When all go out, the cars may go.</summary>
public sealed class StartLights : Component
{
    /// <summary>What shines of each lamp, in the order in which they are lit.</summary>
    [Authored] internal SceneObject[] _lamps = [];

    private int _lit;

    protected override void OnEnable() => Show(0);

    protected override void OnFrame()
    {
        int lit = Math.Min(CountLit(GameManager.TryGetInstance?.CurrentGameMode as IRaceMode), _lamps.Length);
        if (lit != _lit) Show(lit);
    }

    /// <summary>A rolling start leaves them dark.</summary>
    private static int CountLit(IRaceMode? race) =>
        race is { RollingStartEnabled: false, Sequencer.CurrentSequence: IIntroSequence { CurrentCountDownValue: > 0f and float left } intro }
            ? (int)(intro.CountDown - left) : 0;

    private void Show(int lit)
    {
        _lit = lit;
        for (int i = 0; i < _lamps.Length; i++) _lamps[i].SetActive(i < lit);
    }
}
