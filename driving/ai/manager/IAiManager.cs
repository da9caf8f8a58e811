using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Creates the driver of each car in a race, and updates all drivers.</summary>
public abstract partial class IAiManager : IDeletable
{
    private readonly List<IStatesAiBehaviour> _aiBehaviours = [];
    private readonly IAiDirector _aiDirector;

    protected IAiManager()
    {
        if (Instance is null)
            Instance = this;
        else
            Logger.LogError(nameof(IAiManager), "There should not be multiple IAI Manager instances");
        _aiDirector = CreateAiDirector();
    }

    /// <summary>The manager of the current race.</summary>
    public static IAiManager? Instance { get; private set; }

    /// <summary>Whether the AI that drives a remote player's car follows the car's position and target, as sent by the remote game.</summary>
    public static bool UsePvpBrain { get; set; }

    /// <summary>Whether drivers record their decisions.</summary>
    public static bool DebugAI { get; set; }

    public IAiDirector AiDirector => _aiDirector;

    /// <summary>The drivers of all cars, in the order of the racers. Empty before the race is initialised.</summary>
    public IReadOnlyList<IStatesAiBehaviour> AiBehaviours => _aiBehaviours;

    public virtual void Initialize() { }

    /// <summary>Called in each physics step. Waits for the worker threads, so that the director can safely change the cars.</summary>
    public void FixedUpdate()
    {
        ForceCompleteLastFixedUpdateLoop();
        _aiDirector.OnFixedUpdate();
    }

    /// <summary>Called in each frame while the game runs.</summary>
    public void Update() => _aiDirector.OnUpdate();

    public void LateUpdate()
    {
        if (UseLoopsManager)
            OnLoopsManagerLateUpdate();
        else
            ExtrapolateAll();
        RescueStuckCars();
    }

    /// <summary>
    /// Sets the driver of a car. If the car takes part in the race, the driver joins <see cref="AiBehaviours"/> when the race is initialised.
    /// </summary>
    public void AddAiBehaviour(IStatesAiBehaviour aiBehaviour, Dynamics dynamics) => dynamics.AiBehaviour = aiBehaviour;

    public IStatesAiBehaviour? GetFirstPlayerAiBehaviour() => _aiBehaviours.FindLast(static each => each.Dynamics.IsHero);

    public virtual void Delete()
    {
        ForceCompleteLastFixedUpdateLoop();
        foreach (IStatesAiBehaviour behaviour in _aiBehaviours)
            behaviour.Destroy();
        _aiBehaviours.Clear();
        _lastDrivingTimes.Clear();
        _aiDirector.Delete();
        DataExtrapolationManager?.DataContainer.Delete();
        DataExtrapolationManager = null;
        DestroyLoopsManager();
        if (ReferenceEquals(Instance, this))
            Instance = null;
    }

    protected abstract IAiDirector CreateAiDirector();

    /// <summary>Adds the driver of each car of the race.</summary>
    protected abstract void FetchAiBehaviours(List<IStatesAiBehaviour> aiBehaviours);

    protected abstract IAiSettingsProvider? GetAiSettingsContainer();
}
