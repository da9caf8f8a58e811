/*
 * Sends the tutorial state and then updates the current player profile from the answer. Unlike a
 * request that is given its profile, it looks up KivoPlayerProfile.Current only when the response
 * is read.
 */
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores whether the player has finished the tutorial.</summary>
public sealed class GSUpdateTutorialProgressionRequest(bool endOnBoarding, Action<bool>? callback) : IGSRequest
{
    private readonly bool _endOnBoarding = endOnBoarding;
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.TutorialProgressionUpdateError);
        return true;
    }

    /// <summary>
    /// The flag is sent as lowercase text, whereas bool.ToString() would give "True" or "False".
    /// </summary>
    protected override void SendRequest() =>
        SendEvent(
            Keys.Player.UpdateTutorialProgressionEventKey.Value,
            new JSONClass { [Keys.Player.EndOnBoarding.Value] = _endOnBoarding ? "true" : "false" }
        );

    protected override bool Read(JSONNode data)
    {
        // A missing profile and a profile that rejects the JSON both end in the same error and in
        // false.
        if (KivoPlayerProfile.Current is { } player && player.SetFromJSON(data[Keys.JsonKey.Value]))
            return true;
        Logger.LogError(GetType().Name, "Either player profile is null or failed to set from JSON");
        return false;
    }

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false);
}
