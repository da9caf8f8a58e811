/*
 * Launches the game, swaps its initializer and error contexts for QuorInitializerGameContext and
 * QuorErrorGameContext, and checks how failures turn into dialogs, reconnections and mode changes.
 * Every test calls Begin first, because the two context fields are null until then. A test then
 * causes a failure by raising an error, cutting the network or changing the server or player
 * state, and answers dialogs through Press. The nested classes stand in for the services, the
 * device and a request, so that each outcome can be chosen by the test.
 */
using MessageBoard;
using Network;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;
using Zorvik.SystemError;
using Zorvik.SystemMessaging.Internals;
using Zorvik.UI;
using static GameManager;
using static Zorvik.Common.Player.IPlayerProfile;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Tests.Game;

/// <summary>Tests the shipped game with the framework's start-up and error handling instead of its own.</summary>
public sealed class EarlierContextTests : ShippedGameTest
{
    private QuorErrorGameContext _errors = null!;
    private QuorInitializerGameContext _initializer = null!;

    /// <summary>
    /// Looked up again on each access, so a test sees the profile that the manager holds at that
    /// moment, even after a reconnection.
    /// </summary>
    private IPlayerProfile Player => Manager.PlayerProfile!;
    private IServerInfoGameContext ServerInfo => Manager.GetGameContext<IServerInfoGameContext>()!;
    private static string? Dialog => ConfirmDialogManager.Instance.TopMessage?.DialogUID;

