using System.Net.Http;
using MessageBoard;
using Zorvik.GameManagement;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Players can reconnect or quit when the services can't be reached.</summary>
public sealed class LostHostTests : ShippedGameTest
{
    private static ConfirmDialogManager Dialogs => ConfirmDialogManager.Instance;

    [Fact]
    public void GuestCanReconnectOrQuitWhenTheHostLeaves()
    {
        OneDevice hand = new("keys");
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        global::Social.Club.Invitation = new ServerInvitation("host", 1, "");
        CloseHost();
        AwaitMessage("NETWORKERROR_HOSTLEFT");
        hand.Choose("Reconnect");
        AwaitMessage("NETWORKERROR_WAITINGHOST");
        // The game raises this error after a minute without a response.
        Manager.GetGameContext<IErrorGameContext>()!.RaiseError(NetworkError.NetworkErrorType.Connection, replaceIfAny: true);
        AwaitMessage("NETWORKERROR_HOSTAWAY");
        hand.Choose("Reconnect");
        AwaitMessage("NETWORKERROR_WAITINGHOST");
        // An impatient player presses a second time.
        hand.Press();
        AwaitMessage("QUIT_RECONNECTING");
        Assert.False(GameLoop.IsQuitting);
        hand.Choose("Quit");
        Assert.True(GameLoop.IsQuitting);
        global::Social.Club.Invitation = null;
        ClearErrors();
    }

    /// <summary>The services haven't reported that they close, so the game tries to reconnect for a minute.</summary>
    [Fact]
    public void PlayerCanQuitWhileTheGameReconnects()
    {
        OneDevice hand = new("keys");
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        IsNetworkCut = true;
        global::Network.RequestHelper.Instance.PerformUpdatePlayerProfile(Manager.PlayerProfile!, null);
        AwaitMessage("NETWORKERROR_RECONNECTING");
        IsNetworkCut = false;
        Await(() => !Dialogs.HaveCurrentMessage && !Manager.IsPaused(), "the game to resume");
        StepFrames(60);

        IsNetworkCut = true;
        global::Network.RequestHelper.Instance.PerformUpdatePlayerProfile(Manager.PlayerProfile!, null);
        AwaitMessage("NETWORKERROR_RECONNECTING");
        // Repeated presses only open and close the question whether to quit. An open question disappears when the connection is back.
        for (int i = 0; i < 5; i++)
        {
            hand.Press();
            Assert.False(GameLoop.IsQuitting);
        }
        AwaitMessage("QUIT_RECONNECTING");
        IsNetworkCut = false;
        Await(() => !Dialogs.HaveCurrentMessage && !Manager.IsPaused(), "the game to resume");
        StepFrames(60);

        IsNetworkCut = true;
        global::Network.RequestHelper.Instance.PerformUpdatePlayerProfile(Manager.PlayerProfile!, null);
        AwaitMessage("NETWORKERROR_RECONNECTING");
        hand.Choose("Quit");
        AwaitMessage("QUIT_RECONNECTING");
        hand.Choose("Quit");
        Assert.True(GameLoop.IsQuitting);
        ClearErrors();
    }

    /// <summary>If the invitation doesn't match the host's certificate, the game shows an error instead of waiting for the host.</summary>
    [Fact]
    public void InvitationWithAWrongCertificateShowsAnError()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OneDevice hand = new("keys");
        HttpMessageHandler services = WebTransfer.DefaultHandler;
        using var host = new ServiceHost();
        OpenServer server = OpenServer.Start(host, DataFolder, 0);
        ServerInvitation line = server.Invitation with { Host = "localhost", Fingerprint = new string('0', 32) };
        global::Social.Club.Invitation = line;
        ServiceAddress.IsOwn = false;
        WebTransfer.DefaultHandler = new JoinedServer(line, WebTransfer.CreateNetwork());
        global::Network.RequestHelper.Instance.PerformUpdatePlayerProfile(Manager.PlayerProfile!, null);
        for (int tries = 0; tries < 3; tries++)
        {
            AwaitMessage("NETWORKERROR_OTHERHOST");
            if (tries < 2)
                hand.Choose("Reconnect");
            StepFrames(60);
        }
        hand.Choose("Quit");
        Assert.True(GameLoop.IsQuitting);
        global::Social.Club.Invitation = null;
        ServiceAddress.IsOwn = true;
        WebTransfer.DefaultHandler = services;
        server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        ClearErrors();
    }

    private static void AwaitMessage(string dialog)
    {
        Await(() => Dialogs.TopMessage?.DialogUID == dialog && Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, dialog);
        StepFrames(20);
    }
}
