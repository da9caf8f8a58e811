namespace Zorvik.Network;

/// <summary>Gives the backend the token with which it can send messages to this device.</summary>
public sealed class GSPushRegistrationRequest(string token, Action<bool>? callback = null) : IGSRequest
{
    private const string DeviceOS = "FCM";

    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.AuthenticationError);
        return true;
    }

    protected override void SendRequest()
    {
        Logger.Log(nameof(GSPushRegistrationRequest), $"registering pushID ...{token[^Math.Min(4, token.Length)..]}");
        CustomSend(
            new JSONClass
            {
                [BackendProtocol.Kind] = BackendProtocol.PushRegistration,
                [BackendProtocol.DeviceOS] = DeviceOS,
                [BackendProtocol.PushId] = token,
            },
            OnResponse
        );
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);
}