    /// <summary>
    /// The launch completes with the game's own contexts and services; only then are they
    /// exchanged. The old contexts are removed before the new ones are added, so the list never
    /// holds two for the same role.
    /// </summary>
    private void Begin()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager._gameContexts.RemoveAll(static context => context is IInitializerGameContext or IErrorGameContext);
        // While ConnectionRunning is true, the heavy error check reports nothing, so it must be
        // false for errors to surface.
        _initializer = new QuorInitializerGameContext(Manager) { ConnectionRunning = false };
        _errors = new QuorErrorGameContext(Manager);
        Manager._gameContexts.AddRange([_initializer, _errors]);
        // The context joins after the launch, so its start-up calls are made here by hand, once it
        // is in the manager's list.
        _errors.OnCreate();
        _errors.OnStart();
        RequestHelper.Implementation = new Others();
    }

    /// <summary>
    /// Waits until the message board exists in the scene, since a dialog can be queued before it is
    /// visible. The answer goes directly to the message's data instead of through a button, and the
    /// dialog is then discarded explicitly.
    /// </summary>
    private static void Press(DialogButtonResult result)
    {
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is not null, "the board");
        ConfirmDialogManager.Instance.TopMessageContainer!.Data.Press(new MessageBoardButton(result));
        ConfirmDialogManager.Instance.DiscardTopDialog();
    }

    [Fact]
    public void HeavyServerErrorReconnectsAndRestartsTheMenu()
    {
        Begin();
        IGameMode before = Manager.CurrentGameMode!;
        int connections = 0;
        _initializer.ConnectionHandler += (_, _) => connections++;
        _errors.RaiseError(NetworkErrorType.HeavyServerError, replaceIfAny: false);
        // With replaceIfAny false, the second error doesn't displace the first, so the dialog
        // below still names the heavy server error.
        _errors.RaiseError(NetworkErrorType.PurchaseError, replaceIfAny: false);
        Await(() => Dialog == "NETWORKERROR_HEAVYSERVERERROR", "the dialog");
        // The mode has already been replaced when the dialog appears, before the player answers.
        Assert.False(ReferenceEquals(before, Manager.CurrentGameMode));
        int ran = 0;
        // Queued before the confirmation, so that the reconnection it triggers picks the operation
        // up.
        _initializer.AddOneTimeExternalOperation(Run());
        Press(DialogButtonResult.Confirm);
        Await(() => _errors.NetworkError.Type == NetworkErrorType.None && Player.IsSigned(), "the connection");
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Null(Dialog);
        Assert.Equal(1, connections);
        Assert.Equal(1, ran);
        Assert.Equal(RetryConnectionState.Closed, _errors.RetryConnectionStateProp);
        ClearErrors();

        // An iterator's body starts only when it is advanced, so the counter proves that the
        // operation was executed and not merely created.
        System.Collections.IEnumerator Run()
        {
            ran++;
            yield break;
        }
    }

    /// <summary>If there are several reasons to end the session, the most important one is reported.</summary>
    [Fact]
    public void MostImportantReasonForEndingTheSessionIsReported()
    {
        Begin();
        var handler = (QuorHeavyErrorHandler_onlineGP)_errors.HeavyErrorHandler!;
        Assert.Equal(NetworkErrorType.None, Find());
        ServerInfo.ServerSettings!.SessionExpirationTimeInMinutes = 1000f;
        Assert.Equal(NetworkErrorType.None, Find());
        // This is about 60 nanoseconds, so a single frame is enough to exceed it, whereas the 1000
        // minutes above are not reached.
        ServerInfo.ServerSettings.SessionExpirationTimeInMinutes = 1e-9f;
        StepFrames(1);
        Assert.Equal(NetworkErrorType.Inactivity, Find());
        // The tiny limit stays in force, so without this the later checks that expect None would
        // report inactivity.
        _errors.IgnoreTimeOut = true;
        INetworkManager.Instance.HttpErrorHandler!.HandleError("upload", IQuorLightErrorHandler.AccountInUse, "elsewhere");
        // Clearing the errors doesn't forget the account conflict. The first check afterwards
        // reports it and uses it up, so the second finds nothing.
        ClearErrors();
        Assert.Equal(NetworkErrorType.AccountAlreadyInUsed, Find());
        Assert.Equal(NetworkErrorType.None, Find());
        // From here on no condition is undone, so each new one must outrank those before it:
        // server update, then new client version, then deactivated account, then connection.
        ServerInfo.LastInternetConnectionResult = false;
        Assert.Equal(NetworkErrorType.Connection, Find());
        Player._SetDeactivated(true);
        Assert.Equal(NetworkErrorType.AccountDeactivated, Find());
        ServerInfo.ClientVersionStatus = ClientVersionStatus.NewVersionOnServer;
        Assert.Equal(NetworkErrorType.NewClientVersionOnServer, Find());
        ServerInfo.ServerRootState.State = ServerRootState.ServerState.Update;
        Assert.Equal(NetworkErrorType.ServerUpdate, Find());
        // All four conditions still hold, but a running connection suppresses the report.
        _initializer.ConnectionRunning = true;
        Assert.Equal(NetworkErrorType.None, Find());

        // Runs one check directly, without waiting for a frame. The error is cleared before, so
        // the result comes from this check alone, and after, so it isn't left behind for the game
        // to handle.
        NetworkErrorType Find()
        {
            _errors.NetworkError.Clear();
            handler.CheckErrors();
            NetworkErrorType found = _errors.NetworkError.Type;
            _errors.NetworkError.Clear();
            return found;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PlayerCanRepeatAFailedRequestOnce(bool isBetterThen)
    {
        Begin();
        Player._MultiplayerState = MultiplayerSigningState.Signed;
        IsNetworkCut = true;
        List<bool> heard = [];
        var request = INetworkManager.Instance.NetworkServices[0].CreateRequest<Question>();
        request.Received = heard.Add;
        request.Ask();
        Await(() => Dialog == "NETWORKERROR_LIGHTSERVERERROR", "the dialog");
        // The caller hears nothing of the first failure; its answer is held back until the player
        // has decided.
        Assert.Empty(heard);
        // Must be set before the confirmation, which sends the request again. With false the
        // network stays cut, the repetition fails too, and the caller gets a single false along
        // with a heavy error.
        IsNetworkCut = !isBetterThen;
        Press(DialogButtonResult.Confirm);
        Await(() => heard.Count > 0, "the answer");
        Assert.Equal([isBetterThen], heard);
        if (isBetterThen)
            Assert.Equal((NetworkErrorType.None, null), (_errors.NetworkError.Type, Dialog));
        else
            Assert.Equal(NetworkErrorType.HeavyServerError, _errors.NetworkError.Type);
        ClearErrors();
    }

    /// <summary>
    /// After a failed request, the player returns to the map. The device reports the error if it can. Otherwise, or without a network, the game shows
    /// its own dialog.
    /// </summary>
    [Theory]
    [InlineData(false, true, null)]
    [InlineData(true, true, "device")]
    [InlineData(true, false, "device")]
    public void FailedRequestReturnsALocalPlayerToTheMap(bool canDeviceTell, bool hasNetwork, string? expectedMessage)
    {
        Begin();
        var device = new FakeDevice(canDeviceTell, hasNetwork);
        SystemMessaging.SystemMessaging.Instance._internal = device;
        NetworkUtils.Instance._internal = device;
        // Begin leaves the online handlers in place, so the local ones, which lead to the map, are
        // set here.
        _errors.LightErrorHandler = new QuorLightErrorHandler_localGP(_errors);
        _errors.HeavyErrorHandler = new QuorHeavyErrorHandler_localGP(_errors);
        int logouts = 0;
        _errors.OnMultiplayerLogout += () => logouts++;
        Player._MultiplayerState = MultiplayerSigningState.Signed;
        INetworkManager.Instance.HttpErrorHandler!.HandleError("upload", (uint)HttpStatus.RequestTimeOut, "too slow");
        StepFrames(1);
        Assert.Equal(expectedMessage, device.LastMessage);
        // With (true, false) both happen: the device is told and the game's dialog still needs an
        // answer. With (true, true) there is no dialog to press.
        if (!canDeviceTell || !hasNetwork)
        {
            Assert.Equal("NETWORKERROR_MULTIPLAYERSERVERERROR", Dialog);
            Press(DialogButtonResult.Cancel);
        }
        Assert.Equal(1, logouts);
        Assert.Equal(MultiplayerSigningState.NotSigned, Player._MultiplayerState);
        Assert.Null(Dialog);
        AwaitMode(DunvikGameModes.Map);

        // The player stays on the map.
        IGameMode map = Manager.CurrentGameMode!;
        ServerInfo.ServerRootState.State = ServerRootState.ServerState.Down;
        Await(() => Dialog == "NETWORKERROR_MULTIPLAYERSERVERDOWN", "the other dialog");
        Press(DialogButtonResult.Confirm);
        StepFrames(30);
        // The counter runs on from the first failure, so 2 means one further logout.
        Assert.Equal(2, logouts);
        Assert.Null(Dialog);
        // Answering the dialog has set the state back to running, and in the 30 frames since then
        // no dialog has returned.
        Assert.Equal(ServerRootState.ServerState.Running, ServerInfo.ServerRootState.State);
        Assert.Same(map, Manager.CurrentGameMode);
        ClearErrors();
    }

    [Fact]
    public void MultiplayerConnectionNeedsAServerAnAccountAndANetwork()
    {
        Begin();
        Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        // The game's own services return no address of a multiplayer server, so connecting fails.
        RequestHelper.Implementation = new KivoRequestHelper_backend();
        Assert.Equal((false, "SWITCH_LEAGUE_CONNECTION"), Connect());
        // Now the server address is answered, so the attempt gets further and stops at the missing
        // account token instead.
        RequestHelper.Implementation = new Others();
        Assert.Equal((false, "SWITCH_LEAGUE_ACCOUNT_CONNECTION"), Connect());
        INetworkManager.Instance._userAccountToken = "token";
        Assert.Equal((true, null), Connect());
        Assert.Equal(MultiplayerSigningState.Signed, Player._MultiplayerState);
        NetworkUtils.Instance._internal = new FakeDevice(canTell: true, hasNetwork: false);
        // Server and token are still available, so the missing network alone causes this failure,
        // and no dialog accompanies it.
        Assert.Equal((false, null), Connect());
        ClearErrors();

        (bool, string?) Connect()
        {
            // Null means that no answer has come yet, which keeps waiting distinct from a failed
            // connection. The dialog is read before the dialogs are cleared, so that one attempt
            // can't affect the next.
            bool? isConnected = null;
            _initializer.PerformMultiplayerInitialization(isSuccess => isConnected = isSuccess);
            Await(() => isConnected is not null, "an answer");
            string? dialog = Dialog;
            ConfirmDialogManager.Instance.ClearDialogs();
            return (isConnected!.Value, dialog);
        }
    }

    /// <summary>The game's own services, extended by the responses that a multiplayer connection needs.</summary>
    private sealed class Others() : ForwardingRequestHelper(new KivoRequestHelper_backend()), IRequestHelper
    {
        void IRequestHelper.PerformGetMultiplayerServerTime(Action<bool, DateTime>? callback) => callback?.Invoke(true, DateTime.UtcNow);

        void IRequestHelper.PerformGetServerUrl(
            string clientVersion,
            ServerRootState serverRootState,
            Action<bool, ServerRootState?>? callback
        )
        {
            // The address is written into the caller's own object, and the same object is passed
            // back.
            serverRootState.ServerUrl = ServiceAddress.Root;
            callback?.Invoke(true, serverRootState);
        }

        void IRequestHelper.PerformCheckFilesVersion(
            Action<bool, bool, int, List<UpdatedFile>?>? callback,
            int filesVersionId,
            TimeSpan? delay
        ) => callback?.Invoke(true, false, filesVersionId, null);
    }

    /// <summary>
    /// Serves as both the messaging and the network backend. LastMessage changes only in
    /// ShowNetworkConnectionError, so null means that this method wasn't called; the other Show
    /// methods leave no trace.
    /// </summary>
    private sealed class FakeDevice(bool canTell, bool hasNetwork) : ISystemMessaging, INetworkUtils
    {
        public string? LastMessage { get; private set; }

        public bool CanShowError() => canTell;

        public void ShowNetworkConnectionError() => LastMessage = "device";

        public bool IsNetworkAvailable() => hasNetwork;

        public bool InitializeNetworkConnection() => hasNetwork;

        public IResult HandleNetworkRequestResult() => new Result_default();

        public bool Initialize() => true;

        public bool IsNetworkRequestOnHold() => false;

        public void ShowError(IResult result) { }

        public void ShowError(IErrorCode error) { }

        public void ShowAccountConnectionError() { }

        public void SubmitNetworkRequest() { }

        public void SubmitNetworkRequestAndWait() { }

        public void CancelNetworkRequest() { }

        public void SetLocalNetworkMode(bool isLocalNetworkMode) { }
    }

    /// <summary>
    /// Opens the base class's response callback and Perform to the test. Set Received before
    /// calling Ask, so that no answer is missed.
    /// </summary>
    private sealed class Question() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Short)
    {
        public Action<bool> Received
        {
            set => ResponseEvent = value;
        }

        public void Ask() => Perform(ServiceAddress.Root, $"/{ServerDirectory.ROOT_SERVER_DATE_FILE_NAME}");
    }
}
