using Zorvik.SystemError;

namespace Zorvik.Network;

/// <summary>Requests access to the network on platforms that require this.</summary>
public interface INetworkUtils
{
    bool Initialize();
    void SubmitNetworkRequest();
    void SubmitNetworkRequestAndWait();
    void CancelNetworkRequest();
    bool IsNetworkRequestOnHold();
    bool IsNetworkAvailable();
    void SetLocalNetworkMode(bool isLocalNetworkMode);
    IResult HandleNetworkRequestResult();
    bool InitializeNetworkConnection();
}

/// <summary>A platform that lets every game use the network without a request.</summary>
public sealed class NetworkUtils_Default : INetworkUtils
{
    public bool Initialize() => true;

    public void SubmitNetworkRequest() { }

    public void SubmitNetworkRequestAndWait() { }

    public void CancelNetworkRequest() { }

    public bool IsNetworkRequestOnHold() => false;

    public bool IsNetworkAvailable() => true;

    public void SetLocalNetworkMode(bool isLocalNetworkMode) { }

    public IResult HandleNetworkRequestResult() => new Result_default();

    public bool InitializeNetworkConnection() => true;
}

/// <summary>Requests network access from the platform.</summary>
public sealed class NetworkUtils : TrueSingleton<NetworkUtils>, INetworkUtils
{
    internal INetworkUtils _internal = null!;

    public bool Initialize() => _internal.Initialize();

    public void SubmitNetworkRequest() => _internal.SubmitNetworkRequest();

    public void SubmitNetworkRequestAndWait() => _internal.SubmitNetworkRequestAndWait();

    public void CancelNetworkRequest() => _internal.CancelNetworkRequest();

    public bool IsNetworkRequestOnHold() => _internal.IsNetworkRequestOnHold();

    public bool IsNetworkAvailable() => _internal.IsNetworkAvailable();

    public void SetLocalNetworkMode(bool isLocalNetworkMode) => _internal.SetLocalNetworkMode(isLocalNetworkMode);

    public IResult HandleNetworkRequestResult() => _internal.HandleNetworkRequestResult();

    public bool InitializeNetworkConnection() => _internal.InitializeNetworkConnection();

    protected override void OnEnable() => _internal = new NetworkUtils_Default();
}
