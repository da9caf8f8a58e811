using Social;
using SocialGameplay;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player.Social;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>
/// Links the player's account to an account in a social network. The mode decides what happens if another player has the social account.
/// </summary>
public sealed class GSSocialConnectRequest(
    SocialType socialType,
    GSSocialConnectRequest.SwitchMode switchMode,
    Action<bool, QuorSocialStatus?>? callback
) : IGSRequest
{
    private readonly SocialType _socialType = socialType;
    private readonly SwitchMode _switchMode = switchMode;
    private readonly Action<bool, QuorSocialStatus?>? _callback = callback;
    private KivoSocialStatus? _status;

    public enum SwitchMode
    {
        /// <summary>Links the social account only if no other player has it.</summary>
        NoSwitch = 0,

        /// <summary>Switches this device to the player who has the social account.</summary>
        SwitchToOld = 1,

        /// <summary>Takes the social account away from the other player.</summary>
        SwitchToNew = 2,
    }

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    public override bool HandleError()
    {
        GSSocialTools.Name(RaiseError(NetworkError.NetworkErrorType.SocialConnectError), _socialType);
        return true;
    }

    /// <summary>Gets a proof of the player's identity from the social network, and then sends the request.</summary>
    protected override void SendRequest()
    {
        string network = GSSocialTools.GetBackendExternalIdentifier(_socialType);
        if (SocialGameplayManager.TryGetInstance?.GetSocialAPI(_socialType) is not { } way)
        {
            Fail(null);
            return;
        }
        int tryNumber = TryNumber;
        way.ProveIdentity(proof =>
        {
            if (!IsCurrentTry(tryNumber))
                return;
            if (proof is null)
            {
                Fail(null);
                return;
            }
            proof[Keys.Socials.SocialType.Value] = network;
            proof[Keys.Socials.SwitchMode.Value] = (int)_switchMode;
            SendEvent(Keys.Socials.SocialConnectEventKey.Value, proof);
        });
    }

    protected override bool Read(JSONNode data)
    {
        _status = new KivoSocialStatus(data[Keys.JsonKey.Value]);
        bool isOther = _switchMode == SwitchMode.NoSwitch && _status.ServerUID != GameManager.TryGetInstance?.PlayerProfile?.ServerUID;
        _status.Type = isOther ? QuorSocialStatusType.UserIdTaken : QuorSocialStatusType.Free;
        return true;
    }

    protected override void OnSuccess(JSONNode response)
    {
        if (_switchMode == SwitchMode.SwitchToOld)
        {
            GameManager
                .TryGetInstance?.GetGameContext<IPlayerProfileGameContext>()
                ?.MigratePlayerAccount(response[BackendProtocol.ScriptData]?[Keys.Socials.AuthLoginToUse.Value].AsText ?? "");
        }
        _callback.Alive?.Invoke(true, _status!.Type == QuorSocialStatusType.UserIdTaken ? _status.GetUserIdTaken() : _status);
    }

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false, null);
}

/// <summary>Removes the link between the player's account and an account in a social network.</summary>
public sealed class GSSocialDisconnectRequest(SocialType socialType, Action<bool>? callback) : IGSRequest
{
    private readonly SocialType _socialType = socialType;
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    public override bool HandleError()
    {
        GSSocialTools.Name(RaiseError(NetworkError.NetworkErrorType.SocialDisonnectError), _socialType);
        return false;
    }

    protected override void SendRequest() =>
        CustomSend(
            new JSONClass
            {
                [BackendProtocol.Kind] = BackendProtocol.SocialDisconnection,
                [BackendProtocol.SystemId] = GSSocialTools.GetBackendExternalIdentifier(_socialType),
            },
            OnResponse
        );

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false);
}
