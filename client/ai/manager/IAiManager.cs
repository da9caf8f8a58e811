using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Gives each car of a race its driver, and lets all of them drive.</summary>
public abstract partial class IAiManager : IDeletable
{
    private readonly List<IStatesAiBehaviour> _aiBehaviours = [];
    private readonly IAiDirector _aiDirector;

    protected IAiManager()
    {
        if (Instance is null) Instance = this;
        else Logger.LogError(nameof(IAiManager), "There should not be multiple IAI Manager instances");
        _aiDirector = CreateAiDirector();
    }

    /// <summary>The manager of the race that is on.</summary>
    public static IAiManager? Instance { get; private set; }

    /// <summary>Drivers follow the other player's car as his game tells it.</summary>
    public static bool UsePvpBrain { get; set; }

    /// <summary>Drivers keep a record of what they decide.</summary>
    public static bool DebugAI { get; set; }

    public IAiDirector AiDirector => _aiDirector;

    /// <summary>The drivers in the order of the race's racers, the player's too. None before the race is initialised.</summary>
    public IReadOnlyList<IStatesAiBehaviour> AiBehaviours => _aiBehaviours;

    public virtual void Initialize()
    {
    }

    /// <summary>Called on each physics step, after the vehicles. From then on nobody works at the drivers, so all may change them.</summary>
    public void FixedUpdate()
    {
        ForceCompleteLastFixedUpdateLoop();
        _aiDirector.OnFixedUpdate();
    }

    /// <summary>Called in each frame while the game runs.</summary>
    public void Update() => _aiDirector.OnUpdate();

    public void LateUpdate()
    {
        if (UseLoopsManager) OnLoopsManagerLateUpdate();
        else ExtrapolateAll();
        RescueStuckCars();
    }

    /// <summary>Makes someone the driver of a car. Only those that the race's own cars get are driven by the loop.</summary>
    public void AddAiBehaviour(IStatesAiBehaviour aiBehaviour, Dynamics dynamics) => dynamics.AiBehaviour = aiBehaviour;

    public IStatesAiBehaviour? GetFirstPlayerAiBehaviour() => _aiBehaviours.FindLast(static each => each.Dynamics.IsHero);

    public virtual void Delete()
    {
        ForceCompleteLastFixedUpdateLoop();
        foreach (IStatesAiBehaviour behaviour in _aiBehaviours) behaviour.Destroy();
        _aiBehaviours.Clear();
        _lastDrivingTimes.Clear();
        _aiDirector.Delete();
        DataExtrapolationManager?.DataContainer.Delete();
        DataExtrapolationManager = null;
        DestroyLoopsManager();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected abstract IAiDirector CreateAiDirector();

    /// <summary>Adds the driver of each car of the race.</summary>
    protected abstract void FetchAiBehaviours(List<IStatesAiBehaviour> aiBehaviours);

    protected abstract IAiSettingsProvider? GetAiSettingsContainer();
}
