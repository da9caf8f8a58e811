using Zorvik.Multithreading;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// Runs each physics step on worker threads. First all vehicles move, then the drivers decide. The decisions apply in the next step.
/// </summary>
public abstract partial class IAiManager
{
    private const int LoopId = LoopsManager.FixedUpdateLoop;
    private const int FunctionsCapacity = 50;

    /// <summary>The step of the predictions, in seconds.</summary>
    private const float ExtrapolationTimeStep = 0.05f;
    private const int ExtrapolationSteps = 5;

    /// <summary>
    /// How far to look ahead when checking whether the coming decision needs predictions, in steps. The cars move one step before their drivers
    /// decide; the other half step is a tolerance for rounding.
    /// </summary>
    private const float StepsUntilNextDecision = 1.5f;

    /// <summary>The times for which positions are predicted, in seconds from now.</summary>
    private readonly List<float> _extrapolationTimes = [0f, 0.2f];

    private LoopsManager? _loopsManager;
    private float _timeSinceLastAiUpdate = float.MaxValue;
    private bool _wasRaceRetried;

    /// <summary>Whether the manager simulates the vehicles, instead of each vehicle itself.</summary>
    public bool UseLoopsManager
    {
        get => _loopsManager is not null;
        set
        {
            if (value)
                CreateLoopsManager();
        }
    }

    /// <summary>Seconds between two decisions of a driver. If negative, the drivers decide in each physics step.</summary>
    public float TimeBetweenAiUpdate { get; set; } = -1f;

    /// <summary>The predicted positions of all cars.</summary>
    public AiDataExtrapolationManager? DataExtrapolationManager { get; private set; }

    protected virtual int GetMaxSimultaneousThreadsCount() => Math.Max(4, Environment.ProcessorCount - 1);

    protected virtual void CreateLoopsManager()
    {
        DynamicsManager dynamicsManager = DynamicsManager.Instance;
        if (dynamicsManager.LoopsManager is not null)
        {
            Logger.LogError(nameof(IAiManager), "There is already an existing loops manager");
            return;
        }
        _loopsManager = new LoopsManager { IsMultithreaded = dynamicsManager.IsMultiThreaded };
        dynamicsManager.SetLoopsManager(_loopsManager);
        var handler = new LoopHandler(FunctionsCapacity, GetMaxSimultaneousThreadsCount());
        handler.PreLoopExecutionEvent += OnFixedUpdateLoop;
        _loopsManager.TryAddLoopHandler(handler, LoopId);
    }

    private void DestroyLoopsManager()
    {
        if (_loopsManager is null)
            return;
        DynamicsManager.Instance.TryDestroyLoopsManager();
        _loopsManager = null;
    }

    private void ForceCompleteLastFixedUpdateLoop() => _loopsManager?.CompleteLoop(LoopId);

    /// <summary>Schedules the work of the loop. Called on the main thread before each run.</summary>
    private void OnFixedUpdateLoop()
    {
        // After a restart, this run stays on the main thread, because worker threads can't do all of its work.
        if (_wasRaceRetried)
            _loopsManager!.ForceMainThread(true, LoopId);
        _wasRaceRetried = false;
        DynamicsManager manager = DynamicsManager.Instance;
        List<Dynamics> vehicles = manager.DynamicsList;
        for (int i = 0; i < vehicles.Count; i++)
            vehicles[i].PreSimulationUpdate();
        Schedule(new FixedUpdateDynamicsBatch(vehicles), vehicles.Count);
        if (manager.CanUpdateRelativeRaceData())
            Schedule(new UpdateRelativeRaceData(manager), vehicles.Count);
        if (_aiBehaviours.Count == 0 || !TryStartDecision(manager.ScaledFixedDeltaTime, out float deltaTime))
            return;
        ShowDecisions();
        ScheduleExtrapolation(manager.ScaledFixedDeltaTime);
        Schedule(new UpdateAiBatch(_aiBehaviours, deltaTime), _aiBehaviours.Count);
    }

    private void ShowDecisions()
    {
        foreach (IStatesAiBehaviour behaviour in _aiBehaviours)
            behaviour.ShowDecisions();
    }

    /// <param name="deltaTime">The time for which the drivers have to plan.</param>
    private bool TryStartDecision(float step, out float deltaTime)
    {
        _timeSinceLastAiUpdate = _timeSinceLastAiUpdate == float.MaxValue ? step : _timeSinceLastAiUpdate + step;
        deltaTime = TimeBetweenAiUpdate < 0f ? step : TimeBetweenAiUpdate;
        if (TimeBetweenAiUpdate < 0f)
            return true;
        if (_timeSinceLastAiUpdate < TimeBetweenAiUpdate)
            return false;
        _timeSinceLastAiUpdate -= TimeBetweenAiUpdate;
        return true;
    }

    /// <summary>Schedules the prediction of positions if a driver needs it for the decision in this run.</summary>
    private void ScheduleExtrapolation(float step)
    {
        if (DataExtrapolationManager is not { } manager || !manager.CanComputeData(Clock.GameTime))
            return;
        if (!IsDataExtrapolationNeeded(StepsUntilNextDecision * step))
            return;
        PrepareExtrapolation(manager);
        Schedule(new UpdateExtrapolationData(manager), manager.DataContainer.VehiclesCount);
        manager.OnDataComputed(Clock.GameTime);
    }

    /// <param name="ahead">Seconds from now, measured by each car's own clock.</param>
    private bool IsDataExtrapolationNeeded(float ahead)
    {
        foreach (IStatesAiBehaviour behaviour in _aiBehaviours)
            if (behaviour.AvoidanceSystem is { } system && system.IsExtrapolationDataRequired(behaviour.DynamicsTime + ahead))
                return true;
        return false;
    }

    private void Schedule<T>(T work, int count)
        where T : struct, ILoopFuncHandle, ILoopFuncBatchHandle
    {
        if (count == 0)
            return;
        int batches = Math.Min(count, GetMaxSimultaneousThreadsCount());
        _loopsManager!.ScheduleBatchStep(work, count, (count + batches - 1) / batches, LoopId);
    }

    private void OnLoopsManagerLateUpdate()
    {
        ForceCompleteLastFixedUpdateLoop();
        SynchronizeTransforms(DynamicsManager.Instance.DynamicsList);
    }

    private static void SynchronizeTransforms(List<Dynamics> vehicles)
    {
        // Not a foreach loop, because a listener may remove a vehicle.
        for (int i = 0; i < vehicles.Count; i++)
            vehicles[i].DynamicsLateUpdate();
    }

    private void InitializeDataExtrapolationManager()
    {
        List<Dynamics> vehicles = DynamicsManager.Instance.DynamicsList;
        DataExtrapolationManager = new AiDataExtrapolationManager(vehicles, ExtrapolationSteps, timeBetweenExtrapolations: -1f);
        foreach (Dynamics vehicle in vehicles)
            if (vehicle.AiBehaviour is IStatesAiBehaviour { AvoidanceSystem: { } system })
                system.AiExtrapolationDataContainer = DataExtrapolationManager.DataContainer;
    }

    private void ExtrapolateAll()
    {
        ShowDecisions();
        if (DataExtrapolationManager is not { } manager)
            return;
        PrepareExtrapolation(manager);
        manager.ComputeAllExtrapolationData();
        manager.OnDataComputed(Clock.GameTime);
    }

    private void PrepareExtrapolation(AiDataExtrapolationManager manager)
    {
        manager.OnBeforeDataComputation();
        manager.PrepareExtrapolationParameters(ExtrapolationTimeStep, _extrapolationTimes);
    }
}
