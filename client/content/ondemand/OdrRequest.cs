using System.Collections;

namespace Zorvik.Odr;

public delegate void OdrRequestCompleteHandler(object handle, string error);

public delegate void OdrRequestConditionallyCompleteHandler(object handle, bool availableOnDisk);

/// <summary>A platform's service that provides a game's content on request.</summary>
public interface IOnDemandService
{
    bool IsAvailable { get; }

    void CheckDisk(object handle, OdrRequestConditionallyCompleteHandler answer);
    void Fetch(object handle, OdrRequestCompleteHandler answer);
}

/// <summary>A request for one tag: content that is downloaded together. Without a platform's service, the request is only simulated.</summary>
public sealed class OdrRequest : IDisposable
{
    public enum Status
    {
        Idle = 0,
        CheckingDisk = 1,
        Downloading = 2,
        Done = 3,
    }

    private readonly float _simulateTime = OdrManager.Instance?.ComputeSimulateTime() ?? 0f;
    private string _error = "";
    private Status _status;
    private float _simulateDuration;
    private float _priority = 1f;
    private RoutineEx? _routine;
    private bool _cancelled;

    private OdrRequest() { }

    public string error => _error;
    public bool isDone => _status == Status.Done;
    public bool isIdle => _status == Status.Idle;
    public bool isCheckingDisk => _status == Status.CheckingDisk;

    /// <summary>The duration of the simulation in seconds, if the priority doesn't change.</summary>
    public float SimulateTime => _simulateTime / (_priority * _priority);

    /// <summary>The platform's service for content on demand. No current system has one.</summary>
    internal static IOnDemandService Service { get; set; } = new NoService();

    public static OdrRequest Create(OdrTag tag) => new();

    public static void OnOdrRequestCompleteHandler(object handle, string error) => ((OdrRequest)handle).OnComplete(error);

    public static void OnOdrRequestConditionallyCompleteHandler(object handle, bool availableOnDisk) =>
        ((OdrRequest)handle).OnConditionallyComplete(availableOnDisk);

    public bool Cancelled() => _cancelled;

    public float GetProgress() => SimulateTime > 0f ? Maths.Clamp01(_simulateDuration / SimulateTime) : 0f;

    public float GetLoadingPriority() => _priority;

    public void SetLoadingPriority(float priority) => _priority = priority;

    /// <summary>Checks whether the content is already available.</summary>
    public void ConditionallyBeginAccessingResources()
    {
        if (!Begin(Status.CheckingDisk))
            return;
        if (Service.IsAvailable)
            Service.CheckDisk(this, OnOdrRequestConditionallyCompleteHandler);
        else
            _routine = RoutineManager.Start(SimulateDiskCheck());
    }

    public void BeginAccessingResources()
    {
        if (!Begin(Status.Downloading))
            return;
        if (Service.IsAvailable)
            Service.Fetch(this, OnOdrRequestCompleteHandler);
        else
            _routine = RoutineManager.Start(SimulateFetch());
    }

    public void Cancel()
    {
        _cancelled = true;
        Dispose();
        _status = Status.Idle;
    }

    public void Dispose()
    {
        RoutineManager.Stop(_routine);
        _routine = null;
        _error = "";
    }

    public void OnComplete(string error)
    {
        if (_cancelled)
            return;
        _status = Status.Done;
        _error = error;
    }

    public void OnConditionallyComplete(bool availableOnDisk) => _status = availableOnDisk ? Status.Done : Status.Idle;

    private bool Begin(Status status)
    {
        if (_status != Status.Idle)
        {
            Log.Error($"Status not correct (_status : {_status})");
            return false;
        }
        _status = status;
        return true;
    }

    private IEnumerator SimulateFetch()
    {
        for (_simulateDuration = 0f; _simulateDuration < SimulateTime; _simulateDuration += Clock.FrameTime)
            yield return null;
        OnComplete("");
    }

    private IEnumerator SimulateDiskCheck()
    {
        float time = OdrManager.Instance?.SimulateTimeCheckDisk ?? 0f;
        for (float duration = 0f; duration < time; duration += Clock.FrameTime)
            yield return null;
        _status = Status.Done;
    }

    private sealed class NoService : IOnDemandService
    {
        public bool IsAvailable => false;

        public void CheckDisk(object handle, OdrRequestConditionallyCompleteHandler answer) => answer(handle, false);

        public void Fetch(object handle, OdrRequestCompleteHandler answer) => answer(handle, "not available");
    }
}
