using Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>Checks the running game every few frames for things that must never be seen or heard.</summary>
[FrameOrder(1000)]
public sealed class Spectator : Component
{
    private const int EveryFrames = 5;

    /// <summary>Rivals within this distance, in metres, must use the real physics. Otherwise the player sees them slide.</summary>
    private const float Near = 40f;

    private readonly Dictionary<string, int> _faults = [];

    public string Faults => string.Join(", ", _faults.Select(static fault => $"{fault.Key}: {fault.Value} pictures"));

    public static Spectator Create()
    {
        var seat = new SceneObject("Spectator");
        EngineObject.KeepAcrossScenes(seat);
        return seat.AddComponent<Spectator>();
    }

    protected override void OnLateFrame()
    {
        if (Clock.FrameCount % EveryFrames != 0 || !CameraManager.HasInstance)
            return;
        int ears = Scenes.FindComponents<SoundListener>().Count(static listener => listener.IsActiveAndEnabled);
        if (ears != 1)
            Note($"{ears} listeners");
        GameManager? game = GameManager.TryGetInstance;
        // Loading screens have no scene behind them.
        if (game is null or { CurrentGameMode: null } or { CurrentGameLoopState: GameManager.GameLoopState.LevelLoading })
            return;
        if (!Scenes.FindComponents<Camera>().Any(static eye => eye.IsActiveAndEnabled && (eye.CullingMask & 1) != 0))
            Note("nothing draws the scene");
        if (game.CurrentGameMode is not IRaceMode { IsRaceStarted: true, IsFinished: false, MainRacer.Actor: { } player } race)
            return;
        foreach (Racer rival in race.Racers)
            if (rival.Actor is { HasDynamics: true } car && car != player && IsSlidingNear(car))
                Note("a near rival slides");

        bool IsSlidingNear(Actor car) =>
            car.Dynamics.IsFakeSimulationEnabled && Vector3.Distance(car.Transform.Position, player.Transform.Position) < Near;
    }

    private void Note(string fault)
    {
        fault = $"{fault} in {GameManager.TryGetInstance?.CurrentGameModeType} {GameManager.TryGetInstance?.CurrentGameLoopState}";
        _faults[fault] = _faults.GetValueOrDefault(fault) + 1;
    }
}
