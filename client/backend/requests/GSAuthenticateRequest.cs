using Analytics;
using Database;
using Network;
using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Signs the player in. A device that is new to the backend gets an account.</summary>
public sealed class GSAuthenticateRequest(IPlayerProfile player, string firstUID, string secondUID) : IGSRequest
{
    private readonly IPlayerProfile _player = player;
    private readonly string _firstUID = firstUID;
    private readonly string _secondUID = secondUID;
    private readonly int _originDatabaseVersion = DatabaseManager.TryGetInstance?.Database.Version ?? 0;

    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    /// <summary>
    /// Shows an error only after a timeout. Errors for banned and locked accounts are shown earlier. Other failures are handled through the player's
    /// sign-in state.
    /// </summary>
    public override bool HandleError()
    {
        if (TimeoutReached)
            RaiseError(NetworkError.NetworkErrorType.AuthenticationError);
        return true;
    }

    protected override void SendRequest() => SendAuthenticationRequest();

    protected override void OnFailure(JSONNode? response) => _player._State = SigninState.FailSigned;

    private void SendAuthenticationRequest()
    {
        JSONClass request = Credentials(BackendProtocol.Authentication);
        request[BackendProtocol.ScriptData] = new JSONClass
        {
            [Keys.Debug.ClientVersion.Value] = GameManager.TryGetInstance?.ServerSettings?.ClientVersion ?? "",
            [Keys.Debug.DeviceModel.Value] = Device.Model,
            [Keys.Debug.FirstUID.Value] = _firstUID,
            [Keys.Debug.SecondUID.Value] = _secondUID,
            [Keys.NFIs.Version.Value] = _originDatabaseVersion,
        };
        CustomSend(request, OnAuthenticationRequestResponse);
    }

    private void SendRegistrationRequest()
    {
        JSONClass request = Credentials(BackendProtocol.Registration);
        if (KeyStore.HasLostSecrets)
            request[BackendProtocol.HasLostLogin] = true;
        CustomSend(request, OnRegistrationRequestResponse);
    }

    /// <summary>Creates a request with the device's login, which is also the password.</summary>
    private JSONClass Credentials(string kind) =>
        new()
        {
            [BackendProtocol.Kind] = kind,
            [BackendProtocol.UserName] = _player.AuthLogin,
            [BackendProtocol.Password] = _player.AuthLogin,
        };

    private void OnAuthenticationRequestResponse(JSONNode? response)
    {
        JSONNode? data = response?[BackendProtocol.ScriptData];
        switch (response?[BackendProtocol.Errors]?[BackendProtocol.Details].AsText)
        {
            case BackendProtocol.Unrecognised:
                Logger.Log(nameof(GSAuthenticateRequest), "User is not recognized : will register...");
                _player._State = SigninState.NotSigned;
                SendRegistrationRequest();
                return;
            case BackendProtocol.Banned:
                Logger.LogError(nameof(GSAuthenticateRequest), "User is banned !");
                ReadPlayer(data);
                RaiseError(NetworkError.NetworkErrorType.AccountDeactivated);
                break;
            case BackendProtocol.Locked:
                Logger.LogError(nameof(GSAuthenticateRequest), "User is locked due to too many login attempts !");
                RaiseError(NetworkError.NetworkErrorType.AccountDeactivated);
                break;
            case null when data is not null:
                Logger.Log(nameof(GSAuthenticateRequest), "User connected with id = " + response![BackendProtocol.UserId].AsText);
                if (!ReadPlayer(data))
                    break;
                ZorvikTime.TryGetInstance?._InitializeReference(GSExtensions.GetDate(data, Keys.Time.ServerTime.Value));
                HandleUpdatableNFIs(data);
                KeyStore.HasLostSecrets = false;
                _player._State = SigninState.Signed;
                Succeed(response);
                return;
            case "" when response![BackendProtocol.Errors]!.HasKey(BackendProtocol.VirtualGoodNotFound):
                Logger.LogWarning(
                    nameof(GSAuthenticateRequest),
                    $"Migration encountered an non-blocking error : {response[BackendProtocol.Errors]}"
                );
                _player._State = SigninState.Signed;
                Succeed(response);
                return;
            default:
                Logger.LogError(nameof(GSAuthenticateRequest), "Unknown error returned from authentication request");
                break;
        }
        Fail(response);
    }

    private void OnRegistrationRequestResponse(JSONNode? response)
    {
        if (response is not null && response[BackendProtocol.Errors] is null && response[BackendProtocol.NewPlayer].AsBool)
        {
            string id = response[BackendProtocol.UserId].AsText;
            Logger.Log(nameof(GSAuthenticateRequest), "New user registered with id = " + id);
            AnalyticsManager.TryGetInstance?.GetService<UserService>()?.UserRegistration(id);
            _player._State = SigninState.NotSigned;
            SendAuthenticationRequest();
            return;
        }
        bool isTaken = response?[BackendProtocol.Errors]?[BackendProtocol.UserNameError].AsText == BackendProtocol.Taken;
        Logger.LogError(nameof(GSAuthenticateRequest), isTaken ? "User already registered" : "Player failed to register");
        Fail(response);
    }

    private bool ReadPlayer(JSONNode? data)
    {
        if (_player.SetFromJSON(data?[Keys.JsonKey.Value]))
            return true;
        Logger.LogError(nameof(GSAuthenticateRequest), "Failed to parse user profile.");
        return false;
    }

    /// <summary>Reads the list of game data files that have changed, which the response to the sign-in contains.</summary>
    private void HandleUpdatableNFIs(JSONNode data)
    {
        if (FileManager.TryGetInstance is not { } files)
        {
            Logger.LogError(nameof(GSAuthenticateRequest), "No file manager instance found");
            return;
        }
        JSONNode?[] ids = List(Keys.NFIs.UIDs);
        JSONNode?[] names = List(Keys.NFIs.Names);
        JSONNode?[] versions = List(Keys.NFIs.Versions);
        JSONNode?[] categories = List(Keys.NFIs.Categories);
        JSONNode?[] deleted = List(Keys.NFIs.DeletedArray);
        if (
            Array.Exists([names, versions, categories, deleted], list => list.Length != ids.Length)
            || data[Keys.NFIs.UIDs.Value] is not JSONArray
        )
        {
            Logger.LogError(nameof(GSAuthenticateRequest), "Retrieved IDs list and versions list are either null or not the same length.");
            files.OnFilesVersionReceived(false, false, _originDatabaseVersion, null);
            return;
        }
        int version = versions.Select(static each => each.AsInt).Append(_originDatabaseVersion).Max();
        files.OnFilesVersionReceived(
            true,
            _originDatabaseVersion < version,
            version,
            [.. ids.Select((id, i) => new UpdatedFile(names[i].AsText, id.AsInt, (IFileCategory)categories[i].AsInt, deleted[i].AsBool))]
        );

        JSONNode?[] List(Server.Parameter key) => [.. data[key.Value].AsArray];
    }
}
