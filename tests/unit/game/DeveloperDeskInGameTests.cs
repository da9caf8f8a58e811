using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>A developer requests something from the services while they are unavailable.</summary>
public sealed class DeveloperDeskInGameTests : ShippedGameTest
{
    protected override bool IsForDevelopers => true;

    [Fact]
    public void DeveloperDeskCanAddTicketsAgainAfterALostConnection()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.True(SavegameTester.TestIntegrity());
        var desk = new SceneObject("Desk").AddComponent<DeveloperDesk>();
        desk.ShowPage("Player");
        StepFrames(5);
        WalletProfile wallet = KivoPlayerProfile.Current!.WalletProfile;
        float before = wallet.KivoTickets;
        IsNetworkCut = true;
        Press();
        GSReconnectionIndicator banners = GSManager.Instance._reconnectionIndicator!;
        Await(() => banners._canvas!.Enabled, "the banner");
        Assert.True(desk.IsOpen);
        Assert.Equal(before, wallet.KivoTickets);
        IsNetworkCut = false;
        Await(() => GSManager.Instance.IsConnected && !banners._canvas!.Enabled, "the connection");
        float missed = wallet.KivoTickets;
        Press();
        Await(() => wallet.KivoTickets == missed + 1000f, "the tickets");
        ClearErrors();

        void Press() =>
            desk.GetComponentsInChildren<Label>()
                .First(static label => label.Text == "Tickets")
                .GetComponentInParent<Button>()!
                .Clicked.Invoke();
    }
}
